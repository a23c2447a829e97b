namespace Velkor.UI;

/// <summary>Fades an object and all below it.</summary>
public sealed class AlphaEnhanceable : Enhanceable
{
    public required SceneObject Target { get; init; }
    public EnhanceableValue Value { get; init; } = new(0, 1);

    protected override void RefreshLevel() => Target.GetOrAdd<Group>().Alpha = Value.GetValueAtLevel(Level);
}

/// <summary>Changes a colour. Unlike places and sizes it never goes beyond its ends.</summary>
public sealed class ColorEnhanceable : Enhanceable
{
    public required Graphic Target { get; init; }

    /// <summary>The ends may be set at any time; they are seen with the next level.</summary>
    public Color MinColor { get; set; } = Color.White;
    public Color MaxColor { get; set; } = Color.White;

    protected override void RefreshLevel() => Target.Color = Color.Lerp(MinColor, MaxColor, Math.Clamp(Level, 0, 1));
}

/// <summary>Writes one text at level 0 and another above it.</summary>
public sealed class TextEnhanceable : Enhanceable
{
    public required Label Label { get; init; }
    public required string MinTerm { get; init; }
    public required string MaxTerm { get; init; }

    protected override void RefreshLevel() => Label.Text = I2Loc.Get(Level > 0 ? MaxTerm : MinTerm);
}

/// <summary>Leads an animation: the level is how far it is.</summary>
public sealed class AnimationEnhanceable : Enhanceable
{
    public required Animator Animator { get; init; }
    public string Parameter { get; init; } = "progress";

    protected override void RefreshLevel() => Animator.SetFloat(Parameter, Level);

    // an animator that was put away has forgotten it
    protected override void OnEnable() => RefreshLevel();
}
