using SkiaSharp;

namespace Velkor.UI;

/// <summary>
/// Darkness over everything but one thing, which stays in the light of the lamp and can be pressed: elsewhere a press ends here.
/// </summary>
public sealed class Spotlight : Graphic, ILateUpdated
{
    const float Ring = 12, MovesIn = 0.25f;
    static readonly MotionProperty<Spotlight, float> arrival = new(static light => light.arrived, static (light, arrived) => light.arrived = arrived);

    SceneObject? target;
    SKRect place, from;
    float arrived = 1;

    /// <summary>Lights another thing; none leaves all dark.</summary>
    public void Show(SceneObject? lit)
    {
        (target, from) = (lit, place);
        arrived = place.IsEmpty || Kit.WantsCalm ? 1 : 0;
        if (arrived < 1) Owner.GetOrAdd<Motions>().Start(this, arrival, 1f, MovesIn, Easing.CubicInOut);
    }

    // what is lit may scroll, or grow
    public void OnLateUpdate()
    {
        var wanted = SKRect.Empty;
        if (target.Live() is { IsActive: true } thing)
        {
            var seen = SeenPlace.Of(thing, Owner);
            wanted = SKRect.Create(Transform.Width / 2 + seen.Middle.X - seen.Size.X / 2, Transform.Height / 2 - seen.Middle.Y - seen.Size.Y / 2, seen.Size.X, seen.Size.Y);
            // the ring of what stands at the window's edge is seen, too
            wanted.Intersect(new SKRect(Ring, Ring, Transform.Width - Ring, Transform.Height - Ring));
        }
        Set(ref place, arrived >= 1 ? wanted : new SKRect(Between(from.Left, wanted.Left), Between(from.Top, wanted.Top), Between(from.Right, wanted.Right), Between(from.Bottom, wanted.Bottom)));
    }

    float Between(float a, float b) => a + (b - a) * arrived;

    protected override bool Holds(SKPoint point) => !place.Contains(point);

    protected override void Draw(DrawPen pen)
    {
        var save = pen.Canvas.Save();
        using (var hole = new SKRoundRect(place, Space.Corner)) pen.Canvas.ClipRoundRect(hole, SKClipOperation.Difference, true);
        pen.Canvas.DrawRect(pen.Box, pen.Fill(Color));
        pen.Canvas.RestoreToCount(save);
        if (place.IsEmpty) return;
        for (var i = 0; i < 3; i++)
            pen.Canvas.DrawRoundRect(SKRect.Inflate(place, 2 + i * 5, 2 + i * 5), Space.Corner + 2 + i * 5, Space.Corner + 2 + i * 5, pen.Stroke(Kit.LampLight.WithAlpha(0.8f / (1 + i * 2)), 4));
    }
}

public static partial class Kit
{
    /// <summary>Darkens all of the parent but one thing: see <see cref="Spotlight.Show"/>.</summary>
    public static Spotlight AddSpotlight(this SceneObject parent) => parent.New("Spotlight").Fill().Add(new Spotlight { Color = Theme.Current.Shade, CatchesPointer = true });
}
