using Velkor.Core.PropertyField;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>The one road on which people take what waits for them: the backend pays it out once, and they see what it brings.</summary>
public static class RewardClaim
{
    static readonly RunSlot<List<string>> taken = new();

    /// <summary>The reward was claimed on another device, or there was only so much time for it.</summary>
    static readonly IReadOnlyDictionary<int, string> gone = new Dictionary<int, string>
    {
        [ErrorCodes.NOT_FOUND_IN_DATABASE] = "Error/NOTHING_TO_CLAIM", [ErrorCodes.MINIGAMES_CLAIMABLE_PERIOD_EXCEPTION] = "Error/NOTHING_TO_CLAIM",
    };

    /// <summary>
    /// Whether a claim has no answer yet: it was lost, or the backend was not there for it. It may have been paid out, and nobody has seen it: whoever shows it goes on to
    /// offer it, and the same claim brings the answer, also after the next start.
    /// </summary>
    public static bool IsLost(string what) => UnseenRewards.Current.IsLost(NetworkUtility.OwnName(what));

    /// <summary>Grows with everything that is taken. An answer from before offers it still.</summary>
    public static int Moment => taken.Value?.Count ?? 0;

    /// <summary>Whether it was taken: whoever has an older answer to show offers it no longer, also while the news are on their way.</summary>
    /// <param name="since">For what comes back, the <see cref="Moment"/> of the answer that offers it.</param>
    public static bool IsTaken(string what, int since = 0) => taken.Value?.LastIndexOf(NetworkUtility.OwnName(what)) >= since;

    /// <summary>Tells of what the person has got on another road, such as by paying for it: from now on it <see cref="IsTaken"/>, too.</summary>
    public static void Note(string what) => taken.Get(static () => []).Add(NetworkUtility.OwnName(what));

    /// <param name="what">What is taken, such as "award 12".</param>
    /// <param name="claim">Asks the backend, and sends the name of the press as "operation_id".</param>
    /// <param name="rewardOf">What the answer says was granted.</param>
    /// <param name="refusals">The terms for what the backend may say against it, by its numbers. Without them there are words for what is gone.</param>
    /// <returns>The answer, once the person has seen what it brings; none when it isn't theirs, and they know why.</returns>
    public static async Task<T?> Take<T>(
        string what, Func<string, Task<ServiceResult<T>>> claim, Func<T, RedemptionResponseData?> rewardOf,
        IPropertyFieldWrapper? theme = null, IReadOnlyDictionary<int, string>? refusals = null) where T : class
    {
        var (unseen, name) = (UnseenRewards.Current, NetworkUtility.OwnName(what));
        var press = unseen.Begin(name);
        var answer = await Busy.While(() => NetworkUtility.Insist(() => claim(press)));
        unseen.End(name, isAnswered: answer.HasData || !SaysNothing(answer));
        if (!answer.HasData)
        {
            // nothing went wrong where it was taken on another device
            PopupManager.Instance?.DisplayServerErrorPopup(answer, refusals ?? gone, title: null);
            // all of it may have been paid out, and only the answers were lost
            RoutineManager.Start(static _ => ProfileManager.Existing.RefreshCurrentProfile(tellsFailure: false));
            return null;
        }
        taken.Get(static () => []).Add(name);
        Sounds.Play(Sound.Claim);
        // a prize can be nothing but the end of a contest
        if (rewardOf(answer.Data) is { } reward) await RedemptionAcquisitionHelper.Acquire(reward, theme);
        return answer.Data;
    }

    /// <summary>Whether an answer says nothing of what was claimed: it was lost, or the backend has not even looked at the claim, such as during maintenance.</summary>
    static bool SaysNothing(ServiceResult answer) =>
        answer.ServerCode is null or ErrorCodes.INTERNAL_SERVER_ERROR or ErrorCodes.JWT_EXPIRED or ErrorCodes.REFRESH_JWT_EXPIRED or ErrorCodes.FORCE_UPDATE;
}
