using Velkor.Profile;

namespace Velkor.Customization;

/// <summary>What somebody shows of themselves. Of the person who is signed in it also tells what they have won.</summary>
public sealed record ProfileCustomization(string? AvatarId, string? UserTitle1Id, string? UserTitle2Id)
{
    readonly IReadOnlySet<string> won = new HashSet<string>();

    public ProfileCustomization(CustomizationData? data) : this(data?.AvatarId, data?.UserTitle1Id, data?.UserTitle2Id) =>
        won = new HashSet<string>([.. data?.UnlockedAvatars ?? [], .. data?.UnlockedUserTitle1 ?? [], .. data?.UnlockedUserTitle2 ?? []]);

    /// <summary>Whether the person can choose it.</summary>
    public bool Has(CustomizationDefinition definition) => !definition.RequiresUnlock || won.Contains(definition.Id);

    /// <summary>Whether both show the same, whatever has been won in between.</summary>
    public bool IsSameChoice(ProfileCustomization other) => (AvatarId, UserTitle1Id, UserTitle2Id) == (other.AvatarId, other.UserTitle1Id, other.UserTitle2Id);

    /// <summary>What is shown in one of the places; none where it stays empty.</summary>
    public string? IdOf(string type) => type switch
    {
        CustomizationDefinition.UserTitle1 => UserTitle1Id,
        CustomizationDefinition.UserTitle2 => UserTitle2Id,
        _ => AvatarId,
    };

    public ProfileCustomization With(string type, string? id) => type switch
    {
        CustomizationDefinition.UserTitle1 => this with { UserTitle1Id = id },
        CustomizationDefinition.UserTitle2 => this with { UserTitle2Id = id },
        _ => this with { AvatarId = id },
    };
}

/// <summary>The person who is signed in shows something else now.</summary>
public sealed record ProfileCustomizationUpdatedEvent(ProfileCustomization Customization) : IEvent;
