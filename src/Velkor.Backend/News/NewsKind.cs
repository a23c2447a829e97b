namespace Velkor.Backend.News;

/// <summary>What people can be told of while they do something else. Each kind can be switched off.</summary>
internal enum NewsKind
{
    TradeReceived, TradeAccepted, TradeDeclined, FollowReceived, FeedCommentReplied, SetAwardGranted, MailReceived, SocialPostLiked, ContestFinished,
}
