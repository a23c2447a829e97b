namespace Velkor.UI;

/// <summary>What a badge can count.</summary>
public enum ActivityType { Spin, Missions, Trade, Crafting, Awards, Claim, Contests, Mail, Campaigns, Threads, Articles }

/// <summary>Who knows how many things wait in each feature.</summary>
public interface IActivityCounts
{
    static readonly RunSlot<IActivityCounts> current = new();

    /// <summary>The counts of this run; none before somebody counts.</summary>
    static IActivityCounts? Current { get => current.Value; set => current.Value = value; }

    /// <summary>Told when a count has changed.</summary>
    event Action<ActivityType, int?>? CountChanged;

    /// <param name="refresh">Asks the feature anew instead of using what is known.</param>
    Task<int?> GetCountAsync(ActivityType type, bool refresh, CancellationToken token);
}

/// <summary>Keeps a badge at the count of one kind of activity.</summary>
public sealed class ActivityRooster : Component
{
    RoosterItem roosterItem = null!;
    ActivityType? roosterType;
    Routine? asking;
    bool forceRefresh;

    /// <summary>Asks the feature anew each time.</summary>
    public bool AlwaysRefresh { get; init; }

    /// <summary>Makes a badge. Its place belongs to an object that stays active while the badge itself comes and goes.</summary>
    public static ActivityRooster Make(SceneObject place, bool alwaysRefresh = false)
    {
        var made = place.Add(new ActivityRooster { AlwaysRefresh = alwaysRefresh });
        made.roosterItem = RoosterItem.Make(place);
        return made;
    }

    /// <summary>Counts another kind from now on, or the same one anew; none hides the badge.</summary>
    public void SetRoosterType(ActivityType? type, bool refresh = false)
    {
        forceRefresh = refresh;
        if (type == roosterType && !refresh) return;
        if (type != roosterType) roosterItem.SetRoosterCount(0);
        roosterType = type;
        UpdateCount();
    }

    public void UpdateCount()
    {
        asking?.Stop();
        if (IsRunning && roosterType is { } type && IActivityCounts.Current is { } counts) asking = RunWhileActive(async token =>
        {
            var refresh = forceRefresh || AlwaysRefresh;
            forceRefresh = false;
            var count = await counts.GetCountAsync(type, refresh, token);
            // the answer to an earlier question must not hide what a later one has brought
            if (!token.IsCancellationRequested) roosterItem.SetRoosterCount(count ?? 0);
        });
    }

    protected override void OnEnable()
    {
        IActivityCounts.Current?.CountChanged += OnActivityCountChanged;
        UpdateCount();
    }

    protected override void OnDisable() => IActivityCounts.Current?.CountChanged -= OnActivityCountChanged;

    void OnActivityCountChanged(ActivityType type, int? count)
    {
        if (type == roosterType && count is { } known) roosterItem.SetRoosterCount(known);
    }
}
