using SkiaSharp;

namespace Velkor.Engine;

/// <summary>A part of a ring, such as a round meter or a turning sign that something goes on.</summary>
public sealed class Arc : Graphic
{
    float from, sweep = 360, width = 8;

    /// <summary>Where it begins, in degrees clockwise from the top.</summary>
    public float From { get => from; set => Set(ref from, value); }

    /// <summary>How far it reaches, in degrees.</summary>
    public float Sweep { get => sweep; set => Set(ref sweep, Math.Clamp(value, 0, 360)); }
    public float Width { get => width; set => Set(ref width, value); }

    protected internal override void Draw(DrawPen pen)
    {
        if (sweep <= 0) return;
        var side = Math.Min(pen.Box.Width, pen.Box.Height) - width;
        var ring = SKRect.Create(pen.Box.MidX - side / 2, pen.Box.MidY - side / 2, side, side);
        var stroke = pen.Stroke(Color, width);
        stroke.StrokeCap = SKStrokeCap.Round;
        if (sweep >= 360) pen.Canvas.DrawOval(ring, stroke);
        else pen.Canvas.DrawArc(ring, from - 90, sweep, false, stroke);
    }
}
