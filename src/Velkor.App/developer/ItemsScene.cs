using Velkor.Collectibles;
using Velkor.DisplayableItems;
using Velkor.Tempates;
using Velkor.UI;

namespace Velkor.Developer;

/// <summary>One card with each of its signs, and some that can be chosen together.</summary>
public static class ItemsScene
{
    const int Most = 4;

    public static void Build(SceneObject root) => ContentArea.Page(root, static token => CardsScene.Fetch(9, token), Fill);

    static void Fill(SceneObject page, List<CollectibleModel> cards)
    {
        AddHeld(page, cards.Take(2));
        page.AddTitle("Signs");
        var signs = AddGrid(page);
        foreach (var type in Enum.GetValues<LayerType>()) Add(signs, cards[0], new() { LayerTypes = [type] });
        Add(signs, cards[1], new() { LayerTypes = [LayerType.Status, LayerType.Need, LayerType.Boost, LayerType.Type, LayerType.Count, LayerType.Restricted] });

        var chosen = page.AddTitle("");
        var choice = new CollectibleSelectionController(Most);
        choice.OnSelectionChanged += (_, _, _, total) => chosen.Text = $"Chosen {total}/{Most}";
        choice.SetSelectionCounts([cards[1], cards[1], cards[2]]);
        var all = AddGrid(page);
        foreach (var card in cards) Add(all, card, new() { LayerTypes = [LayerType.Selection], SelectionOverrideLimit = 3 }, choice);
        all.Children[^1].GetBelow<CollectibleController>()!.LayerController!.GetLayer<DisplayableItemSelectionLayer>()!.ForceSetBlocked(true);
    }

    /// <summary>They lean after the pointer, and turn over when they are pressed.</summary>
    static void AddHeld(SceneObject page, IEnumerable<CollectibleModel> cards)
    {
        page.AddTitle("In the hand");
        var grid = AddGrid(page, 300);
        foreach (var card in cards)
        {
            var held = Add(grid, card, new() { Type = TemplateType.MeshTemplate, Size = TemplateSize.Normal, AllowRotation = true });
            var isFront = true;
            held?.OnTap = tapped => _ = tapped.ExecuteAction(
                DisplayableItemAction.ROTATE_180, new DisplayableItemActionParams().SetParam(DisplayableItemActionParams.ROTATE_FRONT, isFront = !isFront));
        }
    }

    static SceneObject AddGrid(SceneObject page, float width = 196)
    {
        var sheet = page.AddPanel("Sheet", Theme.Paper.Background).Themed(Theme.Paper);
        sheet.Add(new GridGroup { Cell = new(width, width * CollectibleFactory.FaceHeight / CollectibleFactory.FaceWidth), Spacing = new(Space.OneAndHalf), Padding = new Margins(Space.OneAndHalf), Align = Point.Top });
        return sheet;
    }

    static CollectibleController? Add(SceneObject grid, CollectibleModel card, CollectibleCreationData settings, CollectibleSelectionController? choice = null) =>
        CollectibleFactory.Existing.Create(card, settings, grid.New(card.FullName), choice);
}
