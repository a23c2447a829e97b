using Velkor.Core.PropertyField;
using Velkor.DisplayableItems;

namespace Velkor.Customization;

/// <summary>A picture that people can choose for themselves.</summary>
/// <param name="Image">The base name of its pictures.</param>
public sealed record AvatarCustomizationDefinition(string Id, string? Name, string? Image)
    : CustomizationDefinition(Id, Name), IPlainItemModel, IPropertyFieldModel<AvatarCustomizationDefinition.Property>
{
    public enum Property { Name = 0, Image_Large = 100, Image_Small = 101 }

    public object? GetPropertyFieldValue(Property key) => key switch
    {
        Property.Name => Name,
        Property.Image_Large => URLs.GetProfileAvatarImageUrl(string.IsNullOrEmpty(Image) ? null : Image + "_lg"),
        Property.Image_Small => URLs.GetProfileAvatarImageUrl(Image),
        _ => null,
    };
}
