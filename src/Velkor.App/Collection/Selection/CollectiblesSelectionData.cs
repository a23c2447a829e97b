using Velkor.Collectibles;
using Velkor.Collection;
using Velkor.Services;

namespace Velkor;

/// <summary>How chosen cards are looked at before they are accepted. The numbers are stored.</summary>
public enum ViewMode { LIST, GRID, ICONS }

/// <summary>How choosing has ended.</summary>
/// <param name="Selection">The cards with the copies of each; none unless it was accepted.</param>
public readonly record struct SelectionResult(IReadOnlyDictionary<CollectibleModel, int>? Selection, GeneralResponseCode Code, string? Message)
{
    public static SelectionResult Cancelled => new(null, GeneralResponseCode.CANCELLED, "Cancelled");
}

/// <summary>Which cards can be chosen, and how many of them.</summary>
public record CollectiblesSelectionData
{
    /// <summary>The binder that they are chosen from.</summary>
    public required CollectionInitializationData InitializationData { get; init; }

    /// <summary>The term above the binder, where there is only one way to look at it.</summary>
    public string TitleKey { get; init; } = "Cards/Cards";

    /// <summary>The ways to look at it; more than one lets people choose.</summary>
    public IReadOnlyList<CollectionMode> CollectionModes { get; init; } = [];

    /// <summary>The most copies of one card.</summary>
    public int? MaxInstanceCount { get; init; }

    /// <summary>The most copies of all cards together.</summary>
    public int? SelectCount { get; init; }
    public int? MinimumSelectCount { get; init; }

    /// <summary>Whether it can be accepted that nothing is chosen any more; else that counts as giving up.</summary>
    public bool MayBeEmpty { get; init; }
    public bool ShowEditingSelectionCounter { get; init; } = true;

    /// <summary>Whether anything chosen can be accepted, also what was chosen from the beginning.</summary>
    public bool AcceptOnAnyCollectible { get; init; }

    /// <summary>Without any, what is chosen is accepted beside the binder.</summary>
    public IReadOnlyList<ViewMode> PreviewModes { get; init; } = [];

    /// <summary>Copies that are in use elsewhere, by the card's id.</summary>
    public IReadOnlyDictionary<string, int> BlockedCollectibles { get; init; } = new Dictionary<string, int>();
    public IReadOnlyDictionary<CollectibleModel, int> SelectedCollectibles { get; init; } = new Dictionary<CollectibleModel, int>();

    /// <summary>Names cards of which a press chooses as many as there may be.</summary>
    public Func<CancellationToken, Task<IReadOnlyList<CollectibleModel>>>? OnAutoSelect { get; init; }
    public Action<IReadOnlyDictionary<CollectibleModel, int>>? OnSelectionChanged { get; init; }

    /// <summary>A choice that somebody else shows as well.</summary>
    public CollectibleSelectionController? SelectionController { get; init; }
    public CancellationToken CancellationToken { get; init; }
}
