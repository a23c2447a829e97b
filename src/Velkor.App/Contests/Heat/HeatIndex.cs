using Velkor.UI;

namespace Velkor.Contests;

/// <summary>Up to four lit boxes: the hotter, the more.</summary>
public sealed class HeatIndex : Component
{
    const int Count = 4;
    static readonly Color dark = Color.Black.WithAlpha(0.25f), glow = Color.Parse("#F2542D");

    readonly Panel[] boxes = new Panel[Count];

    /// <summary>For one lit box, for two, and so on.</summary>
    public IReadOnlyList<Color> Colors { get; init; } = [Color.Parse("#4F8FC0"), Color.Parse("#E0A72E"), Color.Parse("#F2542D"), Color.Parse("#FFE9C2")];

    public static HeatIndex Make(SceneObject parent, float size = 20)
    {
        var made = parent.AddRow(4, name: "Heat").Add<HeatIndex>();
        made.Owner.Get<StackGroup>()!.Align = Point.Left;
        for (var i = 0; i < Count; i++)
        {
            made.boxes[i] = made.Owner.AddPanel("Box", dark, 4).Asks(size, size).Get<Panel>()!;
            // paper is as light as the hottest
            (made.boxes[i].LineWidth, made.boxes[i].LineColor) = (2, Theme.Of(parent).Rim);
        }
        return made;
    }

    /// <summary>"1" is the hottest and "4" the coolest. What stands behind a dash doesn't matter.</summary>
    public void SetValue(string? heat)
    {
        var lit = heat?.Split('-')[0] is [>= '1' and <= '4' and var level] ? Count + 1 - (level - '0') : 0;
        for (var i = 0; i < Count; i++)
        {
            boxes[i].Color = i < lit ? Colors[lit - 1] : dark;
            boxes[i].LowerColor = i < lit ? Below(Colors[lit - 1]) : null;
        }
    }

    /// <summary>What the colour of a tier passes into: what is white-hot glows below, and would otherwise look empty.</summary>
    public static Color Below(Color heat) => Color.White.ContrastWith(heat) < 1.5f ? glow : Color.Lerp(heat, Color.Black, 0.42f);
}
