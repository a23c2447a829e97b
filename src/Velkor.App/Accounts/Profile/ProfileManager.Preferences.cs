using Velkor.Profile;

namespace Velkor;

/// <summary>What the person has decided about themselves: their data, and what others see of their presence.</summary>
public sealed partial class ProfileManager
{
    public const string STATUS_NORMAL = "normal", STATUS_AWAY_ALWAYS = "away_always";
    public const string STATUS_OFFLINE_ALWAYS = "offline_always", STATUS_FRIENDS_ONLY = "friends_only";
    public const string STATUS_ONLINE = "online", STATUS_AWAY = "away", STATUS_OFFLINE = "offline";

    /// <summary>The choices in the order in which they are offered.</summary>
    public static IReadOnlyList<string> StatusPreferenceOrder { get; } =
        [STATUS_NORMAL, STATUS_AWAY_ALWAYS, STATUS_OFFLINE_ALWAYS, STATUS_FRIENDS_ONLY];

    public static OnlineStatus GetOnlineStatus(string? status) => status switch
    {
        STATUS_ONLINE => OnlineStatus.Online,
        STATUS_AWAY => OnlineStatus.Away,
        _ => OnlineStatus.Offline,
    };

    public async Task<bool> GetPreferences(bool tellsFailure = true)
    {
        var (succeeded, told) = await Service.GetPreferences(tellsFailure);
        if (succeeded) UpdateCurrentPreferences(told);
        return succeeded;
    }

    /// <summary>What the person says holds at once, and no longer when it could not be kept.</summary>
    public async Task<bool> SetPreferences(PrivacyPreferences privacy)
    {
        var (own, before) = (Current, Current?.PrivacyPreferences);
        own?.PrivacyPreferences = privacy;
        var (succeeded, _) = await Service.SetPreferences(privacy);
        if (!succeeded && own?.PrivacyPreferences == privacy) own.PrivacyPreferences = before;
        return succeeded;
    }

    public void UpdateCurrentPreferences(ProfilePreferencesDTO? told)
    {
        Current?.UpdatePreferences(told);
        currentPreferences = Current is null ? told : null;
    }

    public Task<bool> SetStatusPreference(string preference) => Service.SetProfileStatusPreference(preference);
}

public enum OnlineStatus { Online, Away, Offline }
