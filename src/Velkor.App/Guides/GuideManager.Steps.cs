using Velkor.Authorization;
using Velkor.Redemption;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Guides;

/// <summary>The way through the steps of a guide, and the ways out of it.</summary>
public sealed partial class GuideManager
{
    /// <summary>How long a lit button may lead to nothing, in seconds.</summary>
    const double LetsGoAfter = 5;

    const double Settles = 0.6;

    int currentStep, reports;
    bool isSeen;

    static RedemptionCelebrationManager? Celebrations => RedemptionCelebrationManager.Instance;

    /// <summary>Something else wants the person's attention.</summary>
    static bool IsBusy =>
        NavigationManager.Instance is { Navigating: true } || PopupManager.Instance is { IsShowing: true } || Celebrations is { IsPlaying: true }
        || LoadingManager.Instance?.IsFullScreenLoadingScreenDisplayed() == true;

    Task Start(GuideDefinition guide)
    {
        availableGuides.Remove(guide);
        if (GuideScript.Find(guide.GuideType) is not { } script) return Task.CompletedTask;
        if (script.Version < guide.Version)
        {
            PopupManager.Instance?.Instantiate(I2Loc.Get("Guides/UPDATE"));
            return Task.CompletedTask;
        }
        (currentGuide, currentStep, reports, isSeen) = (guide, 0, 0, false);
        NavigationLocks.Current.Take(this);
        BackButtonManager.Instance?.AddHandler(OnBack);
        Tell(new GuideStartedEvent(script.Type));
        Restart(ref leading, token => Lead(guide, script, token));
        return leading.Ended;
    }

    async Task Lead(GuideDefinition guide, GuideScript script, CancellationToken token)
    {
        var events = GlobalEventDispatcher.Existing.dispatcher;
        // the person is told what went wrong, and then finds the app as it is
        EventListener<ErrorPopupEvent> letGo = _ => LetGo();
        events.AddListener(letGo);
        try
        {
            while (currentStep < script.Steps.Count && await Take(script.Steps[currentStep], script, token)) currentStep++;
        }
        catch (OperationCanceledException) when (token.IsCancellationRequested && !IsDestroyed)
        {
            // skipped, or let go
        }
        finally
        {
            events.RemoveListener(letGo);
            Release();
            Tell(new GuideCompleteEvent(script.Type));
        }
        // whoever has gone elsewhere before they saw anything of it is led when they come back
        if (!isSeen) availableGuides.Add(guide);
        // what broke off at its beginning comes again at the next start
        if (script.Type != GuideTypes.FTUE || currentStep == 0) return;
        AnalyticsManager.Instance?.TrackFTUECompleted();
        await Wait.Until(static () => !IsBusy, Alive);
        await ShowGuestUserPrompt();
    }

    /// <summary>Gives back all that a guide holds.</summary>
    void Release()
    {
        if (currentGuide is null) return;
        currentGuide = null;
        TooltipManager.Instance?.HideTooltips();
        Celebrations?.LockSequenceFlow = false;
        BackButtonManager.Instance?.RemoveHandler(OnBack);
        NavigationLocks.Current.ReleaseAll(this);
    }

    /// <summary>Ends the guide that runs now, wherever it is. Nobody is led any further, and nothing is said about it.</summary>
    public void LetGo()
    {
        if (!InProgress) return;
        Stage.Run.Log.Warning($"The guide '{currentGuide!.GuideType}' let go at step {currentStep + 1}.");
        leading?.Stop();
    }

    async Task<bool> Take(GuideStep step, GuideScript script, CancellationToken token)
    {
        await Wait.Until(static () => !IsBusy, token);
        // on top of what the screens have put there meanwhile
        BackButtonManager.Instance?.AddHandler(OnBack);
        // between two steps nothing is pressed by accident
        var button = currentStep == 0 ? await FindButton(step, token) : await Busy.While(() => FindButton(step, token), isSeen: false);
        if (step.Item is not null && button is null)
        {
            if (step.InteractionType == GuideInteractionType.AWARD) PopupManager.Instance?.Instantiate(I2Loc.Get("Awards/No Awards"));
            LetGo();
            return false;
        }
        isSeen = true;
        var name = button is null ? await ShowNote(step, token) : await ShowButton(step, button, token);
        if (name is null)
        {
            LetGo();
            return false;
        }
        SendGuideStepCompleted(name, currentStep == script.Steps.Count - 1);
        return true;
    }

    static async Task<Button?> FindButton(GuideStep step, CancellationToken token)
    {
        await Wait.Seconds(step.Delay, token);
        if (step.Item is null) return null;
        var end = AppRun.Current.Stage.Time.UnscaledNow + step.Patience;
        Button? found = null;
        await Wait.Until(() => (found = GuideInteractionItem.Find(step.Item)) is not null || AppRun.Current.Stage.Time.UnscaledNow > end, token);
        return found;
    }

