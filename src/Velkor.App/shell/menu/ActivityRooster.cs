using Velkor.Redemption;

namespace Velkor.UI;

/// <summary>What a badge can count.</summary>
public enum ActivityType { Spin, Missions, Trade, Crafting, Awards, Claim, Contests, Mail, Campaigns, Threads, Articles, Season }

/// <summary>Keeps a badge at the count of one kind of activity, as its feature tells it with <see cref="FeatureBook.Count"/>.</summary>
public sealed class ActivityRooster : Component
{
    RoosterItem roosterItem = null!;
    ActivityType? roosterType;
    Routine? asking;

    /// <summary>Makes a badge. Its place belongs to an object that stays active while the badge itself comes and goes.</summary>
    public static ActivityRooster Make(SceneObject place)
    {
        var made = place.Add(new ActivityRooster());
        made.roosterItem = RoosterItem.Make(place);
        return made;
    }

    /// <summary>Counts another kind from now on; none hides the badge.</summary>
    public void SetRoosterType(ActivityType? type)
    {
        if (type == roosterType) return;
        roosterItem.SetRoosterCount(0);
        roosterType = type;
        UpdateCount();
    }

    public void UpdateCount()
    {
        if (!IsRunning || roosterType is not { } type) return;
        RestartWhileActive(ref asking, async token =>
        {
            var count = await FeatureBook.Current.CountOf(type, token);
            // the answer to an earlier question must not hide what a later one has brought
            if (!token.IsCancellationRequested && count is { } known) roosterItem.SetRoosterCount(known);
        });
    }

    protected override void OnEnable()
    {
        // what was granted was fetched somewhere, or has finished something
        this.HearWhileActive<RedemptionAcquiredEvent>(_ => UpdateCount());
        this.HearWhileActive<ActivityChangedEvent>(changed =>
        {
            if (changed.Type == roosterType) UpdateCount();
        });
        UpdateCount();
    }
}
