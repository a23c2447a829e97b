using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>
/// A celebration that is played by timelines alone. Whoever hosts it calls <see cref="DirectorSetSequence.Init"/> with a plan, then
/// <see cref="DirectorSetSequence.Play"/>, and <see cref="DirectorSetSequence.Skip"/> for each press.
/// </summary>
public abstract class CelebrationSequence<TData> : DirectorSetSequence where TData : DirectorSetSequenceData
{
    protected const string BG_OPEN_KEY = "BGOpen", BG_CLOSE_KEY = "BGClose", CAMERA_IN_KEY = "CamIn", CAMERA_OUT_KEY = "CamOut";

    /// <summary>What is shown; none before it begins, and for a plan of another kind.</summary>
    protected TData? Data { get; private set; }

    public override void Init(DirectorSetSequenceData data, Action completed, Action iterated)
    {
        Reset();
        Data = data as TData;
        base.Init(data, completed, iterated);
    }

    public override void Reset()
    {
        Data = null;
        base.Reset();
    }

    /// <summary>Plays a timeline of a group from its beginning. False when the group has none of that key.</summary>
    protected bool PlaySet(string group, string key, Action? completed = null, params ReadOnlySpan<DirectorTimelineEventCallback> callbacks)
    {
        if (Find(group, key) is not { } set) return false;
        set.Play(0, completed, callbacks.ToArray());
        return true;
    }

    /// <summary>Leads a timeline at once to an event that is still to come. False when that is over.</summary>
    protected bool JumpTo(string group, string key, DirectorTimelineEventCallback callback)
    {
        if (Find(group, key) is not { } set || set.GetActiveEvent(callback.Key) is not { } next) return false;
        set.Play(next.Time, null, callback);
        return true;
    }

    protected override void OnDestroy() => Reset();
}
