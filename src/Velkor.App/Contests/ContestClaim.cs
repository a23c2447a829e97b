using Velkor.Redemption;
using Velkor.Services;

namespace Velkor.Contests;

/// <summary>Takes what a contest brings. While nobody has seen it, the contest is among those that are in progress, though the backend counts it as over.</summary>
static class ContestClaim
{
    static KeptUntilSeen<Kept> Rewards => new("unseen_contest_rewards", static kept => kept.Press);

    sealed record Kept(string InstanceId, string Press);

    /// <summary>The person's part in each contest of which something was asked for, and has not come yet.</summary>
    public static IReadOnlyList<string> UnseenInstances => Rewards.All.ConvertAll(static kept => kept.InstanceId);

    public static Task TakePrize(JoinedContestInfo contest) => Take(contest, contest.Press, press => ContestsService.Instance.ClaimReward(contest.InstanceId, press));

    public static Task TakeMilestone(JoinedContestInfo contest, ContestMilestoneInfo milestone) =>
        Take(contest, contest.PressOf(milestone), press => ContestsService.Instance.ClaimMilestoneReward(milestone, contest.InstanceId, press));

    static async Task Take(JoinedContestInfo contest, string what, Func<string, Task<ServiceResult<ContestClaimAnswer>>> claim)
    {
        Rewards.Keep(new(contest.InstanceId, what));
        await RewardClaim.Take(what, claim, static answer => answer.RedemptionResponse, new ContestThemeModel(), ContestRefusals.Terms);
        Rewards.Tidy();
    }
}
