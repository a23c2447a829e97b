using static Velkor.Settings.AppSettings;

namespace Velkor.Notifications;

/// <summary>
/// News that the backend sends by itself: it tells the backend about this device, shows what comes, and keeps the person's choice of news the same
/// here and there.
/// </summary>
public sealed partial class PushNotificationsManager : StartupSingleton<PushNotificationsManager>, IStartupSystemAsync
{
    const double SendsAgainAfter = 10;

    /// <summary>The choice could not be sent: what the backend knows is older than what is set here.</summary>
    static readonly PersonalPrefRecord<bool> isUnsent = new("push_settings_unsent");

    /// <summary>The person has used this device before, and has their choice of news here.</summary>
    static readonly PersonalPrefRecord<bool> isKnown = new("push_settings_known");

    CancellationTokenSource? registering;
    string? registeredFor;
    bool isSending;
    int changes;

    public Task<bool> StartupAsync()
    {
        GlobalEventDispatcher.Existing.dispatcher
            .AddListener<WebSocketEvent>(news => { if (news.Model.PushMessage is { } message) OnMessageReceived(message); })
            .AddListener<NotificationsDisabledEvent>(_ => RoutineManager.Start(SendSettings))
            .AddListener<PushNotificationToggledEvent>(_ => RoutineManager.Start(SendSettings))
            .AddListener<LanguageChangedEvent>(_ => RegisterAgain());
        OwnProfile.Current.Changed.Add(RegisterForWhoeverIsHere);
        RegisterForWhoeverIsHere();
        return Task.FromResult(true);
    }

    /// <summary>Somebody new may have chosen before this manager starts: that is sent when it does.</summary>
    internal static void HearEarlyChoices() => GlobalEventDispatcher.Existing.dispatcher
        .AddListener<NotificationsDisabledEvent>(static _ => NoteEarlyChoice())
        .AddListener<PushNotificationToggledEvent>(static _ => NoteEarlyChoice());

    static void NoteEarlyChoice()
    {
        if (Instance is null) isUnsent.p_Value = true;
    }

    /// <summary>News come to a person, not to a device: somebody else may have signed in.</summary>
    void RegisterForWhoeverIsHere()
    {
        if (OwnProfile.Current.Model?.Id is not { Length: > 0 } person)
        {
            // whoever has signed out is not registered any more, nor is what was begun for them
            registering?.Cancel();
            registeredFor = null;
            return;
        }
        if (person == registeredFor) return;
        registeredFor = person;
        var stored = QurelPlayerPrefs.MessagingTokenToRegister.p_Value;
        _ = RegisterToken(stored == "" ? NetworkUtility.NewId() : stored);
    }

    // the backend writes its news in the language that the device spoke when it was registered
    void RegisterAgain()
    {
        registeredFor = null;
        RegisterForWhoeverIsHere();
    }

    /// <summary>Tells the backend how this device is reached. What fails is made up for at the next start; a newer token ends an older attempt.</summary>
    public async Task<bool> RegisterToken(string token)
    {
        registering?.Cancel();
        var mine = registering = new CancellationTokenSource();
        QurelPlayerPrefs.MessagingTokenToRegister.p_Value = token;
        if (ConfigManager.Get(ConfigSection.Config, "DelayRegisterMessagingToken", 0.5) is > 0 and var delay) await Wait.RealSeconds(delay);
        if (mine.IsCancellationRequested) return false;
        var isDone = await PushNotificationService.Instance.RegisterEndpointAsync(token, mine.Token)
            || (!mine.IsCancellationRequested && await PushNotificationService.Instance.RegisterEndpointAsync(token, mine.Token));
        if (!isDone || mine.IsCancellationRequested) return false;
        QurelPlayerPrefs.MessagingTokenToRegister.p_Value = "";
        return await GetNotificationSettings(mine.Token);
    }

    static void OnMessageReceived(PushMessageDTO message)
    {
        // the backend may not have heard of it yet
        if (!IsAllowed(ALLOW_NOTIFICATIONS)) return;
        GlobalEventDispatcher.Existing.dispatcher.Dispatch(new ShowTextNotificationEvent(message.Title ?? "", message.Body ?? "", message.DeepLink));
        AnalyticsManager.Instance?.TrackNotification("remote", message.Title, message.Body, message.DeepLink);
    }

