namespace Velkor.Backend.Worlds.Pellan;

internal static class PellanPeople
{
    public const int Count = 600;

    private static readonly Origin[] origins = [.. PellanNames.All.Keys];

    public static Person[] Create()
    {
        var people = new Person[Count];
        var names = new HashSet<string>(Count);
        for (int i = 0; i < Count; i++)
            people[i] = Create(i, names);
        return people;
    }

    private static Person Create(int index, HashSet<string> namesInUse)
    {
        var dice = new Dice($"pellan-person-{index}");
        Club club = PellanClubs.All[index % PellanClubs.All.Length];
        int place = index / PellanClubs.All.Length;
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
            dice.Pick(PellanClubs.All).Location, birthYear, Math.Min(2026, birthYear + 18 + dice.Next(5)), dice.Chance(0.22));
    }
}
