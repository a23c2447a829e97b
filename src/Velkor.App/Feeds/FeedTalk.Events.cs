namespace Velkor.Feeds;

// What is counted of a conversation.
sealed partial class FeedTalk
{
    string Source => feed?.Source ?? (IsThread ? "thread" : "inbox");

    /// <summary>Counts what somebody does with a comment.</summary>
    /// <param name="more">Further keys, each followed by its value.</param>
    public void Track(string eventKey, FeedPostModel post, params string?[] more) => AnalyticsManager.Instance?.Track(eventKey,
        ["post_id", post.Id, "source", Source, "source_id", feed?.SourceId ?? post.Article?.Id, "feed_id", post.FeedDefinitionId, "comment", post.Text, .. more]);

    /// <param name="answered">What it answers; none for what begins a thread.</param>
    void TrackWords(string text, FeedPostModel? answered)
    {
        if (answered is null)
        {
            AnalyticsManager.Instance?.Track("Feed.posted_comment", "source", Source, "source_id", feed?.SourceId, "feed_id", feed?.Id, "comment", text);
            return;
        }
        var isNamed = answered.Author.Username is { Length: > 0 } name && text.Contains($"@{name}", StringComparison.Ordinal);
        Track(IsThread ? "Feed.threaded_comment.replied" : "Feed.comment.replied", answered, "reply_user_id", isNamed ? answered.ProfileId : null, "original_comment_id", answered.ParentId);
    }

    void TrackChoice() => AnalyticsManager.Instance?.Track("Feed.sortFilter", "source", Source, "source_id", feed?.SourceId, "feed_id", feed?.Id, "filter_name", $"{choice.Sort}", "sorted_by",
        string.Join(';', new[] { (choice.OnlyFollowed, "FOLLOWED_USERS"), (choice.OnlyAdmins, "ADMINS") }.Where(static filter => filter.Item1).Select(static filter => filter.Item2)));
}
