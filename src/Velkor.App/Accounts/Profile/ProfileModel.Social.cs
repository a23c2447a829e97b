using Velkor.Profile;

namespace Velkor;

/// <summary>Whom the person follows and ignores. The own lists are kept in step with what the person does.</summary>
public sealed partial class ProfileModel
{
    /// <summary>By profile id. Somebody who was added here has no record yet.</summary>
    public Dictionary<string, ProfileData?> Following { get; private set; } = [];
    public Dictionary<string, ProfileData?> Followers { get; private set; } = [];
    public Dictionary<string, ProfileData?> IgnoredUsers { get; private set; } = [];

    public int FollowingCount { get; private set; }
    public int FollowerCount { get; private set; }

    /// <summary>The counts are always new; a list that is not told stays.</summary>
    public void UpdateSocialData(SocialData? data)
    {
        if (data is null) return;
        IgnoredUsers = data.Ignored ?? IgnoredUsers;
        Followers = data.Followers ?? Followers;
        Following = data.Following ?? Following;
        (FollowingCount, FollowerCount) = (data.FollowingCount, data.FollowersCount);
    }

    /// <summary>Notes that the backend has accepted a follow.</summary>
    public void Follow(string id)
    {
        if (Following.TryAdd(id, null)) FollowingCount++;
        IgnoredUsers.Remove(id);
    }

    public void Unfollow(string id)
    {
        if (Following.Remove(id)) FollowingCount--;
        else GELog.LogError("UNFOLLOWING A USER NOT IN FOLLOWING LIST");
    }

    /// <summary>Whoever is ignored is no longer followed.</summary>
    public void AddIgnoredUser(string id)
    {
        IgnoredUsers.TryAdd(id, null);
        if (Following.Remove(id)) FollowingCount--;
    }

    public void RemoveIgnoredUser(string id) => IgnoredUsers.Remove(id);
}
