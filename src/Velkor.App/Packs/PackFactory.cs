using Velkor.DisplayableItems;
using Velkor.UI;

namespace Velkor.Packs;

public sealed record PackCreationData : DisplayableItemCreationData;

/// <summary>One pack on the screen.</summary>
public sealed class PackController : DisplayableItemController<PackController, PackDefinitionModel, PackCreationData, PackDefinitionModel.Property>;

/// <summary>Shows packs that lie there sealed.</summary>
public sealed class PackFactory() : PictureItemFactory<PackFactory, PackController, PackDefinitionModel, PackCreationData, PackDefinitionModel.Property>(
    PackDefinitionModel.Property.Image_Normal, PackDefinitionModel.Property.Image_Small, PictureCategory.Pack, static pack => pack.Name);
