using Velkor.Backend.Accounts;
using Velkor.Backend.Customization;
using Velkor.Backend.Economy;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Campaigns;

/// <summary>How far somebody is on a journey. What has expired follows from the times.</summary>
/// <param name="Number">How often they have begun.</param>
/// <param name="Tier">Where they are, from 0; all are behind them when it is the number of tiers.</param>
internal sealed record CampaignRun(string Profile, Campaign Campaign, int Number, int Tier, DateTimeOffset TierAt, DateTimeOffset? FailedAt, IReadOnlyDictionary<string, int> Counts)
{
    static IReadOnlyList<CampaignTier> Tiers => CampaignTier.All;

    public bool IsComplete => Tier == Tiers.Count;

    /// <summary>None while there is time without an end.</summary>
    public DateTimeOffset? TierEnds => IsComplete ? null : TierAt + Tiers[Tier].Time;

    /// <summary>The run can't go on: a card has ended it, or the time for its tier is up.</summary>
    public bool HasFailedAt(DateTimeOffset now) => FailedAt is not null || (now >= TierEnds && !Tiers[Tier].Tasks.Any(IsDone));

    public bool IsDone(CampaignTask task) => CountOf(task) >= task.Count;

    public int CountOf(CampaignTask task) => Counts.GetValueOrDefault(task.Id);

    public bool CanClaim(CampaignTask task, DateTimeOffset now) => !IsComplete && Tiers[Tier].Tasks.Contains(task) && IsDone(task) && FailedAt is null && now < Campaign.ClaimBy;

    public bool HasClaim(DateTimeOffset now) => !IsComplete && Tiers[Tier].Tasks.Any(task => CanClaim(task, now));

    /// <summary>None when somebody takes no part.</summary>
    public static CampaignRun? Of(Store store, string profile, Campaign campaign)
    {
        var run = store.First(
            "SELECT run, tier, tier_at, failed_at FROM campaigns_runs WHERE profile_id = ?1 AND campaign = ?2",
            row => new CampaignRun(profile, campaign, (int)row.Number(0), (int)row.Number(1), row.Time(2), row.TimeOrNone(3), new Dictionary<string, int>()), profile, campaign.Number);
        return run is null ? null : run with
        {
            Counts = store.All("SELECT task, count FROM campaigns_counts WHERE profile_id = ?1 AND campaign = ?2 AND run = ?3",
                static row => KeyValuePair.Create(row.Text(0), (int)row.Number(1)), profile, campaign.Number, run.Number).ToDictionary(),
        };
    }

    public static CampaignRun Join(Store store, string profile, Campaign campaign, DateTimeOffset now)
    {
        if (Accounts.Profile.Find(store, profile)?.AuthType == AuthType.Guest) throw new Refusal(ErrorCode.CampaignForMembers, "Campaigns need an account");
        if (now < campaign.Begins || now >= campaign.Ends) throw new Refusal(ErrorCode.Forbidden, "This campaign is not running", campaign.Id);
        // whoever presses twice has joined once
        store.Run("INSERT OR IGNORE INTO campaigns_runs VALUES (?1, ?2, 1, 0, ?3, NULL)", profile, campaign.Number, now);
        return Of(store, profile, campaign)!;
    }

    /// <summary>Goes away from it. What was paid stays paid.</summary>
    public static void Leave(Store store, string profile, Campaign campaign)
    {
        store.Run("DELETE FROM campaigns_runs WHERE profile_id = ?1 AND campaign = ?2", profile, campaign.Number);
        store.Run("DELETE FROM campaigns_counts WHERE profile_id = ?1 AND campaign = ?2", profile, campaign.Number);
    }

