using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>Where the thing stands that is shown.</summary>
public sealed class CelebrationRig : Component;

/// <summary>Says which one it is.</summary>
public sealed class CelebrationInfoView : Component
{
    public required Label Title { get; init; }
}

/// <summary>Brings one thing after the other onto a rig and says its name. The first press shows that at once, the second one goes on.</summary>
/// <param name="group">The group of its timelines.</param>
/// <param name="subject">How the names of its own timelines begin, as in "TrophyShow".</param>
public abstract class OneByOneSequence<TData>(string group, string subject) : CelebrationSequence<TData> where TData : DirectorSetSequenceData
{
    const string InfoShow = "InfoShow", InfoHide = "InfoHide";

    readonly string show = subject + "Show", hide = subject + "Hide", shownEvent = subject + "Shown";

    enum SequenceState { None, Setup, Open, Close }

    SequenceState state;
    int index, closing;
    CelebrationRig? rig;
    CelebrationInfoView? info;
    Routine? waiting;

    /// <summary>All timelines that such a show may have.</summary>
    internal static string[] KeysOf(string subject) => ["CamIn", "CamOut", "BGOpen", "BGClose", subject + "Show", subject + "Hide", InfoShow, InfoHide];

    /// <summary>Whether the plan has anything to show.</summary>
    protected abstract bool HasAny { get; }

    /// <summary>Whether whoever follows the show is told of each thing when it comes, and not with each press.</summary>
    protected virtual bool TellsOfEach => false;

    /// <summary>Known once the show is prepared.</summary>
    protected abstract int Count { get; }

    /// <summary>Puts a thing onto the rig. Its name is said when it has loaded.</summary>
    protected abstract (string? Name, Task? Loading) Place(int number, SceneObject on);

    /// <summary>Takes the thing away again, if there is one.</summary>
    protected abstract void GiveBack();

    /// <summary>Finds out what is to be shown.</summary>
    protected virtual Task Prepare(CancellationToken token) => Task.CompletedTask;

    protected override void ViewAdded(SceneObject view, string groupKey, string setKey)
    {
        rig = view.Get<CelebrationRig>() ?? rig;
        info = view.Get<CelebrationInfoView>() ?? info;
    }

    public override void Play()
    {
        if (!HasAny || rig is null)
        {
            Complete();
            return;
        }
        PlaySet(group, CAMERA_IN_KEY);
        PlaySet(group, BG_OPEN_KEY);
        Restart(ref waiting, async token =>
        {
            await Prepare(token);
            token.ThrowIfCancellationRequested();
            Setup();
        });
    }

    void Setup()
    {
        state = SequenceState.Setup;
        StopDirectors(show, hide, InfoShow, InfoHide);
        GiveBack();
        if (index >= Count)
        {
            StopDirectors(BG_OPEN_KEY);
            if (!PlaySet(group, BG_CLOSE_KEY, Complete)) Complete();
            return;
        }
        var (name, loading) = Place(index, rig!.Owner);
        Restart(ref waiting, async token =>
        {
            if (loading is { IsCompleted: false }) await Busy.While(() => Finish(loading));
            token.ThrowIfCancellationRequested();
            info?.Title.Text = name ?? "";
            state = SequenceState.Open;
            if (TellsOfEach) OnIterate?.Invoke();
            if (!PlaySet(group, show, null, Told)) PlayInfo();
        });
    }

    static async Task<bool> Finish(Task loading)
    {
        await loading;
        return true;
    }

    DirectorTimelineEventCallback Told => new(shownEvent, PlayInfo);

    void PlayInfo() => PlaySet(group, InfoShow);

    public override void Skip()
    {
        if (state == SequenceState.Close)
        {
            Next();
            return;
        }
        if (state != SequenceState.Open) return;
        if (!TellsOfEach) OnIterate?.Invoke();
        if (!JumpTo(group, show, Told)) Close();
    }

    void Close()
    {
        state = SequenceState.Close;
        StopDirectors(show, hide, InfoShow, InfoHide);
        closing = 2;
        foreach (var key in new[] { hide, InfoHide })
            if (!PlaySet(group, key, Closed)) Closed();
    }

    void Closed()
    {
        if (--closing <= 0 && state == SequenceState.Close) Next();
    }

    void Next()
    {
        index++;
        Setup();
    }

    public override void Reset()
    {
        waiting?.Stop();
        GiveBack();
        (state, index, rig, info) = (SequenceState.None, 0, null, null);
        base.Reset();
    }
}
