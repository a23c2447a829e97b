using Material.Icons;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>Plays celebrations over the whole window, one after the other.</summary>
public sealed class RedemptionCelebrationManager : ComponentSingleton<RedemptionCelebrationManager>, IDeepLinkLockable
{
    /// <summary>So transparent that nothing is seen, and yet all is drawn.</summary>
    internal const float Unseen = 0.002f;
    const float Fades = 0.25f, Rhythm = 0.6f, LongestRest = 1.5f;

    /// <summary>Ends with the celebration that was asked for last.</summary>
    sealed record Queue(Task Ended);

    static readonly RunSlot<Queue> queue = new();

    SceneObject? view;
    List<CelebrationStep> steps = [];
    CelebrationStep? step;
    PackLift? lifted;
    CancellationTokenSource? playing, opening;
    double hurried = double.NegativeInfinity;
    bool willReturn;

    /// <summary>While a guide leads the person, there is no way out of a celebration before its end, nor one to anywhere else.</summary>
    public bool LockSequenceFlow { get; set; }

    /// <summary>Whether something is celebrated now.</summary>
    public bool IsPlaying => view is not null;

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

    /// <summary>Ends when nothing is celebrated. Below a celebration nobody would see what moves.</summary>
    public static ValueTask UntilSeen(CancellationToken token) => Wait.Until(static () => Instance is not { IsPlaying: true }, token);

    /// <summary>Lifts a pack that will be opened from where it lies, unless something else is celebrated just now.</summary>
    internal PackLift? Lift(Thing? pack) => !IsPlaying && pack.Live() is { IsRunning: true } lying ? lifted = PackLift.Make(Owner, lying, Kit.WantsCalm) : null;