    /// <summary>Begins anew after a failure.</summary>
    public CampaignRun Restart(Store store, DateTimeOffset now)
    {
        if (!HasFailedAt(now) || now >= Campaign.Ends) throw new Refusal(ErrorCode.Forbidden, "This can't be started again", Campaign.Id);
        store.Run("UPDATE campaigns_runs SET run = run + 1, tier = 0, tier_at = ?3, failed_at = NULL WHERE profile_id = ?1 AND campaign = ?2", Profile, Campaign.Number, now);
        return Of(store, Profile, Campaign)!;
    }

    /// <summary>Pays a task that is done, and leads on. A tier pays once, however often somebody begins anew.</summary>
    public (CampaignRun Run, Payload Granted) Claim(Store store, string task, DateTimeOffset now)
    {
        var done = IsComplete ? null : Tiers[Tier].Tasks.FirstOrDefault(one => one.Id == task && CanClaim(one, now));
        if (done is null) throw new Refusal(ErrorCode.NotFoundInDatabase, "There is nothing to claim", task);
        var isNew = store.Run("INSERT OR IGNORE INTO campaigns_paid VALUES (?1, ?2, ?3)", Profile, Campaign.Number, Tier) > 0;
        store.Run("UPDATE campaigns_runs SET tier = tier + 1, tier_at = ?3 WHERE profile_id = ?1 AND campaign = ?2", Profile, Campaign.Number, now);
        var reward = isNew ? done.Steps.Select(step => RewardOf(store, step)).Aggregate(static (all, one) => all + one) : new Bundle();
        var granted = Grant.Pay(store, Profile, reward, $"{Campaign.Id}, tier {Tier + 1}", now);
        return (Of(store, Profile, Campaign)!, granted);
    }

    /// <summary>The tiers that were paid in this campaign, in this run or in one before.</summary>
    public static IReadOnlyList<int> PaidTiers(Store store, string profile, Campaign campaign) =>
        store.All("SELECT tier FROM campaigns_paid WHERE profile_id = ?1 AND campaign = ?2", static row => (int)row.Number(0), profile, campaign.Number);

    public Bundle RewardOf(Store store, CampaignStep step) => step.Reward.For(store, Profile, Campaign.FirstWeek.Number, Giver.Campaign);

    /// <summary>Counts what somebody did, and tells them when something is reached.</summary>
    public static void Hear(Store store, Deed deed)
    {
        if (Of(store, deed.Profile, Campaign.At(deed.At)) is not { IsComplete: false } run || run.HasFailedAt(deed.At) || deed.At >= run.TierEnds) return;
        var tier = Tiers[run.Tier];
        if (tier.HasCard && deed.Kind is DeedKind.GotCard or DeedKind.TradedCard && deed.Subjects.Contains(run.Campaign.CardIn(WorldCatalogue.Of(Registry.AppOf(store, deed.Profile))).Id))
        {
            // what is done already stays done
            if (!run.HasClaim(deed.At)) run.Fail(store, deed.At);
            return;
        }
        foreach (var task in tier.Tasks.Where(task => task.Deed == deed.Kind && !run.IsDone(task))) run.Count(store, task, deed);
    }

    void Count(Store store, CampaignTask task, Deed deed)
    {
        var (before, after) = (CountOf(task), Math.Min(CountOf(task) + deed.Count, task.Count));
        store.Run("INSERT INTO campaigns_counts VALUES (?1, ?2, ?3, ?4, ?5) ON CONFLICT DO UPDATE SET count = ?5", Profile, Campaign.Number, Number, task.Id, after);
        // one of a tier's tasks is enough: who has done one is not told that the tier is done once more
        if (task.Steps.LastOrDefault(step => step.Count > before && step.Count <= after) is { } reached && !Tiers[Tier].Tasks.Any(IsDone)) CampaignNews.Reached(store, this, task, reached);
    }

    void Fail(Store store, DateTimeOffset now)
    {
        store.Run("UPDATE campaigns_runs SET failed_at = ?3 WHERE profile_id = ?1 AND campaign = ?2", Profile, Campaign.Number, now);
        store.Tell(Profile, new { Activity = "campaigns" });
    }
}
