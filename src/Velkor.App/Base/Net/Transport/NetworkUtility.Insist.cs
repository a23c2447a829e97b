using Velkor.Authorization;
using Velkor.Services;

namespace Velkor;

public static partial class NetworkUtility
{
    const int MostAttempts = 3;

    /// <summary>Who has waited so many seconds is told, rather than kept waiting again.</summary>
    const double Patience = 10;

    /// <summary>Asks again when the answer was lost quickly, or the backend itself has failed. Only for what may be asked twice: what names its press, or gives the same again.</summary>
    public static async Task<ServiceResult<T>> Insist<T>(Func<Task<ServiceResult<T>>> ask)
    {
        var clock = AppRun.Current.Clock;
        var began = clock.GetTimestamp();
        var asker = AuthorizationManager.Jwt;
        for (var attempt = 1; ; attempt++)
        {
            var answer = await ask();
            var isRefused = answer.Error is not null && answer.ServerCode != ErrorCodes.INTERNAL_SERVER_ERROR;
            if (answer.HasData || isRefused || answer.Code == GeneralResponseCode.CANCELLED || attempt == MostAttempts || clock.GetElapsedTime(began).TotalSeconds > Patience) return answer;
            await Wait.RealSeconds(attempt);
            // the person may have signed out meanwhile, or gone to another edition: whoever is here now has not asked for it
            if (asker is { Length: > 0 } && !AuthorizationManager.IsOwnToken(asker)) return answer;
        }
    }

    /// <summary>Asks again from time to time, until the answer is true: for what somebody must have in the end, and nobody will tell of. All apps lose a server
    /// at the same moment, but don't come back to it in step.</summary>
    public static async Task InsistLater(Func<Task<bool>> ask, CancellationToken token)
    {
        const int longest = 20;
        do await Wait.RealSeconds(longest * (1 + AppRun.Current.NextRandom()) / 2, token);
        while (!await ask());
    }
}
