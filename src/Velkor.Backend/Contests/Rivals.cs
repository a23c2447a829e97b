using System.Collections.Concurrent;
using Velkor.Backend.Collectors;
using Velkor.Backend.Games;
using Velkor.Backend.Packs;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Contests;

/// <summary>Somebody in a contest, with all that counts for them by now.</summary>
internal sealed record Rival(string Profile, DateTimeOffset JoinedAt, IReadOnlyList<Turn> Turns);

/// <summary>
/// The collectors in a contest. What they put up follows from their number, the contest and how many cards they have by now, not from their shelf:
/// so standings don't move when they trade, and those of last year can still be worked out.
/// </summary>
internal static class Rivals
{
    const int MostKept = 30;

    static readonly ConcurrentDictionary<(string Contest, int FirstDay, int Evenings), Rival[]> known = [];

    /// <summary>Those who fill the field, in the order in which they come: one by one between the opening and the start.</summary>
    /// <param name="firstDay">The edition's first day, from which on collectors have what they have.</param>
    public static IReadOnlyList<Rival> Of(Contest contest, int firstDay, DateTimeOffset now)
    {
        if (known.Count > MostKept) known.Clear();
        return known.GetOrAdd((contest.Id, firstDay, contest.DaysUntil(now).Count()), (_, about) => Make(about.contest, about.firstDay, about.now), (contest, firstDay, now));
    }

    static Rival[] Make(Contest contest, int firstDay, DateTimeOffset now)
    {
        var dice = new Dice($"field of {contest.Kind.Key} {contest.Number}");
        var most = contest.Kind.Field - 1;
        // who is there for hours mostly comes before the others
        var keenest = Collector.AllIn(contest.World.Edition).OrderBy(collector => dice.Next() / KeennessOf(collector.Habit)).Take(most).ToArray();
        return
        [
            .. keenest.Select((collector, place) => new Rival(
                collector.Profile, contest.Opens + ((contest.Start - contest.Opens) * ((place + dice.Next()) / most)), new Entrant(collector, contest, firstDay).TurnsUntil(now))),
        ];
    }

    static double KeennessOf(Habit habit) => habit switch
    {
        Habit.Weekly => 0.2,
        Habit.Daily => 0.5,
        Habit.Hourly => 10,
        _ => 0.001,
    };
}

/// <summary>
/// A collector, as far as a contest is concerned: the boost of the best card of each person, 0 for none. One number for each person decides whether
/// there is one and how rare, the smaller the rarer. So the cards stay the same while there are more and more of them.
/// </summary>
internal sealed class Entrant
{
    /// <summary>Cards that a pack brings and that are kept.</summary>
    const double CardsOfPack = 5.4;

    const int FirstCards = 15, CommonPrintings = 3;

    readonly Contest contest;
    readonly IReadOnlyList<Person> people;
    readonly string name;
    readonly double misjudges;
    readonly int swapsAnEvening;
    readonly double[] boosts, common;

    public Entrant(Collector collector, Contest contest, int firstDay)
    {
        (this.contest, people, name) = (contest, contest.World.People, $"collector {collector.Number}");
        (misjudges, swapsAnEvening) = collector.Habit switch
        {
            Habit.Weekly => (0.5, 1),
            Habit.Daily => (0.35, 9),
            _ => (0.2, 9),
        };
        (boosts, common) = (new double[people.Count], new double[people.Count]);
        var cards = FirstCards + (Habits.PacksADay(collector.Habit) * CardsOfPack * (Collector.PastOf(collector.Number) + Math.Max(0, contest.Days[0] - firstDay)));
        var dice = new Dice($"cards of {name}");
        for (var person = 0; person < boosts.Length; person++)
        {
            var luck = -Math.Log(1 - dice.Next()) / cards * boosts.Length;
            (boosts[person], common[person]) = (BestOf(contest.World.Parallels.Count, luck), BestOf(CommonPrintings, luck));
        }
    }

    /// <summary>What counts for somebody who puts up the best cards that play, as far as can be told from what stands on them. Later on whoever rests is exchanged.</summary>
    public Turn[] TurnsUntil(DateTimeOffset now)
    {
        var dice = new Dice($"{name} in {contest.Kind.Key} {contest.Number}");
        var taste = people.Select(_ => (double)dice.Between(1 - misjudges, 1 + misjudges)).ToArray();
        var (slots, lineups) = (contest.Plan.Slots, new List<Lineup>());
        var (cards, places, left) = (new PlacedCard?[slots.Length], new int?[slots.Length], contest.Kind.Swaps ?? int.MaxValue);
        foreach (var (number, day) in contest.DaysUntil(now).Index())
        {
            var (evening, form) = (GameDay.Of(contest.World, contest.Sport, day), contest.FormOn(day));
            // a batter plays on most of the evenings that follow, who throws first on one of five
            var later = number == 0 ? 0.5 * (contest.Days.Count - 1) : 0;
            var free = Enumerable.Range(0, people.Count).Where(person => boosts[person] > 0 && evening.Of(people[person]) is not null && !places.Contains(person))
                .ToDictionary(static person => person, person => (Form: form.Of(people[person]), Later: people[person].Position.Group == "pitcher" ? 1 : 1 + later));
            var changes = number == 0 ? slots.Length : Math.Min(left, swapsAnEvening);
            foreach (var (place, slot) in slots.Index())
            {
                if (changes == 0 || (cards[place] is { } old && evening.Of(old.Person) is not null)) continue;
                var fitting = free.Keys.Where(person => slot.Fits(people[person]) && BoostOf(slot, person) > 0).ToList();
                if (fitting.Count == 0) continue;
                var chosen = fitting.MaxBy(person => slot.FactorOf(BoostOf(slot, person), free[person].Form?.Heat.Multiplier ?? 1) * (free[person].Form?.Average ?? 0) * taste[person] * free[person].Later);
                free.Remove(chosen);
                (cards[place], places[place]) = (new PlacedCard(people[chosen], BoostOf(slot, chosen)), chosen);
                changes--;
                if (number > 0) left--;
            }
            lineups.Add(new Lineup(DateTimeOffset.UnixEpoch.AddDays(day), [.. cards]));
        }
        return Turn.Of(contest, lineups, now);
    }

    double BoostOf(Slot slot, int person) => (slot.IsStar ? boosts : common)[person];

    // Of a limited card only now and then one is kept, or there would be none left for anybody else.
    double BestOf(int printings, double luck)
    {
        for (var rarest = printings - 1; rarest >= 0; rarest--)
        {
            var printing = contest.World.Parallels[rarest];
            if ((luck -= PackKind.Standard.Odds[rarest] * (printing.PrintRun > 0 ? printing.PrintRun / 500.0 : 1)) < 0) return printing.Boost;
        }
        return 0;
    }
}
