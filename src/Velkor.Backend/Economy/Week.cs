namespace Velkor.Backend.Economy;

/// <summary>A week of the game, by its number. It begins on Monday.</summary>
internal readonly record struct Week(int Number)
{
    // days are counted from a Thursday
    const int DaysBeforeMonday = 3;

    public static Week Of(DateTimeOffset now) => new(GameTime.WeekOf(GameTime.DayOf(now)));

    public DateTimeOffset Begins => DateTimeOffset.UnixEpoch.AddDays((Number * 7) - DaysBeforeMonday);
    public DateTimeOffset Ends => Begins.AddDays(7);
}
