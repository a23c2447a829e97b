namespace Velkor.Backend.Notifications;

/// <summary>What people can be told of while they do something else. Each kind can be switched off.</summary>
internal enum NotificationKind
{
    TradeReceived, TradeAccepted, TradeDeclined, FollowReceived, FeedCommentReplied, SetAwardGranted, MailReceived, SocialPostLiked, ContestFinished,
}
