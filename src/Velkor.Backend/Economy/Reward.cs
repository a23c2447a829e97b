using System.Globalization;
using Velkor.Backend.Customization;
using Velkor.Backend.Packs;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Economy;

/// <summary>
/// A reward as the tables of the game write it, such as "1 standard, 10 gems, 40 XP". A pack is named by its kind, or by the printing of its only card;
/// which one it is depends on the edition and the week. "1 avatar", "1 title" and "1 sterling card" are something that the person lacks: ask <see cref="For"/>.
/// </summary>
internal sealed record Reward(string Text)
{
    /// <summary>Whether <see cref="In"/> can't tell what it is.</summary>
    public bool DependsOnPerson { get; } = Text.Split(", ").Any(IsOfPerson);

    /// <summary>The same for everybody. Once somebody has the rest, nothing tells any more which it was.</summary>
    public Reward WithoutPersonal => new(string.Join(", ", Text.Split(", ").Where(static part => !IsOfPerson(part))));

    static bool IsOfPerson(string part) => part.Split(' ') is not [_, not ("avatar" or "title")];

    /// <param name="week">The one that the reward belongs to, not the one in which it is fetched: people get what they were promised.</param>
    public Bundle In(World world, int week) => Read(world, week, null);

    /// <summary>What it is for one person, both to be shown before and to be paid.</summary>
    public Bundle For(Store store, string profile, int week, Giver giver) =>
        Read(WorldCatalogue.Of(Accounts.Registry.AppOf(store, profile)), week, new Prizes(store, profile, giver, new Week(week)));

    Bundle Read(World world, int week, Prizes? prizes) => Text.Split(", ").Select(part => Read(part.Split(' '), world, week, prizes)).Aggregate(static (all, part) => all + part);

    static Bundle Read(string[] part, World world, int week, Prizes? prizes)
    {
        var (count, thing) = (int.Parse(part[0], CultureInfo.InvariantCulture), part[1]);
        Bundle Each(Func<Prizes, Bundle> next) => Enumerable.Range(0, count)
            .Select(_ => next(prizes ?? throw new InvalidOperationException($"What '{thing}' is depends on the person"))).Aggregate(static (all, one) => all + one);
        return thing switch
        {
            "coins" => new Bundle { Coins = count },
            "gems" => new Bundle { Gems = count },
            "XP" => new Bundle { Xp = count },
            "tickets" => new Bundle { Tickets = count },
            "avatar" => Each(static prizes => prizes.Face()),
            "title" => Each(static prizes => prizes.Title()),
            "cards" => new Bundle { Collectibles = Welcome.CardsOf(world.Edition).Take(count).ToDictionary(static card => card, static _ => 1) },
            _ when part.Length > 2 => Each(prizes => prizes.Card(thing)),
            _ => new Bundle { Packs = new Dictionary<string, int> { [PackCatalogue.Named(world, thing, week)] = count } },
        };
    }
}
