using Velkor.Backend.Accounts;
using Velkor.Backend.Collection;
using Velkor.Backend.Economy;
using Velkor.Backend.Packs;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Customization;

/// <summary>
/// What a reward means for one person by "avatar", "title" or "sterling card": one that they lack. It stays the same until they have it, so they get
/// what they were shown.
/// </summary>
internal sealed class Prizes(Store store, string profile, Giver giver, Week week)
{
    /// <summary>What comes in place of a face or a title for those who have them all.</summary>
    const int Coins = 100;

    static readonly int givers = Enum.GetValues<Giver>().Length;

    readonly World world = WorldCatalogue.Of(Registry.AppOf(store, profile));
    readonly HashSet<string> given = [];

    public Bundle Face() => Next(static look => look.Kind == Look.Avatar);

    public Bundle Title() => Next(static look => look.Kind != Look.Avatar);

    /// <summary>A certain card of a printing; any of it, should there be none that is lacking and left.</summary>
    public Bundle Card(string printing)
    {
        var market = Market.Of(world);
        var age = GameTime.AgeOf(store, world.Edition, week.Begins);
        var card = market.Sets.SelectMany(static set => set.Variants).SelectMany(static variant => variant.Cards)
            .Where(card => card.Parallel.Name.Equals(printing, StringComparison.OrdinalIgnoreCase) && !given.Contains(card.Id))
            .OrderBy(card => new Dice($"{card.Id} from {giver} for {profile}").Next())
            .FirstOrDefault(card => Ownership.Count(store, profile, card) == 0 && !Ownership.IsSoldOut(store, market, card, age));
        if (card is null) return new Bundle { Packs = new Dictionary<string, int> { [PackCatalogue.Named(world, printing, week.Number)] = 1 } };
        given.Add(card.Id);
        return new Bundle { Collectibles = new Dictionary<string, int> { [card.Id] = 1 } };
    }

    // Each giver has places of its own in the list, and takes those of the others from their end.
    Bundle Next(Func<Look, bool> isWanted)
    {
        var looks = Profile.Find(store, profile)!.Looks;
        var next = LookCatalogue.Of(world).All.Where(look => !look.IsFree && isWanted(look))
            .OrderBy(look => new Dice($"{look.Id} for {profile}").Next()).Index()
            .Where(entry => !looks.Has(entry.Item) && !given.Contains(entry.Item.Id))
            .OrderBy(entry => entry.Index % givers == (int)giver ? entry.Index : 1000 - entry.Index).FirstOrDefault().Item;
        if (next is null) return new Bundle { Coins = Coins };
        given.Add(next.Id);
        return new Bundle { CustomizationUnlocks = new Dictionary<string, IReadOnlyList<string>> { [next.Kind] = [next.Id] } };
    }

    /// <summary>Which faces and titles somebody can win next, and where.</summary>
    public static IReadOnlyDictionary<string, Giver> NextOf(Store store, string profile, Week week)
    {
        var next = new Dictionary<string, Giver>();
        foreach (var giver in new[] { Giver.Season, Giver.SeasonPass, Giver.Arcade, Giver.Campaign })
        {
            var prizes = new Prizes(store, profile, giver, week);
            Bundle[] all = giver == Giver.Campaign ? [prizes.Title()] : [prizes.Face(), prizes.Title()];
            foreach (var id in all.SelectMany(static bundle => bundle.CustomizationUnlocks?.Values ?? []).SelectMany(static ids => ids)) next.TryAdd(id, giver);
        }
        return next;
    }

    /// <summary>Whether there is nothing new for somebody in what a bundle unlocks.</summary>
    public static bool HasAll(Store store, string profile, Bundle bundle) =>
        bundle.CustomizationUnlocks is { } unlocks && unlocks.All(kind => kind.Value.All(id => store.Any(
            "SELECT 1 FROM economy_unlocks WHERE profile_id = ?1 AND kind = ?2 AND id = ?3", profile, kind.Key, id)));

    /// <summary>Gives somebody the faces and titles of a bundle. Those that they have won elsewhere by now become coins.</summary>
    /// <returns>What is left to be paid, and what was new.</returns>
    public static Bundle Unlock(Store store, string profile, Bundle bundle)
    {
        if (bundle.CustomizationUnlocks is null) return bundle;
        var fresh = bundle.CustomizationUnlocks.ToDictionary(static entry => entry.Key, IReadOnlyList<string> (entry) =>
            [.. entry.Value.Where(id => store.Run("INSERT OR IGNORE INTO economy_unlocks VALUES (?1, ?2, ?3)", profile, entry.Key, id) > 0)]);
        var known = bundle.CustomizationUnlocks.Values.Sum(static ids => ids.Count) - fresh.Values.Sum(static ids => ids.Count);
        return bundle with { Coins = bundle.Coins + (known * Coins), CustomizationUnlocks = fresh };
    }
}
