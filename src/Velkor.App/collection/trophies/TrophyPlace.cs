using Material.Icons;
using Velkor.DisplayableItems;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Trophies;

/// <summary>A trophy on its shelf, with a lamp above it and its name on a label.</summary>
sealed class TrophyPlace : Component, IChosenItem<TrophyModel>
{
    const float Glass = 58, LabelHeight = 40, Lights = 0.35f, CupSize = 236;

    static readonly TrophyCreationData choosable = new() { LayerTypes = [LayerType.Selection], SelectionMode = SelectionMode.Single };

    ShelfLamp lamp = null!;
    Thing cup = null!;
    SceneObject glass = null!;
    Label name = null!;
    Button button = null!;
    DisplayableItemSelectionController<TrophyModel>? choice;

    public TrophyModel? Model { get; private set; }
    public DisplayableItemLayerController? LayerController { get; private set; }

    /// <summary>How high a shelf of some width is.</summary>
    public static float HeightFor(float width) => MathF.Round(Math.Min(width, 240) + Glass + 28);

    public static void Build(SceneObject cell, Action<TrophyModel> chosen)
    {
        var made = cell.Add<TrophyPlace>();
        made.lamp = cell.New("Lamp").Fill(0, 0, 0, Glass - 18).Add<ShelfLamp>();
        made.cup = cell.AddThing(null, CupSize, CupSize, Point.Bottom, 0, Glass - 21, above: 10);
        made.cup.StandIn = MaterialIconKind.Trophy;
        made.glass = Cabinet.AddShelf(cell).Bottom(Glass);
        var label = cell.AddPaper(PaperCut.Plain, 3).Bottom(LabelHeight, Glass - 12 - LabelHeight, 10, 10);
        made.name = label.AddText("", TypeSize.Small, align: TextAlign.Centre, weight: Kit.Bold).OneLine();
        made.name.SmallestFontSize = 20;
        made.name.Owner.Fill(Space.Half, 0, Space.Half);
        made.button = cell.Pressable(() => chosen(made.Model!));
        cell.Get<FocusRing>()!.Inset = Space.Half;
    }

    /// <param name="isLast">Whether no place follows beside it, and its shelf goes on alone to the cabinet's edge.</param>
    public void Show(TrophyModel shown, bool isLast)
    {
        glass.Transform.AnchorMax = glass.Transform.AnchorMax with { X = isLast ? 10 : 1 };
        Model = shown;
        cup.Show(URLs.GetFullSizeTrophyImageUrl(shown.Image));
        name.Text = button.Label = shown.Name ?? "";
    }

    /// <summary>Lets the trophy be one of those that are chosen.</summary>
    public void BeChoosable(DisplayableItemSelectionController<TrophyModel> controller)
    {
        var model = Model!;
        LayerController ??= DisplayableItemLayerController.Make(Owner.New("Choice").Fill(Space.Half, Space.One, Space.Half, Glass));
        LayerController.Initialize(model, choosable);
        LayerController.OnSelectionChanged = (by, _) => controller.ApplySelectionChange(model.Id, by);
        (choice = controller).Register(this);
    }

    /// <summary>The lamp goes on after a moment.</summary>
    public void LightUp(float after) => Run(async token =>
    {
        lamp.On = 0;
        await Wait.Seconds(after, token);
        Owner.GetOrAdd<Motions>().Start(lamp, ShelfLamp.OnProperty, 1f, Lights);
    });

    public void Clear()
    {
        choice?.Unregister(this);
        LayerController?.Cleanup();
        (choice, Model) = (null, null);
        cup.Show(null);
    }
}
