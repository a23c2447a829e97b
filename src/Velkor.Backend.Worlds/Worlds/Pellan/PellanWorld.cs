namespace Velkor.Backend.Worlds.Pellan;

/// <summary>A ball game with two leagues, from the coast and from the hills.</summary>
internal static class PellanWorld
{
    static readonly Trophy[] trophies =
    [
        new("trophy-pe01", "Harbour Shield", Tier.Standard), new("trophy-pe02", "Highland Horn", Tier.Standard), new("trophy-pe03", "Collector's Cup", Tier.Standard),
        new("trophy-pe04", "Night Game Lantern", Tier.Premium), new("trophy-pe05", "Silver Mitt", Tier.Premium), new("trophy-pe06", "Trader's Scale", Tier.Premium),
        new("trophy-pe07", "Pellan Crown", Tier.Grand), new("trophy-pe08", "Golden Pennant", Tier.Grand),
    ];

    public static World Create()
    {
        Person[] people = PellanPeople.Create();
        var builder = new SetBuilder("pe", people, 600);
        CardSet[] sets = [.. PellanSets.All.Select(builder.Build)];
        return new World("pellan", "Pellan League", PellanClubs.Leagues, PellanClubs.All, PellanPositions.All, StandardParallels.All, people, sets,
            [.. sets.SelectMany(builder.BuildPacks)], CreateAvatars(people), trophies, PellanCareers.Of, PellanBiographies.Of, PellanOfficials.CreateCards());
    }

    /// <summary>The crest of each club, and its first two players.</summary>
    static Avatar[] CreateAvatars(Person[] people) =>
    [
        .. PellanClubs.All.Select((club, index) => new Avatar($"avatar-pe1{index:00}", club.Name, null, club)),
        .. people.Take(PellanClubs.All.Length * 2).Select((person, index) => new Avatar($"avatar-pe2{index:00}", person.Name, person, person.Club)),
    ];
}
