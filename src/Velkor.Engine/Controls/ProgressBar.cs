namespace Velkor.Engine;

/// <summary>Shows how much of something is done.</summary>
public sealed class ProgressBar : Component, IControl
{
    float done;

    public float Done
    {
        get => done;
        set
        {
            var wanted = Math.Clamp(value, 0, 1);
            if (done == wanted || float.IsNaN(value)) return;
            done = wanted;
            PlaceFill();
        }
    }

    /// <summary>Covers its parent from the left edge as far as things are done.</summary>
    public SceneObject? Fill
    {
        get;
        set
        {
            field = value;
            PlaceFill();
        }
    }

    public string Label { get; set; } = "";

    Role IControl.Role => Role.Progress;
    string IControl.Value => done.ToString("P0", Stage.Run.Culture);
    bool IControl.IsInteractable => false;
    void IControl.Act() { }

    void PlaceFill() => Fill.Live()?.Transform.CoverPart(Axis.Horizontal, reversed: false, 0, done);
}
