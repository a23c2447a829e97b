/*
 * Moves transforms by one chase, repeated in each Animate: a random push shifts a target, a capped
 * momentum builds towards it, and that momentum changes a scale or an angle. GraphRandomizer
 * builds its bars in OnCreate and moves them only between Play and Stop, both of which first set
 * them back. A bar's current value is kept nowhere but in its scale. RectCompassRandomizer has no
 * such switch and moves whenever it is animated.
 */
using System.Numerics;

namespace Velkor.Core.Art;

/// <summary>Bars that grow and shrink as if they showed something: each has its momentum and a goal that wanders.</summary>
public sealed class GraphRandomizer : Component, IAnimated
{
    sealed class BarData(SceneObject bar, bool isMirrored)
    {
        public SceneObject Bar => bar;
        public bool IsMirrored => isMirrored;
        public float Momentum { get; set; }
        public float Target { get; set; }
    }

    readonly List<BarData> bars = [];

    /// <summary>Makes one bar, as tall and wide as it is at scale 1.</summary>
    public required Action<SceneObject> BarTemplate { get; init; }
    public bool Vertical { get; init; }
    public required int Count { get; init; }

    /// <summary>From the middle of one bar to that of the next.</summary>
    public required float Spacing { get; init; }

    /// <summary>Each bar has another one that grows the other way.</summary>
    public bool DoubleSided { get; init; } = true;
    public float StartValue { get; init; }
    public Spread MinMaxValue { get; init; } = 1;
    public float MomentumAcceleration { get; init; } = 0.2f;
    public float MomentumThreshold { get; init; } = 0.02f;
    public float TargetChange { get; init; } = 4;
    public bool IsPlaying { get; private set; }

    protected override void OnCreate()
    {
        for (var i = 0; i < Count; i++)
        {
            // Centres the row on the owner: four bars with a spacing of 10 lie at -15, -5, 5 and
            // 15.
            var place = Spacing * (i - (Count - 1) / 2f);
            foreach (var isMirrored in DoubleSided ? new[] { false, true } : [false])
            {
                var bar = Owner.Build($"{(isMirrored ? "Inverse" : "")}Bar{i + 1}", BarTemplate);
                bar.Transform.AnchoredPosition = Vertical ? new Vector2(place, 0) : new Vector2(0, place);
                bars.Add(new BarData(bar, isMirrored));
            }
        }
        ResetMovement();
    }

    public void Play()
    {
        ResetMovement();
        IsPlaying = true;
    }

    public void Stop()
    {
        IsPlaying = false;
        ResetMovement();
    }

    void ResetMovement()
    {
        foreach (var bar in bars)
        {
            (bar.Momentum, bar.Target) = (0, 0);
            // StartValue is not clamped, so a bar can rest outside MinMaxValue until the first
            // animated frame brings it in.
            SetValue(bar, bar.IsMirrored ? -StartValue : StartValue);
        }
    }

    public void Animate(float seconds)
    {
        if (!IsPlaying) return;
        foreach (var bar in bars)
        {
            // A draw from 0 to 1 becomes a push either way; with a TargetChange of 4 and 0.02
            // seconds it is at most 0.08.
            var wanted = bar.Target + TargetChange * seconds * (2 * (float)Stage.Run.NextRandom() - 1);
            bar.Target = ClampMinMax(wanted, bar.IsMirrored);
            var now = Vertical ? bar.Bar.Transform.Scale.Y : bar.Bar.Transform.Scale.X;
            // Momentum is a step in scale for each call. At 0.02 seconds it gains 0.004, so five
            // calls lead from rest to the default cap of 0.02.
            bar.Momentum = Math.Clamp(bar.Momentum + (now < wanted ? 1 : -1) * MomentumAcceleration * seconds, -MomentumThreshold, MomentumThreshold);
            SetValue(bar, ClampMinMax(now + bar.Momentum, bar.IsMirrored));
        }
    }

    /// <summary>
    /// For mirrored bars the bounds swap as well as change sign, 0.2 to 1 becoming -1 to -0.2,
    /// because Math.Clamp throws when the lower bound exceeds the upper.
    /// </summary>
    float ClampMinMax(float value, bool invert) =>
        invert ? Math.Clamp(value, -MinMaxValue.Most, -MinMaxValue.Least) : Math.Clamp(value, MinMaxValue.Least, MinMaxValue.Most);

    void SetValue(BarData bar, float value) => bar.Bar.Transform.Scale = Vertical ? new Vector3(1, value, 1) : new Vector3(value, 1, 1);
}

/// <summary>A needle that never comes quite to rest about an angle.</summary>
public sealed class RectCompassRandomizer : Component, IAnimated
{
    const float Widest = 89;

    float momentum, target, angle;

    public float TargetAngle { get; init; }
    public float MomentumAcceleration { get; init; } = 4;
    public float MomentumThreshold { get; init; } = 1.2f;
    public float TargetChange { get; init; } = 200;

    /// <summary>
    /// Brings the angle into -180 to 180, so that 350 starts as -10 and lies close to a target near
    /// 0.
    /// </summary>
    protected override void OnCreate() => angle = MathF.IEEERemainder(Transform.EulerDegrees.Z, 360);

    public void Animate(float seconds)
    {
        var change = TargetChange * seconds * (2 * (float)Stage.Run.NextRandom() - 1);
        target = Math.Clamp(target + change, TargetAngle - Widest, TargetAngle + Widest);
        momentum = Math.Clamp(momentum + (angle < target ? 1 : -1) * MomentumAcceleration * seconds, -MomentumThreshold, MomentumThreshold);
        // Only the target is held within 89 degrees of TargetAngle; the needle can swing past it
        // until its momentum turns.
        angle += momentum;
        Transform.EulerDegrees = Transform.EulerDegrees with { Z = angle };
    }
}
