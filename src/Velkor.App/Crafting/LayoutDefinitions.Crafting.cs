using Velkor.UI;

namespace Velkor;

public static partial class Navigator
{
    public const string CraftingCards = "CraftingCards/Canvas/Scripts";
}

public static partial class LayoutDefinitions
{
    static ScreenEntry craftingData => new(Navigator.CraftingMain, "NavMenu/FUSION", FeatureStateSettings.FEATURE_KEY_FUSION);
    static ScreenEntry craftingCardsData => new(Navigator.CraftingCards, "NavMenu/FUSION", FeatureStateSettings.FEATURE_KEY_FUSION);

    /// <param name="craftId">A craft or a set of them, which is then seen first.</param>
    public static LayoutTemplateData GetCraftingScreen(string? craftId = null) => Titled(craftingData.With(new CraftingInitializerData(craftId))) with { IsWide = true, Widest = Space.Table };

    public static LayoutTemplateData GetCraftingCardsScreen(Crafting.CraftingCardsData data) => Headless(craftingCardsData.With(data)) with { IsWide = true };
}

/// <summary>The craft that is scrolled to.</summary>
public sealed record CraftingInitializerData(string? CraftId);
