namespace Velkor.UI;

/// <summary>Turns while something goes on. It appears a little late, so that what is quick does not flicker.</summary>
public sealed class Spinner : Component, IAnimated, IControl
{
    const float AppearsAfter = 0.25f, TurnsPerSecond = 0.9f, Fades = 0.2f;

    Arc arc = null!;
    float time;

    Role IControl.Role => Role.Progress;
    string IControl.Label => I2Loc.Get("Common/LOADING");
    string IControl.Value => "";
    bool IControl.IsInteractable => false;
    void IControl.Act() { }

    protected override void OnEnable()
    {
        arc = Owner.Get<Arc>()!;
        time = 0;
        Animate(0);
    }

    public void Animate(float seconds)
    {
        time += seconds;
        arc.Color = arc.Color.WithAlpha(Math.Clamp((time - AppearsAfter) / Fades, 0, 1));
        if (time < AppearsAfter) return;
        arc.From = time * TurnsPerSecond * 360 % 360;
        arc.Sweep = 180 + 90 * MathF.Sin(time * 3);
    }
}
