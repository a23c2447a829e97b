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
    /// <summary>Those who like something.</summary>
    Likers,
    /// <summary>Anybody to trade with.</summary>
    Traders,
    /// <summary>Those who have a card that is wanted.</summary>
    TradePartners,
}

/// <param name="Profile">Whose list it is.</param>
public sealed record ProfileFollowInitializationData(ProfileViewModel? Profile, ListType DisplayListType)
{
    /// <summary>The people of a list of likes.</summary>
    public IReadOnlyList<string>? ProfilesToShow { get; init; }

    /// <summary>The card that trade partners have.</summary>
    public string? TradeCollectibleId { get; init; }

    /// <summary>Makes it a choice: told who was pressed, as they are at that moment. Where to go then is up to the caller.</summary>
    public Action<ProfileModel>? OnSelected { get; init; }

    /// <summary>Told once, when the list goes without anybody having been chosen.</summary>
    public Action? OnCancel { get; init; }
}
