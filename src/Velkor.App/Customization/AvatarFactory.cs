using Velkor.DisplayableItems;
using Velkor.UI;

namespace Velkor.Customization;

public sealed record AvatarCreationData : DisplayableItemCreationData;

/// <summary>One avatar on the screen.</summary>
public sealed class AvatarController
    : DisplayableItemController<AvatarController, AvatarCustomizationDefinition, AvatarCreationData, AvatarCustomizationDefinition.Property>;

/// <summary>Shows the pictures that people choose for themselves.</summary>
public sealed class AvatarFactory()
    : PictureItemFactory<AvatarFactory, AvatarController, AvatarCustomizationDefinition, AvatarCreationData, AvatarCustomizationDefinition.Property>(
        AvatarCustomizationDefinition.Property.Image_Large, AvatarCustomizationDefinition.Property.Image_Small, PictureCategory.Person, static avatar => avatar.Name);
