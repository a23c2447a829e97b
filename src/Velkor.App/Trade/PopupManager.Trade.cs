using Velkor.Trade;

namespace Velkor;

/// <summary>Popups about trades.</summary>
public sealed partial class PopupManager
{
    /// <param name="callback">Runs once, whether the person has rated or not.</param>
    public RateTradePopup? InstantiateRateTradePopUp(TradeModel trade, Action callback) => Open<RateTradePopup>(PopupKind.RateTrade, popup => popup.Initialize(trade, callback), callback);

    /// <param name="post">What has led to the trade, and was said elsewhere.</param>
    /// <param name="write">What the button for another comment does.</param>
    public CommentHistoryPopup? InstantiateCommentHistory(TradeModel trade, TradeCommentData? post, Action write) =>
        Open<CommentHistoryPopup>(PopupKind.CommentHistory, popup => popup.Init(trade, post, write));
}
