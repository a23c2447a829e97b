using System.Globalization;
using Velkor.Backend.Packs;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Economy;

/// <summary>
/// A reward as the tables of the game write it, such as "1 standard, 10 gems, 40 XP". A pack is named by its kind, or by the printing of its only card;
/// which one it is depends on the edition and the week.
/// </summary>
internal sealed record Reward(string Text)
{
    /// <param name="week">The one that the reward belongs to, not the one in which it is fetched: people get what they were promised.</param>
    public Bundle In(World world, int week) => Text.Split(", ").Select(part => Read(part, world, week)).Aggregate(static (all, part) => all + part);

    static Bundle Read(string part, World world, int week)
    {
        var (count, thing) = (int.Parse(part.Split(' ')[0], CultureInfo.InvariantCulture), part.Split(' ')[1]);
        return thing switch
        {
            "coins" => new Bundle { Coins = count },
            "gems" => new Bundle { Gems = count },
            "XP" => new Bundle { Xp = count },
            "tickets" => new Bundle { Tickets = count },
            _ => new Bundle { Packs = new Dictionary<string, int> { [PackCatalogue.Named(world, thing, week)] = count } },
        };
    }
}
