namespace Velkor.Backend.Worlds.Atlas;

/// <summary>An atlas of beings that only come out at night: moths, medusas and blossoms from a few realms.</summary>
internal static class AtlasWorld
{
    static readonly Position[] ranks =
    [
        new("wanderer", "Wanderer", "WAN", "night", 1), new("keeper", "Keeper", "KEE", "night", 2), new("herald", "Herald", "HER", "night", 3),
        new("dreamer", "Dreamer", "DRE", "night", 4), new("sovereign", "Sovereign", "SOV", "night", 5),
    ];

    static readonly (Kind Kind, string[] Families)[] families =
    [
        (Kind.Moth, ["Hawkmoth", "Silkwing", "Emperor", "Duskflier", "Plumewing", "Owlet"]),
        (Kind.Medusa, ["Medusa", "Bellfish", "Seaveil", "Lanternjelly", "Driftcrown"]),
        (Kind.Blossom, ["Nightbloom", "Moonflower", "Emberlily", "Starwort", "Glasspoppy"]),
    ];

    public static World Create(AtlasRecipe recipe)
    {
        var league = new League($"league-{recipe.Code}", recipe.Name, recipe.Code.ToUpperInvariant(), recipe.Name, 1);
        Club[] realms = [.. recipe.Places.Select(place => new Club($"realm-{recipe.Code}-{place.Initials.ToLowerInvariant()}", place.Name, "", place.Initials, league, place.Emblem, place.Primary, place.Secondary, place.Accent))];
        Position[] positions = [.. ranks.Select(rank => rank with { Id = $"rank-{recipe.Code}-{rank.Id}" })];
        Person[] people = CreatePeople(recipe, realms, positions);
        var builder = new SetBuilder(recipe.Code, people, recipe.People);
        CardSet[] sets = [.. AtlasSets.All.Select(builder.Build).OrderBy(set => set.Year)];
        Avatar[] avatars =
        [
            .. realms.Select((realm, index) => new Avatar($"avatar-{recipe.Code}1{index:00}", realm.Name, null, realm)),
            .. people.Take(24).Select((person, index) => new Avatar($"avatar-{recipe.Code}2{index:00}", person.Name, person, person.Club)),
        ];
        Trophy[] trophies = [new($"trophy-{recipe.Code}01", "Pressed Fern", Tier.Standard), new($"trophy-{recipe.Code}02", "Silver Lantern", Tier.Premium), new($"trophy-{recipe.Code}03", "Golden Chrysalis", Tier.Grand)];
        return new World(recipe.Edition, recipe.Name, [league], realms, positions, StandardParallels.All, people, sets, [.. sets.SelectMany(builder.BuildPacks)], avatars, trophies, CareerOf, BiographyOf);
    }

    static Person[] CreatePeople(AtlasRecipe recipe, Club[] realms, Position[] positions)
    {
        string[] epithets = recipe.Epithets.Split(' ');
        var names = new HashSet<string>(recipe.People);
        var people = new Person[recipe.People];
        for (int i = 0; i < people.Length; i++)
        {
            var dice = new Dice($"{recipe.Edition}-creature-{i}");
            (Kind kind, string[] kin) = families[i % families.Length];
            string epithet, family;
            do
                (epithet, family) = (dice.Pick(epithets), dice.Pick(kin));
            while (!names.Add($"{epithet} {family}"));
            Club realm = realms[i % realms.Length];
            people[i] = new Person($"creature-{recipe.Code}{i + 1:0000}", epithet, family, realm, dice.Pick(positions), i + 1, kind, Origin.Nowhere, realm.Location, 1700 + dice.Next(250), 2000 + dice.Next(24), false);
        }
        return people;
    }

    static Career CareerOf(Person creature)
    {
        var dice = new Dice("sightings " + creature.Id);
        return new Career(["SEEN", "SPAN", "GLOW"], [.. Enumerable.Range(2022, 4).Select(year => new Season(year, [$"{dice.Next(60) + 1}", $"{dice.Next(180) + 12} mm", $"{dice.Next(90) + 10} %"]))]);
    }

    static Biography BiographyOf(Person creature) => new(
        $"First described in {creature.BirthYear}, in {creature.Hometown}. Comes out after dark, and never twice to the same lamp.",
        $"Zuerst beschrieben {creature.BirthYear} in {creature.Hometown}. Erscheint nach Einbruch der Dunkelheit und nie zweimal an derselben Lampe.",
        $"Descrita por primera vez en {creature.BirthYear}, en {creature.Hometown}. Sale de noche y nunca vuelve a la misma lámpara.",
        creature.Kind switch { Kind.Moth => "Dust", Kind.Medusa => "Drop", _ => "Petal" });
}
