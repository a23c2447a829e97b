using Velkor.Stores;

namespace Velkor;

/// <summary>The screens of the store.</summary>
public static partial class LayoutDefinitions
{
    static ScreenEntry storeCanvasData => new(Navigator.StoreMain, "NavMenu/STORE", FeatureStateSettings.FEATURE_KEY_STORE);
    static ScreenEntry dynamicStoreData => storeCanvasData with { TooltipKey = "DynamicStore" };
    static ScreenEntry productDetailData => new(Navigator.ProductDetailMain, "NavMenu/PRODUCT_DETAIL", FeatureStateSettings.FEATURE_KEY_STORE);

    public static LayoutTemplateData GetStoreScreen() => Headless(storeCanvasData.With(new StoreInitializationData()));

    /// <summary>One shelf of the store as a whole.</summary>
    public static LayoutTemplateData GetStoreShelfScreen(StoreInitializationData opened) => Plain(storeCanvasData.With(opened)) with { IsWide = true };

    /// <summary>The packs in which somebody may find what they look for.</summary>
    public static LayoutTemplateData GetDynamicStoreScreen(StoreInitializationData opened) => Plain(dynamicStoreData.With(opened)) with { IsWide = true };
    public static LayoutTemplateData GetProductDetailScreen(ProductDetailInitializationData opened) => Plain(productDetailData.With(opened)) with { ShowsTitle = false, IsWide = true };

    /// <summary>One tab for each title, which is a term, with the data of the same place.</summary>
    public static LayoutTemplateData GetCurrencyStoreScreen(IReadOnlyList<string> tabTitles, IReadOnlyList<object> initializationData, int startingTab = 0,
        string? titleKeyOverride = null)
    {
        var tabs = tabTitles.Select((title, i) => new ScreenEntry(Navigator.CurrencyStoreMain, titleKeyOverride ?? title) { InitializerData = initializationData[i] }).ToList();
        var hasHeader = tabTitles.Count > 1 || (tabTitles.Count == 1 && I2Loc.Get(tabTitles[0]) != "");
        return Tabbed(startingTab, tabs) with { IsWide = true, Header = hasHeader ? LayoutTemplate.HeaderMode.Tabs : LayoutTemplate.HeaderMode.Default };
    }
}
