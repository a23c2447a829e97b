namespace Velkor.Engine;

/// <summary>Shows which part of a longer thing is seen, and moves it. Its handle is as long as that part.</summary>
public class Scrollbar : SlidingControl, ISizeWatcher
{
    float position, share = 1;

    /// <summary>From 0 to 1, in the direction of the bar.</summary>
    public float Position
    {
        get => position;
        set
        {
            var wanted = Math.Clamp(value, 0, 1);
            if (position == wanted || float.IsNaN(value)) return;
            SetWithoutNotify(wanted, share);
            Changed.Invoke(wanted);
        }
    }

    /// <summary>How much of the whole is seen.</summary>
    public float Share { get => share; set => SetWithoutNotify(position, value); }

    /// <summary>The handle is never shorter, however little is seen of a long thing.</summary>
    public float ShortestHandle { get; init; }

    public Signal<float> Changed { get; } = new();

    public override Role Role => Role.Scrollbar;

    /// <summary>What it scrolls has keys of its own.</summary>
    public override bool CanFocus => false;
    protected override string SpokenValue => position.ToString("P0", Stage.Run.Culture);
    protected override float Place => position;
    protected override float HandleShare => Math.Max(share, Math.Min(1, ShortestHandle / Math.Max(1, Transform.Length(Direction))));
    protected override float KeyStep => 0.1f;

    public void SetWithoutNotify(float newPosition, float newShare)
    {
        newPosition = Math.Clamp(newPosition, 0, 1);
        newShare = Math.Clamp(newShare, 0, 1);
        if (position == newPosition && share == newShare) return;
        (position, share) = (newPosition, newShare);
        PlaceParts();
    }

    // a shortest handle takes another share of a longer bar
    public void OnSizeChanged() => PlaceParts();

    protected internal override void OnEnable()
    {
        base.OnEnable();
        PlaceParts();
    }

    protected override void MoveTo(float place) => Position = place;
}
