/*
 * Finds a card design by name, where the name is that of its class; renaming a class therefore
 * breaks the sets that refer to it.
 */
using System.Collections.Frozen;
using Velkor.Backend.Pictures.Cards.Designs;

namespace Velkor.Backend.Pictures.Cards;

/// <summary>All designs, by the names that the sets use.</summary>
internal static class CardDesigns
{
    /// <summary>
    /// Built on the first lookup and kept. Each design is one shared instance, so it must not hold
    /// anything that belongs to a single card.
    /// </summary>
    static readonly Lazy<FrozenDictionary<string, CardDesign>> all = new(() => new CardDesign[]
    {
        new Afterglow(), new Arcana(), new Blueprint(), new Borealis(), new Bubblegum(), new Cathedral(), new Constellation(), new Contour(), new Floodlight(), new Herbarium(), new Heritage(), new Lantern(),
        new Letterpress(), new Mint(), new Monolith(), new Papercut(), new Playground(), new Regalia(), new Velocity(), new Woodblock(),
    }.ToFrozenDictionary(design => design.GetType().Name));

    /// <summary>
    /// The name must match exactly, case included; an unknown one throws.
    /// </summary>
    public static CardDesign Find(string name) => all.Value[name];
}
