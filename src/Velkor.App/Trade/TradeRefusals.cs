using Velkor.Services;

namespace Velkor.Trade;

/// <summary>What people read when the backend says no to a trade.</summary>
static class TradeRefusals
{
    static readonly IReadOnlyDictionary<int, string> terms = new Dictionary<int, string>
    {
        [ErrorCodes.TOO_MANY_REQUESTS] = "Trades/TOO_MANY_OPEN",
        [ErrorCodes.ALREADY_DONE] = "Trades/ALREADY_OFFERED",
        [ErrorCodes.PROFILE_UNABLE_TO_TRADE] = "Trades/UNABLE_TO_TRADE",
        [ErrorCodes.PROFILE_UNABLE_TO_COMMENT] = "Trades/UNABLE_TO_COMMENT",
        [ErrorCodes.PROFILE_DOESNT_OWN_COLLECTIBLE_DEFINITIONS] = "Trades/TRADING_NOT_AVAILABLE_COLLECTIBLES",
        [ErrorCodes.PROFILE_DOESNT_OWN_COLLECTIBLE_INSTANCES] = "Trades/TRADING_NOT_AVAILABLE_COLLECTIBLES",
        [ErrorCodes.TRADE_CANCELED] = "Trades/TRADE_CANCELED",
        [ErrorCodes.TRADE_EXPIRED] = "Trades/TRADE_EXPIRED",
        [ErrorCodes.TRADE_DECLINED] = "Trades/TRADE_DECLINED",
        [ErrorCodes.TRADE_VOIDED] = "Trades/NOT_VALID",
        [ErrorCodes.TRADE_NOT_FOUND] = "Trades/NOT_VALID",
        [ErrorCodes.PROFILE_NOT_FOUND] = "Trades/NOT_VALID",
        [ErrorCodes.TRADING_DISABLED] = "Trades/TRADING_DISABLED",
        [ErrorCodes.INAPPROPRIATE_COMMENT] = "Trades/INAPPROPRIATE_COMMENT",
        [ErrorCodes.COMMENT_TOO_LONG] = "Trades/COMMENT_TOO_LONG",
        [ErrorCodes.COOLDOWN_EXCEPTION] = "Feed/TOO_SOON",
        [ErrorCodes.WRITTEN_ENOUGH] = "Feed/ENOUGH_TODAY",
        [ErrorCodes.PARTNER_UNABLE_TO_TRADE] = "Trades/PARTNER_UNABLE_TO_TRADE",
        [ErrorCodes.PARTNER_BLOCKED_YOU] = "Trades/PARTNER_BLOCKED_YOU",
        [ErrorCodes.YOU_BLOCKED_PARTNER] = "Trades/YOU_BLOCKED_PARTNER",
        [ErrorCodes.PROFILE_DOESNT_OWN_COLLECTIBLE_BECAUSE_LOCKS] = "Error/PROFILE_COLLECTIBLE_LOCKED_ERROR",
        [ErrorCodes.PARTNER_DOESNT_OWN_COLLECTIBLE_BECAUSE_LOCKS] = "Error/PARTNER_COLLECTIBLE_LOCKED_ERROR",
    };

    /// <summary>The same where the other one could agree to less.</summary>
    static readonly IReadOnlyDictionary<int, string> termsForNew = new Dictionary<int, string> { [ErrorCodes.PARTNER_UNABLE_TO_TRADE] = "Trades/PARTNER_GIVES_NO_MORE" };

    public static void Tell(ServiceResult result) => PopupManager.Instance?.DisplayServerErrorPopup(
        result, result is { ServerCode: ErrorCodes.PARTNER_UNABLE_TO_TRADE, Error.Reason: "new" } ? termsForNew : terms,
        result.ServerCode is ErrorCodes.PROFILE_UNABLE_TO_TRADE or ErrorCodes.PROFILE_UNABLE_TO_COMMENT ? "Trades/SUSPENSION" : "Trades/TRADES");
}
