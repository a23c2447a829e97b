using Velkor.Redemption;
using Velkor.Stores;
using Velkor.UI;

namespace Velkor.Home;

/// <summary>What may change something that lies at home.</summary>
[Flags]
public enum HomeChange
{
    None = 0,
    Grant = 1,
    /// <summary>Cards have gone to somebody else, or into a craft.</summary>
    Cards = 2,
    Campaign = 4,
    Article = 8,
    /// <summary>Something was bought, or was sold out.</summary>
    Purchase = 16,
    /// <summary>A gift of time was taken on another device.</summary>
    Gift = 32,
}

/// <summary>
/// What the server has said for the shelves at home. Whoever comes back finds it lying there, and the server is asked again only for what may have changed:
/// by something that has happened since, here or on another device, or in some minutes.
/// </summary>
sealed class HomeMemory
{
    static readonly RunSlot<HomeMemory> slot = new();
    static readonly TimeSpan keepsFor = TimeSpan.FromMinutes(5);

    readonly Dictionary<Type, Kept> answers = [];
    readonly List<(HomeChange Change, long Number)> changes = [];
    string reader = "";
    long number;

    HomeMemory()
    {
        if (GlobalEventDispatcher.Instance?.dispatcher is not { } dispatcher) return;
        dispatcher.AddListener<RedemptionAcquiredEvent>(_ => Note(HomeChange.Grant));
        dispatcher.AddListener<ProductPurchasedEvent>(_ => Note(HomeChange.Purchase));
        dispatcher.AddListener<ProductSoldOutEvent>(_ => Note(HomeChange.Purchase));
        dispatcher.AddListener<ActivityChangedEvent>(changed => Note(changed.Type switch
        {
            ActivityType.Trade or ActivityType.Crafting => HomeChange.Cards,
            ActivityType.Awards => HomeChange.Grant,
            ActivityType.Campaigns => HomeChange.Campaign,
            ActivityType.Articles => HomeChange.Article,
            // gifts are asked for by the profile, and who visits another edition for the first time has none yet
            ActivityType.Claim when ProfileManager.Instance?.Current is not null => HomeChange.Gift,
            _ => HomeChange.None,
        }));
    }

    public static HomeMemory Current => slot.Get(static () => new HomeMemory());

    /// <summary>Told when something has happened that may have changed what is shown.</summary>
    public Signal<HomeChange> Changed { get; } = new();

    static DateTimeOffset Now => AppRun.Current.Clock.GetUtcNow();

    /// <summary>The present, by which an answer says later what it knew of.</summary>
    public long Moment => number;

    void Note(HomeChange change)
    {
        if (change == HomeChange.None) return;
        changes.RemoveAll(past => past.Change == change);
        changes.Add((change, ++number));
        Changed.Invoke(change);
    }

    /// <summary>What a shelf has learned last, and whether that may still be so.</summary>
    public (object? Answer, bool IsFresh) Find(Type shelf, HomeChange changedBy)
    {
        Forget();
        if (!answers.TryGetValue(shelf, out var kept)) return default;
        var age = Now - kept.At;
        return (kept.Answer, age >= TimeSpan.Zero && age < keepsFor && !changes.Exists(change => changedBy.HasFlag(change.Change) && change.Number > kept.Moment));
    }

    /// <param name="moment">When it was asked for.</param>
    public void Keep(Type shelf, object answer, long moment)
    {
        Forget();
        answers[shelf] = new(answer, moment, Now);
    }

    public void Drop(Type shelf) => answers.Remove(shelf);

    // what was said to somebody else, or in another language
    void Forget()
    {
        var now = $"{ProfileManager.Instance?.ProfileId} {Localization.Current.Language.Code}";
        if (now == reader) return;
        answers.Clear();
        reader = now;
    }

    sealed record Kept(object Answer, long Moment, DateTimeOffset At);
}
