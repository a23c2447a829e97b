using Velkor.Services;

namespace Velkor.Trade;

/// <summary>What people read when the backend says no to a trade.</summary>
static class TradeRefusals
{
    static readonly IReadOnlyDictionary<int, string> terms = new Dictionary<int, string>
    {
        [12001] = "Trades/UNABLE_TO_TRADE",
        [12002] = "Trades/UNABLE_TO_COMMENT",
        [12003] = "Trades/TRADING_NOT_AVAILABLE_COLLECTIBLES",
        [12005] = "Trades/TRADE_CANCELED",
        [12006] = "Trades/TRADE_EXPIRED",
        [12007] = "Trades/TRADE_DECLINED",
        [12008] = "Trades/NOT_VALID",
        [12009] = "Trades/NOT_VALID",
        [12010] = "Trades/NOT_VALID",
        [12012] = "Trades/INAPPROPRIATE_COMMENT",
        [12013] = "Trades/COMMENT_TOO_LONG",
        [12014] = "Trades/PARTNER_UNABLE_TO_TRADE",
        [12015] = "Trades/PARTNER_BLOCKED_YOU",
        [12016] = "Trades/YOU_BLOCKED_PARTNER",
        [12017] = "Error/PROFILE_COLLECTIBLE_LOCKED_ERROR",
        [12018] = "Error/PARTNER_COLLECTIBLE_LOCKED_ERROR",
    };

    public static void Tell(ServiceResult result) => PopupManager.Instance?.DisplayServerErrorPopup(result, terms, "Trades/TRADES");
}
