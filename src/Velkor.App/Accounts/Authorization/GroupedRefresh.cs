namespace Velkor.Services.Authorization;

/// <summary>A pair of tokens that has expired.</summary>
/// <param name="App">The app that tokens are wanted for, where that is another one.</param>
/// <param name="OnlyGuest">Whether a member gets none.</param>
readonly record struct JwtRequestInfo(string ExpiredJwt, string RefreshJwt, GameConfig.AppName? App = null, bool OnlyGuest = false);

/// <summary>
/// Exchanges pairs of tokens, each once. Who comes with a pair that was exchanged some minutes ago gets the same answer again, since the
/// backend would refuse that pair now.
/// </summary>
sealed class GroupedRefresh
{
    /// <summary>An answer is given again only while it stays valid for this many seconds yet.</summary>
    const uint SecondsLeft = 60;

    readonly Cache<JwtRequestInfo, ServiceResult<JwtData>> recent = new(expirationInterval: 600, maxCount: 50, maxCountDelta: 5);
    readonly FrameBatch<JwtRequestInfo, Dictionary<JwtRequestInfo, ServiceResult<JwtData>>> batches;
    readonly Func<JwtRequestInfo, Task<ServiceResult<JwtData>>> refresh;

    public GroupedRefresh(Func<JwtRequestInfo, Task<ServiceResult<JwtData>>> refresh)
    {
        this.refresh = refresh;
        batches = new(RefreshAll, (pair, others) => others.Contains(pair));
    }

    public async Task<ServiceResult<JwtData>> Get(JwtRequestInfo pair) =>
        recent.TryGetValue(pair, out var known, SecondsLeft) ? known : (await batches.Join(pair))[pair];

    async Task<Dictionary<JwtRequestInfo, ServiceResult<JwtData>>> RefreshAll(IReadOnlyList<JwtRequestInfo> pairs)
    {
        var answers = await Task.WhenAll(pairs.Distinct().Select(async pair => (Pair: pair, Result: Check(await refresh(pair)))));
        foreach (var (pair, result) in answers.Where(answer => answer.Result.HasData)) recent.Add(pair, result);
        return answers.ToDictionary(answer => answer.Pair, answer => answer.Result);
    }

    /// <summary>An answer without tokens is a failure: whoever took it for theirs would be signed out, and a guest never found back.</summary>
    static ServiceResult<JwtData> Check(ServiceResult<JwtData> answer) => answer is { IsSuccess: false } or { Data: { Jwt.Length: > 0, JwtRefreshToken.Length: > 0 } }
        ? answer
        : new ServiceResult(GeneralResponseCode.UNKNOWN_ERROR, "The tokens were renewed without new ones").With<JwtData>(null);
}
