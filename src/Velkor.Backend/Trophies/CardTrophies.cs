using Velkor.Backend.Accounts;
using Velkor.Backend.Collection;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Trophies;

/// <summary>The trophies that a collection earns. Those for contests, trades and seasons are granted where these end.</summary>
internal static class CardTrophies
{
    delegate bool Rule(World world, Dictionary<string, int> owned);

    static readonly Dictionary<string, Rule> rules = new()
    {
        ["Harbour Shield"] = static (world, owned) => HasEachClub(world, owned, "HBR"),
        ["Highland Horn"] = static (world, owned) => HasEachClub(world, owned, "HGL"),
        ["Collector's Cup"] = static (_, owned) => owned.Count >= 500,
        ["Night Game Lantern"] = static (world, owned) => world.Sets.Any(set =>
            set.Design == "Floodlight" && set.Waves.All(wave => IsComplete(wave.Variants[0], owned))),
        ["Pressed Fern"] = static (world, owned) => world.Sets.SelectMany(static set => set.Variants).Where(variant => IsComplete(variant, owned)).Take(3).Count() == 3,
        ["Silver Lantern"] = static (_, owned) => owned.Count >= 250,
    };

    /// <summary>Gives somebody whatever their cards have earned by now.</summary>
    public static void Award(Store store, string profile, DateTimeOffset now)
    {
        var world = WorldCatalogue.Of(Registry.AppOf(store, profile));
        var earned = TrophyInstance.Of(store, world, profile).Select(static instance => instance.Trophy).ToHashSet();
        var open = world.Trophies.Where(trophy => rules.ContainsKey(trophy.Name) && !earned.Contains(trophy)).ToList();
        if (open.Count == 0) return;
        var owned = Ownership.Of(store, profile);
        foreach (var trophy in open.Where(trophy => rules[trophy.Name](world, owned))) TrophyInstance.Add(store, world, profile, trophy.Id, "trophy", now);
    }

    /// <summary>Whether cards like these earn a trophy; none for one that is won with something else.</summary>
    public static bool? IsEarned(World world, Trophy trophy, Dictionary<string, int> owned) => rules.TryGetValue(trophy.Name, out var rule) ? rule(world, owned) : null;

    static bool HasEachClub(World world, Dictionary<string, int> owned, string league)
    {
        var clubs = owned.Keys.Select(id => world.FindCard(id)?.Person.Club.Id).ToHashSet();
        return world.Clubs.Where(club => club.League.ShortName == league).All(club => clubs.Contains(club.Id));
    }

    static bool IsComplete(Variant variant, Dictionary<string, int> owned) => variant.Cards.All(card => owned.ContainsKey(card.Id));
}
