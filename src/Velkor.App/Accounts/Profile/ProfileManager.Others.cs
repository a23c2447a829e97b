using System.Diagnostics.CodeAnalysis;
using Velkor.Profile;
using Velkor.Services;

namespace Velkor;

/// <param name="TotalCount">How many there are on all pages.</param>
public sealed record PageOfProfiles(List<ProfileModel> Profiles, int TotalCount);

/// <summary>Everybody else's profiles.</summary>
public sealed partial class ProfileManager
{
    // one person is looked at after another, each by several parts of a screen
    readonly Cache<string, ProfileViewModel> otherUserProfileViewCache = new(expirationInterval: 300, maxCount: 1, maxCountDelta: 0);
    int headerRequests;

    /// <summary>A record as the backend has it. The person learns when it cannot be fetched, unless something else tells them already.</summary>
    public async Task<ProfileData?> FetchProfileData(string id, bool withSocial = false, bool tellsFailure = true)
    {
        var data = withSocial ? await Service.FetchProfileWithSocial(id) : await Service.FetchProfile(id);
        if (data is not null) return data;
        GELog.LogWarning("Something went wrong when fetching profile");
        if (tellsFailure) PopupManager.Instance?.DisplayServerErrorPopup();
        return null;
    }

    public async Task<ProfileModel?> FetchProfile(string id, bool withSocial = false) =>
        Remember(CreateProfile(await FetchProfileData(id, withSocial)), withSocial);

    /// <summary>With whether the person is here now. Says nothing when it fails.</summary>
    public async Task<ServiceResult<ProfileModel>> FetchProfileWithStatus(string id, bool withSocial = false) =>
        (await Service.FetchProfileWithStatus(id, withSocial)).Select(data => Remember(CreateProfile(data), withSocial));

    public async Task<List<ProfileModel>?> FetchProfiles(ProfilesRequest request) =>
        CreateProfileModelsFromData(await Service.FetchProfiles(request));

    public async Task<List<ProfileModel>?> FetchProfilesWithSocial(ProfilesSocialFollowingRequest request)
    {
        var found = CreateProfileModelsFromData(await Service.FetchProfilesWithSocial(request));
        found?.ForEach(profile => Remember(profile, withSocial: true));
        return found;
    }

    /// <summary>One page of those whose name fits.</summary>
    public async Task<ServiceResult<PageOfProfiles>> SearchProfilesWithCount(ProfileSearchRequest request) =>
        (await Service.SearchProfiles(request)).Select(found => new PageOfProfiles(CreateProfileModelsFromData(found.Profiles) ?? [], found.TotalCount));

    /// <summary>One page of some people, with whether they are here now.</summary>
    public async Task<ServiceResult<PageOfProfiles>> FindProfilesWithCount(ProfilesStatusRequest request) =>
        (await Service.FindProfiles(request)).Select(found => new PageOfProfiles(CreateProfileModelsFromData(found.Profiles) ?? [], found.TotalCount));

    public static ProfileModel? CreateProfile(ProfileData? data) => data is null ? null : new ProfileModel(data);

    [return: NotNullIfNotNull(nameof(list))]
    public static List<ProfileModel>? CreateProfileModelsFromData(IEnumerable<ProfileData>? list) =>
        list?.Select(data => new ProfileModel(data)).ToList();

    /// <summary>Anybody's view model. One without an id means that they could not be fetched.</summary>
    public async Task<ProfileViewModel> GetProfileWithId(string? id)
    {
        if (TryGetProfileWithIdFromCache(id, out var known)) return known;
        if (string.IsNullOrEmpty(id) || (await FetchProfileWithStatus(id, withSocial: true)).Data is not { } found) return new ProfileViewModel(null);
        var shown = new ProfileViewModel(found);
        otherUserProfileViewCache.Add(id, shown);
        return shown;
    }

    /// <summary>Answers at once for oneself, and for whoever was looked at last.</summary>
    public bool TryGetProfileWithIdFromCache(string? id, [NotNullWhen(true)] out ProfileViewModel? known)
    {
        known = null;
        if (string.IsNullOrEmpty(id)) return false;
        if (id != Current?.Id) return otherUserProfileViewCache.TryGetValue(id, out known);
        known = new ProfileViewModel();
        return true;
    }

    /// <summary>The header's way to the currency store; none while that store is closed.</summary>
    public Button? ProfileHeaderCurrencyButton { get; set; }

    /// <summary>The currency store switches the way to itself off while it is open.</summary>
    public void ToggleProfileHeaderCurrencyButton(bool isOn) => ProfileHeaderCurrencyButton.Live()?.Interactable = isOn;

    /// <summary>Has headers show a person; whoever is signed in, where there is none or one without an id.</summary>
    public void SetProfileHeader(ProfileViewModel? person)
    {
        headerRequests++;
        if (Current is { } own && (string.IsNullOrEmpty(person?.Id) || person.Id == own.Id)) person = new ProfileViewModel();
        if (person is not null) Tell(new ProfileHeaderUpdatedEvent { model = new ProfileHeaderUpdatedModel(person) });
    }

    /// <summary>Has headers show somebody of whom only the id is known.</summary>
    public void SetProfileHeader(string id)
    {
        var request = ++headerRequests;
        RoutineManager.Start(async _ =>
        {
            var found = await GetProfileWithId(id);
            // the person may have gone on to somebody else's screen
            if (request == headerRequests && found.Id == id) SetProfileHeader(found);
        });
    }

    // Fresher news of somebody who is in the cache; nobody gets in this way.
    ProfileModel? Remember(ProfileModel? profile, bool withSocial)
    {
        if (withSocial && profile is not null && otherUserProfileViewCache.ContainsKey(profile.Id))
            otherUserProfileViewCache[profile.Id] = new ProfileViewModel(profile);
        return profile;
    }
}
