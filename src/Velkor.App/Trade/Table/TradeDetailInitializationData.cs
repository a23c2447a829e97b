namespace Velkor.Trade;

/// <summary>A trade to look at, or a new one to be put together.</summary>
public sealed record TradeDetailInitializationData(TradeModel TradeModel)
{
    /// <summary>Whether a sent offer leads to the trades, and not to the screen before.</summary>
    public bool NavigateBackToMainTradeScreenWhenTradeComplete { get; init; }

    /// <summary>What somebody has written elsewhere that has led to this trade. It is seen here, and not sent with it.</summary>
    public TradeCommentData? PostComment { get; init; }

    /// <summary>Whether it can become a bulk trade.</summary>
    public bool ShowTradingMenu { get; init; } = true;
}
