using Velkor.Backend.Worlds;

namespace Velkor.Backend.Collection;

/// <summary>A way to divide a binder into pages.</summary>
/// <param name="Field">The field whose values are the pages.</param>
/// <param name="Order">The name by which clients ask for the pages; also what they are ordered by.</param>
/// <param name="Options">All pages there can be, in their order: a value and what it is called.</param>
internal sealed record BinderCategory(string Name, string Label, string Field, string Order, IReadOnlyList<(object Value, string Label)> Options)
{
    public static IReadOnlyList<BinderCategory> Of(World world)
    {
        var isGame = world.Leagues.Count > 1;
        BinderCategory[] all =
        [
            new("YEAR", "Year", "year", "years", [.. world.Sets.Select(static set => set.Year).Distinct().OrderDescending().Select(static year => ((object)year, $"{year}"))]),
            new("VERSION", "Version", "parallel_id", "versions", [.. world.Parallels.Select(static parallel => ((object)parallel.Id, parallel.Name))]),
            new("TEAM", isGame ? "Team" : "Realm", "affiliation_id", "teams", [.. world.Clubs.OrderBy(static club => club.Name).Select(static club => ((object)club.Id, club.Name))]),
            new("POSITION", isGame ? "Position" : "Rank", "designation_id", "positions", [.. world.Positions.Select(static position => ((object)position.Id, position.Name))]),
            new("LEAGUE", "League", "league_id", "leagues", [.. world.Leagues.Select(static league => ((object)league.Id, league.Name))]),
        ];
        return isGame ? all : all[..^1];
    }
}
