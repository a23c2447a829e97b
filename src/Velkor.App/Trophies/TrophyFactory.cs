using Velkor.DisplayableItems;
using Velkor.UI;

namespace Velkor.Trophies;

public sealed record TrophyCreationData : DisplayableItemCreationData;

/// <summary>One trophy on the screen.</summary>
public sealed class TrophyController : DisplayableItemController<TrophyController, TrophyModel, TrophyCreationData, TrophyModel.Property>;

/// <summary>Shows trophies, earned ones and those that there are to earn.</summary>
public sealed class TrophyFactory() : PictureItemFactory<TrophyFactory, TrophyController, TrophyModel, TrophyCreationData, TrophyModel.Property>(
    TrophyModel.Property.Image_Normal, TrophyModel.Property.Image_Small, PictureCategory.Award, static trophy => trophy.Name);
