using System.Numerics;

namespace Velkor.Art;

/// <summary>Lets the graphic of its object light up and go out again and again, each time somewhere else within the parent.</summary>
public sealed class RandomizedFloatingGraphic : Component
{
    Graphic graphic = null!;
    Routine? blinking;
    bool isRandomizing, hasBegun;

    public bool RandomizeOnAwake { get; init; } = true;

    /// <summary>How brightly it is seen while it does not blink.</summary>
    public float StartAlpha { get; init; } = 1;

    /// <summary>Seconds in which it goes out before it blinks for the first time, and those that it waits then in addition.</summary>
    public float StartFadeTime { get; init; }
    public float StartDelayTime { get; init; }
    public Func<float, float> StartFadeOutEase { get; init; } = Easing.QuadraticIn;

    /// <summary>Seconds that it stays dark, that it takes to light up and go out, and that it stays lit in between.</summary>
    public Spread SpawnTimeMinMax { get; init; } = 1;
    public Spread BlinkTimeMinMax { get; init; } = 1;
    public Spread HoldTimeMinMax { get; init; }

    public float AlphaMin { get; init; }
    public float AlphaMax { get; init; } = 1;

    /// <summary>Each time one of these takes the place of <see cref="AlphaMax"/>.</summary>
    public IReadOnlyList<float> AlphaMaxes { get; init; } = [];
    public Func<float, float> FadeInEase { get; init; } = Easing.QuadraticOut;
    public Func<float, float> FadeOutEase { get; init; } = Easing.QuadraticIn;

    public bool RandomizePosition { get; init; } = true;

    /// <summary>Without it the object keeps its own scale.</summary>
    public Spread? ScaleMinMax { get; init; }

    /// <summary>It has one of these each time, and <see cref="StartColor"/> before the first; without any it keeps its own.</summary>
    public IReadOnlyList<Color> Colors { get; init; } = [];
    public Color StartColor { get; init; } = Color.White;

    protected override void OnCreate()
    {
        graphic = Owner.Get<Graphic>()!;
        isRandomizing = RandomizeOnAwake;
        if (!isRandomizing) SetAlpha(StartAlpha);
    }

    protected override void OnEnable()
    {
        if (isRandomizing) RestartWhileActive(ref blinking, Blink);
    }

    public void Randomize()
    {
        (isRandomizing, hasBegun) = (true, false);
        if (IsRunning) RestartWhileActive(ref blinking, Blink);
    }

    public void StopRandomize()
    {
        isRandomizing = false;
        blinking?.Stop();
        SetAlpha(StartAlpha);
    }

    public void SetAlpha(float alpha) => graphic.Color = graphic.Color.WithAlpha(alpha);
    public void SetColor(Color color) => graphic.Color = color.WithAlpha(graphic.Color.A);

    async Task Blink(CancellationToken token)
    {
        var run = Stage.Run;
        if (!hasBegun && StartFadeTime > 0)
        {
            if (Colors.Count > 0) SetColor(StartColor);
            await Tween.Run(StartFadeTime, StartFadeOutEase, share => SetAlpha(float.Lerp(StartAlpha, 0, share)), token);
        }
        while (true)
        {
            SetAlpha(AlphaMin);
            if (hasBegun) Spawn(run);
            // at least until the next frame, or it would never end where nothing takes any time
            await Wait.Seconds(SpawnTimeMinMax.Draw(run) + (hasBegun ? 0 : StartDelayTime), token);
            // at first, what it lies in may not have had its size before
            if (!hasBegun) Spawn(run);
            hasBegun = true;
            var (half, most) = (BlinkTimeMinMax.Draw(run) / 2, AlphaMaxes.Count > 0 ? AlphaMaxes[run.NextRandom(0, AlphaMaxes.Count)] : AlphaMax);
            await Tween.Run(half, FadeInEase, share => SetAlpha(float.Lerp(AlphaMin, most, share)), token);
            if (HoldTimeMinMax.Draw(run) is > 0 and var hold) await Wait.Seconds(hold, token);
            await Tween.Run(half, FadeOutEase, share => SetAlpha(float.Lerp(most, AlphaMin, share)), token);
        }
    }

    void Spawn(AppRun run)
    {
        if (ScaleMinMax?.Draw(run) is { } scale) Transform.Scale = new Vector3(scale, scale, 1);
        if (Colors.Count > 0) SetColor(Colors[run.NextRandom(0, Colors.Count)]);
        if (!RandomizePosition) return;
        var (around, size) = (Owner.Parent!.Transform, Transform.Size * new Vector2(Transform.Scale.X, Transform.Scale.Y));
        var corner = around.LowerLeft + (around.Size - size) * new Vector2((float)run.NextRandom(), (float)run.NextRandom());
        Transform.LocalPosition = new Vector3(corner + Transform.Pivot * size, 0);
    }
}

/// <summary>Starts and stops several together.</summary>
public sealed class RandomizedFloatingGraphicGroupController(params IReadOnlyList<RandomizedFloatingGraphic> randomizedGraphics)
{
    public void Randomize()
    {
        foreach (var graphic in randomizedGraphics) graphic.Randomize();
    }

    public void StopRandomize()
    {
        foreach (var graphic in randomizedGraphics) graphic.StopRandomize();
    }
}
