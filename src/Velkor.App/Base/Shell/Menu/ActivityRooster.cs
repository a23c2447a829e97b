using Velkor.Redemption;

namespace Velkor.UI;

/// <summary>What a badge can count.</summary>
public enum ActivityType { Spin, Missions, Trade, Crafting, Awards, Claim, Contests, Mail, Campaigns, Threads, Articles, Season }

/// <summary>Keeps a badge at the count of one kind of activity, or of several together, as their features tell it with <see cref="FeatureBook.Count"/>.</summary>
public sealed class ActivityRooster : Component
{
    /// <summary>In seconds, until the server is asked again that has not answered.</summary>
    const double FirstPause = 5, LongestPause = 30;

    /// <summary>In seconds, until what is seen is counted anew: time brings things, too, and nobody tells of them.</summary>
    const double KeepsFor = 300;

    RoosterItem roosterItem = null!;
    ActivityType[] roosterTypes = [];
    Routine? asking;
    string? person;

    /// <summary>The first of the counted kinds that has something new.</summary>
    public ActivityType? FirstNew { get; private set; }

    /// <summary>Makes a badge. Its place belongs to an object that stays active while the badge itself comes and goes.</summary>
    public static ActivityRooster Make(SceneObject place)
    {
        var made = place.Add(new ActivityRooster());
        made.roosterItem = RoosterItem.Make(place);
        return made;
    }

    /// <summary>Counts other kinds from now on; none hides the badge.</summary>
    public void SetRoosterType(params ActivityType[] types)
    {
        if (types.SequenceEqual(roosterTypes)) return;
        roosterItem.SetRoosterCount(0);
        roosterTypes = types;
        UpdateCount(isKnownEnough: true);
    }

    public void UpdateCount() => UpdateCount(isKnownEnough: false);

    /// <summary>Counts anew what has not been counted for a while: for badges that stay while people come and go.</summary>
    public void LookAgain() => UpdateCount(isKnownEnough: true);

    void UpdateCount(bool isKnownEnough)
    {
        if (!IsRunning || roosterTypes.Length == 0) return;
        var now = ProfileManager.Instance?.ProfileId;
        // nobody sees what waits for somebody else, however long the answer takes
        if (now != person) roosterItem.SetRoosterCount(0);
        person = now;
        RestartWhileActive(ref asking, async token =>
        {
            // nothing is asked before home is seen
            await Wait.Until(static () => StartupManager.Instance is null or { IsStarted: true }, token);
            for (var pause = FirstPause; ; pause = Math.Min(pause * 2, LongestPause))
            {
                var counts = await Task.WhenAll(roosterTypes.Select(type => FeatureBook.Current.CountOf(type, isKnownEnough)));
                // the answer to an earlier question must not hide what a later one has brought, and what can't be had is no zero
                if (token.IsCancellationRequested) return;
                if (counts.Any(static count => count is not null))
                {
                    FirstNew = counts.Index().FirstOrDefault(static found => found.Item > 0) is { Item: > 0, Index: var first } ? roosterTypes[first] : null;
                    roosterItem.SetRoosterCount(counts.Sum() ?? 0);
                }
                if (!counts.Contains(null)) return;
                await Wait.RealSeconds(pause, token);
                // only those are asked again that have not answered
                isKnownEnough = true;
            }
        });
    }

    protected override void OnEnable()
    {
        FeatureBook.Current.HearOfCounts();
        // what was granted was fetched somewhere, or has finished something
        this.HearWhileActive<RedemptionAcquiredEvent>(_ => UpdateCount());
        this.HearWhileActive<ActivityChangedEvent>(changed =>
        {
            if (roosterTypes.Contains(changed.Type)) UpdateCount();
        });
        this.HearWhileActive<AppRefocusedEvent>(_ => LookWhereSeen());
        RunWhileActive(async token =>
        {
            for (; ; LookWhereSeen()) await Wait.ClockSeconds(KeepsFor, token);
        });
        UpdateCount(isKnownEnough: true);
    }

    void LookWhereSeen()
    {
        if (Owner.GetAbove<Canvas>() is not { Enabled: false }) LookAgain();
    }
}
