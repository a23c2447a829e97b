namespace Velkor.Privacy;

/// <summary>Something that the person can allow or refuse.</summary>
public sealed class PrivacyGroup(string id, string name, string description)
{
    public const string DataTracking = "APP02", PersonalizedAds = "APP03";

    public string Id => id;
    public string Name => name;
    public string Description => description;

    /// <summary>Whether the group cannot be refused, since nothing works without it.</summary>
    public bool IsAlwaysActive { get; init; }
    public bool IsConsentActive { get; set; }

    /// <summary>Parts that can be allowed one by one. The group is allowed when all of them are.</summary>
    public IReadOnlyList<PrivacyGroup> SubGroups { get; init; } = [];
}
