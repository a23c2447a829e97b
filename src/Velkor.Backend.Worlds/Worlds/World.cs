using System.Collections.Frozen;

namespace Velkor.Backend.Worlds;

/// <summary>
/// The sample content of one edition: everything that cards are made of, and the cards. It never changes while the
/// program runs, can be read from any thread, and is the same in every run: ids may be stored.
/// </summary>
public sealed class World
{
    readonly Lazy<FrozenDictionary<string, Card>> cardsById;
    readonly Func<Person, Career> careerOf;
    readonly Func<Person, Biography> biographyOf;

    internal World(string edition, string name, IReadOnlyList<League> leagues, IReadOnlyList<Club> clubs, IReadOnlyList<Position> positions,
        IReadOnlyList<CardParallel> parallels, IReadOnlyList<Person> people, IReadOnlyList<CardSet> sets, IReadOnlyList<Pack> packs, IReadOnlyList<Avatar> avatars, IReadOnlyList<Trophy> trophies,
        Func<Person, Career> careerOf, Func<Person, Biography> biographyOf, IReadOnlyList<Card>? keepsakes = null)
    {
        (Edition, Name, Leagues, Clubs, Positions, Parallels, People, Sets, Packs, Avatars, Trophies) =
            (edition, name, leagues, clubs, positions, parallels, people, sets, packs, avatars, trophies);
        (this.careerOf, this.biographyOf) = (careerOf, biographyOf);
        Keepsakes = keepsakes ?? [];
        Cards = [.. sets.SelectMany(set => set.Variants).SelectMany(variant => variant.Award == null ? variant.Cards : variant.Cards.Append(variant.Award)), .. Keepsakes];
        cardsById = new(() => Cards.ToFrozenDictionary(card => card.Id));
    }

    /// <summary>The edition's name in small letters, which is also the first label of its content host.</summary>
    public string Edition { get; }

    /// <summary>The wrapper of packs that hold cards of several sets. The number of cards follows its name.</summary>
    public string MixedPackImage => $"pack-{Edition}-mixed";

    /// <summary>What people call this world.</summary>
    public string Name { get; }

    public IReadOnlyList<League> Leagues { get; }
    public IReadOnlyList<Club> Clubs { get; }
    public IReadOnlyList<Position> Positions { get; }

    /// <summary>The printings, the most common one first.</summary>
    public IReadOnlyList<CardParallel> Parallels { get; }

    public IReadOnlyList<Person> People { get; }

    /// <summary>The sets, the oldest first.</summary>
    public IReadOnlyList<CardSet> Sets { get; }

    /// <summary>All cards, awards among them.</summary>
    public IReadOnlyList<Card> Cards { get; }

    /// <summary>Cards of no set: each comes with the trophy of its place.</summary>
    public IReadOnlyList<Card> Keepsakes { get; }

    public IReadOnlyList<Pack> Packs { get; }
    public IReadOnlyList<Avatar> Avatars { get; }
    public IReadOnlyList<Trophy> Trophies { get; }

    /// <summary>What someone did in past years. Made anew at each call, always the same.</summary>
    public Career CareerOf(Person person) => careerOf(person);

    /// <inheritdoc cref="CareerOf"/>
    public Biography BiographyOf(Person person) => biographyOf(person);

    public Card? FindCard(string id) => cardsById.Value.GetValueOrDefault(id);
}
