using Velkor.Profile;

namespace Velkor.Privacy;

/// <summary>
/// Asks what may be done with the person's data, once for each profile, and keeps the answer with the profile. What was refused is not done: the
/// <see cref="AnalyticsManager"/> counts nothing, and films do not look at the collection.
/// </summary>
public sealed class PrivacyManager : ComponentSingleton<PrivacyManager>, IStartupSystemAsync
{
    const string NONE_PROVIDER = "None";

    /// <summary>The version of the questions. Answers to others would have to be asked for anew.</summary>
    const string Version = "1.0-6.26.0";

    bool isAsking;

    public static bool IsEnabled => ConfigManager.Get(ConfigSection.Privacy, "providerName", "") != NONE_PROVIDER;

    static PrivacyPreferences? Stored => ProfileManager.Instance?.Current?.PrivacyPreferences;

    public Task<bool> StartupAsync() => Task.FromResult(true);

    /// <summary>Asks whoever has not answered yet. True when they have now.</summary>
    public async Task<bool> TryShowPrivacyPopup()
    {
        if (!IsEnabled || isAsking || ProfileManager.Instance is not { Current: { } own } manager) return false;
        isAsking = true;
        try
        {
            // whoever may have answered is not asked again
            if (!own.HasPreferences && !await manager.GetPreferences(tellsFailure: false)) return false;
            return Stored is null && await Ask();
        }
        finally
        {
            isAsking = false;
        }
    }

    /// <summary>Shows the single choices again.</summary>
    public void ForceShowPrivacyPopup(bool backButtonEnabled) => Run(_ => ShowOptions(backButtonEnabled));

    static async Task<bool> Ask()
    {
        var wantsOptions = false;
        var popup = PopupManager.Instance?.ShowConfigurablePopup(new(null, I2Loc.Get("Settings/PRIVACY_POPUP"), null,
        [
            new(I2Loc.Get("Settings/PRIVACY_VIEW_OPTIONS"), () => wantsOptions = true, PopupButtonData.Style.Muted),
            new(I2Loc.Get("Settings/PRIVACY_REJECT_ALL"), () => Store(false, false), PopupButtonData.Style.Muted, TriggerOnBack: true),
            new(I2Loc.Get("Settings/PRIVACY_ALLOW_ALL"), () => Store(true, true)),
        ])
        {
            Thing = URLs.GetPropImageUrl("lock"),
        });
        if (popup is null || await popup.Ended == PopupEnd.Removed) return false;
        return !wantsOptions || await ShowOptions(backButtonEnabled: false);
    }

    static async Task<bool> ShowOptions(bool backButtonEnabled)
    {
        var popup = PopupManager.Instance?.Open<PrivacyPopup>(PopupKind.DataPrivacy, popup => popup.Initialize(MakeGroups(), backButtonEnabled));
        if (popup is null || await popup.Ended != PopupEnd.Confirmed) return false;
        Store(popup.IsAllowed(PrivacyGroup.DataTracking), popup.IsAllowed(PrivacyGroup.PersonalizedAds));
        return true;
    }

    static void Store(bool dataTracking, bool personalizedAds) => _ = ProfileManager.Existing.SetPreferences(
        new PrivacyPreferences { DataTracking = dataTracking, PersonalizedAds = personalizedAds, Version = Version });

    static List<PrivacyGroup> MakeGroups()
    {
        List<PrivacyGroup> choices =
        [
            Make(PrivacyGroup.DataTracking, "COUNTING", Stored?.DataTracking == true),
            Make(PrivacyGroup.PersonalizedAds, "FILMS", Stored?.PersonalizedAds == true),
        ];
        return
        [
            new("APP01", I2Loc.Get("Settings/PRIVACY_NEEDED"), I2Loc.Get("Settings/PRIVACY_NEEDED_TEXT")) { IsAlwaysActive = true, IsConsentActive = true },
            new("APP04", I2Loc.Get("Settings/PRIVACY_CHOICES"), "") { SubGroups = choices, IsConsentActive = choices.TrueForAll(static choice => choice.IsConsentActive) },
        ];

        static PrivacyGroup Make(string id, string term, bool isActive) =>
            new(id, I2Loc.Get($"Settings/PRIVACY_{term}"), I2Loc.Get($"Settings/PRIVACY_{term}_TEXT")) { IsConsentActive = isActive };
    }
}
