using Velkor.Collectibles;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Trade;

/// <summary>Somebody's lists: what they give away lies there, what they wish for is printed. One's own can be changed.</summary>
sealed class TradeWishListController(TradeWishListInitializerData opened) : Component
{
    readonly List<ModeCollectionController> lists = [];
    ContentArea area = null!;

    public static void Build(SceneObject screen, TradeWishListInitializerData opened)
    {
        // a screen can also be opened alone, with nobody signed in
        if (ProfileManager.Instance?.Current is null) return;
        var made = screen.Add(new TradeWishListController(opened));
        made.area = ContentArea.Make(screen, made.Fetch, made.Show, out var content);
        var page = content.AddScrollingPage(Space.OneAndHalf, Space.One);
        foreach (var type in opened.Type is { } only ? [only] : Enum.GetValues<ListSectionType>())
            made.lists.Add(ModeCollectionController.Make(page, screen, opened.ProfileId, type, isAlone: opened.Type is not null, made.area.Refresh));
    }

    // what lies on a list can be traded away while somebody looks at it
    protected override void OnEnable() => this.HearWhileActive<ActivityChangedEvent>(changed =>
    {
        if (changed.Type == ActivityType.Trade) area.Renew();
    });

    async Task<ServiceResult<List<PageOf<CollectibleModel>>>> Fetch(CancellationToken token)
    {
        var found = await Task.WhenAll(lists.Select(list => TradeLists.Fetch(opened.ProfileId, list.ModeType, token)));
        var failed = Array.Find(found, static result => !result.HasData);
        return (failed ?? ServiceResult.Success).With<List<PageOf<CollectibleModel>>>(failed is null ? [.. found.Select(static result => result.Data!)] : null);
    }

    void Show(List<PageOf<CollectibleModel>> found)
    {
        foreach (var (list, cards) in lists.Zip(found)) list.Show(cards.Things);
    }
}
