using Velkor.Profile;
using Velkor.Services;

namespace Velkor;

/// <summary>Following, ignoring, and the lists of both. Reached as <see cref="ProfileManager.Social"/>.</summary>
public sealed class SocialManager
{
    public const string FOLLOWING = "following", FOLLOWERS = "followers", IGNORED = "ignored";

    static SocialService Service => SocialService.Instance;

    /// <summary>Asks the backend only: once it has accepted, the caller notes it on the current profile.</summary>
    public Task<ServiceResult> Follow(string profileID, bool follow) => Service.SetFollowing(profileID, follow);

    /// <summary>
    /// Ignores somebody, here at once and then at the backend. Nobody who was ignored is seen again because a request failed.
    /// </summary>
    public Task<bool> SetIgnored(string profileID, bool ignore)
    {
        var own = ProfileManager.Existing.Current;
        if (ignore)
        {
            own?.AddIgnoredUser(profileID);
            AnalyticsManager.Instance?.TrackEvent("opp.ignore");
        }
        else own?.RemoveIgnoredUser(profileID);
        return Service.SetIgnored(profileID, ignore);
    }

    /// <summary>One page of a list, or of several one after another.</summary>
    public async Task<List<ProfileModel>> GetUserSocialList(SocialService.SocialProfRequest request)
    {
        var found = (await Service.FindProfileSocialData(request)).Data;
        return
        [
            .. ModelsOf(request.Followers, found?.Followers),
            .. ModelsOf(request.Following, found?.Following),
            .. ModelsOf(request.Ignored, found?.Ignored),
        ];
    }

    /// <summary>The same, with how many there are on all pages.</summary>
    public async Task<ServiceResult<PageOfProfiles>> GetUserSocialListWithCount(SocialService.SocialProfRequest request) =>
        (await Service.FindProfileSocialData(request)).Select(found =>
        {
            List<ProfileModel> profiles =
            [
                .. ModelsOf(request.Following, found.Following),
                .. ModelsOf(request.Followers, found.Followers),
                .. ModelsOf(request.Ignored, found.Ignored),
            ];
            // the others count everybody
            if (request.OnlineOnlySort) return new PageOfProfiles(profiles, found.TotalCount);
            var total = (request.Following && found.Following is not null ? found.FollowingCount : 0)
                + (request.Followers && found.Followers is not null ? found.FollowersCount : 0)
                + (request.Ignored && found.Ignored is not null ? found.TotalCount : 0);
            return new PageOfProfiles(profiles, total);
        });

    /// <summary>Those of a list whose name fits. The backend does not search among the ignored: then there is no answer.</summary>
    public async Task<ServiceResult<PageOfProfiles>> GetFilteredUserList(SocialService.SocialProfileSearchRequest request)
    {
        if (request.Relationship == IGNORED)
        {
            GELog.LogWarning("Searching for ignored users is not supported by server");
            return ServiceResult.Success.With<PageOfProfiles>(null);
        }
        return (await Service.SearchProfilesWithSocialData(request)).Select(found =>
            new PageOfProfiles([.. ModelsOf(true, request.Relationship == FOLLOWING ? found.Following : found.Followers)], found.TotalCount));
    }

    static IEnumerable<ProfileModel> ModelsOf(bool isWanted, Dictionary<string, ProfileData?>? list) =>
        isWanted && list is not null ? list.Values.OfType<ProfileData>().Select(data => new ProfileModel(data)) : [];
}
