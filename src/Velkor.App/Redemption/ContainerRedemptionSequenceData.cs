using Velkor.Collectibles;
using Velkor.Core.PropertyField;

namespace Velkor.Redemption;

/// <summary>What is revealed together: the cards of one pack, or all that came without one.</summary>
/// <param name="Key">The box in which they come; see <see cref="LooseCards"/>.</param>
public sealed record ContainerRedemptionSequenceData(IReadOnlyList<CollectibleModel> Collectibles, string Key, string? TextureKey = null, string? MaterialKey = null)
    : IPropertyFieldModel<ContainerRedemptionSequenceData.Property>
{
    /// <summary>The key for cards that came without a pack.</summary>
    public const string LooseCards = "none";

    public enum Property { TextureKey = 0, MaterialKey = 1, Collectibles = 100, Collectibles_Count = 101 }

    /// <summary>The pack that is torn open; none for cards that came without one.</summary>
    public Packs.PackDefinitionModel? Pack { get; init; }

    /// <summary>The picture of its wrapper.</summary>
    public string? ArtAddress => URLs.GetFullSizePackImageUrl(Pack?.Image);

    public object? GetPropertyFieldValue(Property key) => key switch
    {
        Property.TextureKey => URLs.GetOpeningCelebrationImageUrl(TextureKey),
        Property.MaterialKey => MaterialKey,
        Property.Collectibles => Collectibles,
        Property.Collectibles_Count => Collectibles.Count,
        _ => null,
    };
}

/// <summary>Tells which cards of a grant the person has never had. Each is announced once.</summary>
public sealed class NewCollectibleTracker
{
    readonly HashSet<string> newIds;

    /// <param name="granted">One entry for each copy. What they say is owned includes all of them.</param>
    public NewCollectibleTracker(IEnumerable<CollectibleModel> granted) =>
        newIds = [.. granted.GroupBy(static card => card.Id).Where(static copies => copies.Last().OwnedCount <= copies.Count()).Select(static copies => copies.Key)];

    public bool IsNew(string id) => newIds.Contains(id);

    /// <summary>Whether it was new until now.</summary>
    public bool ClearNew(string id) => newIds.Remove(id);
}
