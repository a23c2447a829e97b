/*
 * Builds one cell of a trophy cabinet and refills it as trophies come and go. Build makes the
 * parts once: lamp, cup, shelf, empty shelves, name label and button. Show then puts a trophy in,
 * OnSizeChanged places cup and label by the current width, and Clear empties the cell. BeChoosable
 * comes after Show, since it takes the trophy's id from Model, and Clear undoes its registration.
 */
using Material.Icons;
using Velkor.DisplayableItems;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Trophies;

/// <summary>A trophy on its shelf, with a lamp above it and its name on a label.</summary>
sealed class TrophyPlace : Component, IChosenItem<TrophyModel>, ISizeWatcher
{
    /// <summary>
    /// The shelf lies Glass above the bottom edge, and the other heights are counted from there:
    /// the label's lower edge is at 58 - 12 - 40 = 6, and the cup stands at 58 - 21 = 37.
    /// </summary>
    const float Glass = 58, LabelHeight = 40, Lights = 0.35f, Largest = 330, WidestLabel = 300;
    const int EmptyShelves = 3;

    /// <summary>In widths of a place: beyond the edge of any cabinet.</summary>
    const float FarAway = 10;

    static readonly TrophyCreationData choosable = new() { LayerTypes = [LayerType.Selection], SelectionMode = SelectionMode.Single };

    ShelfLamp lamp = null!;
    Thing cup = null!;
    SceneObject glass = null!, label = null!, below = null!;
    Label name = null!;
    Button button = null!;
    DisplayableItemSelectionController<TrophyModel>? choice;

    public TrophyModel? Model { get; private set; }
    public DisplayableItemLayerController? LayerController { get; private set; }

    /// <summary>How high a shelf of some width is.</summary>
    public static float HeightFor(float width) => MathF.Round(Math.Min(width, Largest) + Glass + 28);

    /// <summary>
    /// The button reads Model when it is pressed, not when it is built, so a cell that is shown
    /// another trophy passes on that one.
    /// </summary>
    public static void Build(SceneObject cell, Action<TrophyModel> chosen)
    {
        var made = cell.Add<TrophyPlace>();
        made.lamp = cell.New("Lamp").Fill(0, 0, 0, Glass - 18).Add<ShelfLamp>();
        made.cup = cell.AddThing(null, Largest, Largest, above: 10);
        made.cup.StandIn = MaterialIconKind.Trophy;
        made.glass = Cabinet.AddShelf(cell).Bottom(Glass);
        made.below = cell.New("Empty shelves").Fill();
        for (var i = 1; i <= EmptyShelves; i++)
        {
            // Anchors count in sizes of the cell, so shelf i lies i whole cells lower and keeps
            // the spacing of real rows at any size.
            var shelf = Cabinet.AddShelf(made.below).Bottom(Glass).Transform;
            (shelf.AnchorMin, shelf.AnchorMax) = (new(-FarAway, -i), new(FarAway, -i));
        }
        made.label = cell.AddPaper(PaperCut.Plain, 3);
        made.name = made.label.AddText("", TypeSize.Small, align: TextAlign.Centre, weight: Kit.Bold).OneLine();
        made.name.SmallestFontSize = 20;
        made.name.Owner.Fill(Space.Half, 0, Space.Half);
        made.button = cell.Pressable(() => chosen(made.Model!));
        cell.Get<FocusRing>()!.Inset = Space.Half;
    }

    public void OnSizeChanged()
    {
        var size = Math.Min(Transform.Width, Largest) - 4;
        cup.Owner.At(Point.Bottom, size, size, 0, Glass - 21);
        label.At(Point.Bottom, Math.Min(Transform.Width - 20, WidestLabel), LabelHeight, 0, Glass - 12 - LabelHeight);
    }

    /// <param name="isLast">Whether no place follows: its shelf goes on alone to the cabinet's edge, and those below are empty.</param>
    public void Show(TrophyModel shown, bool isLast)
    {
        // Both cases are set each time, so a cell that was last and no longer is gets its short
        // shelf back.
        glass.Transform.AnchorMax = glass.Transform.AnchorMax with { X = isLast ? FarAway : 1 };
        below.SetActive(isLast);
        Model = shown;
        cup.Show(URLs.GetFullSizeTrophyImageUrl(shown.Image));
        name.Text = button.Label = shown.Name ?? "";
    }

    /// <summary>Lets the trophy be one of those that are chosen.</summary>
    public void BeChoosable(DisplayableItemSelectionController<TrophyModel> controller)
    {
        var model = Model!;
        // The layers are made once and kept through Clear; a later trophy only initializes them
        // again.
        LayerController ??= DisplayableItemLayerController.Make(Owner.New("Choice").Fill(Space.OneAndHalf, Space.One, Space.OneAndHalf, Glass));
        LayerController.Initialize(model, choosable);
        // Assigned rather than added, so choosing again with another trophy replaces the handler
        // that reported the former id.
        LayerController.OnSelectionChanged = (by, _) => controller.ApplySelectionChange(model.Id, by);
        (choice = controller).Register(this);
    }

    /// <summary>The lamp goes on after a moment.</summary>
    public void LightUp(float after) => Run(async token =>
    {
        // Dark first, so that a lamp already lit also starts from nothing.
        lamp.On = 0;
        await Wait.Seconds(after, token);
        Owner.GetOrAdd<Motions>().Start(lamp, ShelfLamp.OnProperty, 1f, Lights);
    });

    public void Clear()
    {
        // Must come before choice is dropped; without BeChoosable there is none, and nothing to
        // unregister.
        choice?.Unregister(this);
        LayerController?.Cleanup();
        (choice, Model) = (null, null);
        cup.Show(null);
    }
}
