using System.Globalization;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Collection;

/// <summary>A way to divide a binder into pages.</summary>
/// <param name="Field">The field whose values are the pages.</param>
/// <param name="Order">The name by which clients ask for the pages.</param>
/// <param name="PageOf">On which page a card is.</param>
/// <param name="Pages">All that there can be, in their order.</param>
internal sealed record BinderCategory(
    string Name, string Label, string Field, string Order, Func<Card, object> PageOf, IReadOnlyList<BinderPage> Pages)
{
    public static IReadOnlyList<BinderCategory> Of(World world)
    {
        var isGame = world.Leagues.Count > 1;
        BinderCategory[] all =
        [
            new("YEAR", "Sorting/YEAR", "year", "years", static card => card.Set.Year,
                [.. world.Sets.Select(static set => new BinderPage(set.Year, TextOf(set.Year))).Distinct().Reverse()]),
            new("VERSION", "Sorting/VERSION", "parallel_id", "versions", static card => card.Parallel.Id,
                [.. world.Parallels.Select(static parallel => new BinderPage(parallel.Id, parallel.Name))]),
            new("TEAM", isGame ? "Sorting/TEAM" : "Sorting/REALM", "affiliation_id", "teams", static card => card.Person.Club.Id,
                [.. world.Clubs.OrderBy(static club => club.Name, StringComparer.Ordinal).Select(static club => new BinderPage(club.Id, club.Name))]),
            new("DESIGNATION", isGame ? "Sorting/POSITION" : "Sorting/RANK", "designation_id", "positions", static card => card.Person.Position.Id,
                [.. world.Positions.Select(static position => new BinderPage(position.Id, position.Name))]),
            new("LEAGUE", "Sorting/LEAGUE", "league_id", "leagues", static card => card.Person.Club.League.Id,
                [.. world.Leagues.Select(static league => new BinderPage(league.Id, league.Name))]),
        ];
        return isGame ? all : all[..^1];
    }

    /// <summary>The keys of all pages on which one of the cards is. Cards that belong nowhere, such as those of umpires, have a last page with an empty key.</summary>
    public IEnumerable<string> PagesOf(IEnumerable<Card> cards)
    {
        var found = cards.Select(PageOf).ToHashSet();
        return Pages.Select(static page => page.Value).Append("").Where(found.Contains).Select(TextOf);
    }

    static string TextOf(object value) => Convert.ToString(value, CultureInfo.InvariantCulture)!;
}

/// <param name="Value">The value that the field has for all cards of the page.</param>
internal sealed record BinderPage(object Value, string Label);
