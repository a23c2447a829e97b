using Velkor.Collectibles;

namespace Velkor.Collection;

/// <summary>What a binder shows.</summary>
/// <param name="Type">One of <see cref="ScreenTypes"/>: the backend says what each offers.</param>
/// <param name="ProfileId">Whose cards they are.</param>
public sealed record CollectionInitializationData(string Type, string ProfileId)
{
    /// <summary>Cards that are fetched at once.</summary>
    public int PageCount { get; init; } = 75;

    /// <summary>The other party of a trade: asked for when only what they need is shown.</summary>
    public string? OtherUserProfileId { get; init; }

    /// <summary>Whether the first page of somebody who has just begun is filled up with prints of what belongs beside their cards.</summary>
    public bool FillsFirstPage { get; init; }

    /// <summary>Filters that people cannot take away; what they choose themselves only leaves out more.</summary>
    public IReadOnlyDictionary<string, object?> PermanentFilters { get; init; } = new Dictionary<string, object?>();

    /// <summary>What can be done with a card that is taken out. Without it that depends on whose cards they are.</summary>
    public CollectibleDetail.CollectibleDetailModeData? DetailMode { get; init; }

    // what is chosen at first: labels in English, and the name of a category
    public string? DefaultSortName { get; init; }
    public IReadOnlyCollection<string>? DefaultFilterNames { get; init; }
    public string? DefaultCategoryName { get; init; }

    /// <summary>The leaf that is opened first.</summary>
    public string? DefaultCategoryFilterKey { get; init; }

    /// <summary>Whether it is only drawn ahead: then nothing is remembered of it, and new cards stay new.</summary>
    public bool IsAhead { get; init; }

    /// <summary>Whether the binder opens where it was closed.</summary>
    public bool RetainCategoryFilterKey { get; init; }

    /// <summary>Stands on every leaf.</summary>
    public string? CategoryNameOverride { get; init; }

    /// <summary>For screens that keep sorts and filters of their own.</summary>
    public string? SaveSortFilterFeatureKey { get; init; }

    public CollectibleCreationData CreationData { get; init; } = new() { AllowRotation = true };

    /// <summary>Counts what is chosen, on screens where cards are chosen.</summary>
    public DisplayableItems.DisplayableItemSelectionController<CollectibleModel>? SelectionController { get; init; }
}
