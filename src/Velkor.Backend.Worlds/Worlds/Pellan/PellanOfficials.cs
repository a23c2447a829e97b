namespace Velkor.Backend.Worlds.Pellan;

/// <summary>
/// Those who decide. They belong to no club and play in no position, and their cards to no set and no printing: one comes with each trophy.
/// </summary>
internal static class PellanOfficials
{
    static readonly Club field = new("", "League", "Officials", "OFF", PellanClubs.Leagues[0], Emblem.Compass, 0x20232B, 0xD8DCE4, 0xF2C14E);
    static readonly Position umpire = new("", "Umpire", "UMP", "", 0);
    static readonly CardParallel plain = StandardParallels.Base with { Id = "", Name = "" };

    /// <summary>In the order of the trophies.</summary>
    public static IReadOnlyList<Card> CreateCards()
    {
        var set = new CardSet("", "Keepsake 2026", 2026, "Regalia", 1, "Given by those who saw it happen.", "Überreicht von denen, die dabei waren.", Availability.SoldOut);
        var variant = new Variant("", "", new Wave("", "With a trophy", set), plain);
        (string Given, string Family, Kind Kind, Origin Origin)[] people =
        [
            ("Maren", "Strandvik", Kind.Woman, Origin.Nordic), ("Tadhg", "Ballintyne", Kind.Man, Origin.Celtic), ("Nayra", "Huaracha", Kind.Woman, Origin.Andean),
            ("Kojo", "Abankwa", Kind.Man, Origin.WestAfrican), ("Sayuri", "Tsukishima", Kind.Woman, Origin.Japanese), ("Elias", "Haddarin", Kind.Man, Origin.Levantine),
            ("Odette", "Lamontaine", Kind.Woman, Origin.Caribbean), ("Casimir", "Havranek", Kind.Man, Origin.Slavic),
        ];
        variant.Cards = [.. people.Select((person, index) => new Card($"pe0000{index + 1:000}", index + 1, new Person(
            $"official-{index + 1:0000}", person.Given, person.Family, field, umpire, index + 1, person.Kind, person.Origin, PellanClubs.All[index * 3].Location, 1965 + (index * 2), 1990 + (index * 3), false), variant, true))];
        return variant.Cards;
    }
}
