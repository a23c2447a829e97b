using SkiaSharp;

namespace Velkor.UI;

/// <summary>
/// The plate of the workbench. It is lit from above, and glows from the left as far as it is hot. Drawn once, and anew when its heat changes.
/// </summary>
public sealed class Steel : Graphic
{
    static readonly Color upper = Color.Parse("#72809C"), lower = Color.Parse("#2B3247"), ember = Color.Parse("#FF6A1A");
    static readonly MotionProperty<Steel, float> warmth = new(static steel => steel.heat, static (steel, heat) => steel.Heat = heat);

    float heat;
    bool isLocked;

    internal float Corner { get; init; }

    /// <summary>From cold to glowing, 0 to 1.</summary>
    public float Heat { get => heat; set => Set(ref heat, value); }

    /// <summary>Dark, as a machine that cannot be used yet.</summary>
    public bool IsLocked { get => isLocked; set => Set(ref isLocked, value); }

    /// <summary>What is laid into it and written on it.</summary>
    public SceneObject Place { get; internal set; } = null!;

    /// <summary>Gets hot or cold before one's eyes.</summary>
    public void WarmTo(float to, float seconds = 0.3f) => Owner.GetOrAdd<Motions>().Start(this, warmth, to, seconds);

    protected override void Draw(DrawPen pen)
    {
        var box = pen.Box;
        using var round = new SKRoundRect(box, Corner);
        pen.Canvas.ClipRoundRect(round, antialias: true);
        pen.Pour(box, SKShader.CreateLinearGradient(new(0, 0), new(0, box.Height), [upper.ToSkia(), Color.Lerp(upper, lower, 0.7f).ToSkia(), lower.ToSkia()],
            SKColorSpace.CreateSrgb(), [0, 0.3f, 1], SKShaderTileMode.Clamp));
        // brushed from left to right
        var chance = new Chance(19);
        for (var y = 2f; y < box.Height; y += 3 + chance.Next() * 5)
            pen.Canvas.DrawRect(SKRect.Create(0, y, box.Width, 1), pen.Fill(Color.White.WithAlpha(chance.Next() * 0.05f)));
        if (heat > 0)
            pen.Pour(box, SKShader.CreateRadialGradient(new(box.Width * 0.2f, box.Height * 0.4f), box.Width * 0.62f, [ember.ToSkia(heat * 0.95f), ember.ToSkia(heat * 0.4f), ember.ToSkia(0)],
                SKColorSpace.CreateSrgb(), [0, 0.45f, 1], SKShaderTileMode.Clamp));
        if (isLocked) pen.Canvas.DrawRect(box, pen.Fill(Theme.Current.Background.WithAlpha(0.62f)));
        pen.Canvas.DrawRoundRect(SKRect.Inflate(box, -1.5f, -1.5f), Corner, Corner, pen.Stroke(Color.White.WithAlpha(0.16f), 3));
    }
}

public static partial class Kit
{
    /// <summary>A plate of steel with room for hollows and words: see <see cref="Steel.Place"/>.</summary>
    /// <param name="corner">None for a tray along the lower edge.</param>
    public static Steel AddSteel(this SceneObject parent, float heat = 0, float corner = Space.Corner)
    {
        var item = parent.AddPainted("Steel", corner, 10, out var ground);
        return ground.Add(new Steel { Heat = heat, Corner = corner, Place = item });
    }
}