    /// <summary>Takes over what the backend knows. News that are on there switch on what they hang on here.</summary>
    async Task<bool> GetNotificationSettings(CancellationToken token)
    {
        if (isUnsent.p_Value && !await UpdateSettings()) return false;
        if (await PushNotificationService.Instance.GetSettings(token) is not { } told)
        {
            if (!token.IsCancellationRequested) GELog.LogWarning("Could not retrieve push notifications settings. Using default values.");
            return false;
        }
        var anyTrade = told.TradeReceived || told.TradeAccepted || told.TradeDeclined;
        var any = anyTrade || told.FollowReceived || told.FeedCommentReplied || told.SetAwardGranted || told.MailReceived || told.TimelinePostLiked;
        // whoever comes from another device may have switched everything off there
        if (!isKnown.p_Value && !any) Turn(ALLOW_NOTIFICATIONS, false);
        isKnown.p_Value = true;
        if (!SwitchOn(ALLOW_NOTIFICATIONS, any)) return true;
        Turn(ALLOW_NEW_FOLLOWER_NOTIFICATIONS, told.FollowReceived);
        Turn(ALLOW_REPLY_COMMENT_NOTIFICATIONS, told.FeedCommentReplied);
        Turn(ALLOW_AWARD_CLAIMABLE_NOTIFICATIONS, told.SetAwardGranted);
        Turn(ALLOW_MAIL_RECEIVED_NOTIFICATIONS, told.MailReceived);
        Turn(ALLOW_TIMELINE_POST_LIKED_NOTIFICATIONS, told.TimelinePostLiked);
        if (!SwitchOn(ALLOW_TRADE_NOTIFICATIONS, anyTrade)) return true;
        Turn(ALLOW_TRADE_ACCEPTED_NOTIFICATIONS, told.TradeAccepted);
        Turn(ALLOW_TRADE_DECLINED_NOTIFICATIONS, told.TradeDeclined);
        Turn(ALLOW_TRADE_INCOMING_NOTIFICATIONS, told.TradeReceived);
        return true;
    }

    /// <summary>Whether a group of settings is on, now that something below it may be.</summary>
    static bool SwitchOn(string group, bool isNeeded)
    {
        var isOn = GetValueForSetting<bool>(group);
        if (isOn || !isNeeded) return isOn;
        Turn(group, true);
        return true;
    }

    /// <summary>Tells the backend of every change, however often it takes: what somebody has switched off must not come.</summary>
    async Task SendSettings(CancellationToken token)
    {
        changes++;
        isUnsent.p_Value = true;
        if (isSending) return;
        isSending = true;
        try
        {
            var person = ProfileManager.Instance?.ProfileId;
            for (var sent = 0; sent != changes && person == ProfileManager.Instance?.ProfileId;)
            {
                var now = changes;
                if (await UpdateSettings()) sent = now;
                else await Wait.RealSeconds(SendsAgainAfter, token);
            }
        }
        finally
        {
            isSending = false;
        }
    }

    static async Task<bool> UpdateSettings()
    {
        isUnsent.p_Value = true;
        var isSent = await PushNotificationService.Instance.UpdateSettings(new NotificationSettings
        {
            TradeReceived = IsAllowed(ALLOW_TRADE_INCOMING_NOTIFICATIONS),
            TradeAccepted = IsAllowed(ALLOW_TRADE_ACCEPTED_NOTIFICATIONS),
            TradeDeclined = IsAllowed(ALLOW_TRADE_DECLINED_NOTIFICATIONS),
            FollowReceived = IsAllowed(ALLOW_NEW_FOLLOWER_NOTIFICATIONS),
            FeedCommentReplied = IsAllowed(ALLOW_REPLY_COMMENT_NOTIFICATIONS),
            SetAwardGranted = IsAllowed(ALLOW_AWARD_CLAIMABLE_NOTIFICATIONS),
            MailReceived = IsAllowed(ALLOW_MAIL_RECEIVED_NOTIFICATIONS),
            TimelinePostLiked = IsAllowed(ALLOW_TIMELINE_POST_LIKED_NOTIFICATIONS),
            ContestFinished = IsAllowed(ALLOW_NOTIFICATIONS),
        });
        if (isSent) isUnsent.p_Value = false;
        return isSent;
    }
}
