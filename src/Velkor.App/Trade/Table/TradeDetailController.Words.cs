namespace Velkor.Trade;

/// <summary>What both say to a trade.</summary>
public sealed partial class TradeDetailController
{
    /// <summary>The pause between two comments holds for all trades together.</summary>
    static readonly PersonalPrefRecord<DateTime> lastComment = new("last_trade_comment_post");

    void Write()
    {
        if (TradeStart.IsClosed("trade_comment_clicked", Write)) return;
        // a note goes with its offer: nothing is sent yet
        if (trade.IsNew) PopupManager.Existing.WriteComment(I2Loc.Get("Trades/PLUS_TRADE_POST"), Say, trade.Comments.FirstOrDefault()?.Comment ?? "", submitText: I2Loc.Get("Common/Ok"));
        else PopupManager.Existing.WriteComment(I2Loc.Get("Trades/PLUS_TRADE_POST"), Say, availableFrom: PopupManager.NextComment(lastComment, ConfigManager.Get(ConfigSection.UI, "TradeSpamTimer", 15f)));
    }

    async Task<bool> Say(string text)
    {
        var now = Stage.Run.Clock.GetUtcNow().UtcDateTime;
        var comment = new TradeCommentData(text, ProfileManager.Existing.ProfileId, now);
        if (trade.Id is { } id)
        {
            if (!await Do($"say {text} to {trade.StateId}", press => TradeService.Instance.AddComment(id, text, press))) return false;
            // the pause begins when it has arrived
            lastComment.p_Value = Stage.Run.Clock.GetUtcNow().UtcDateTime;
            // the same words again: where only an answer was lost, they are there already, and the server knows
            if (trade.Comments is [.., var last] && (last.Comment, last.Commenter) == (text, comment.Commenter)) Run(Refresh);
            else trade = trade with { Comments = [.. trade.Comments, comment] };
        }
        // one word goes with a new offer, or none
        else trade = trade with { Comments = UIUtility.SaysSomething(text) ? [comment] : [] };
        AnalyticsManager.Instance?.Track("tradetable.post_comment", "trade_id", trade.Id ?? "");
        Show();
        return true;
    }

    void Talk()
    {
        if (trade.IsNew && trade.Comments.Count > 0) Write();
        else ReadAll();
    }

    void ReadAll() => history = PopupManager.Existing.InstantiateCommentHistory(trade, opened.PostComment, Write);
}
