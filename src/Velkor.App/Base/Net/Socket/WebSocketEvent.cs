namespace Velkor;

/// <summary>The backend has told something by itself.</summary>
public sealed record WebSocketEvent(WebSocketEventModel Model) : IEvent;

/// <summary>The news of one message, and as banners in the order in which they are to be seen.</summary>
public sealed class WebSocketEventModel(WebSocketCampaignEventDTO? campaigns, PushMessageDTO? pushMessage = null)
{
    public PushMessageDTO? PushMessage => pushMessage;

    /// <summary>None when the message was about something else.</summary>
    public WebSocketCampaignEventDTO? Campaigns => campaigns;

    public IReadOnlyList<IToaster> Toasters { get; } = campaigns is null ? [] :
    [
        .. (campaigns.RequirementStarted ?? []).Select(news => CampaignToaster.Started(news)),
        .. (campaigns.RequirementCompleted ?? []).Select(news => CampaignToaster.Completed(news)),
        .. (campaigns.TierCompleted ?? []).Select(news => CampaignToaster.Completed(news)),
        .. (campaigns.Joined ?? []).Select(news => CampaignToaster.Joined(news)),
    ];
}
