using Velkor.Trade;
using Velkor.UI;

namespace Velkor;

/// <summary>Trades and the feed around them.</summary>
public static partial class LayoutDefinitions
{
    static ScreenEntry feedData => new(Navigator.FeedMain, "NavMenu/FEED", FeatureStateSettings.FEATURE_KEY_FEED);
    static ScreenEntry tradeData => new(Navigator.TradeMain, "NavMenu/TRADES", FeatureStateSettings.FEATURE_KEY_TRADE) { Activity = ActivityType.Trade };
    static ScreenEntry tradesMenuData => new(Navigator.TradesMenu, "Common/Back");
    static ScreenEntry tradeWishlistData => new(Navigator.TradeWishlistMain, "NavMenu/TRADE_LIST", FeatureStateSettings.FEATURE_KEY_TRADE_LIST);
    static ScreenEntry tradeDetailData => new(Navigator.TradeDetail, "NavMenu/TRADE_DETAIL", FeatureStateSettings.FEATURE_KEY_TRADE);
    static ScreenEntry blindTradeData => new(Navigator.BlindTrade, "NavMenu/BLIND_TRADE", FeatureStateSettings.FEATURE_KEY_TRADE);

    public static LayoutTemplateData GetTradeFeedScreen() => GetTradeArea(0);
    public static LayoutTemplateData GetTradeScreen() => GetTradeArea(IsOff(FeatureStateSettings.FEATURE_KEY_FEED) ? 0 : 1);

    static LayoutTemplateData GetTradeArea(int startingTab)
    {
        var lists = tradeWishlistData.With(new TradeWishListInitializerData(OwnProfile.Current.Model?.Id, null));
        var tabs = new[] { feedData, tradeData, lists }.Where(tab => tab.State != FeatureState.Off).ToList();
        return Tabbed(startingTab, tabs) with { Header = HeaderFor(tabs) };
    }

    /// <summary>The table at which two people trade. It has a head of its own.</summary>
    public static LayoutTemplateData GetTradeDetailScreen(TradeDetailInitializationData opened) => Headless(tradeDetailData.With(opened)).WithTop(LayoutTemplate.DisplayMode.Hidden);

    public static LayoutTemplateData GetTradesMenuScreen() => Headless(tradesMenuData).WithTop(LayoutTemplate.DisplayMode.Hidden);

    /// <summary>Where somebody to trade with is found.</summary>
    public static LayoutTemplateData GetTradeScreen(NewTradeData opened) => Headless(blindTradeData.With(opened)).WithTop(LayoutTemplate.DisplayMode.Hidden);

    public static LayoutTemplateData GetOtherUserCardListScreen(ProfileViewModel profileViewModel, ListSectionType? listType,
        LayoutTemplate.DisplayMode displayMode = LayoutTemplate.DisplayMode.Full) =>
        Plain(tradeWishlistData.With(new TradeWishListInitializerData(profileViewModel.Id, listType), listType == ListSectionType.Wishlist ? "Cards/Wish List" : null)) with { Top = displayMode, Profile = profileViewModel };
}

/// <summary>Whose lists of wanted and offered cards are shown, and which of them; without a type both.</summary>
public sealed record TradeWishListInitializerData(string? ProfileId, ListSectionType? Type);

public enum ListSectionType { Tradelist, Wishlist }

public enum TradeMode { Blind, Open }
