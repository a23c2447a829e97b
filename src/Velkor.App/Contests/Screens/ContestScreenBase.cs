using Velkor.Notifications;
using Velkor.UI;

namespace Velkor.Contests;

/// <summary>
/// A screen about contests. What it shows is fetched anew every half minute while it is seen, and at once when something has happened to the person's cards.
/// </summary>
abstract class ContestScreenBase : ScreenControllerBase
{
    protected const float RefreshInterval = 30;

    bool wasInProgress;

    protected ContentArea Area { get; set; } = null!;

    /// <summary>The contest that it is about; none where it is about all of them.</summary>
    protected virtual string? ContestId => null;

    protected override void OnEnable()
    {
        base.OnEnable();
        this.HearWhileActive<ContestNewsEvent>(news =>
        {
            if (ContestId is null || ContestId == news.ContestId) Area.Renew();
        });
        this.HearWhileActive<ActivityChangedEvent>(changed =>
        {
            if (changed.Type == ActivityType.Contests) Area.Renew();
        });
    }

    /// <summary>What whoever was in a cancelled contest reads. They were told that they don't get their fee back.</summary>
    protected static string CancelledTerm(ContestInfo contest) => ContestLook.FeeOf(contest.Cost).Count > 0 ? "Contests/MSG_CANCELED_FEE_IS_BACK" : "Contests/MSG_CONTEST_IS_CANCELED";

    /// <summary>Tells whoever has seen the contest running that it is over, once, and leads away from one that was cancelled.</summary>
    /// <param name="message">The term of what they can do now.</param>
    protected void Watch(JoinedContestInfo contest, string message)
    {
        var (id, state) = (contest.ContestDefinition.Id, contest.ContestDefinition.State);
        var hasEnded = wasInProgress && !contest.IsInProgress;
        wasInProgress = contest.IsInProgress;
        if (state == ContestState.CANCELLED) ShowMessage(state, I2Loc.Get("Contests/CANCELED"), null, I2Loc.Get(CancelledTerm(contest.ContestDefinition)), static () => NavigateBack());
        else if (hasEnded && FinishedContests.TellOnce(id))
        {
            ShowMessage(state, I2Loc.Get("Contests/FINISHED"), null, I2Loc.Get(message));
            // the news says nothing else
            ToasterManager.Instance?.Dismiss($"contests:standings:{id}");
        }
    }
}
