namespace Velkor.Profile;

/// <summary>Which people a list shows.</summary>
public enum ListType
{
    Following,
    Followers,
    /// <summary>Those whom the person has blocked.</summary>
    Ignored,
    /// <summary>Nobody until a name is searched for.</summary>
    FindNewUsers,
}

/// <param name="Profile">Whose list it is.</param>
public sealed record ProfileFollowInitializationData(ProfileViewModel? Profile, ListType DisplayListType);
