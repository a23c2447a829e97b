using Velkor.Backend.Accounts;
using Velkor.Backend.Collection;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Crafting;

/// <summary>The copies that somebody could put into crafts now.</summary>
internal sealed class Stock
{
    readonly List<(Card Card, int Copies)> free;

    public Stock(Store store, string profile)
    {
        var world = WorldCatalogue.Of(Registry.AppOf(store, profile));
        var (kept, locked) = (Ownership.Kept(store, profile), Marks.Of(store, profile)[Marks.Lock].ToHashSet());
        free = [.. Ownership.Of(store, profile).Where(owned => !locked.Contains(owned.Key)).Select(owned => (Card: world.FindCard(owned.Key)!, owned.Value))
            .Select(owned => (owned.Card, owned.Value - kept(owned.Card))).Where(static owned => owned.Item2 > 0)];
    }

    public object Of(Craft craft)
    {
        var fits = free.Where(owned => craft.Recipe.Takes(owned.Card)).ToList();
        return new
        {
            CollectibleDefinitionIds = craft.Recipe.Cards.Keys.ToDictionary(static card => card, card => fits.Find(owned => owned.Card.Id == card).Copies),
            InstanceCount = fits.Sum(static owned => owned.Copies),
        };
    }
}
