using SkiaSharp;

namespace Velkor.UI;

/// <summary>The striped upper edge of a stamp card, in the colour of its place.</summary>
sealed class StripedEdge : Graphic
{
    public const float Height = 28;
    const float Corner = 10, Step = 30, Stripe = 11;

    protected override void Draw(DrawPen pen)
    {
        var (box, slant) = (pen.Box, pen.Box.Height * 0.4f);
        var save = pen.Canvas.Save();
        pen.Canvas.ClipRect(box, antialias: true);
        pen.Canvas.DrawRoundRect(SKRect.Create(0, 0, box.Width, box.Height + 2 * Corner), Corner, Corner, pen.Fill(Color));
        using var builder = new SKPathBuilder();
        for (var x = Corner; x < box.Width - Corner - slant; x += Step)
        {
            builder.MoveTo(x + slant, 0);
            builder.LineTo(x + slant + Stripe, 0);
            builder.LineTo(x + Stripe, box.Height);
            builder.LineTo(x, box.Height);
            builder.Close();
        }
        using var stripes = builder.Detach();
        pen.Canvas.DrawPath(stripes, pen.Fill(Theme.Paper.Background.WithAlpha(0.3f)));
        pen.Canvas.RestoreToCount(save);
    }
}

public static partial class Kit
{
    /// <summary>
    /// A card that is stamped for each thing done, with an edge in the colour of its place. It is a column: put a title, an <see cref="AddTally"/> and a
    /// button on it.
    /// </summary>
    /// <param name="above">18 when it can be handed in.</param>
    public static SceneObject AddStampCard(this SceneObject parent, Color edge, float above = 7)
    {
        var card = parent.AddPaper(above: above);
        card.Name = "Stamp card";
        card.Stacked(Axis.Vertical, Space.Half, new Margins(Space.OneAndHalf, StripedEdge.Height + Space.One, Space.OneAndHalf, Space.One));
        var strip = card.New("Edge").Top(StripedEdge.Height);
        strip.Add<LayoutElement>().IgnoreLayout = true;
        strip.Add(new StripedEdge { Color = edge });
        return card;
    }
}
