using Material.Icons;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>Plays celebrations over the whole window, one after the other.</summary>
public sealed class RedemptionCelebrationManager : ComponentSingleton<RedemptionCelebrationManager>, IDeepLinkLockable
{
    /// <summary>Ends with the celebration that was asked for last.</summary>
    sealed record Queue(Task Ended);

    static readonly RunSlot<Queue> queue = new();

    SceneObject? view;
    CelebrationStep? step;
    CancellationTokenSource? playing;
    bool willReturn;

    internal static void BuildScene(SceneObject scene)
    {
        scene.Add<Canvas>().Order = Layer.Celebration;
        scene.New("Celebrations").Fill().Add<RedemptionCelebrationManager>();
    }

    /// <summary>
    /// Plays a celebration once those before it have ended. False when the person left it for another screen. Whatever happens in it, the app can be
    /// used again afterwards.
    /// </summary>
    public static async Task<bool> Play(RedemptionCelebrationData data)
    {
        var ended = new TaskCompletionSource();
        var before = queue.Value;
        queue.Value = new Queue(ended.Task);
        if (before is not null) await before.Ended;
        try
        {
            return Instance is not { } manager || await manager.PlayAsync(data);
        }
        finally
        {
            ended.SetResult();
        }
    }

    async Task<bool> PlayAsync(RedemptionCelebrationData data)
    {
        var events = GlobalEventDispatcher.Existing.dispatcher;
        var selected = Stage.Input.Selection.Current;
        events.Dispatch(new RedemptionCelebrationStartedEvent(data));
        NavigationLocks.Current.Take(this);
        BackButtonManager.Instance?.AddHandler(OnBack);
        willReturn = true;
        playing = CancellationTokenSource.CreateLinkedTokenSource(Alive);
        try
        {
            await PlaySequence(data, playing.Token);
        }
        catch (OperationCanceledException) when (playing.IsCancellationRequested)
        {
            // it was granted all the same
        }
        catch (Exception exception)
        {
            GELog.LogError($"A celebration broke off: {exception}");
        }
        finally
        {
            playing.Dispose();
            (playing, step) = (null, null);
            view.Live()?.Destroy();
            NavigationLocks.Current.Release(this);
            BackButtonManager.Instance?.RemoveHandler(OnBack);
            if (selected.Live() is { IsActive: true }) Stage.Input.Selection.Set(selected);
            events.Dispatch(new RedemptionCelebrationCompletedEvent(data));
            AnalyticsManager.Instance?.TrackEvent("end_of_redemption_celebration");
        }
        return willReturn;
    }

    async Task PlaySequence(RedemptionCelebrationData data, CancellationToken token)
    {
        var cover = view = Owner.New("Celebration").Fill();
        cover.Add<FocusTrap>();
        // drawn, but not seen until all of its first moment has been drawn once
        var look = cover.Add(new Group { Alpha = 0.002f });
        var room = CelebrationRoom.Make(cover);
        var input = CelebrationInput.Make(room.Owner, () => step);
        var steps = CelebrationPlan.Make(room, data);
        cover.AddIconButton(MaterialIconKind.Close, I2Loc.Get("Common/CLOSE"), OnExit, Color.White).Owner.At(Point.TopRight, Space.Touch, Space.Touch, -Space.One, -Space.Two);
        var next = steps.Count > 0 ? Prepare(steps, 0, token) : Task.FromResult<CelebrationStep?>(null);
        var first = await Busy.While(() => next);
        while (first is not null)
        {
            step = first;
            Stage.Input.Selection.Set(input.Owner);
            first.Owner.Get<Group>()!.Alpha = 1;
            if (look.Alpha < 1) cover.FadeTo(1, 0.25f);
            var following = Prepare(steps, steps.IndexOf(first) + 1, token);
            first.IsLast = following.IsCompletedSuccessfully && following.Result is null;
            await first.Play(token);
            room.Rest();
            first.Owner.Destroy();
            first = await following;
        }
        step = null;
        await cover.FadeTo(0, 0.25f).Ended(token);
    }

    /// <summary>The next step that has something to show, ready to play.</summary>
    static async Task<CelebrationStep?> Prepare(List<CelebrationStep> steps, int from, CancellationToken token)
    {
        for (var i = from; i < steps.Count; i++)
            if (await steps[i].Prepare(token)) return steps[i];
        return null;
    }

    /// <summary>Ends the celebration because the person goes on to another screen.</summary>
    public void ForceComplete()
    {
        willReturn = false;
        OnExit();
    }

    void OnExit() => playing?.Cancel();

    bool OnBack()
    {
        // what lies above goes first
        if (PopupManager.Instance is { IsShowing: true }) return false;
        OnExit();
        return true;
    }
}
