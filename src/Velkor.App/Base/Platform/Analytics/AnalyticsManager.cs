using System.Globalization;
using Velkor.Authorization;
using Velkor.Privacy;

namespace Velkor;

/// <summary>
/// Counts what people do with the app. A feature names an event, may stage values for it before, and sends it; the events stay on this
/// machine, in the <see cref="EventLog"/>. Never hand over names, addresses, tokens or receipts.
/// </summary>
public sealed partial class AnalyticsManager : ComponentSingleton<AnalyticsManager>, IStartupSystemAsync, IPauseWatcher
{
    const string LOG_TAG = "analytics";
    const string TimeFormat = "yyyy-MM-ddTHH:mm:ss.fff'Z'";

    /// <summary>What the person last said, for as long as their profile is not there to tell. Nothing before they have said anything.</summary>
    static readonly PersonalPrefRecord<bool> isRefused = new("CountingRefused");

    readonly Dictionary<string, Dictionary<string, string>> eventValues = [];

    /// <summary>Sends an event with all that was staged for it.</summary>
    public void TrackEvent(string eventName)
    {
        if (ProfileManager.Instance?.Current?.PrivacyPreferences is { } said && (said.DataTracking == isRefused.p_Value || !isRefused.Exists())) isRefused.p_Value = !said.DataTracking;
        if (isRefused.p_Value)
        {
            EventLog.Current.Forget();
            eventValues.Remove(eventName);
            return;
        }
        if (DebugManager.LogAnalytics) GELog.Log("<color=yellow>[Analytics]</color> Tracking event: " + eventName, LOG_TAG);
        AddBaseFields(eventName);
        eventValues.Remove(eventName, out var values);
        EventLog.Current.Add(eventName, values!, isAllowed: !PrivacyManager.IsEnabled || (AuthorizationManager.IsLoggedIn && isRefused.Exists()));
    }

    /// <summary>Stages a value for the next event of a key. A later value of the same name replaces it.</summary>
    public void TrackSetEventValue(string eventKey, string valueKey, string? value)
    {
        if (!eventValues.TryGetValue(eventKey, out var values)) eventValues[eventKey] = values = [];
        values[valueKey] = value ?? "";
    }

    /// <summary>Stages details for the next event of a key: names and values by turns. The first value of a name counts.</summary>
    public void TrackEventMetadata(string eventKey, params string?[] pairs) => TrackEventMetadata(eventKey, null, pairs);

    /// <param name="existingMetadata">Details that come before the others, and count before them.</param>
    /// <inheritdoc cref="TrackEventMetadata(string, string?[])"/>
    public void TrackEventMetadata(string eventKey, IReadOnlyDictionary<string, string?>? existingMetadata, params string?[] pairs)
    {
        var metadata = new OrderedDictionary<string, string?>(existingMetadata ?? new Dictionary<string, string?>());
        for (var i = 0; i < pairs.Length - 1; i += 2) metadata.TryAdd(pairs[i]!, pairs[i + 1]);
        TrackSetEventValue(eventKey, "metadata", "{" + string.Join(',', metadata.Select(pair => $"'{pair.Key}':'{pair.Value}'")) + "}");
    }

    /// <summary>Tells an event with its details: names and values by turns.</summary>
    public void Track(string eventKey, params string?[] pairs) => Track(eventKey, null, pairs);

    void Track(string eventKey, IReadOnlyDictionary<string, string?>? existingMetadata, params string?[] pairs)
    {
        TrackEventMetadata(eventKey, existingMetadata, pairs);
        TrackEvent(eventKey);
    }

    void AddBaseFields(string eventKey)
    {
        TrackSetEventValue(eventKey, "qurel_user_id", QurelPlayerPrefs.qurelUserId.p_Value);
        TrackSetEventValue(eventKey, "qurel_profile_id", QurelPlayerPrefs.p_ProfileId.p_Value);
        TrackSetEventValue(eventKey, "qurel_device_id", SystemUtils.s_DeviceId);
        TrackSetEventValue(eventKey, "event_time", Format(AppRun.Current.Clock.GetUtcNow().UtcDateTime));
        TrackSetEventValue(eventKey, "app_name", GameConfig.AppStringUpper);
        TrackSetEventValue(eventKey, "app_version", GameConfig.ApplicationVersion);
        TrackSetEventValue(eventKey, "os", SystemUtils.s_OS);
        TrackSetEventValue(eventKey, "os_version", SystemUtils.s_OsVersion);
    }

    static string Format(DateTime time) => time.ToString(TimeFormat, CultureInfo.InvariantCulture);
    static string Format(double number) => number.ToString("0.###", CultureInfo.InvariantCulture);
}
