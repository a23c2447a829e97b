using Velkor.Core.PropertyField;
using Velkor.DisplayableItems;

namespace Velkor.Trophies;

public sealed class TrophyDefinition
{
    public DateTime CreatedAt { get; set; }
    public string Id { get; set; } = "";
    public string? DisplayName { get; set; }
    public string? Image { get; set; }

    /// <summary>What it is won with.</summary>
    public string? Text { get; set; }

    /// <summary>What is said to whoever has just won it.</summary>
    public string? Won { get; set; }
}

/// <summary>A trophy that somebody has earned.</summary>
public sealed class TrophyInstanceData
{
    public string? ProfileId { get; set; }
    public string Id { get; set; } = "";
    public DateTime CreatedAt { get; set; }
    public TrophyDefinition? TrophyDefinition { get; set; }
}

/// <summary>A trophy on the screen: one that was earned, or one that there is to earn.</summary>
public sealed class TrophyModel : IPlainItemModel, IPropertyFieldModel<TrophyModel.Property>
{
    public enum Property { Name = 0, Image_Normal = 100, Image_Small = 101, Date_Earned = 200 }

    readonly TrophyInstanceData? instance;
    readonly TrophyDefinition definition;

    public TrophyModel(TrophyInstanceData instance) => (this.instance, definition) = (instance, instance.TrophyDefinition ?? new TrophyDefinition());

    public TrophyModel(TrophyDefinition definition) => this.definition = definition;

    public string Id => instance?.Id ?? definition.Id;
    public string DefinitionId => definition.Id;
    public string? Name => definition.DisplayName;
    public string? Image => definition.Image;
    public string Text => definition.Text ?? "";
    public string Won => definition.Won ?? "";
    public bool HasInstanceData => instance is not null;
    public DateTime EarnedAtDate => instance?.CreatedAt ?? definition.CreatedAt;
    public string? OwnerID => instance?.ProfileId;

    public object? GetPropertyFieldValue(Property key) => key switch
    {
        Property.Name => Name,
        Property.Image_Normal => URLs.GetFullSizeTrophyImageUrl(Image),
        Property.Image_Small => URLs.GetThumbnailTrophyImageUrl(Image),
        Property.Date_Earned => EarnedAtDate,
        _ => null,
    };
}
