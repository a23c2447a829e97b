namespace Velkor;

/// <summary>What people read of numbers, sizes, times and texts. All of it follows the language of the app.</summary>
public static partial class UIUtility
{
    const int NumberFormatMultiplier = 1000;

    /// <summary>Below it every coin is told: people compare it with prices.</summary>
    const int ManyCoins = 100_000;

    const float NUM_BYTES_IN_MEGABYTE = 1048576;

    static readonly IReadOnlyList<string> numberAbbreviations = ["Common/ABBR_THOUSAND", "Common/ABBR_MILLION", "Common/ABBR_BILLION", "Common/ABBR_TRILLION"];

    /// <summary>12345 as 12.3K. Numbers from a thousand on are cut, never rounded up: nobody reads of more than there is.</summary>
    /// <param name="decimalCount">Decimals below a thousand; above it only when <paramref name="useFlooring"/> is off.</param>
    public static string FormatNumber(double value, int decimalCount, bool includePlusSign = false, bool useFlooring = true)
    {
        var text = value < NumberFormatMultiplier ? FormatRoundedNumber(value, decimalCount, useFlooring) : Abbreviate(value, useFlooring ? 1 : decimalCount);
        return includePlusSign ? "+" + text : text;
    }

    public static string FormatNumber(int value, int decimalCount = 0) => FormatNumber((double)value, decimalCount);

    /// <summary>A number in groups of three digits.</summary>
    /// <param name="desiredDecimalPlaces">Off to leave zeros at the end away.</param>
    public static string FormatRoundedNumber(
        double value, int decimalCount, bool desiredDecimalPlaces = true, MidpointRounding rounding = MidpointRounding.AwayFromZero)
    {
        var rounded = Math.Round(value, decimalCount, rounding);
        var text = rounded.ToString($"N{decimalCount}", CultureUtility.Current);
        var zeros = text.Length - text.TrimEnd('0').Length;
        return desiredDecimalPlaces || zeros == 0 || zeros > decimalCount ? text : rounded.ToString($"N{decimalCount - zeros}", CultureUtility.Current);
    }

    public static string FormatRoundedNumber(int value, int decimalCount = 0) => FormatRoundedNumber((double)value, decimalCount);

    /// <summary>So many coins, gems or points.</summary>
    public static string FormatAmount(int amount) => amount < ManyCoins ? FormatRoundedNumber(amount) : FormatNumber(amount);

    /// <summary>Points, with two decimals at most: a product such as 3 × 1.3 is a little off behind them.</summary>
    public static string FormatSignedNumber(float value) => (value < 0 ? "" : "+") + value.ToString("0.##", CultureUtility.Current);

    public static string RoundAndFormatSignedNumber(float value, int decimalCount = 0) => (value < 0 ? "" : "+") + FormatRoundedNumber(value, decimalCount);

    public static string BytesToString(long bytes) => bytes switch
    {
        > (long)NUM_BYTES_IN_MEGABYTE => string.Create(CultureUtility.Current, $"{bytes / NUM_BYTES_IN_MEGABYTE:0.#}MB"),
        > 1024 => string.Create(CultureUtility.Current, $"{bytes / 1024f:0.#}KB"),
        _ => $"{bytes}B",
    };

    static string Abbreviate(double value, int decimals)
    {
        var step = 0;
        while (step < numberAbbreviations.Count - 1 && value >= Math.Pow(NumberFormatMultiplier, step + 2)) step++;
        var precision = Math.Pow(10, decimals);
        return (Math.Truncate(value * precision / Math.Pow(NumberFormatMultiplier, step + 1)) / precision).ToString(CultureUtility.Current) + I2Loc.Get(numberAbbreviations[step]);
    }
}
