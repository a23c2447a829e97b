/*
 * Describes one avatar picture so that the general item display can show it. Fields are read by
 * key through GetPropertyFieldValue, while the explicit interface members give fixed answers for
 * what an avatar does not vary in.
 */
using Velkor.Core.PropertyField;
using Velkor.DisplayableItems;

namespace Velkor.Customization;

/// <summary>A picture that people can choose for themselves.</summary>
/// <param name="Image">The base name of its pictures.</param>
public sealed record AvatarCustomizationDefinition(string Id, string? Name, string? Image) : IDisplayableItemModel, IPropertyFieldModel<AvatarCustomizationDefinition.Property>
{
    public enum Property { Name = 0, Image_Large = 100, Image_Small = 101 }

    /// <summary>
    /// With Image "fox" the large picture is asked for as "fox_lg" and the small one as "fox". An
    /// empty Image passes null for the large one, or else the bare name "_lg" would be asked for.
    /// </summary>
    public object? GetPropertyFieldValue(Property key) => key switch
    {
        Property.Name => Name,
        Property.Image_Large => URLs.GetProfileAvatarImageUrl(string.IsNullOrEmpty(Image) ? null : Image + "_lg"),
        Property.Image_Small => URLs.GetProfileAvatarImageUrl(Image),
        _ => null,
    };

    string ITemplatableModel.UITemplateId => "0";
    string ITemplatableModel.MeshTemplateId => "0";
    IReadOnlyDictionary<string, (string SubTemplateKey, string TemplateId)> ITemplatableModel.SubTemplates => PlainItem.SubTemplates;
    IReadOnlySet<LayerTemplateType>? IDisplayableItemModel.LayerTemplateTypes => null;
    bool IDisplayableItemModel.IsMyInstance => true;
    int IDisplayableItemModel.MyOwnedCount => 1;
    int IDisplayableItemModel.OwnedCount => 1;
    string? IDisplayableItemModel.Availability => null;
    string? IDisplayableItemModel.BoostDisplay => null;
    string? IDisplayableItemModel.HeatIndexId => null;
    int IDisplayableItemModel.RestrictedCount => 0;
}
