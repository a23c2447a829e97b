using Velkor.Tempates;
using Velkor.Trophies;
using Velkor.UI;

namespace Velkor.Redemption;

public sealed class TrophyCelebrationData : DirectorSetSequenceData
{
    public TrophyCelebrationData(IReadOnlyList<TrophyModel> trophies, string? theme)
    {
        Trophies = trophies;
        if (trophies.Count > 0)
            AddGroup(TrophyCelebrationSequence.TROPHY_GROUP_KEY, theme, "CamIn", "CamOut", "BGOpen", "BGClose", "TrophyShow", "TrophyHide", "InfoShow", "InfoHide");
    }

    public IReadOnlyList<TrophyModel> Trophies { get; }
}

/// <summary>Where the trophy stands that is shown.</summary>
public sealed class TrophyCelebrationRig : Component;

/// <summary>Says which one it is.</summary>
public sealed class TrophyCelebrationInfoView : Component
{
    public required Label Title { get; init; }
}

/// <summary>Brings one trophy after the other onto a rig and says its name. The first press shows that at once, the second one goes on.</summary>
public sealed class TrophyCelebrationSequence : CelebrationSequence<TrophyCelebrationData>
{
    public const string TROPHY_GROUP_KEY = "Trophy", TROPHY_SHOWN_EVENT_KEY = "TrophyShown";
    const string Show = "TrophyShow", Hide = "TrophyHide", InfoShow = "InfoShow", InfoHide = "InfoHide";

    enum SequenceState { None, Setup, Open, Close }

    SequenceState state;
    int index, closing;
    TrophyCelebrationRig? rig;
    TrophyCelebrationInfoView? info;
    TrophyController? shown;
    Routine? waiting;

    protected override void ViewAdded(SceneObject view, string groupKey, string setKey)
    {
        rig = view.Get<TrophyCelebrationRig>() ?? rig;
        info = view.Get<TrophyCelebrationInfoView>() ?? info;
    }

    public override void Play()
    {
        if (Data is not { Trophies.Count: > 0 } || rig is null)
        {
            Complete();
            return;
        }
        PlaySet(TROPHY_GROUP_KEY, CAMERA_IN_KEY);
        PlaySet(TROPHY_GROUP_KEY, BG_OPEN_KEY);
        Setup();
    }

    void Setup()
    {
        state = SequenceState.Setup;
        StopDirectors(Show, Hide, InfoShow, InfoHide);
        GiveBack();
        if (index >= Data!.Trophies.Count)
        {
            Complete();
            return;
        }
        var trophy = Data.Trophies[index];
        shown = TrophyFactory.Existing.Create(trophy, new TrophyCreationData { Size = TemplateSize.Normal }, rig!.Owner);
        Restart(ref waiting, async token =>
        {
            if (shown?.LoadingTask is { IsCompleted: false } loading) await Busy.While(() => loading);
            token.ThrowIfCancellationRequested();
            info?.Title.Text = trophy.Name ?? "";
            state = SequenceState.Open;
            if (!PlaySet(TROPHY_GROUP_KEY, Show, null, Told)) PlayInfo();
        });
    }

    DirectorTimelineEventCallback Told => new(TROPHY_SHOWN_EVENT_KEY, PlayInfo);

    void PlayInfo() => PlaySet(TROPHY_GROUP_KEY, InfoShow);

    public override void Skip()
    {
        if (state == SequenceState.Close)
        {
            Next();
            return;
        }
        if (state != SequenceState.Open) return;
        OnIterate?.Invoke();
        if (!JumpTo(TROPHY_GROUP_KEY, Show, Told)) Close();
    }

    void Close()
    {
        state = SequenceState.Close;
        StopDirectors(Show, Hide, InfoShow, InfoHide);
        closing = 2;
        foreach (var key in new[] { Hide, InfoHide })
            if (!PlaySet(TROPHY_GROUP_KEY, key, Closed)) Closed();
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

    void GiveBack()
    {
        if (shown.Live() is { } trophy) TrophyFactory.Instance?.Destroy(trophy);
        shown = null;
    }

    public override void Reset()
    {
        waiting?.Stop();
        GiveBack();
        (state, index, rig, info) = (SequenceState.None, 0, null, null);
        base.Reset();
    }
}
