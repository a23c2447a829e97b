using System.Net.WebSockets;
using System.Text;
using System.Text.Json;
using Velkor.Authorization;
using Velkor.Profile;
using Velkor.Services;
using Velkor.UI;

namespace Velkor;

/// <summary>
/// Keeps one connection on which the backend tells live news, and passes them on as events. A connection that drops is opened again some
/// times, each time with the token of that moment, and once more whenever the person comes back to the app, or the server answers other calls again.
/// </summary>
public sealed class WebSocketManager : ComponentSingleton<WebSocketManager>, IStartupSystemAsync, IUpdated
{
    const int RECONNECT_MAX_ATTEMPTS = 4;
    const float SecondsBetweenAttempts = 5;
    const string Prefix = "<color=black>[WebSocket]</color> ";

    string url = "";
    bool socketsEnabled;

    /// <summary>
    /// Closes since the connection last stood. Beyond the most, no further attempt is made: a first one that fails is the only one.
    /// </summary>
    int reconnectAttempts;
    bool hasMissedNews;
    WebSocketChannel? webSocket;

    /// <summary>The last call that had succeeded when no further attempt was made: once another does, the server is back.</summary>
    (ServiceResult? LastSuccess, double At)? givenUp;
    Routine? lookout;

    public string State => webSocket?.State.ToString() ?? "Uninitialized";

    /// <summary>Only reads whether and where to connect. Without a network the channel stays off for this run.</summary>
    public Task<bool> StartupAsync()
    {
        if (!NetworkUtility.IsInternetReachable) GELog.LogWarning(Prefix + "Websockets not starting due to lack of internet connectivity");
        else if (!ConfigManager.Get(ConfigSection.WebSockets, "Enabled", false)) GELog.Log(Prefix + "Websockets not enabled");
        else (socketsEnabled, url) = (true, ConfigManager.Get(ConfigSection.WebSockets, "url", ""));
        return Task.FromResult(true);
    }

    /// <summary>Connects in the name of whoever is signed in now.</summary>
    public void Register()
    {
        if (!socketsEnabled || !AuthorizationManager.IsLoggedIn) return;
        reconnectAttempts = RECONNECT_MAX_ATTEMPTS + 1;
        Connect();
    }

    /// <summary>Closes the connection for good, until somebody registers again.</summary>
    public void Disconnect()
    {
        if (webSocket is not { } closing) return;
        reconnectAttempts = RECONNECT_MAX_ATTEMPTS + 1;
        webSocket = null;
        givenUp = null;
        Run(_ => closing.Close());
    }

    public void OnUpdate()
    {
        if (webSocket is { State: ChannelState.Open } open) open.DeliverMessages();
        if (givenUp is var (before, at) && !ReferenceEquals(NetworkUtility.LastSuccess, before) && Stage.Time.RealSeconds - at > SecondsBetweenAttempts) Register();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        this.Hear<AppRefocusedEvent>(OnRefocused);
    }

    protected override void OnDestroy()
    {
        webSocket?.Dispose();
        base.OnDestroy();
    }

    void OnRefocused(AppRefocusedEvent _)
    {
        if (webSocket is { State: ChannelState.Closed }) Register();
    }

    void Connect()
    {
        // whoever was signed in before must not go on being told
        webSocket?.Dispose();
        webSocket = null;
        givenUp = null;
        if (!IsSafe(url))
        {
            GELog.LogError(Prefix + $"'{url}' is no address of a socket that keeps tokens secret.");
            return;
        }
        GELog.Log(Prefix + "Register Connecting to " + url);
        var made = new WebSocketChannel(url, [new(NetworkUtility.TokenHeader, AuthorizationManager.Jwt ?? ""), new(NetworkUtility.DeviceHeader, SystemUtils.s_DeviceId)]);
        webSocket = made;
        made.Opened += () =>
        {
            GELog.Log(Prefix + "OnOpen Connected to " + url);
            reconnectAttempts = 0;
            if (hasMissedNews) ProfileManager.Instance?.FollowOtherDevices();
            hasMissedNews = false;
        };
        made.Received += OnMessage;
        made.Failed += error => GELog.LogWarning(Prefix + error);
        made.Closed += code => Run(token => OnClose(made, code, token));
        Run(_ => made.Connect());
    }

    async Task OnClose(WebSocketChannel closed, int code, CancellationToken token)
    {
        if (webSocket != closed) return;
        hasMissedNews = true;
        reconnectAttempts++;
        GELog.Log(Prefix + $"OnClose with code {(WebSocketCloseStatus)code}, reconnecting to {url} reconnectAttempts={reconnectAttempts}");
        if (reconnectAttempts > RECONNECT_MAX_ATTEMPTS)
            GiveUp($"OnClose Max reconnectAttempts={reconnectAttempts} reached!");
        else if (!NetworkUtility.IsInternetReachable) GiveUp("OnClose Internet not reachable!");
        else
        {
            await Wait.RealSeconds(SecondsBetweenAttempts, token);
            // meanwhile somebody may have registered anew or disconnected
            if (webSocket == closed) Connect();
        }
    }

    void GiveUp(string reason)
    {
        GELog.LogWarning(Prefix + reason);
        givenUp = (NetworkUtility.LastSuccess, Stage.Time.RealSeconds);
        // An app that nobody touches asks for nothing by itself. Where a server answers but takes no connection, asking would have no end.
        if (reconnectAttempts > RECONNECT_MAX_ATTEMPTS + 1) return;
        // the token may have run out meanwhile: only a call that needs one renews it
        Restart(ref lookout, token => NetworkUtility.InsistLater(async () => givenUp is null || !AuthorizationManager.IsLoggedIn
            || (await ProfileService.Instance.FetchProfileWithStatus(QurelPlayerPrefs.p_VorsaneProfileId, withSocial: false)).HasData, token));
    }

    static void OnMessage(byte[] message)
    {
        var text = Encoding.UTF8.GetString(message);
        GELog.Log(Prefix + text);
        WebSocketEventDTO? news;
        try
        {
            news = JsonMapper.Read<WebSocketEventDTO>(text);
        }
        catch (JsonException exception)
        {
            GELog.LogError(Prefix + $"Failed to parse WebSocketEventDTO from JSON: \n'{text}' \nexception \n{exception.Message}");
            return;
        }
        // one message may tell of several things
        var dispatcher = GlobalEventDispatcher.Existing.dispatcher;
        if (Enum.TryParse<ActivityType>(news?.Activity, ignoreCase: true, out var activity)) dispatcher.Dispatch(new ActivityChangedEvent(activity));
        if (news?.ChangedElsewhere == true) ProfileManager.Instance?.FollowOtherDevices();
        if (news?.FollowersChanged == true)
            RoutineManager.Start(static _ => ProfileManager.Existing.RefreshCurrentProfile(withSocial: true, pullAgainToUpdateCollectionScore: false, tellsFailure: false));
        if (news?.ContestEventData?.ContestId is { } contest) dispatcher.Dispatch(new Contests.ContestNewsEvent(contest));
        dispatcher.Dispatch(new WebSocketEvent(new WebSocketEventModel(news?.CampaignEventData, news?.PushMessage)));
    }

    // The token travels in a header: only this machine may be asked without encryption.
    static bool IsSafe(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && (uri.Scheme == "wss" || uri is { Scheme: "ws", IsLoopback: true });
}
