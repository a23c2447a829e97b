using Velkor.Backend.Collectors;
using Velkor.Backend.Economy;
using Velkor.Backend.Packs;
using Velkor.Backend.Trade;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Feeds;

/// <summary>What is on a collector's mind, as their shelf has it.</summary>
/// <param name="Places">The names that stand in what they say about it.</param>
/// <param name="Card">None when they just think of something.</param>
internal sealed record Thought(string Occasion, IReadOnlyDictionary<string, string> Places, Card? Card)
{
    public static Thought Of(World world, Collector who, Shelf shelf, DateTimeOffset now, ref Dice dice)
    {
        var ofWeek = Market.Of(world).OfWeek(GameTime.WeekOf(GameTime.DayOf(now)));
        var lists = ofWeek.SelectMany(static set => set.Variants).ToList();
        for (var tries = 0; tries < 12; tries++)
        {
            var list = dice.Pick(lists);
            var card = dice.Pick(list.Cards);
            var missing = list.Cards.Count(other => shelf[other] == 0);
            // what they have once, of what packs hold this week, came along just now
            var occasion = (shelf[card], missing, card.Parallel.Order) switch
            {
                (0, 1, _) => "last",
                (0, _, < 4) => "wish",
                (0, _, _) => null,
                (1, 0, _) => "done",
                (1, _, > 3) => "rare",
                (1, _, _) => dice.Chance(0.6) ? "drawn" : world.Edition == "pellan" ? "player" : "creature",
                _ => "offer",
            };
            if (occasion is null || (who.Habit == Habit.Trading && occasion is "done")) continue;
            return new(occasion, new Dictionary<string, string>
            {
                ["card"] = Dealer.NameOf(card), ["set"] = card.Set.Name, ["list"] = Visits.NameOf(list), ["printing"] = card.Parallel.Name, ["club"] = card.Person.Club.ShortName,
            }, card);
        }
        return new("thought", new Dictionary<string, string>(), null);
    }
}
