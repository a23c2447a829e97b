using Velkor.Backend.Economy;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Campaigns;

/// <summary>Campaigns as clients read them. A journey and somebody's run on it have the campaign's id.</summary>
internal sealed class CampaignRecords(Store store, World world, string profile, string language, DateTimeOffset now)
{
    static IReadOnlyList<CampaignTier> Tiers => CampaignTier.All;

    /// <param name="withTiers">The whole journey, not only how far somebody is.</param>
    public object Of(Campaign campaign, bool withTiers = false)
    {
        var run = CampaignRun.Of(store, profile, campaign);
        return new
        {
            campaign.Id, Title = campaign.Title(world.Edition, language), Description = campaign.Text(language), Image = campaign.Picture(world),
            StartAt = campaign.Begins, EndAt = campaign.Ends, ExpireAt = campaign.ClaimBy,
            Status = now < campaign.Begins ? "coming_soon" : now >= campaign.Ends ? "expired" : run is { IsComplete: true } ? "completed" : "live",
            JoinedJourney = run is null ? null : Of(run, withTiers: false),
            Journeys = !withTiers ? null : new[]
            {
                new { campaign.Id, Title = campaign.Title(world.Edition, language), Description = campaign.Text(language), Image = campaign.Picture(world), NumTiers = Tiers.Count, AggregateRewards = AllRewards(campaign) },
            },
            Tiers = withTiers ? TiersOf(campaign, run) : null,
        };
    }

    /// <summary>Somebody's run.</summary>
    public object Of(CampaignRun run, bool withTiers = true) => new
    {
        run.Campaign.Id, JourneyId = run.Campaign.Id, TotalTierCount = Tiers.Count, CompletedTierCount = run.Tier, AllowRepeat = !run.IsComplete, HasFeed = true, IsClaimable = run.HasClaim(now),
        Status = run.IsComplete ? "complete" : run.HasFailedAt(now) ? "failed" : now >= run.Campaign.Ends && !run.HasClaim(now) ? "incomplete" : "in_progress",
        Journey = !withTiers ? null : new
        {
            HasFeed = true, Image = run.Campaign.Picture(world), Description = run.Campaign.Text(language), Title = run.Campaign.Title(world.Edition, language), CampaignId = run.Campaign.Id,
            Campaign = Of(run.Campaign), Tiers = TiersOf(run.Campaign, run),
        },
    };

    public object TierOf(CampaignRun run) => TierOf(run.Campaign, run, Math.Min(run.Tier, Tiers.Count - 1));

    IEnumerable<object> TiersOf(Campaign campaign, CampaignRun? run) => Enumerable.Range(0, Tiers.Count).Select(tier => TierOf(campaign, run, tier));

    object TierOf(Campaign campaign, CampaignRun? run, int number)
    {
        var tier = Tiers[number];
        var id = $"{campaign.Id}.{number}";
        var isHere = run?.Tier == number;
        return new
        {
            Id = id, JourneyId = campaign.Id, Title = campaign.TitleOf(number, language), Description = campaign.TextOf(number, language),
            RewardDescription = tier.Tasks.Count > 1 ? Campaign.Words("choice", language) : null, Image = campaign.Picture(world, number),
            IsThreshold = tier.Tasks.Any(static task => task.Steps.Count > 1), CompletionType = tier.Time is null ? "general_criteria" : "expiration", DisableCompletedProducts = true,
            Objectives = tier.Tasks.Select((task, place) => TaskOf(campaign, number, task, place)).Concat(tier.HasCard ? [CardOf(campaign, id)] : []),
            TierInstance = run is null ? null : new
            {
                Id = id, JourneyInstanceId = campaign.Id, ExpireAt = isHere && run.TierEnds is { } ends ? new[] { ends, campaign.Ends }.Min() : (DateTimeOffset?)null, PaidBefore = run.Tier <= number && IsPaid(campaign, number),
                Status = run.Tier > number ? "claimed" : !isHere ? "locked" : run.HasFailedAt(now) ? "failed" : now >= campaign.Ends && !run.HasClaim(now) ? "incomplete" : "in_progress",
                ObjectiveInstances = tier.Tasks.Select(task => StateOf(run, task, isHere)).Concat(tier.HasCard ? [StateOfCard(isHere && run.FailedAt is not null)] : []),
            },
        };
    }

    bool IsPaid(Campaign campaign, int tier) => CampaignRun.PaidTiers(store, profile, campaign).Contains(tier);

    object TaskOf(Campaign campaign, int tier, CampaignTask task, int place) => new
    {
        task.Id, TierId = $"{campaign.Id}.{tier}", SortKey = place, IsNegative = false, Links = new { Products = Campaign.ProductsFor(task, world, now), Deeplinks = Array.Empty<object>() },
        Requirements = task.Steps.Select(step => new
        {
            Id = $"{task.Id}.{step.Count}", SubType = "generic_counter", RequiredCount = step.Count, TrackedType = task.Deed.Words().OfCampaigns, Reward = RewardOf(campaign, tier, step),
        }),
    };

    object StateOf(CampaignRun run, CampaignTask task, bool isHere)
    {
        var isClaimable = isHere && run.CanClaim(task, now);
        return new
        {
            task.Id, ObjectiveId = task.Id, Claimable = isClaimable,
            RequirementInstances = task.Steps.Select(step => new { RequirementId = $"{task.Id}.{step.Count}", CompletedCount = Math.Min(run.CountOf(task), step.Count), Claimable = isClaimable }),
        };
    }

    static object StateOfCard(bool hasCome) => new
    {
        Id = "card", ObjectiveId = "card", Claimable = false, RequirementInstances = new[] { new { RequirementId = "card.1", CompletedCount = hasCome ? 1 : 0, Claimable = false } },
    };

    // the card that ends a run is a task, too: one that must not be done
    object CardOf(Campaign campaign, string tier) => new
    {
        Id = "card", TierId = tier, SortKey = CampaignTier.All.Count, IsNegative = true, Description = campaign.Beware(world, language),
        Requirements = new[] { new { Id = "card.1", SubType = "specific_counter", RequiredCount = 1, TrackedType = "collectible", TrackedIds = new[] { campaign.CardIn(world).Id } } },
    };

    Bundle AllRewards(Campaign campaign) =>
        Tiers.Select((tier, number) => tier.Tasks[0].Steps.Select(step => RewardOf(campaign, number, step)).Aggregate(static (all, one) => all + one)).Aggregate(static (all, one) => all + one);

    Bundle RewardOf(Campaign campaign, int tier, CampaignStep step)
    {
        // the title that somebody got is theirs, and the next one must not seem to be it
        var reward = step.Reward.DependsOnPerson && IsPaid(campaign, tier) ? step.Reward.WithoutPersonal : step.Reward;
        return reward.For(store, profile, campaign.FirstWeek.Number, Customization.Giver.Campaign);
    }
}
