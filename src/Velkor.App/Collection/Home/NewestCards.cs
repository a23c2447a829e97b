using Velkor.CollectibleDetail;
using Velkor.Collectibles;
using Velkor.Home;
using Velkor.Profile;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Collection;

/// <summary>The cards that came last, on the table at home and on one's own page. Those that nobody has seen at home yet wear a sticker there.</summary>
sealed class NewestCards(bool isAtHome) : HomeShelf<List<CollectibleModel>>, ISizeWatcher
{
    const float SmallestCard = 118, Gap = 14, StickerSize = 66;

    /// <summary>What has lain here before, each card with how many copies there were: one more makes it new again.</summary>
    static PersonalPrefRecord<string> CardsSeen => QurelPlayerPrefs.OfEdition("NewestCardsSeen");

    readonly List<CollectibleController> shown = [];
    List<CollectibleModel> cards = [];
    SceneObject content = null!, row = null!;
    HashSet<string> seen = [];

    public static void Build(SceneObject shelf) => Build(shelf, isAtHome: true);

    static void Build(SceneObject shelf, bool isAtHome)
    {
        var content = shelf.AddColumn(Space.One, name: "Newest cards");
        content.AddShelfTitle("", "Home/VIEW_ALL", () => Open(isAtHome)).Localized("Home/NEWEST_CARDS");
        shelf.Add(new NewestCards(isAtHome) { content = content, row = content.New("Cards").Asks(height: 1) });
        content.SetActive(false);
    }

    public static void AddTo(SceneObject panel, ProfilePage page)
    {
        if (page.IsOwn) Build(panel, isAtHome: false);
    }

    protected override HomeChange ChangedBy => HomeChange.Grant | HomeChange.Cards;

    protected override Task<ServiceResult<List<CollectibleModel>>> Ask(CancellationToken token) => CollectibleManager.Existing.FetchRecentlyCollected(token);

    protected override void Show(List<CollectibleModel> found)
    {
        if (found.Select(NameOf).SequenceEqual(cards.Select(NameOf))) return;
        seen = [.. CardsSeen.p_Value.Split(' ', StringSplitOptions.RemoveEmptyEntries)];
        cards = found;
        Show();
    }

    public void OnSizeChanged() => Show();

    protected override void OnDestroy() => Clear();

    void Show()
    {
        Clear();
        content.SetActive(cards.Count > 0);
        if (cards.Count == 0 || Transform.Width < SmallestCard) return;
        var places = (int)((Transform.Width + Gap) / (SmallestCard + Gap));
        var width = (Transform.Width + Gap) / places - Gap;
        var height = MathF.Round(width * CardPlace.Shape);
        // beside the other half of a wide table there is room for more
        var rows = Math.Min(isAtHome && Stage.Root.Transform.Width >= LayoutTemplate.WideFrom ? 2 : 1, (cards.Count + places - 1) / places);
        row.Asks(height: rows * (height + Gap) - Gap);
        for (var i = 0; i < Math.Min(rows * places, cards.Count); i++)
        {
            var place = row.New("Place").At(Point.TopLeft, width, height, i % places * (width + Gap), -(i / places) * (height + Gap));
            if (CollectibleFactory.Existing.Create(cards[i], CollectibleCreationData.Default, place) is not { } card) continue;
            var index = i;
            card.OnTap = _ =>
            {
                AnalyticsManager.Instance?.Track("homescreen.recently_collected.clicked_card", "card_id", cards[index].Id);
                new CollectibleDetailInitializationData { CollectibleList = cards, StartIndex = index, PlaceOf = at => shown.ElementAtOrDefault(at)?.Owner }.Open();
            };
            shown.Add(card);
            // whoever is new here has nothing but new cards: one sticker says so
            if (isAtHome && (seen.Count == 0 ? i == 0 : !seen.Contains(NameOf(cards[i])))) place.AddSticker(I2Loc.Get("Home/NEW"), StickerSize, Point.TopLeft, -8, 14, -12);
        }
        if (isAtHome) CardsSeen.p_Value = string.Join(' ', cards.Select(NameOf));
    }

    static string NameOf(CollectibleModel card) => $"{card.Id}×{card.MyOwnedCount}";

    void Clear()
    {
        foreach (var card in shown) CollectibleFactory.Existing.Destroy(card);
        shown.Clear();
        row.Clear();
    }

    static void Open(bool isAtHome)
    {
        AnalyticsManager.Instance?.TrackEvent("homescreen.recently_collected.clicked_view_collection");
        Navigator.Open(LayoutDefinitions.GetLocalUserCollectionScreen(), clearStack: isAtHome);
    }
}
