using Velkor.Services;

namespace Velkor.Profile;

/// <summary>
/// People's profiles at the backend. What failed is in the log by then; whether to tell the person is the caller's choice.
/// </summary>
public sealed class ProfileService : Service<ProfileService>
{
    internal const int DefaultProfilePageCount = 75;
    internal static readonly IReadOnlyList<string> AllRelations = ["following", "followers", "ignored"];

    /// <summary>Asks again when the answer was lost: mostly it tells what is left in the purse.</summary>
    public Task<ProfileData?> FetchProfile(string profileId) => Find(() => Post<ProfileResponse>("users://profiles/find_one", new ProfileRequest(profileId)));

    /// <summary>With whom the person follows and ignores.</summary>
    public Task<ProfileData?> FetchProfileWithSocial(string profileId) =>
        Find(() => Post<ProfileResponse>("users://profiles/find_one_with_social", new ProfileSocialFollowingRequest(profileId)));

    // the start-up tries again by itself, and soon has to say that it waits
    static async Task<ProfileData?> Find(Func<Task<ServiceResult<ProfileResponse>>> ask) =>
        (await (StartupManager.Instance is { HoldsErrorPopups: true } ? ask() : NetworkUtility.Insist(ask))).Data?.Profile;

    /// <summary>With whether the person is here now.</summary>
    public async Task<ServiceResult<ProfileData>> FetchProfileWithStatus(string profileId, bool withSocial) =>
        (await Post<ProfileResponse>("users://profiles/find_one_with_options", new ProfileStatusRequest(profileId, withSocial))).Select(found => found.Profile);

    public Task<List<ProfileData>?> FetchProfiles(ProfilesRequest request) =>
        FetchMany(request is ProfilesStatusRequest ? "users://profiles/find_with_options" : "users://profiles/find", request);

    /// <summary>One page of some people, with whether they are here now.</summary>
    public Task<ServiceResult<ProfilesResponse>> FindProfiles(ProfilesStatusRequest request) =>
        Post<ProfilesResponse>("users://profiles/find_with_options", request, request.CancellationToken);

    public Task<List<ProfileData>?> FetchProfilesWithSocial(ProfilesSocialFollowingRequest request) =>
        FetchMany("users://profiles/find_with_social", request);

    public Task<ServiceResult<ProfilesResponse>> SearchProfiles(ProfileSearchRequest request) =>
        Post<ProfilesResponse>("users://profiles/search_by_username", request, request.CancellationToken);

    /// <summary>The person's own profiles in other editions. An edition that this build does not know is left out.</summary>
    public async Task<ServiceResult<Dictionary<GameConfig.AppName, ProfileModel>>> FetchAssociatedProfiles(IReadOnlyCollection<GameConfig.AppName> apps) =>
        (await Post<Dictionary<string, ProfileData?>>("users://profiles/associated_profiles", new AssociatedProfileRequest(apps))).Select(Read);

    static Dictionary<GameConfig.AppName, ProfileModel> Read(Dictionary<string, ProfileData?> found)
    {
        var profiles = new Dictionary<GameConfig.AppName, ProfileModel>(found.Count);
        foreach (var (key, data) in found)
        {
            var isKnown = Enum.TryParse<GameConfig.AppName>(key, ignoreCase: true, out var app) && Enum.IsDefined(app);
            if (isKnown && data is not null) profiles[app] = new ProfileModel(data);
        }
        return profiles;
    }

    public async Task<bool> SetProfileStatusPreference(string preference) =>
        (await Post("users://profiles/set_online_status", new StatusPreferenceRequest(preference))).IsSuccess;

    /// <summary>Says that the person is here now.</summary>
    public Task<ServiceResult> SetProfileStatusAsActive(CancellationToken token = default) => Get("users://profiles/active", token);

    /// <summary>Stores whether news may come by e-mail. The person learns when that fails.</summary>
    public async Task<bool> PostEmailOptInChoiceAsync(bool? isEmailOptedIn)
    {
        var answer = await Post("users://profiles/toggle_email", new EmailOptInRequest(isEmailOptedIn));
        if (!answer.IsSuccess) PopupManager.Instance?.DisplayServerErrorPopup(answer);
        return answer.IsSuccess;
    }

    /// <summary>What the person allows to be done with their data. They learn when it cannot be fetched, unless the caller tries again.</summary>
    public Task<(bool Succeeded, ProfilePreferencesDTO? Preferences)> GetPreferences(bool tellsFailure = true) =>
        Tell(Post<ProfilePreferencesResponse>("users://profile_preferences/get_preferences", new Request()), tellsFailure);

    public Task<(bool Succeeded, ProfilePreferencesDTO? Preferences)> SetPreferences(PrivacyPreferences privacy) =>
        Tell(NetworkUtility.Insist(() => Post<ProfilePreferencesResponse>("users://profile_preferences/set_preferences", new SetProfilePreferencesRequest(privacy))));

    static async Task<(bool, ProfilePreferencesDTO?)> Tell(Task<ServiceResult<ProfilePreferencesResponse>> asking, bool tellsFailure = true)
    {
        var answer = await asking;
        if (!answer.HasData && tellsFailure) PopupManager.Instance?.DisplayServerErrorPopup(answer);
        return (answer.HasData, answer.Data?.ProfilePreferences);
    }

    static async Task<List<ProfileData>?> FetchMany(string route, PagedRequest request) =>
        (await Post<ProfilesResponse>(route, request, request.CancellationToken)).Data?.Profiles;
}
