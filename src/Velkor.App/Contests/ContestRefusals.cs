using Velkor.Services;

namespace Velkor.Contests;

/// <summary>What people read when the backend says no in a contest.</summary>
public static class ContestRefusals
{
    /// <summary>For <see cref="Redemption.RewardClaim.Take"/>, too.</summary>
    public static IReadOnlyDictionary<int, string> Terms { get; } = new Dictionary<int, string>
    {
        [ContestsService.ERROR_CODE_PROFILE_CANT_JOIN_CURRENCY] = "Contests/MSG_NO_CURRENCY_TO_JOIN_CONTEST",
        [ContestsService.ERROR_CODE_CONTEST_MAX_ENTRIES] = "Contests/MSG_PARTICIPANT_LIMIT_TO_JOIN",
        [ContestsService.ERROR_CODE_PROFILE_CANT_JOIN_ALREADY_JOINED] = "Contests/MSG_CONTEST_ALREADY_JOINED",
        [ContestsService.ERROR_CODE_CONTEST_ALREADY_FINISHED] = "Contests/MSG_CONTEST_ENDED_TO_JOIN",
        [ContestsService.ERROR_CODE_CONTEST_LINEUP_MAX_CHANGES_REACHED] = "Contests/MSG_REDUCE_YOUR_CHANGES",
        [ContestsService.ERROR_CODE_INELIGIBLE_BOOST] = "Contests/MSG_EXCEEDED_BOOST_LIMIT",
        [ContestsService.ERROR_CODE_OUT_OF_CARD_INSTANCE_LIMIT] = "Contests/MSG_EXCEEDED_DUPLICATE_CARDS",
        [ContestsService.ERROR_CODE_MISSING_CARD] = "Contests/MSG_MISSING_CARD",
        [ContestsService.ERROR_CODE_CONTEST_NOT_SCORED] = "Contests/MSG_IS_NOT_OVER_TO_CLAIM_REWARD",
        [ContestsService.ERROR_CODE_CONTEST_NOT_FINISHED] = "Contests/MSG_IS_NOT_OVER_TO_CLAIM_REWARD",
        [ContestsService.ERROR_CODE_CONTEST_NOT_CLAIMABLE] = "Contests/MSG_IS_NOT_OVER_TO_CLAIM_REWARD",
        [ContestsService.ERROR_CODE_CONTEST_CLAIMED] = "Contests/MSG_REWARD_ALREADY_CLAIMED",
        [ContestsService.ERROR_CODE_MILESTONE_ALREADY_CLAIMED] = "Contests/MSG_REWARD_ALREADY_CLAIMED",
        [ContestsService.ERROR_CODE_MILESTONE_NOT_ENOUGH_SCORE] = "Contests/MSG_MILESTONES_NOT_ENOUGH_SCORE_TO_CLAIM",
    };

    public static void Tell(ServiceResult result) => PopupManager.Instance?.DisplayServerErrorPopup(result, Terms, "NavMenu/CONTESTS");
}
