using Velkor.Home;
using Velkor.Login;
using Velkor.Redemption;
using Velkor.Settings;

namespace Velkor.Guides;

/// <summary>
/// Leads people through the guides that the server offers them, one at a time. Whatever goes wrong on the way, the guide lets go and the app is whole.
/// </summary>
public sealed partial class GuideManager : ComponentSingleton<GuideManager>, IStartupSystemAsync, IDeepLinkLockable
{
    const double DiscoversAfter = 0.7;

    readonly TaskCompletionSource notificationsCanBeActivated = new();
    List<GuideDefinition> availableGuides = [];

    /// <summary>For whom they are, and on which day. Guests are offered others than members, and some guides have to wait.</summary>
    string? knownFor;

    /// <summary>Who sees the app for the first time in this run. They are reminded of nothing, also when they have their first steps behind them.</summary>
    string? newcomer;
    Task<bool>? finding;
    Routine? leading;
    GuideDefinition? currentGuide;
    bool hasInvited;

    public bool InProgress => currentGuide is not null;

    static bool HasFTUEGuide =>
        ConfigManager.Get(ConfigSection.Guide, "ShowFTUEGuide", false) && FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_GUIDE) == FeatureState.On;

    protected override void OnCreate()
    {
        base.OnCreate();
        if (StartupManager.Instance is { } startup) startup.NotificationsCanBeActivated = Task.WhenAll(startup.NotificationsCanBeActivated, notificationsCanBeActivated.Task);
        NavigationManager.FinishedNavigatingEvent.Add(DiscoverGuideByNavigation);
        this.Hear<RedemptionCelebrationCompletedEvent>(OnCelebrated);
    }

    protected override void OnDestroy()
    {
        NavigationManager.FinishedNavigatingEvent.Remove(DiscoverGuideByNavigation);
        Release();
    }

    public Task<bool> StartupAsync()
    {
        // nobody waits for it, and home asks again
        Run(async token =>
        {
            await Wait.Until(static () => ProfileManager.Instance?.Current is not null, token);
            if (!await FindGuides()) notificationsCanBeActivated.TrySetResult();
        });
        return Task.FromResult(true);
    }

    /// <summary>Asks what the person is offered, unless that is known. Somebody else may have signed in.</summary>
    Task<bool> FindGuides() => finding is { IsCompleted: false } ? finding : finding = FetchGuides();

    async Task<bool> FetchGuides()
    {
        if (ProfileManager.Instance?.Current is not { } own) return false;
        var person = $"{own.Id} {own.IsGuest} {DateTimeUtility.UtcNow.Date.Ticks}";
        if (knownFor == person) return true;
        var found = await GuideService.Instance.GetGuideDefinitions();
        if (!found.HasData) return false;
        (knownFor, availableGuides) = (person, found.Data.GuideDefinitions?.FindAll(static guide => guide.IsOfThisEdition) ?? []);
        if (HasFTUEGuide && FindFTUEGuide() is not null) newcomer = own.Id;
        else if (newcomer != own.Id) notificationsCanBeActivated.TrySetResult();
        return true;
    }

    GuideDefinition? FindFTUEGuide() => availableGuides.Find(static guide => guide.GuideType == GuideTypes.FTUE);

    /// <summary>Home asks: whoever is new is led through their first steps, once. It ends when they have ended.</summary>
    /// <returns>Whether there was anything to be led through.</returns>
    public async Task<bool> StartFTUEGuide()
    {
        // somebody has come home while they are led
        if (InProgress) await leading!.Ended;
        else if (!HasFTUEGuide || !await FindGuides() || InProgress || FindFTUEGuide() is not { } guide) return false;
        else await Start(guide);
        return true;
    }

    /// <summary>Where nobody is led, guests are invited at each start.</summary>
    public async Task<bool> InviteWithoutGuide() => !HasFTUEGuide && await ShowGuestUserPrompt();

    /// <summary>Offers guests an account: now they have something to lose.</summary>
    async Task<bool> ShowGuestUserPrompt()
    {
        if (hasInvited || ProfileManager.Instance?.Current is not { IsGuest: true }) return false;
        hasInvited = true;
        await LoginNavigationHandler.ShowContinueAsGuestPopup();
        return true;
    }

    /// <summary>Some guides wait until the person comes to the place that they are about.</summary>
    void DiscoverGuideByNavigation(UrlBuilder url)
    {
        if (InProgress)
        {
            // whoever has to sign in again is led nowhere
            if (url.Layout is null) LetGo();
            return;
        }
        Run(async token =>
        {
            await Wait.Seconds(DiscoversAfter, token);
            if (NavigationManager.Instance is not { Navigating: false } navigation) return;
            var place = navigation.GetMostRecentlyViewedSceneName();
            await Discover(guide => guide.GuideType is { Length: > 0 } type && place.Contains(type, StringComparison.Ordinal));
        });
    }

    /// <summary>Whoever has opened a box is asked whether they want to hear of the next one.</summary>
    void OnCelebrated(RedemptionCelebrationCompletedEvent celebrated)
    {
        // whoever has switched all notices off has answered already, and a yes would bring all of them back
        if (celebrated.Data.Theme is not MysteryBoxThemeModel || !HomeTurns.MayAsk || !AppSettings.IsAllowed(AppSettings.ALLOW_NOTIFICATIONS)) return;
        Run(async token =>
        {
            await Wait.Until(static () => !IsBusy, token);
            // they may have gone on already
            if (NavigationManager.Instance is not { FirstScreenName: SceneNames.HomeMenuScene, ScreenCount: 1 }) return;
            if (await Discover(static guide => guide.GuideType == GuideTypes.NOTIFICATION)) HomeTurns.Note();
        });
    }

    /// <returns>Whether there was a guide for that.</returns>
    async Task<bool> Discover(Predicate<GuideDefinition> isMeant)
    {
        if (InProgress || !await FindGuides() || InProgress || PopupManager.Instance is not { IsShowing: false }) return false;
        // the first steps begin at home, when it is their turn
        if (availableGuides.Find(guide => guide.GuideType != GuideTypes.FTUE && isMeant(guide)) is not { } guide) return false;
        await Start(guide);
        return true;
    }
}