    async Task<bool> PlayAsync(RedemptionCelebrationData data)
    {
        // what came first is celebrated first
        if (lifted != data.Lift) lifted.Live()?.PutBack();
        var events = GlobalEventDispatcher.Existing.dispatcher;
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
            // the reward was granted all the same
        }
        catch (Exception exception)
        {
            GELog.LogError($"A celebration broke off: {exception}");
        }
        finally
        {
            Cleanup();
            NavigationLocks.Current.Release(this);
            BackButtonManager.Instance?.RemoveHandler(OnBack);
            events.Dispatch(new RedemptionCelebrationCompletedEvent(data));
            AnalyticsManager.Instance?.TrackEvent("end_of_redemption_celebration");
        }
        return willReturn;
    }

    void Cleanup()
    {
        playing?.Dispose();
        (playing, opening, step) = (null, null, null);
        foreach (var left in steps) left.Live()?.Cleanup();
        steps = [];
        lifted.Live()?.PutBack();
        ShowScreens(true);
        var gone = view.Live();
        view = null;
        gone?.FadeTo(0, Fades, ended: gone.Destroy);
        if (gone is not null && willReturn) CatchLastPresses();
    }

    /// <summary>Whoever has gone on in rhythm presses on until they see that it is over: that must not open, or buy, what lies behind.</summary>
    void CatchLastPresses()
    {
        var rest = Owner.New("Rest").Fill();
        rest.Add(new Panel { Color = Color.Clear, CatchesPointer = true });
        rest.Add<FocusTrap>();
        BackButtonManager.Instance?.AddHandler(Stays);
        Run(async token =>
        {
            var (ended, last) = (Stage.Time.UnscaledNow, Stage.Time.UnscaledNow);
            await Wait.Until(() =>
            {
                var (now, keyboard) = (Stage.Time.UnscaledNow, Stage.Input.Keyboard);
                last = keyboard.WentDown(Key.Enter) || keyboard.WentDown(Key.Space) || keyboard.WentDown(Key.Escape) ? now : Math.Max(last, Stage.Input.Pointers.LastPress);
                return now - last >= Rhythm || now - ended >= LongestRest;
            }, token);
            BackButtonManager.Instance?.RemoveHandler(Stays);
            rest.Destroy();
        });

        bool Stays() => !rest.IsDestroyed;
    }

    /// <summary>What lies behind a celebration cannot be seen, and drawing it would cost more than the celebration itself.</summary>
    internal static void ShowScreens(bool areSeen) => AppRun.Current.Stage.Scenes.Find(SceneNames.LayoutTemplate)?.Root.Get<Canvas>()?.Enabled = areSeen;

    async Task PlaySequence(RedemptionCelebrationData data, CancellationToken token)
    {
        // whoever still reads what did not come, such as a pack that stays sealed, would miss the beginning
        await Wait.Until(static () => PopupManager.Instance is not { HasQuestion: true }, token);
        // whoever has had enough while the pack still rises wants to see the end, too
        using var hurried = opening = CancellationTokenSource.CreateLinkedTokenSource(token);
        var cover = view = Owner.New("Celebration").Fill();
        cover.Add<FocusTrap>();
        cover.Add<Group>().Alpha = Unseen;
        var room = CelebrationRoom.Make(cover, data.CollectibleContainers.Select(static container => container.ArtAddress).FirstOrDefault());
        var input = CelebrationInput.Make(room.Owner, () => step);
        var occasion = data.Theme is { } theme ? AddOccasion(cover, theme.Key) : null;
        if (!LockSequenceFlow)
            cover.AddIconButton(MaterialIconKind.Close, I2Loc.Get("Common/CLOSE"), HurryOn, Color.White).Owner.At(Point.TopRight, Space.Touch, Space.Touch, -Space.One, -Space.Two);
        var first = await Busy.While(async () =>
        {
            steps = await CelebrationPlan.Make(room, data, token);
            return await Prepare(0, token);
        }, isSeen: data.Lift.Live() is null);
        if (data.Lift.Live() is { } lift)
        {
            await lift.Risen.WaitAsync(token);
            cover.Get<Group>()!.Alpha = 1;
            lift.Live()?.GiveWay(first.Live()?.Owner.GetBelow<SealedPack>());
            ShowScreens(false);
        }
        else cover.FadeTo(1, Fades, ended: () => ShowScreens(false));
        try
        {
            hurried.Token.ThrowIfCancellationRequested();
            await PlaySteps(first, input, room, occasion, hurried.Token);
        }
        catch (OperationCanceledException) when (!token.IsCancellationRequested)
        {
            await PlayEnd(data, input, room, token);
        }
    }

    async Task PlaySteps(CelebrationStep? first, CelebrationInput input, CelebrationRoom room, SceneObject? occasion, CancellationToken token)
    {
        for (var next = first; next is not null;)
        {
            step = next;
            step.Owner.Get<Group>()!.Alpha = 1;
            step.Owner.SetActive(true);
            Stage.Input.Selection.Set(input.Owner);
            var following = Prepare(steps.IndexOf(step) + 1, token);
            step.IsLast = () => following is { IsCompletedSuccessfully: true, Result: null };
            await step.Play(token);
            room.Rest();
            step.Cleanup();
            step.Owner.Destroy();
            // what it was for has been said
            occasion.Live()?.Destroy();
            await room.Await(following, token);
            next = await following;
        }
    }

    /// <summary>Shows at once what there was still to see, and then what was completed.</summary>
    async Task PlayEnd(RedemptionCelebrationData data, CelebrationInput input, CelebrationRoom room, CancellationToken token)
    {
        opening = null;
        var hasUnseen = steps.OfType<CardsStep>().Any(static cards => cards.Live() is { HasUnseen: true });
        var more = steps.Skip(steps.IndexOf(step!) + 1).Count(static later => later is AmountStep or ThingStep or TitlesStep);
        foreach (var left in steps)
        {
            left.Live()?.Cleanup();
            left.Live()?.Owner.Destroy();
        }
        room.Rest();
        steps = await CelebrationPlan.MakeEnd(room, data, hasUnseen, more, token);
        var first = Prepare(0, token);
        await room.Await(first, token);
        await PlaySteps(await first, input, room, null, token);
    }

    /// <summary>The next step that has something to show, ready to play.</summary>
    async Task<CelebrationStep?> Prepare(int from, CancellationToken token)
    {
        for (var i = from; i < steps.Count; i++)
        {
            if (!await steps[i].Prepare(token)) continue;
            if (i > 0) _ = Rest(steps[i]);
            return steps[i];
        }
        return null;
    }

    /// <summary>Once all of it was drawn, a step costs nothing until its turn comes.</summary>
    async Task Rest(CelebrationStep later)
    {
        await Task.WhenAny(later.Made);
        if (step != later) later.Live()?.Owner.SetActive(false);
    }

    static SceneObject AddOccasion(SceneObject cover, string key)
    {
        var note = cover.AddNote(I2Loc.Get($"Rewards/THEME_{key.ToUpperInvariant()}"), size: TypeSize.Small).Owner.Parent!;
        note.At(Point.TopLeft, 0, 64, Space.OneAndHalf, -Space.Three);
        note.Add<ContentFitter>().Horizontal = Fit.Preferred;
        return note;
    }

    /// <summary>Ends the celebration because the person goes on to another screen.</summary>
    public void ForceComplete()
    {
        willReturn = false;
        Skip();
    }

    /// <summary>The person has seen enough. What was granted is theirs all the same.</summary>
    public void Skip() => playing?.Cancel();

    /// <summary>The person wants to see the end. Whoever wants it again has it at once, but not by a double press: that one means it once.</summary>
    void HurryOn()
    {
        var now = Stage.Time.UnscaledNow;
        if (opening is { IsCancellationRequested: false })
        {
            opening.Cancel();
            hurried = now;
        }
        else if (now - hurried > Pointers.DoubleClickSeconds) Skip();
    }

    bool OnBack()
    {
        if (!LockSequenceFlow) HurryOn();
        return true;
    }
}
