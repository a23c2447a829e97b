using Velkor.CollectorTimeline;
using Velkor.Profile;

namespace Velkor.Services;

/// <summary>Who follows and ignores whom, at the backend.</summary>
public sealed class SocialService : Service<SocialService>
{
    const int DefaultSocialPageCount = 75;

    sealed record SocialFollowRequest(string TargetId, bool Follow);
    sealed record SocialIgnoreRequest(string TargetId, bool Ignore);

    /// <summary>One page of each list that is asked for.</summary>
    public sealed class SocialProfRequest : PagedRequest
    {
        public SocialProfRequest(string id) => (Id, PageCount) = (id, DefaultSocialPageCount);

        /// <summary>Whose lists.</summary>
        public string Id { get; }
        public bool Following { get; init; }
        public bool Followers { get; init; }
        public bool Ignored { get; init; }

        /// <summary>Only those who are here now.</summary>
        public bool OnlineOnlySort { get; init; }
    }

    public sealed class SocialProfileSearchRequest : PagedRequest
    {
        public SocialProfileSearchRequest(string id, string relationship, string searchTerm) =>
            (Id, Relationship, SearchTerm, PageCount) = (id, relationship, searchTerm, DefaultSocialPageCount);

        public string Id { get; }
        public string Relationship { get; }
        public string SearchTerm { get; }
        public bool OnlineOnlySort { get; init; }
    }

    public Task<ServiceResult> SetFollowing(string profileId, bool follow) => Post("users://social/follow", new SocialFollowRequest(profileId, follow));

    public async Task<bool> SetIgnored(string profileId, bool ignored)
    {
        var result = await Post("users://social/ignore", new SocialIgnoreRequest(profileId, ignored));
        TimelineShelf.Renew();
        return result.IsSuccess;
    }

    public Task<ServiceResult<SocialData>> FindProfileSocialData(SocialProfRequest request) =>
        Post<SocialData>("users://social/get_social", request, request.CancellationToken);

    public Task<ServiceResult<SocialData>> SearchProfilesWithSocialData(SocialProfileSearchRequest request) =>
        Post<SocialData>("users://social/search", request, request.CancellationToken);
}
