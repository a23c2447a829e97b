namespace Velkor.Backend.Worlds.Pellan;

/// <summary>What the players did in the seasons before the present one.</summary>
internal static class PellanCareers
{
    const int lastSeason = 2025;

    static readonly string[] pitching = ["G", "W", "L", "SO", "ERA"];
    static readonly string[] batting = ["G", "H", "HR", "RBI", "AVG"];
    static readonly string[] deciding = ["G", "OUTS", "ARGUED"];

    public static Career Of(Person person)
    {
        var dice = new Dice("career " + person.Id);
        bool official = person.Position.Group.Length == 0, pitcher = person.Position.Order <= 2;
        double talent = 0.75 + (dice.Next() * 0.5);
        var seasons = new List<Season>();
        for (int year = person.DebutYear; year <= lastSeason; year++)
            seasons.Add(new Season(year, official ? Decide(ref dice) : pitcher ? Pitch(ref dice, talent) : Bat(ref dice, talent)));
        return new Career(official ? deciding : pitcher ? pitching : batting, seasons);
    }

    static string[] Decide(ref Dice dice)
    {
        int games = 90 + dice.Next(40);
        return [$"{games}", $"{games * 13}", $"{dice.Next(30)}"];
    }

    static string[] Pitch(ref Dice dice, double talent)
    {
        int games = 22 + dice.Next(16), wins = (int)(games * 0.42 * talent * dice.Between(0.8, 1.1));
        return [$"{games}", $"{wins}", $"{(int)((games - wins) * 0.45)}", $"{(int)(games * talent * dice.Between(4.2, 6.6))}", FormattableString.Invariant($"{dice.Between(2.6, 4.4) / talent:0.00}")];
    }

    static string[] Bat(ref Dice dice, double talent)
    {
        int games = 96 + dice.Next(48);
        double average = 0.2 + (0.07 * talent * dice.Between(0.8, 1.25));
        int hits = (int)(games * 3.8 * average), homers = (int)(games * talent * dice.Between(0.04, 0.26));
        return [$"{games}", $"{hits}", $"{homers}", $"{(homers * 2) + (hits / 4)}", FormattableString.Invariant($"{average:.000}")];
    }
}
