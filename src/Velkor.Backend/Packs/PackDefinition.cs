using Velkor.Backend.Requests;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Packs;

/// <summary>A pack that there is to be had.</summary>
/// <param name="Name">What it is called everywhere, or what its name is made of.</param>
/// <param name="Waves">What it is filled from; nothing when it comes from anywhere.</param>
/// <param name="SetsOfWeek">Filled from so many of the sets of the week instead.</param>
internal sealed record PackDefinition(string Id, string Name, PackKind Kind, IReadOnlyList<Wave> Waves, int SetsOfWeek = 0)
{
    /// <summary>The key of its name among the texts "Packs"; none for a name that is the same in all languages.</summary>
    public string? Words { get; init; }

    public string NameIn(string language) => Words is null ? Name : Texts.Of("Packs", language)[Words].Replace("{0}", Name, StringComparison.Ordinal);

    /// <summary>Its cards, no card twice. It depends on the dice alone, given what the rules say.</summary>
    /// <param name="lacks">Whether the owner lacks a card.</param>
    /// <param name="isThere">Whether copies of a card are left.</param>
    /// <param name="cardsOf">The cards of some lists, without any that are never there, for whoever opens many packs.</param>
    public List<Card> Fill(Market market, int week, Func<Card, bool> lacks, Func<Card, bool> isThere, ref Dice dice, Func<Variant[], IEnumerable<Card>>? cardsOf = null)
    {
        var waves = SetsOfWeek > 0 ? [dice.Pick(market.OfWeek(week)[dice.Next(SetsOfWeek)].Waves)] : Waves;
        var cards = new List<Card>();
        cardsOf ??= static lists => lists.SelectMany(static variant => variant.Cards);
        bool Fits(Card card) => !Holds(cards, card) && isThere(card);
        bool FitsGap(Card card) => lacks(card) && Fits(card);
        for (var left = Kind.DrawCount(ref dice); left > 0; left--)
        {
            Card? card = null;
            // Where nothing is left of a printing, the next commoner one takes its place.
            for (var printing = Kind.DrawPrinting(ref dice); card is null && printing >= 0; printing--)
                card = Find(market, waves, market.World.Parallels[printing], Fits, Kind.FillsGaps ? FitsGap : Fits, cardsOf, ref dice);
            if (card is not null) cards.Add(card);
        }
        return cards;
    }

    // Records are compared by all that they hold, which is slow for millions of cards.
    static bool Holds(List<Card> cards, Card card)
    {
        foreach (var other in cards)
            if (ReferenceEquals(other, card)) return true;
        return false;
    }

    static Card? Find(Market market, IReadOnlyList<Wave> waves, CardParallel printing, Func<Card, bool> fits, Func<Card, bool> fitsBest, Func<Variant[], IEnumerable<Card>> cardsOf, ref Dice dice)
    {
        if (Find(market.In(waves, printing), fits, fitsBest, cardsOf, ref dice) is { } own) return own;
        foreach (var place in market.Beyond(waves, printing))
            if (Find(place, fits, fitsBest, cardsOf, ref dice) is { } borrowed) return borrowed;
        return null;
    }

    static Card? Find(Variant[] place, Func<Card, bool> fits, Func<Card, bool> fitsBest, Func<Variant[], IEnumerable<Card>> cardsOf, ref Dice dice) =>
        Pick(place, fitsBest, cardsOf, ref dice) ?? (fits == fitsBest ? null : Pick(place, fits, cardsOf, ref dice));

    // Most cards fit, so one is nearly always found before all have to be looked at.
    static Card? Pick(Variant[] place, Func<Card, bool> fits, Func<Variant[], IEnumerable<Card>> cardsOf, ref Dice dice)
    {
        for (var attempt = 0; attempt < 8 && place.Length > 0; attempt++)
        {
            var card = dice.Pick(dice.Pick(place).Cards);
            if (fits(card)) return card;
        }
        var left = cardsOf(place).Where(fits).ToArray();
        return left.Length == 0 ? null : dice.Pick(left);
    }
}
