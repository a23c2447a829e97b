namespace Velkor.Backend.Worlds.Pellan;

internal static class PellanPeople
{
    const int count = 600;

    /// <summary>The clubs that the players were dealt out to. It stays at these, or everybody would change their shirt.</summary>
    static readonly Club[] clubs = PellanClubs.All[..24];

    static readonly Origin[] origins = [.. PellanNames.All.Keys];

    public static Person[] Create()
    {
        var people = new Person[count];
        var names = new HashSet<string>(count);
        for (int i = 0; i < count; i++)
            people[i] = Create(i, names);
        return people;
    }

    static Person Create(int index, HashSet<string> namesInUse)
    {
        var dice = new Dice($"pellan-person-{index}");
        Club club = clubs[index % clubs.Length];
        int place = index / clubs.Length;
        Position position = PellanPositions.All[PellanPositions.Squad[place]];
        Kind kind = dice.Chance(0.5) ? Kind.Woman : Kind.Man;

        string given, family;
        Origin origin;
        do
        {
            origin = dice.Pick(origins);
            NameList names = PellanNames.All[origin];
            given = dice.Pick(kind == Kind.Woman ? names.Women : names.Men);
            // A few are known by one name only.
            family = dice.Chance(0.02) ? "" : dice.Pick(names.Families);
        }
        while (!namesInUse.Add($"{given} {family}"));

        // 37 has no common factor with 99, so that no two people of a squad wear the same number.
        int number = 1 + (place * 37 + club.Location.Length * 11) % 99;
        int birthYear = 1990 + dice.Next(16);
        return new Person($"player-{index + 1:0000}", given, family, club, position, number, kind, origin,
            dice.Pick(clubs).Location, birthYear, Math.Min(2026, birthYear + 18 + dice.Next(5)), dice.Chance(0.22));
    }
}
