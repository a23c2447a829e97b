using Velkor.DisplayableItems;

namespace Velkor.Core.PropertyField;

/// <summary>Shows how well a card's player does at the moment, by the id of a tier. Without a tier there is nothing to be seen.</summary>
public sealed class HeatPropertyField : PropertyField
{
    public IReadOnlyList<SceneObject> HeatIndexDisplayObjects { get; init; } = [];
    public Label? HeatIndexDisplayText { get; init; }
    public Graphic? HeatIndexColor { get; init; }

    public override Task<(bool Success, string? Error)> SetValue(object? value)
    {
        var id = TextOf(value);
        var tier = HeatTier.Find(id);
        foreach (var item in HeatIndexDisplayObjects) item.SetActive(tier is not null);
        if (tier is null) return id == "" ? Done : Task.FromResult<(bool, string?)>((true, $"No Heat Index Tier found with ID {id}"));
        HeatIndexColor?.Color = tier.Color;
        HeatIndexDisplayText?.Text = tier.DisplayName;
        return Done;
    }
}
