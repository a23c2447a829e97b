namespace Velkor.Trade;

/// <summary>What holds for all trades.</summary>
static class TradeManager
{
    /// <summary>The most copies on a side of an open trade.</summary>
    public const int MAX_TARGETED_TRADE_COLLECTIBLE_COUNT = 9;

    /// <summary>The blue of the cloth on which offers lie.</summary>
    public static readonly Color Blue = Color.Parse("#2853AD"), Settled = Color.Parse("#3A4664");

    /// <summary>The most copies of one card in a bulk trade.</summary>
    public static int BulkLimit => ConfigManager.Get(ConfigSection.Config, "BulkTradeCollectiblesLimit", 500);

    public static FeatureState BulkTrading =>
        GameConfig.HasTradeImprovementsFor(GameConfig.Bundle) ? FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_BULK_TRADING) : FeatureState.Off;

    /// <summary>What has become of a trade that is over; nothing before.</summary>
    public static string GetStatusText(TradeState state) => state switch
    {
        TradeState.Accepted => I2Loc.Get("Trades/ACCEPTED"),
        TradeState.Canceled => I2Loc.Get("Common/Canceled"),
        TradeState.Declined => I2Loc.Get("Common/Declined"),
        TradeState.Voided => I2Loc.Get("Trades/VOIDED"),
        TradeState.Expired => I2Loc.Get("Common/Expired"),
        _ => "",
    };

    /// <summary>What the other one is doing, in the line below their name.</summary>
    public static string Describe(TradeModel trade) => trade switch
    {
        { IsNew: true } => I2Loc.Get(ProfileManager.GetOnlineStatus(trade.Other.Status) switch
        {
            OnlineStatus.Online => "ProfileMenu/STATUS_ONLINE",
            OnlineStatus.Away => "ProfileMenu/STATUS_AWAY",
            _ => "ProfileMenu/STATUS_OFFLINE",
        }),
        // what has just happened was a second ago
        { Complete: true, ModifiedAt: { } at } => UIUtility.GetShortTimestamp(at.AddSeconds(-1)),
        { IsFromMe: true } => I2Loc.Get("Trades/YOU_OFFERED"),
        { IsCountered: true } => I2Loc.Get("Trades/ANOTHER_IDEA"),
        _ => I2Loc.Get("Trades/WANTS_TO_TRADE"),
    };

    /// <summary>Asks before something is done that the other one learns of.</summary>
    public static async Task<bool> Confirms(string message = "Trades/Proceed", string confirm = "Common/Ok", string cancel = "Common/Cancel", string? title = null, string? about = null)
    {
        var popup = PopupManager.Instance?.Instantiate(I2Loc.Get(message), title is null ? about : I2Loc.Get(title), I2Loc.Get(confirm), I2Loc.Get(cancel));
        return popup is not null && await popup.Ended == PopupEnd.Confirmed;
    }
}
