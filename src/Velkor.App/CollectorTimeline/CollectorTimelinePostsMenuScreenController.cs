using Velkor.Collectibles;
using Velkor.CuratedCollections;
using Velkor.UI;

namespace Velkor.CollectorTimeline;

/// <summary>What somebody can show: each kind is a tile with the thing that it is about.</summary>
static class CollectorTimelinePostsMenuScreenController
{
    const float TileHeight = 400, StandsOut = 84;

    public static void Build(SceneObject screen)
    {
        var page = screen.AddScrollingPage(0, Space.One);
        page.New("Above").Asks(height: StandsOut);
        var grid = page.AddTiles("Kinds", 400, TileHeight);
        grid.Get<GridGroup>()!.Spacing = new(Space.One, StandsOut);
        var cards = AddKind(grid, "CollectorTimeline/KIND_CARDS", "#2F7A5A", TimelinePostInfoType.Regular);
        var wishes = AddKind(grid, "CollectorTimeline/KIND_WISHES", "#8A5A14", TimelinePostInfoType.WishList);
        AddKind(grid, "CollectorTimeline/KIND_TRADES", "#2853AD", TimelinePostInfoType.TradeList).AddThing(URLs.GetPropImageUrl("place-trades"), 250, 250, Point.Top, 0, 44, above: 12);
        var album = AddKind(grid, "CollectorTimeline/KIND_COLLECTION", "#7A2438", TimelinePostInfoType.Curated).AddAlbum(182);
        album.Owner.Laid(Point.Top, 182, 182 * AlbumCover.Shape, 0, 50, 5);
        album.Show("own", "", null);
        Routine.Start(screen, async token => Lay(cards, wishes, album, await FindSome(token)));
    }

    /// <summary>The tiles look like what the person has. Without any they are plain.</summary>
    static async Task<IReadOnlyList<CollectibleModel>> FindSome(CancellationToken token)
    {
        if (CollectibleManager.Instance is not { } manager || ProfileManager.Instance?.Current is null) return [];
        return (await manager.GetCollectiblesWithCount(new() { ProfileId = ProfileManager.Existing.ProfileId, Mode = CollectionMode.MY_CARDS, PageCount = 6 }, token)).Data?.Things ?? [];
    }

    static void Lay(SceneObject cards, SceneObject wishes, AlbumCover album, IReadOnlyList<CollectibleModel> some)
    {
        if (some.Count == 0) return;
        foreach (var (index, (x, y, turn)) in new[] { (-70f, 36f, -9f), (74f, 30f, 9f), (0f, 52f, 0f) }.Index())
            if (index < some.Count) LayCard(cards, 160, x, y, turn).Show(some[index]);
        foreach (var (index, (x, y, turn)) in new[] { (-58f, 44f, -6f), (62f, 38f, 6f) }.Index())
            if (index < some.Count) LayCard(wishes, 165, x, y, turn).ShowPrint(some[^(index + 1)]);
        album.Show("own", "", some[0]);
    }

    static CardPlace LayCard(SceneObject tile, float width, float x, float y, float turn)
    {
        var card = tile.New("Card").Laid(Point.Top, width, width * CardPlace.Shape, x, y, turn).Add<CardPlace>();
        card.ShowsTag = false;
        return card;
    }

    static SceneObject AddKind(SceneObject grid, string term, string color, TimelinePostInfoType type)
    {
        var tile = grid.AddTile(term, Color.Parse(color));
        var name = tile.AddHeadline("", 46, align: Engine.Text.TextAlign.Centre).Localized(term);
        (name.MaxLines, name.SmallestFontSize) = (2, TypeSize.Body);
        name.Owner.Bottom(120, 24, 12, 12);
        tile.Pressable(() => Choose(type)).Localized(term);
        return tile;
    }

    static void Choose(TimelinePostInfoType type)
    {
        if (type == TimelinePostInfoType.Curated) Navigator.Open(LayoutDefinitions.SelectExistingCuratedCollectionScreen(static collection => Create(TimelinePostInfoType.Curated, collection)));
        else Create(type, null);
    }

    static void Create(TimelinePostInfoType type, CollectionInfo? collection) =>
        Navigator.Open(LayoutDefinitions.GetCollectorTimelinePostCreationScreen(new(type) { Collection = collection }), removeCurrent: true);
}
