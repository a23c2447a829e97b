using System.Collections.Concurrent;
using Velkor.Backend.Economy;
using Velkor.Backend.Packs;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Crafting;

/// <summary>What can be made of cards in an edition. Each craft takes at least half as much again as it gives, so nobody gets richer by going round in circles.</summary>
internal sealed class Workbench
{
    static readonly ConcurrentDictionary<string, Workbench> known = [];

    readonly World world;
    readonly IReadOnlyList<Craft> finer;

    /// <summary>By the set of which the missing card comes.</summary>
    readonly IReadOnlyDictionary<string, Craft> gaps;

    readonly IReadOnlyDictionary<string, Craft> all;

    Workbench(World world)
    {
        this.world = world;
        finer =
        [
            Finer("dye-bath", 8, "Base", "1 tide", TimeSpan.FromMinutes(30), 2),
            Finer("kiln", 3, "Tide", "1 ember", TimeSpan.FromHours(2), 4),
            Finer("foundry", 3, "Ember", "1 sterling", TimeSpan.FromHours(4), 8),
            Finer("cut-glass", 4, "Sterling", "1 prism", TimeSpan.FromHours(8), 15),
            Finer("night-press", 3, "Prism", "1 nocturne", TimeSpan.FromHours(12), 25),
            Finer("gilding", 3, "Nocturne", "1 aurum", TimeSpan.FromHours(24), 50),
        ];
        gaps = Market.Of(world).Sets.ToDictionary(static set => set.Id, set => new Craft(
            PackCatalogue.GapOf(set), set.Name, Of(4, "Base"), new Bundle { Packs = new Dictionary<string, int> { [PackCatalogue.GapOf(set)] = 1 } }, TimeSpan.FromMinutes(10), 1));
        all = finer.Concat(gaps.Values).ToDictionary(static craft => craft.Id);
    }

    public static Workbench Of(World world) => known.GetOrAdd(world.Edition, static (_, world) => new Workbench(world), world);

    /// <summary>Also one that can't be begun any more, since somebody may have it on the fire.</summary>
    public Craft? Find(string id) => all.GetValueOrDefault(id);

    /// <summary>What can be begun now: first what fills the sets of the week, then finer printings, then the other sets of the newest year.</summary>
    public IReadOnlyList<CraftSet> At(DateTimeOffset now)
    {
        var week = Week.Of(now);
        var market = Market.Of(world);
        var weekly = market.OfWeek(week.Number);
        var newest = market.Sets.Max(static set => set.Year);
        return
        [
            new("week", [.. weekly.Select(set => gaps[set.Id])], week.Ends),
            new("finer", finer),
            new("year", [.. market.Sets.Where(set => set.Year == newest).Except(weekly).Reverse().Select(set => gaps[set.Id])]),
        ];
    }

    Craft Finer(string id, int count, string printing, string reward, TimeSpan time, int gems) => new(id, id, Of(count, printing), new Reward(reward).In(world, 0), time, gems);

    Recipe Of(int count, string printing) => new(count) { Parallels = [world.Parallels.First(parallel => parallel.Name == printing).Id] };
}
