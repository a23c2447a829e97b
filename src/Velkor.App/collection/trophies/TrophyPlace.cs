using Material.Icons;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Trophies;

/// <summary>A trophy on its shelf, with a lamp above it and its name on a label.</summary>
sealed class TrophyPlace : Component
{
    const float Glass = 58, LabelHeight = 40, Lights = 0.35f;

    ShelfLamp lamp = null!;
    Thing cup = null!;
    SceneObject glass = null!;
    Label name = null!;
    Button button = null!;
    TrophyModel? trophy;

    /// <summary>How high a shelf of some width is.</summary>
    public static float HeightFor(float width) => MathF.Round(Math.Min(width, 240) + Glass + 28);

    public static void Build(SceneObject cell, Action<TrophyModel> chosen)
    {
        var made = cell.Add<TrophyPlace>();
        made.lamp = cell.New("Lamp").Fill(0, 0, 0, Glass - 18).Add<ShelfLamp>();
        made.cup = cell.AddThing(null, 236, 236, Point.Bottom, 0, Glass - 21, above: 10);
        made.cup.StandIn = MaterialIconKind.Trophy;
        var glass = made.glass = cell.New("Glass").Bottom(Glass);
        glass.Add(new Panel { Color = Color.Parse("#FFD9AE").WithAlpha(0.26f), LowerColor = Color.Parse("#FFD9AE").WithAlpha(0.04f) });
        glass.New("Edge").Top(4).Add(new Panel { Color = Color.Parse("#FFE3BF").WithAlpha(0.9f) });
        var label = cell.AddPaper(PaperCut.Plain, 3).Bottom(LabelHeight, Glass - 12 - LabelHeight, 10, 10);
        made.name = label.AddText("", TypeSize.Small, align: TextAlign.Centre, weight: Kit.Bold).OneLine();
        made.name.SmallestFontSize = 20;
        made.name.Owner.Fill(Space.Half, 0, Space.Half);
        made.button = cell.Pressable(() => chosen(made.trophy!));
        cell.Get<FocusRing>()!.Inset = Space.Half;
    }

    /// <param name="isLast">Whether no place follows beside it, and its shelf goes on alone to the cabinet's edge.</param>
    public void Show(TrophyModel shown, bool isLast)
    {
        glass.Transform.AnchorMax = glass.Transform.AnchorMax with { X = isLast ? 10 : 1 };
        trophy = shown;
        cup.Show(URLs.GetFullSizeTrophyImageUrl(shown.Image));
        name.Text = button.Label = shown.Name ?? "";
    }

    /// <summary>The lamp goes on after a moment.</summary>
    public void LightUp(float after) => Run(async token =>
    {
        lamp.On = 0;
        await Wait.Seconds(after, token);
        Owner.GetOrAdd<Motions>().Start(lamp, ShelfLamp.OnProperty, 1f, Lights);
    });

    public void Clear() => cup.Show(null);
}
