using System.Globalization;

namespace Velkor.Contests;

/// <summary>Numbers and times as contests tell them.</summary>
static class ContestTexts
{
    public const string Between = "  ·  ";

    /// <summary>At most two decimals.</summary>
    public static string Points(double points) => UIUtility.FormatRoundedNumber(points, 2, false, MidpointRounding.ToEven).Replace('-', '−');

    /// <summary>What has come or gone: "+2.6", "−0.5".</summary>
    public static string Signed(double points) => points > 0 ? $"+{Points(points)}" : Points(points);

    /// <summary>How often cards can still be changed.</summary>
    /// <param name="used">Swaps that were made.</param>
    public static string Swaps(ContestInfo contest, int used = 0) => contest switch
    {
        { CardsSwappingType: ContestCardsSwappingType.QUICKPLAY } => I2Loc.Get("Contests/NONE_LIMIT"),
        { CardSwapLimit: { } limit } => Math.Max(0, limit - used).ToString(CultureUtility.Current),
        _ => I2Loc.Get("Contests/UNLIMITED"),
    };

    /// <summary>The places that win the same, such as "4 - 10".</summary>
    public static string Places(ContestPrizeInfo prize)
    {
        // so far down that it means everybody else
        const int endless = 1_000_000;
        var (first, last) = (Math.Max(1, prize.FirstPlace).ToString(Culture), prize.LastPlace.ToString(Culture));
        return prize.LastPlace >= endless ? I2Loc.Get("Contests/RANK_GREATER", first)
            : prize.LastPlace <= prize.FirstPlace ? I2Loc.Get("Contests/RANK_SINGLE", first) : I2Loc.Get("Contests/RANK_RANGE", first, last);
    }

    /// <summary>How many take part, and of how many if there is an end to it.</summary>
    public static string Players(ContestInfo contest) => contest.MaxPlayerCount is { } most
        ? $"{contest.PlayerCount.ToString(Culture)} / {most.ToString(Culture)}" : I2Loc.GetPlural("Contests/PLAYERS_IN", contest.PlayerCount);

    static CultureInfo Culture => CultureUtility.Current;

    /// <summary>A moment on the person's own clock.</summary>
    public static DateTime Local(DateTime utc) => TimeZoneInfo.ConvertTimeFromUtc(DateTime.SpecifyKind(utc, DateTimeKind.Utc), AppRun.Current.Clock.LocalTimeZone);

    public static string Time(DateTime utc) => Local(utc).ToString("t", Culture);

    /// <summary>"Fri 18:00 – Sun 22:00"; the day once where it is the same, and dates where weekdays would be those of another week.</summary>
    public static string Span(DateTime startUtc, DateTime endUtc)
    {
        var (start, end) = (Local(startUtc), Local(endUtc));
        // what ends at midnight is of the evening before
        var last = end.AddTicks(-1);
        if (start.Date == last.Date) return $"{Day(start)} {start.ToString("t", Culture)} – {end.ToString("t", Culture)}";
        // where a line has no room for both it ends after the dash
        return Math.Abs((start.Date - Today).Days) >= 7 ? $"{Day(start)} – {Day(last)}"
            : $"{start.ToString("ddd", Culture)}\u00A0{start.ToString("t", Culture)}\u00A0– {end.ToString("ddd", Culture)}\u00A0{end.ToString("t", Culture)}";
    }

    static DateTime Today => Local(AppRun.Current.Clock.GetUtcNow().UtcDateTime).Date;

    /// <summary>Beside today: a word for the days around it, the weekday within a week, and else the date, with its year where that is another.</summary>
    /// <param name="local">On the person's own clock.</param>
    public static string Day(DateTime local) => (local.Date - Today).Days switch
    {
        0 => I2Loc.Get("Common/TODAY"),
        1 => I2Loc.Get("Common/TOMORROW"),
        -1 => I2Loc.Get("Common/YESTERDAY"),
        > 1 and < 7 => local.ToString("dddd", Culture),
        _ => local.Year == Today.Year ? local.ToString("M", Culture) : UIUtility.FormatShortDate(local),
    };
}
