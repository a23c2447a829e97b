namespace Velkor.Customization;

/// <summary>A face or a word that people can choose for themselves.</summary>
public abstract record CustomizationDefinition(string Id, string? Name)
{
    public const string Avatar = "avatar", UserTitle1 = "user_title1", UserTitle2 = "user_title2";

    /// <summary>One of the constants.</summary>
    public string Type { get; init; } = Avatar;

    /// <summary>Whether it has to be won; the others are everybody's.</summary>
    public bool RequiresUnlock { get; init; }

    /// <summary>Whoever has not won it does not see it at all.</summary>
    public bool IsHidden { get; init; }

    /// <summary>Whoever has not won it sees that there is something, and not what.</summary>
    public bool IsUnknown { get; init; }
    public bool IsDefault { get; init; }

    /// <summary>Where the person can win it next, such as "season".</summary>
    public string? WonFrom { get; init; }

    /// <summary>Under which the store sells it, and for how many gems.</summary>
    public string? ProductId { get; init; }
    public int Gems { get; init; }
}

/// <summary>One of the two words of a title.</summary>
public sealed record UserTitleCustomizationDefinition(string Id, string? Name) : CustomizationDefinition(Id, Name);
