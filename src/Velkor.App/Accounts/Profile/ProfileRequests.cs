using System.Text.Json.Serialization;
using Velkor.Services;

namespace Velkor.Profile;

class ProfileRequest : Request
{
    public ProfileRequest(string profileId) => AddFilter("id", profileId);
}

sealed class ProfileStatusRequest(string profileId, bool withSocial) : ProfileRequest(profileId)
{
    public IReadOnlyList<string> Relationships { get; } = ProfileService.AllRelations;
    public bool WithSocial { get; } = withSocial;
    public bool WithOnlineStatus => true;
}

/// <summary>Some people by their ids.</summary>
public class ProfilesRequest : PagedRequest
{
    public ProfilesRequest(IReadOnlyCollection<string> ids) => AddFilter("id", ids);
}

/// <summary>Some people by their ids, with whether they are here now.</summary>
/// <param name="withRelationships">Also whom they follow and who follows them.</param>
public sealed class ProfilesStatusRequest(IReadOnlyCollection<string> ids, bool withRelationships = false, bool withSocial = false)
    : ProfilesRequest(ids)
{
    public IReadOnlyList<string>? Relationships { get; } = withRelationships ? ProfileService.AllRelations : null;
    public bool WithSocial { get; } = withSocial;
    public bool WithOnlineStatus => true;
}

// the route knows no other members
sealed record ProfileSocialFollowingRequest(string Id)
{
    public bool Following => true;
    public bool Ignored => true;
}

/// <summary>Some people by their ids, with whom they follow and who follows them.</summary>
public sealed class ProfilesSocialFollowingRequest(IReadOnlyCollection<string> ids) : PagedRequest
{
    public IReadOnlyCollection<string> Ids { get; } = ids;
}

/// <summary>People whose user name contains a text.</summary>
public sealed class ProfileSearchRequest : PagedRequest
{
    /// <param name="among">Looks only among these.</param>
    public ProfileSearchRequest(string userName, IReadOnlyCollection<string>? among = null)
    {
        if (among is not null) AddFilter("id", among);
        UserName = userName;
        PageCount = ProfileService.DefaultProfilePageCount;
    }

    public string UserName { get; }

    /// <summary>Looks only among those whom the person follows.</summary>
    public bool FollowingOnly { get; init; }
}

sealed class StatusPreferenceRequest(string preference) : Request
{
    public string OnlineStatusPreference { get; } = preference;
}

sealed class AssociatedProfileRequest : Request
{
    public AssociatedProfileRequest(IReadOnlyCollection<GameConfig.AppName> apps)
    {
        Apps = apps.Count == 0 ? null : [.. apps.Select(app => app.ToString().ToLowerInvariant())];
        AddFilter("apps", Apps);
    }

    public List<string>? Apps { get; }
}

sealed class EmailOptInRequest(bool? emailOptIn) : Request
{
    public bool? EmailOptIn { get; } = emailOptIn;
}

sealed class SetProfilePreferencesRequest(PrivacyPreferences privacy) : Request
{
    public PrivacyPreferences Privacy { get; } = privacy;
}

public sealed record ProfileResponse(ProfileData? Profile);

/// <param name="TotalCount">How many fit, on all pages together.</param>
public sealed record ProfilesResponse(List<ProfileData>? Profiles, [property: JsonPropertyName("count")] int TotalCount);

public sealed record ProfilePreferencesResponse(ProfilePreferencesDTO? ProfilePreferences);
