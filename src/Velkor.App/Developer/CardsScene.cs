using Velkor.Collectibles;
using Velkor.DisplayableItems;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Developer;

/// <summary>All cards of the edition, page by page. A press turns one over.</summary>
public static class CardsScene
{
    const float SmallestCard = 160;
    const int CardsOnPage = 60;

    static readonly IReadOnlyList<CollectibleModel.Property> properties = Enum.GetValues<CollectibleModel.Property>();

    public static void Build(SceneObject root) => _ = new Grid(root);

    /// <summary>All values of one card, as faces are given them.</summary>
    public static void BuildValues(SceneObject root) => ContentArea.Page(root, static token => Fetch(1, token), static (page, cards) =>
    {
        page.AddTitle(cards[0].FullName);
        foreach (var key in properties)
        {
            page.AddText($"{key}", TypeSize.Small, Theme.Current.QuietText);
            page.AddText($"{cards[0].GetPropertyFieldValue(key) ?? "–"}");
        }
    });

    internal static async Task<ServiceResult<List<CollectibleModel>>> Fetch(int count, CancellationToken token) =>
        (await FetchPage(1, count, token)).Select(static found => found.Things.ToList());

    static async Task<ServiceResult<PageOf<CollectibleModel>>> FetchPage(int page, int count, CancellationToken token)
    {
        if (CollectibleManager.Instance is null && !await CollectibleManager.Create().StartupAsync())
            return new ServiceResult(GeneralResponseCode.UNKNOWN_ERROR, "There is no binder context").With<PageOf<CollectibleModel>>(null);
        return await CollectibleManager.Existing.GetCollectiblesWithCount(
            new CollectibleFindRequest { Mode = CollectionMode.ALL_CARDS, ProfileId = ProfileManager.Existing.ProfileId, Page = page, PageCount = count }, token);
    }

    sealed class Grid
    {
        static readonly CollectibleCreationData settings = new() { AllowRotation = true, ShowNotOwned = true };

        readonly Dictionary<SceneObject, CollectibleController> shown = [];

        public Grid(SceneObject root) => ContentArea.Pages(root, CardsOnPage, static (page, token) => FetchPage(page, CardsOnPage, token),
            content => content.AddLongGrid<CollectibleModel>(SmallestCard, static width => width * CollectibleFactory.FaceHeight / CollectibleFactory.FaceWidth,
                static _ => { }, Fill, Empty), out _);

        void Fill(SceneObject cell, CollectibleModel card)
        {
            Empty(cell);
            if (CollectibleFactory.Existing.Create(card, settings, cell) is not { } made) return;
            shown[cell] = made;
            var isFront = true;
            made.OnTap = tapped => _ = tapped.ExecuteAction(
                DisplayableItemAction.ROTATE_180, new DisplayableItemActionParams().SetParam(DisplayableItemActionParams.ROTATE_FRONT, isFront = !isFront));
        }

        void Empty(SceneObject cell)
        {
            if (shown.Remove(cell, out var card)) CollectibleFactory.Existing.Destroy(card);
        }
    }
}
