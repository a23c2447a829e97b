using Velkor.Backend.Games;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Contests;

/// <summary>A card on the field, as far as its points are concerned.</summary>
internal sealed record PlacedCard(Person Person, double Boost);

/// <summary>What somebody has put up from a moment on, slot by slot.</summary>
internal sealed record Lineup(DateTimeOffset From, IReadOnlyList<PlacedCard?> Cards);

/// <summary>A card that plays on one of the evenings of a contest, and by what its points are multiplied.</summary>
internal readonly record struct Turn(int Day, Person Person, double Factor)
{
    public static Turn[] Of(Contest contest, IReadOnlyList<Lineup> history, DateTimeOffset now) => [.. contest.DaysUntil(now).SelectMany(day => On(contest, day, history))];

    /// <summary>
    /// Each slot has one game an evening: the first that begins while its card stands there. So nobody gains by looking on first, and a change
    /// that comes too late counts from the next evening on. Of several cards of one person the best counts, or five of a star would win everything.
    /// </summary>
    public static IEnumerable<Turn> On(Contest contest, int day, IReadOnlyList<Lineup> history)
    {
        var (evening, form, turns) = (GameDay.Of(contest.World, contest.Sport, day), contest.FormOn(day), new List<Turn>());
        foreach (var (place, slot) in contest.Plan.Slots.Index())
        {
            foreach (var start in evening.Starts)
            {
                if (history.LastOrDefault(lineup => lineup.From <= start)?.Cards[place] is not { } card || evening.Of(card.Person)?.Game.Start != start) continue;
                turns.Add(new Turn(day, card.Person, slot.FactorOf(card.Boost, form.Of(card.Person)?.Heat.Multiplier ?? 1)));
                break;
            }
        }
        return turns.OrderByDescending(static turn => turn.Factor).DistinctBy(static turn => turn.Person.Id);
    }
}
