using Velkor.Services.Team;
using static Velkor.NetworkUtility;

namespace Velkor.Services.Fan;

/// <summary>People at the oldest backend, by their names. What was told once holds for the run.</summary>
public sealed class FanService : Service<FanService>
{
    readonly Dictionary<string, FanData> fans = [];

    /// <param name="fanName">Without one, whoever is signed in.</param>
    public async Task<ServiceResult<FanData>> GetFan(string? fanName = null, CancellationToken token = default)
    {
        var name = string.IsNullOrEmpty(fanName) ? QurelPlayerPrefs.p_Name.p_Value : fanName;
        if (fans.TryGetValue(name, out var known)) return ServiceResult.Success.With(known);
        var found = await Ask<FanData>(Server.Legacy, HttpVerb.Post, "profile/show", new { awards = false, cards = false, starters = false, card_mod = 0, fan_name = name }, token);
        if (found.Data is { Fan: not null } fan) fans[name] = fan;
        return found;
    }

    /// <summary>The colour of the team that somebody has chosen.</summary>
    public async Task<ServiceResult<TeamData>> GetFavoriteTeam(string? fanName = null, CancellationToken token = default)
    {
        var fan = await GetFan(fanName, token);
        return fan.Data?.FavoriteTeam is { Length: > 0 } team ? await TeamService.Instance.GetTeam(team, token) : fan.With<TeamData>(null);
    }
}
