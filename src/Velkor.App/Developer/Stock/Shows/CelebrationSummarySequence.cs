/*
 * Plays the progress of several set versions in turn, inside one scene. The plan names one
 * progress group, and Init makes a numbered group for each version; the places found in ViewAdded
 * are paired with the versions in Play. From there each version goes through ShowCurrent, Count,
 * EndCount and ShowNext, moved on by the end of a timeline, by the lack of one, or by a press.
 * After the last version the show waits for a press before it completes.
 */
using Velkor.Device;
using Velkor.SetCollection;
using Velkor.UI;

namespace Velkor.Redemption;

public sealed class CelebrationSummaryData : DirectorSetSequenceData
{
    public CelebrationSummaryData(IReadOnlyList<VariantProgressModel> variants, string? theme)
    {
        VariantProgressData = variants;
        // An empty plan gets no groups, and Play then completes at once.
        if (variants.Count == 0) return;
        AddGroup(CelebrationSummarySequence.SCENE_GROUP_KEY, theme, "CamIn", "CamOut", "BGOpen", "BGClose");
        AddGroup(CelebrationSummarySequence.SET_PROGRESS_GROUP_KEY, null, "Show", "Increment", "Complete");
    }

    public IReadOnlyList<VariantProgressModel> VariantProgressData { get; }
}

/// <summary>Shows how far a grant has brought one version of a set after the other. Each has a group of timelines of its own, and a place where it is shown.</summary>
public sealed class CelebrationSummarySequence : CelebrationSequence<CelebrationSummaryData>
{
    public const string SCENE_GROUP_KEY = "Scene", SET_PROGRESS_GROUP_KEY = "SetProgress";
    const string Shown = "Show", Counted = "Increment", Completed = "Complete";

    enum SequenceState { None, Show, Increment, Complete, WaitToContinue }

    readonly List<SceneObject> places = [];
    readonly List<SetProgressCelebrationView> setViews = [];
    SequenceState state;
    int index;
    Routine? counting;

    string Group => $"{SET_PROGRESS_GROUP_KEY}{index}";

    public override void Init(DirectorSetSequenceData data, Action completed, Action iterated)
    {
        // This comes first because it resets the show and sets Data, which the next line reads.
        base.Init(data, completed, iterated);
        if (Data is not { VariantProgressData.Count: > 0 and var count }) return;
        // The first version takes over the planned group as SetProgress0 and the others get
        // copies. Three versions give SetProgress0 to SetProgress2, the names that Group builds
        // from index.
        ChangeGroupKey(SET_PROGRESS_GROUP_KEY, $"{SET_PROGRESS_GROUP_KEY}0");
        var keys = data.DirectorySetGroups[SET_PROGRESS_GROUP_KEY].Keys;
        for (var i = 1; i < count; i++) GenerateDirectorSetGroup(SET_PROGRESS_GROUP_KEY, keys, $"{SET_PROGRESS_GROUP_KEY}{i}");
    }

    protected override void ViewAdded(SceneObject view, string groupKey, string setKey)
    {
        if (groupKey.StartsWith(SET_PROGRESS_GROUP_KEY, StringComparison.Ordinal)) places.Add(view);
    }

    public override void Play()
    {
        if (Data is not { VariantProgressData: { Count: > 0 } variants })
        {
            Complete();
            return;
        }
        // Pairs by position and stops at the shorter list, so setViews may hold fewer entries than
        // there are versions.
        setViews.AddRange(places.Zip(variants, SetProgressCelebrationView.MakeLarge));
        ShowCurrent();
        OnIterate?.Invoke();
        PlaySet(SCENE_GROUP_KEY, CAMERA_IN_KEY);
        PlaySet(SCENE_GROUP_KEY, BG_OPEN_KEY);
    }

    // a template without a place for the version has nothing to show it with
    void ShowCurrent()
    {
        state = index < setViews.Count ? SequenceState.Show : SequenceState.WaitToContinue;
        if (state == SequenceState.Show && !PlaySet(Group, Shown, Count)) Count();
    }

    void Count()
    {
        state = SequenceState.Increment;
        var (view, variant) = (setViews[index], Data!.VariantProgressData[index]);
        // Spreads the steps over the timeline: 2 seconds for a change of 4 give 0.5 seconds a
        // step. Math.Max keeps a change of 0 from dividing by zero, and without a timeline the
        // step is 0.
        var step = (Find(Group, Counted)?.Duration ?? 0) / Math.Max(1, variant.ProgressChange);
        Restart(ref counting, async token =>
        {
            while (view.Rise()) await Wait.Seconds(step, token);
        });
        if (!PlaySet(Group, Counted, EndCount)) EndCount();
    }

    void EndCount()
    {
        state = SequenceState.Complete;
        foreach (var key in new[] { Shown, Counted }) Find(Group, key)?.JumpToEnd();
        // The paced count has to stop before the loop below raises the view to its final value,
        // however far it had come. That loop ends only when Rise returns false.
        counting?.Stop();
        while (setViews[index].Rise()) { }
        if (Data!.VariantProgressData[index].IsComplete)
        {
            VibrationManager.Instance?.Vibrate(1);
            if (PlaySet(Group, Completed, ShowNext)) return;
        }
        ShowNext();
    }

    void ShowNext()
    {
        // Both a press and the end of the timeline lead here. Once the show has moved on to
        // another state, a late call must not pass over a version.
        if (state != SequenceState.Complete) return;
        Find(Group, Completed)?.JumpToEnd();
        // the last one stays until the person goes on
        places[index].SetActive(index == setViews.Count - 1);
        // After the last version index equals setViews.Count, which ShowCurrent turns into
        // WaitToContinue.
        index++;
        ShowCurrent();
    }

    public override void Skip()
    {
        if (state is SequenceState.Show or SequenceState.Increment) EndCount();
        else if (state == SequenceState.Complete) ShowNext();
        else if (state == SequenceState.WaitToContinue) Complete();
    }

    public override void Reset()
    {
        counting?.Stop();
        (state, index) = (SequenceState.None, 0);
        // Places left from an earlier plan would shift the pairs that Play makes.
        places.Clear();
        setViews.Clear();
        base.Reset();
    }
}
