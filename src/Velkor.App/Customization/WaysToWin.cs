namespace Velkor.Customization;

/// <summary>Says how somebody comes by a face or a word that they lack.</summary>
static class WaysToWin
{
    /// <summary>In a word or two: where, or for how much.</summary>
    public static string ShortOf(CustomizationDefinition wanted) =>
        wanted.WonFrom is null && wanted.Gems > 0 ? I2Loc.Get("Store/GEMS_COUNT", UIUtility.FormatRoundedNumber(wanted.Gems)) : I2Loc.Get($"ProfileMenu/FROM_{wanted.WonFrom}");

    public static string LongOf(CustomizationDefinition wanted) => I2Loc.Get($"ProfileMenu/HOW_{wanted.WonFrom}");

    /// <summary>What somebody can choose comes first, then what they can win, and last what they don't know yet.</summary>
    public static IEnumerable<T> Sorted<T>(this IEnumerable<T> all, ProfileCustomization own) where T : CustomizationDefinition =>
        all.Where(one => !one.IsHidden || own.Has(one)).OrderBy(one => own.Has(one) ? 0 : one.IsUnknown ? 2 : 1);
}
