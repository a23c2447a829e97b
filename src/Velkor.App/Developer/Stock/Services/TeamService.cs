/*
 * Fetches teams by id and turns their colours into those of the engine, with the RGB numbers going
 * before the hex text. GetTeam answers from its dictionary when it can and otherwise asks the
 * backend.
 */
using static Velkor.NetworkUtility;

namespace Velkor.Services.Team;

public sealed record TeamData(string? Id, string? Name, string? Nickname, string? Alias, string? Image, string? League, string? Location, TeamRgb? RgbColor, string? HexColor)
{
    /// <summary>None when the backend tells none.</summary>
    public Color? Color => RgbColor is { } rgb ? Engine.Color.FromBytes(new SkiaSharp.SKColor((byte)rgb.R, (byte)rgb.G, (byte)rgb.B)) : HexColor is { Length: > 0 } hex ? Engine.Color.Parse(hex) : null;
}

public sealed record TeamRgb(int R, int G, int B);

/// <summary>Teams at the older backend. What was told once holds for the run.</summary>
public sealed class TeamService : Service<TeamService>
{
    readonly Dictionary<string, TeamData> teams = [];

    public async Task<ServiceResult<TeamData>> GetTeam(string id, CancellationToken token = default)
    {
        if (teams.TryGetValue(id, out var known)) return ServiceResult.Success.With(known);
        var found = await Ask<TeamData>(Server.Morvex, HttpVerb.Post, "cards/team", new { team_id = id }, token);
        // A reply without an Id is handed back but not kept, so the next call asks again. The key
        // is the id that was asked for, not the one in the reply.
        if (found.Data is { Id: not null } team) teams[id] = team;
        return found;
    }
}
