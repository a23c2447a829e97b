using System.Globalization;

namespace Velkor;

public static class CultureUtility
{
    /// <summary>For numbers, money and dates that people read.</summary>
    public static CultureInfo Current => AppRun.Current.Culture;

    /// <summary>For files and requests.</summary>
    public static CultureInfo Invariant => CultureInfo.InvariantCulture;
}
