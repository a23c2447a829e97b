using System.Numerics;
using Velkor.Engine.Text;

namespace Velkor.UI;

/// <summary>Takes the ink out of a stamp where the rubber did not print.</summary>
sealed class WornInk : Graphic
{
    protected override void Draw(DrawPen pen) => StampInk.Wear(pen.Canvas, pen.Box, 0.55f);
}

public static partial class Kit
{
    /// <summary>
    /// A word that was stamped across what is settled: in the theme's <see cref="Theme.Good"/> of paper what was agreed, in <see cref="Sticker.Red"/> what
    /// was refused or has failed, in its quiet text what is merely over. On anything but paper it is a label of its own.
    /// </summary>
    /// <param name="width">A long word is made smaller.</param>
    /// <param name="turn">5 to 9 degrees to either side: no stamp is straight.</param>
    public static SceneObject AddStamp(this SceneObject parent, string text, Color ink, float width, Vector2 point, float x = 0, float y = 0, float turn = -8)
    {
        var height = width * 0.27f;
        var stamp = parent.New("Stamp").Laid(point, width, height, x, y, turn).Themed(Theme.Paper);
        stamp.GetOrAdd<LayoutElement>().IgnoreLayout = true;
        if (Theme.Of(parent) != Theme.Paper) stamp.Add(new Panel { Color = Theme.Paper.Background.WithAlpha(0.94f), Radius = 14, Shadow = 4 });
        // as one look, out of which the gaps are taken
        var print = stamp.New("Ink").Fill();
        print.Add<Sheet>();
        print.AddPanel("Frame", Color.Clear, 12).Fill().Get<Panel>()!.Line(ink, 5);
        print.AddPanel("Line", Color.Clear, 7).Fill(9, 9, 9, 9).Get<Panel>()!.Line(ink, 2);
        var words = print.AddTitle(text, height * 0.52f, TextAlign.Centre, ink).OneLine();
        words.SmallestFontSize = TypeSize.Small * 0.75f;
        words.Owner.Fill(height * 0.26f, 4, height * 0.26f, 4);
        print.New("Gaps").Fill().Add<WornInk>();
        return stamp;
    }

    /// <summary>Draws a line around a panel.</summary>
    internal static void Line(this Panel panel, Color color, float width) => (panel.LineColor, panel.LineWidth) = (color, width);
}
