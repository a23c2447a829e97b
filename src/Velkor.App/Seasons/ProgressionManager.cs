using Velkor.Redemption;
using Velkor.UI;

namespace Velkor.Seasons;

/// <summary>
/// The running season of whoever is signed in, for all who show how far they are. It is asked for once, and again after whatever may have brought experience.
/// </summary>
public sealed class ProgressionManager
{
    static readonly RunSlot<ProgressionManager> slot = new();
    static readonly TimeSpan keepsFor = TimeSpan.FromMinutes(5);

    string? owner;
    DateTimeOffset knownSince;
    Routine? asking;
    bool hasAsked, asksAgain;
    int leftBefore;

    ProgressionManager()
    {
        GlobalEventDispatcher.Existing.dispatcher
            .AddListener<RedemptionAcquiredEvent>(_ => Refresh())
            .AddListener<LanguageChangedEvent>(_ => Refresh())
            .AddListener<ActivityChangedEvent>(changed => { if (changed.Type == ActivityType.Season) Refresh(); });
        OwnProfile.Current.Changed.Add(ForgetOthers);
        ForgetOthers();
    }

    public static ProgressionManager Current => slot.Get(static () => new ProgressionManager());

    public static FeatureState State => FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_PROGRESSIONS);

    /// <summary>None before it is known, and while no season runs.</summary>
    public ProgressionModel? CurrentMainProgression { get; private set; }

    /// <summary>How many rewards wait, also those of the season before, which are gone a week after its end.</summary>
    public int? ClaimableCount => CurrentMainProgression?.ClaimableCount + leftBefore;

    /// <summary>Told whenever the season is known anew.</summary>
    public Signal Changed { get; } = new();

    /// <summary>Takes over what somebody else has learned.</summary>
    /// <param name="left">How many rewards of the season before can still be fetched.</param>
    internal void Show(ProgressionModel? season, int left)
    {
        leftBefore = left;
        CurrentMainProgression = season is { IsEndedSeason: false } ? season : null;
        knownSince = AppRun.Current.Clock.GetUtcNow();
        Changed.Invoke();
    }

    /// <summary>Asks again when what is known is some minutes old. Whatever happens here is followed anyway.</summary>
    public void RefreshOld()
    {
        if (CurrentMainProgression is null || (AppRun.Current.Clock.GetUtcNow() - knownSince).Duration() >= keepsFor) Refresh();
    }

    /// <summary>Asks for the latest news. What was known stays until they have come; what many want to know at once is asked once.</summary>
    public Task Refresh()
    {
        if (asking is { IsRunning: true })
        {
            asksAgain = hasAsked;
            return asking.Ended;
        }
        if (string.IsNullOrEmpty(owner) || State != FeatureState.On) return Task.CompletedTask;
        asking = RoutineManager.Start(async token =>
        {
            do
            {
                (hasAsked, asksAgain) = (false, false);
                await Wait.EndOfFrame(token);
                hasAsked = true;
                var asked = owner;
                var found = await ProgressionService.Instance.GetSummary(token);
                if (found.Data is { } summary && asked == owner) Show(summary.Season, summary.LeftBefore);
            }
            while (asksAgain);
        });
        return asking?.Ended ?? Task.CompletedTask;
    }

    void ForgetOthers()
    {
        var id = ProfileManager.Instance?.ProfileId;
        if (id == owner) return;
        owner = id;
        if (CurrentMainProgression is not null) Show(null, 0);
        Refresh();
    }
}
