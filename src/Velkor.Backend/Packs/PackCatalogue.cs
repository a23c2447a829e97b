using System.Collections.Concurrent;
using System.Collections.Frozen;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Packs;

/// <summary>All packs of an edition: those of its sets, and those that are only given.</summary>
internal sealed class PackCatalogue
{
    static readonly ConcurrentDictionary<string, PackCatalogue> known = [];

    readonly FrozenDictionary<string, PackDefinition> packs;

    PackCatalogue(World world)
    {
        Starter = new PackDefinition($"pack-{world.Edition}-starter", "", PackKind.Starter, [Market.Of(world).Album]) { Words = "starter" };
        PackDefinition[] given =
        [
            Starter,
            new($"pack-{world.Edition}-daily", "", PackKind.Daily, [], SetsOfWeek: 2) { Words = "daily" },
            // from before each set had its own
            new($"pack-{world.Edition}-night", "Night print", PackKind.Grand, [], SetsOfWeek: 1),
            .. Market.Of(world).Sets.Select(static set => new PackDefinition(NightPrintOf(set), "Night print", PackKind.Grand, set.Waves)),
            new($"pack-{world.Edition}-mystery", "", PackKind.Mystery, [], SetsOfWeek: 2) { Words = "mystery" },
            .. world.Parallels.Skip(1).SkipLast(1).Select(printing => new PackDefinition(
                $"pack-{world.Edition}-{printing.Name.ToLowerInvariant()}", printing.Name, PackKind.Only(printing), []) { Words = "printing" }),
            .. world.Packs.Where(static pack => pack.Tier == Tier.Standard).Select(static pack => new PackDefinition(SingleOf(pack), pack.Name, PackKind.Single, [pack.Wave])),
            .. world.Sets.Select(set => new PackDefinition(GapOf(set), set.Name, PackKind.Gap, set.Waves) { Words = "gap" }),
        ];
        packs = world.Packs.Select(static pack => new PackDefinition(pack.Id, pack.Name, KindOf(pack.Tier), [pack.Wave]))
            .Concat(given).ToFrozenDictionary(static pack => pack.Id);
    }

    public PackDefinition Starter { get; }

    public static PackCatalogue Of(World world) => known.GetOrAdd(world.Edition, static (_, world) => new PackCatalogue(world), world);

    public PackDefinition? Find(string id) => packs.GetValueOrDefault(id);

    /// <summary>The pack of which there are only so many in the week of its set.</summary>
    public static string NightPrintOf(CardSet set) => set.Id.Replace("set-", "pack-", StringComparison.Ordinal) + "-night";

    /// <summary>A set's pack of a tier: the last wave's, since only that one has better ones beside it.</summary>
    public static Pack OfSet(World world, CardSet set, Tier tier) => world.Packs.Last(pack => pack.Wave.Set == set && pack.Tier == tier);

    /// <summary>The pack that rewards mean by "daily", "ember" or the like. For a tier it is one of a set of the week.</summary>
    public static string Named(World world, string name, int week) =>
        Enum.TryParse<Tier>(name, ignoreCase: true, out var tier) ? OfSet(world, Market.Of(world).OfWeek(week)[0], tier).Id : $"pack-{world.Edition}-{name}";

    /// <summary>The pack with one card that its owner lacks of a set.</summary>
    public static string GapOf(CardSet set) => set.Id.Replace("set-", "pack-", StringComparison.Ordinal) + "-gap";

    /// <summary>One loose card of a pack, as likely to be rare as in it.</summary>
    public static string SingleOf(Pack pack) => pack.Id + "-single";

    static PackKind KindOf(Tier tier) => tier switch
    {
        Tier.Grand => PackKind.Grand,
        Tier.Premium => PackKind.Premium,
        _ => PackKind.Standard,
    };
}
