/*
 * Builds a page that shows cards and other table items for inspection. Cards are fetched first,
 * cut down to one for each combination of template, border, parallel and award flag, and sorted;
 * the filling step then gets that list. It lays out the table of looks, then a few cards tied to
 * one shared selection controller, then a pack, a trophy and an avatar made from models written in
 * place.
 */
using Velkor.Collectibles;
using Velkor.Customization;
using Velkor.DisplayableItems;
using Velkor.Packs;
using Velkor.Services;
using Velkor.Tempates;
using Velkor.Trophies;
using Velkor.UI;

namespace Velkor.Developer;

/// <summary>One card of each look that the server knows, in every size and state and with any of its signs; cards to be chosen; and the other things that lie on a table.</summary>
public static class ItemsScene
{
    const int Most = 4;

    public static void Build(SceneObject root) => ContentArea.Page(root, FetchLooks, Fill);

    /// <summary>One card of each front, border, version and effect.</summary>
    static async Task<ServiceResult<List<CollectibleModel>>> FetchLooks(CancellationToken token) =>
        (await CardsScene.Fetch(0, token)).Select(static cards =>
            cards.DistinctBy(static card => (card.PrimaryTemplateId, card.BorderKey, card.ParallelId, card.IsAward)).OrderBy(static card => card.Parallel?.SortKey).ToList());

    static void Fill(SceneObject page, List<CollectibleModel> cards)
    {
        CardLooks.Make(page, cards);
        AddChoice(page, cards);
        AddOthers(page);
    }

    static void AddChoice(SceneObject page, List<CollectibleModel> cards)
    {
        var title = page.AddTitle("");
        var choice = new CollectibleSelectionController(Most);
        // Attached before the first counts are set, so that a change raised by that call already
        // reaches the title.
        choice.OnSelectionChanged += (_, _, _, total) => title.Text = $"Chosen {total}/{Most}";
        // Card 1 counts twice and card 2 once, 3 of 4 in all, which leaves one to choose. With
        // fewer than three looks the index throws.
        choice.SetSelectionCounts([cards[1], cards[1], cards[2]]);
        var grid = page.AddTable(196, CardLooks.Shape);
        CollectibleController? last = null;
        foreach (var card in cards.Take(6))
            last = CollectibleFactory.Existing.Create(card, new() { LayerTypes = [LayerType.Selection], SelectionOverrideLimit = 3 }, grid.New(card.Id), choice);
        // Blocks the last card made, to show that state too. It cannot be null here: the indexes
        // above have already required three cards.
        last!.LayerController!.GetLayer<DisplayableItemSelectionLayer>()!.ForceSetBlocked(true);
    }

    static void AddOthers(SceneObject page)
    {
        page.AddTitle("Packs, trophies, avatars");
        var grid = page.AddTable(196, 1.4f);
        PackFactory.Existing.Create(new PackDefinitionModel { id = "pack", Name = "Pack", Image = "pack-pe311s" }, new PackCreationData { Size = TemplateSize.Normal }, grid.New("Pack"));
        TrophyFactory.Existing.Create(new TrophyModel(new TrophyDefinition { Id = "cup", DisplayName = "Cup", Image = "trophy-pe03" }), new TrophyCreationData { LayerTypes = [LayerType.Remove] }, grid.New("Trophy"));
        AvatarFactory.Existing.Create(new AvatarCustomizationDefinition("a", "Avatar", "avatar-pe201"), new AvatarCreationData { LayerTypes = [LayerType.Highlight] }, grid.New("Avatar"));
    }

    /// <summary>A sheet of paper with cells of one size.</summary>
    internal static SceneObject AddTable(this SceneObject page, float width, float shape)
    {
        var sheet = page.AddPanel("Table", Theme.Paper.Background).Themed(Theme.Paper);
        // The shape is height over width: 196 at 1.4 gives cells 274.4 high.
        sheet.Add(new GridGroup { Cell = new(width, width * shape), Spacing = new(Space.OneAndHalf), Padding = new Margins(Space.OneAndHalf), Align = Point.Top });
        return sheet;
    }
}