    /// <returns>What the person did, as it is counted; nothing when the note was taken away from them.</returns>
    static async Task<string?> ShowNote(GuideStep step, CancellationToken token)
    {
        if (TooltipManager.Instance is not { } tips) return null;
        var name = step.Name;
        var data = TooltipData.Of(step.Says, step.Thing is null ? null : URLs.GetPropImageUrl(step.Thing));
        foreach (var (term, chosen, act) in step.Choices) data.AddButton(new(term, () =>
        {
            name = chosen;
            act();
        }, step.Choices[^1].Term == term ? ButtonLook.Main : ButtonLook.Plain));
        var settings = new TooltipDisplaySettings(step.Choices.Count > 0 ? 0 : CloseMode.Button) { CloseTerm = step.CloseTerm };
        return await tips.ShowFullScreenTooltip(data, settings).WaitAsync(token) == PopupEnd.Removed ? null : name;
    }

    async Task<string?> ShowButton(GuideStep step, Button button, CancellationToken token)
    {
        if (TooltipManager.Instance is not { } tips) return null;
        var isDone = false;
        var events = GlobalEventDispatcher.Existing.dispatcher;
        EventListener<RedemptionCelebrationCompletedEvent> onCelebrated = _ => isDone = true;
        Action<UrlBuilder> onArrived = _ => isDone = true;
        var leads = step.InteractionType == GuideInteractionType.NAV;
        if (leads) NavigationManager.FinishedNavigatingEvent.Add(onArrived);
        else events.AddListener(onCelebrated);
        Celebrations?.LockSequenceFlow = !leads;
        try
        {
            (string, Action)? leave = MaySkip ? ("Guides/SKIP_TOUR", AskToSkip) : null;
            if (await tips.ShowTrackerTooltip(TooltipData.Of(step.Says), new(CloseMode.ForceInteraction), button, leave).WaitAsync(token) != PopupEnd.Confirmed) return null;
            var quietSince = Stage.Time.UnscaledNow;
            await Wait.Until(() =>
            {
                if (IsBusy) quietSince = Stage.Time.UnscaledNow;
                return isDone || Stage.Time.UnscaledNow - quietSince > LetsGoAfter;
            }, token);
            if (isDone && leads) await Busy.While(async () =>
            {
                await Wait.Seconds(Settles, token);
                return true;
            }, isSeen: false);
            return isDone ? step.Name : null;
        }
        finally
        {
            events.RemoveListener(onCelebrated);
            NavigationManager.FinishedNavigatingEvent.Remove(onArrived);
            Celebrations?.LockSequenceFlow = false;
        }
    }

    /// <summary>The first step is one press, and after the last one there is nothing to skip.</summary>
    bool MaySkip => currentGuide?.GuideType == GuideTypes.FTUE && currentStep > 0 && ConfigManager.Get(ConfigSection.FTUE, "allowSkipGuide", true);

    // nothing that lies behind the guide hears the key
    bool OnBack()
    {
        if (MaySkip) AskToSkip();
        return true;
    }

    void AskToSkip() => Run(async _ =>
    {
        var question = PopupManager.Instance?.Instantiate(I2Loc.Get("FTUE/SKIP_CONFIRM"), null, I2Loc.Get("Common/Yes"), I2Loc.Get("Common/No"));
        if (question is null || await question.Ended != PopupEnd.Confirmed || currentGuide is not { GuideType: { } type }) return;
        // whoever wants to leave does, whether the server hears of it or not
        Report(() => GuideService.Instance.SkipGuide(type));
        leading?.Stop();
    });

    void SendGuideStepCompleted(string name, bool isLast)
    {
        AnalyticsManager.Instance?.TrackEvent(name);
        if (currentGuide?.Id is not { } id) return;
        var step = new GuideStepCompletedRequest(id, ++reports, name, isLast);
        Report(() => GuideService.Instance.CompleteGuideStep(step));
    }

    /// <summary>Tells the server in the end, however long it is away: otherwise the person would be led the same way again.</summary>
    static void Report<T>(Func<Task<ServiceResult<T>>> tell)
    {
        var asker = AuthorizationManager.Jwt;
        RoutineManager.Start(async token =>
        {
            if (!await IsHeard()) await NetworkUtility.InsistLater(IsHeard, token);
        });

        // whoever is here now may be somebody else
        async Task<bool> IsHeard() => (asker is { Length: > 0 } && !AuthorizationManager.IsOwnToken(asker)) || await tell() is { HasData: true } or { IsRefused: true };
    }

    static void Tell<T>(T news) where T : IEvent => GlobalEventDispatcher.Instance?.dispatcher.Dispatch(news);
}
