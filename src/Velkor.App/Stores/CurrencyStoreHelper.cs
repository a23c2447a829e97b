namespace Velkor;

/// <summary>The way to where coins and gems are to be had.</summary>
public static class CurrencyStoreHelper
{
    public const string COINS_SUBTYPE = "do_not_change_coins", GEMS_SUBTYPE = "do_not_change_gems";

    /// <param name="subtype">The currency that is seen first.</param>
    public static void Navigate(string? subtype = null, bool clearStack = false)
    {
        AnalyticsManager.Instance?.TrackEvent("store.view_currency");
        Navigator.Open(Screen(subtype), clearStack: clearStack);
    }

    internal static LayoutTemplateData Screen(string? subtype = null) =>
        LayoutDefinitions.GetCurrencyStoreScreen(["Header/COINS", "Header/GEMS"], [COINS_SUBTYPE, GEMS_SUBTYPE], startingTab: subtype == GEMS_SUBTYPE ? 1 : 0);
}
