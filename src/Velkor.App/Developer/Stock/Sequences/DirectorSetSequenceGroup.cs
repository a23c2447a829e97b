namespace Velkor.UI;

/// <summary>A template with timelines and all that they move. A show copies it and spreads the copy over its own stage.</summary>
public sealed class DirectorSetSequenceGroup : Component
{
    public required DirectorSetMap DirectorSetMap { get; init; }

    /// <summary>Their children go to the show's layers of the same names.</summary>
    public IReadOnlyList<SceneObject> Layers { get; init; } = [];

    /// <summary>What the show itself fills and steers.</summary>
    public IReadOnlyList<SceneObject> ViewObjects { get; init; } = [];
}
