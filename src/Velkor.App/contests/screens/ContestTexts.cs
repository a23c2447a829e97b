namespace Velkor.Contests;

/// <summary>Numbers and times as contests tell them.</summary>
static class ContestTexts
{
    public const string Between = "  ·  ";

    /// <summary>At most two decimals.</summary>
    public static string Points(double points) => UIUtility.FormatRoundedNumber(points, 2, false, MidpointRounding.ToEven);

    /// <summary>What has come or gone: "+2.6", "−0.5".</summary>
    public static string Signed(double points) => points > 0 ? $"+{Points(points)}" : Points(points).Replace('-', '−');
}
