using System.Globalization;

namespace Velkor;

/// <summary>Writes decimals as fractions people know, best as one part of many: the odds of a pack are "1 in 250".</summary>
public static class FractionConverter
{
    // as many digits as the denominator has room for
    const int LongestFraction = 9;

    /// <summary>A number without decimals gives zeros throughout.</summary>
    /// <param name="dplaces">The step to round to first, such as 0.25 for quarters; zero for none.</param>
    public static (int Whole, uint Numerator, uint Denominator) Convert(decimal pvalue, decimal dplaces)
    {
        var value = Math.Abs(pvalue);
        var rounded = Math.Round(dplaces == 0 ? value : DecimalRound(value, dplaces), LongestFraction);
        var whole = Math.Truncate(rounded);
        if (rounded == whole) return default;

        var digits = (rounded - whole).ToString(CultureInfo.InvariantCulture)[2..];
        var (numerator, denominator) = Reduce(uint.Parse(digits, CultureInfo.InvariantCulture), (uint)Math.Pow(10, digits.Length));
        (uint Numerator, uint Denominator)[] near =
        [
            (numerator, denominator), (numerator + 1, denominator), (numerator - 1, denominator), (numerator, denominator + 1),
            (numerator, denominator > 1 ? denominator - 1 : denominator),
        ];
        var best = near.MinBy(one => Math.Abs(value - (whole + (decimal)one.Numerator / one.Denominator)));
        return ((int)whole * Math.Sign(pvalue), best.Numerator, best.Denominator);
    }

    // The digits divide the power of ten, rounded down, so that nearly always one part of many remains.
    static (uint, uint) Reduce(uint numerator, uint denominator) => (1, Math.Max(1, denominator / numerator));

    static decimal DecimalRound(decimal value, decimal step)
    {
        var parts = Convert(step, 0).Denominator;
        return parts == 0 ? value : Math.Round(value * parts) / parts;
    }
}
