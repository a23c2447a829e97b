namespace Velkor.DisplayableItems;

/// <summary>How well a player does at the moment, as contests rate it.</summary>
public sealed record HeatTier(string DisplayName, Color Color)
{
    static readonly RunSlot<Func<string, HeatTier?>> finder = new();

    /// <summary>Whoever fetches the tiers says how one is found by its id. Until then there are none.</summary>
    public static Func<string, HeatTier?>? Finder { get => finder.Value; set => finder.Value = value; }

    public static HeatTier? Find(string? id) => string.IsNullOrEmpty(id) ? null : finder.Value?.Invoke(id);
}
