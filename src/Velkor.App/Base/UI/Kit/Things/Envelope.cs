using SkiaSharp;

namespace Velkor.UI;

/// <summary>A letter as it came, or opened: paler, and flat on the table. Its words stand on it.</summary>
public sealed class Envelope : Graphic
{
    const float Corner = 10, Edge = 12, Stripe = 18, Step = 28;
    static readonly Color blue = Color.Parse("#2F5FC4");

    bool isOpened;

    public bool IsOpened { get => isOpened; set => Set(ref isOpened, value); }

    protected override float Bleed => 24;

    protected override void Draw(DrawPen pen)
    {
        var box = pen.Box;
        pen.CastShadow(box, Corner, isOpened ? 4 : 10);
        pen.Canvas.DrawRoundRect(box, Corner, Corner, pen.Fill(isOpened ? Color.Lerp(Theme.Paper.Background, Theme.Paper.Raised, 0.75f) : Theme.Paper.Background));
        var save = pen.Canvas.Save();
        using var whole = new SKRoundRect(box, Corner);
        pen.Canvas.ClipRoundRect(whole, antialias: true);
        // the stripes of letters that have come by air
        DrawStripes(pen, 0, Sticker.Red);
        DrawStripes(pen, Step, blue);
        pen.Canvas.RestoreToCount(save);
    }

    void DrawStripes(DrawPen pen, float from, Color color)
    {
        using var builder = new SKPathBuilder();
        for (var x = from - Step; x < pen.Box.Width + Edge; x += 2 * Step)
        {
            builder.MoveTo(x + Edge, 0);
            builder.LineTo(x + Edge + Stripe, 0);
            builder.LineTo(x + Stripe, Edge);
            builder.LineTo(x, Edge);
            builder.Close();
        }
        using var stripes = builder.Detach();
        pen.Canvas.DrawPath(stripes, pen.Fill(color.WithAlpha(isOpened ? 0.35f : 0.95f)));
    }
}

public static partial class Kit
{
    /// <summary>A letter in its envelope, for a row of the post. All on it is ink.</summary>
    public static Envelope AddEnvelope(this SceneObject parent, bool isOpened = false) =>
        parent.New("Envelope").Themed(Theme.Paper).Add(new Envelope { IsOpened = isOpened });
}
