using System.Globalization;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Collection;

/// <summary>A way to divide a binder into pages.</summary>
/// <param name="Field">The field whose values are the pages.</param>
/// <param name="Order">The name by which clients ask for the pages.</param>
/// <param name="PageOf">On which page a card is.</param>
/// <param name="Pages">All that there can be, in their order: the field's value and what it is called.</param>
internal sealed record BinderCategory(string Name, string Label, string Field, string Order, Func<Card, string> PageOf, IReadOnlyList<(object Value, string Label)> Pages)
{
    public static IReadOnlyList<BinderCategory> Of(World world)
    {
        var isGame = world.Leagues.Count > 1;
        BinderCategory[] all =
        [
            new("YEAR", "Year", "year", "years", static card => card.Set.Year.ToString(CultureInfo.InvariantCulture),
                [.. world.Sets.Select(static set => set.Year).Distinct().OrderDescending().Select(static year => ((object)year, year.ToString(CultureInfo.InvariantCulture)))]),
            new("VERSION", "Version", "parallel_id", "versions", static card => card.Parallel.Id,
                [.. world.Parallels.Select(static parallel => ((object)parallel.Id, parallel.Name))]),
            new("TEAM", isGame ? "Team" : "Realm", "affiliation_id", "teams", static card => card.Person.Club.Id,
                [.. world.Clubs.OrderBy(static club => club.Name, StringComparer.Ordinal).Select(static club => ((object)club.Id, club.Name))]),
            new("POSITION", isGame ? "Position" : "Rank", "designation_id", "positions", static card => card.Person.Position.Id,
                [.. world.Positions.Select(static position => ((object)position.Id, position.Name))]),
            new("LEAGUE", "League", "league_id", "leagues", static card => card.Person.Club.League.Id,
                [.. world.Leagues.Select(static league => ((object)league.Id, league.Name))]),
        ];
        return isGame ? all : all[..^1];
    }

    /// <summary>The keys of all pages on which one of the cards is.</summary>
    public IEnumerable<string> PagesOf(IEnumerable<Card> cards)
    {
        var found = cards.Select(PageOf).ToHashSet();
        return Pages.Select(static page => Convert.ToString(page.Value, CultureInfo.InvariantCulture)!).Where(found.Contains);
    }
}
