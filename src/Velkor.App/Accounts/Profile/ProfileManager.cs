using Velkor.Authorization;
using Velkor.Profile;
using Velkor.Services;

namespace Velkor;

/// <summary>
/// Whoever is signed in: their profile in each edition, of which the running edition's is the current one. Every answer that brings a new
/// record of it ends in <see cref="UpdateCurrentUserProfile"/>, so that all screens show the same balances.
/// </summary>
public sealed partial class ProfileManager : StartupSingleton<ProfileManager>, IStartupSystemAsync
{
    static ProfileService Service => ProfileService.Instance;

    Dictionary<GameConfig.AppName, ProfileModel> profiles = [];
    string profileId = "";
    Routine? following;

    /// <summary>Preferences that came before the profile they belong to.</summary>
    ProfilePreferencesDTO? currentPreferences;

    public SocialManager Social { get; } = new();

    /// <summary>None before somebody's profile was loaded.</summary>
    public ProfileModel? Current => profiles.GetValueOrDefault(GameConfig.App);

    /// <summary>Who requests speak of as "me".</summary>
    public string ProfileId => Current is { Id: { Length: > 0 } id } ? id : profileId;

    /// <summary>Loads the profile, unless signing in has done so already.</summary>
    public Task<bool> StartupAsync() => Current is not null ? Task.FromResult(true) : FetchBundleCurrentProfile();

    /// <summary>
    /// Names who is signed in before their profile is there. What is known of anybody else goes: it must not be taken for theirs.
    /// </summary>
    public void SetProfileId(string? id)
    {
        if (string.IsNullOrEmpty(id) || id == ProfileId) return;
        Forget();
        profileId = id;
    }

    /// <summary>Drops everything that is known of whoever was signed in.</summary>
    public void Forget()
    {
        profileId = "";
        profiles = [];
        currentPreferences = null;
        otherUserProfileViewCache.Clear();
        OwnProfile.Current.Model = null;
    }

    /// <summary>Loads the profile of whoever is signed in.</summary>
    public async Task<bool> FetchBundleCurrentProfile()
    {
        var wanted = QurelPlayerPrefs.p_VorsaneProfileId.p_Value;
        if (await FetchProfileData(wanted, withSocial: true) is not { } data) return false;
        // somebody else may have signed in meanwhile
        if (wanted != QurelPlayerPrefs.p_VorsaneProfileId.p_Value) return false;
        // first of all: what this device remembers is theirs from here on
        QurelPlayerPrefs.p_ProfileId.p_Value = data.Id ?? "";
        SetProfile(GameConfig.App, data);
        TriggerProfileUpdate(true);
        QurelPlayerPrefs.qurelUserId.p_Value = data.User?.UserId ?? "";
        // guests have no name, and an empty one would mean that nobody is signed in
        if (data.User?.Username is { Length: > 0 } name) QurelPlayerPrefs.p_Name.p_Value = name;
        else QurelPlayerPrefs.p_Name.Clear();
        ErasedAccount.ForgetStored(Current);
        return true;
    }

    public void SetProfile(GameConfig.AppName app, ProfileData data)
    {
        profiles[app] = new ProfileModel(data);
        if (Current is not null) UpdateCurrentPreferences(currentPreferences);
    }

    /// <summary>Fetches the current profile anew. False when it could not be fetched, or when there is none.</summary>
    /// <param name="pullAgainToUpdateCollectionScore">
    /// Fetches once more, since the backend counts the score only after it has answered.
    /// </param>
    public async Task<bool> RefreshCurrentProfile(
        bool triggerProfileUpdateEvent = true, bool withSocial = false, bool pullAgainToUpdateCollectionScore = true, bool tellsFailure = true)
    {
        if (Current is not { } before || await FetchProfileData(before.Id, withSocial, tellsFailure) is not { } data) return false;
        UpdateCurrentUserProfile(data, triggerProfileUpdateEvent, pullAgainToUpdateCollectionScore);
        return true;
    }

    /// <summary>The person has done something on another device, and sees it here, too. What comes in quick succession is asked for once.</summary>
    public void FollowOtherDevices()
    {
        RoutineManager.Stop(following);
        following = RoutineManager.Start(async token =>
        {
            await Wait.RealSeconds(0.5, token);
            if (!await Look()) await NetworkUtility.InsistLater(async () => !AuthorizationManager.IsLoggedIn || await Look(), token);
        });

        async Task<bool> Look()
        {
            if (!await RefreshCurrentProfile(withSocial: true, pullAgainToUpdateCollectionScore: false, tellsFailure: false)) return false;
            ActivityChangedEvent.TellOfAll();
            return true;
        }
    }

    /// <summary>Takes over what an answer tells of the current profile. Whatever pays out or takes away ends with this.</summary>
    public void UpdateCurrentUserProfile(
        ProfileData? data, bool triggerProfileUpdateEvent = true, bool pullAgainToUpdateCollectionScore = true)
    {
        // an answer may come after somebody else has signed in
        if (data is not null && Current is { } own && own.Id == data.Id)
        {
            own.Update(data);
            TriggerProfileUpdate(triggerProfileUpdateEvent);
            ErasedAccount.ForgetStored(own);
        }
        if (triggerProfileUpdateEvent && pullAgainToUpdateCollectionScore)
            RoutineManager.Start(_ => RefreshCurrentProfile(pullAgainToUpdateCollectionScore: false, tellsFailure: false));
    }

    /// <summary>Shows everywhere what has changed about the current profile.</summary>
    public void TriggerProfileUpdate(bool trigger)
    {
        if (!trigger || Current is not { } own) return;
        var shown = new ProfileViewModel(own);
        OwnProfile.Current.Model = shown;
        Tell(new ProfileHeaderUpdatedEvent { model = new ProfileHeaderUpdatedModel(shown), shouldAnimate = true });
    }

    /// <summary>Loads the person's profiles in all editions that this build can act as.</summary>
    public async Task<ServiceResult<Dictionary<GameConfig.AppName, ProfileModel>>> FetchAssociatedProfiles()
    {
        var found = await Service.FetchAssociatedProfiles(GameConfig.SupportedApps);
        // without an answer everybody stays who they are
        if (!found.HasData) return found;
        foreach (var (app, known) in profiles)
        {
            if (found.Data.GetValueOrDefault(app) is not { } told || told.Id != known.Id) continue;
            // whom they follow and ignore is not told here
            known.Update(told.Data);
            found.Data[app] = known;
        }
        profiles = found.Data;
        return found;
    }

    static void Tell(ProfileHeaderUpdatedEvent news) => GlobalEventDispatcher.Instance?.dispatcher?.Dispatch(news);
}
