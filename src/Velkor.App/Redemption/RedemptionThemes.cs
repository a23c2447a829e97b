using Velkor.Core.PropertyField;

namespace Velkor.Redemption;

/// <summary>What something was granted for, when the celebration shall say so.</summary>
public abstract class RedemptionThemeModel<TKey> : IPropertyFieldWrapper, IPropertyFieldModel<TKey> where TKey : struct, Enum
{
    public abstract string Key { get; }

    public virtual object? GetPropertyFieldValue(TKey key) => null;

    public IPropertyFieldModel<TAsked>? GetProperyFieldModel<TAsked>() where TAsked : struct, Enum => this as IPropertyFieldModel<TAsked>;
}

/// <summary>A step of a journey was reached.</summary>
/// <param name="currentTier">How many were reached before.</param>
public sealed class CampaignThemeModel(string? imageURL, int currentTier, int tierCount) : RedemptionThemeModel<CampaignThemeModel.Property>
{
    public enum Property { Image, Progress_Complete, Progress_Previous, Progress_Current, Progress_Total, Progress_OverTime }

    public override string Key => "Campaign";

    public override object? GetPropertyFieldValue(Property key) => key switch
    {
        Property.Image => URLs.GetCampaignsImageUrl(imageURL),
        Property.Progress_Complete => currentTier >= tierCount,
        Property.Progress_Previous => currentTier,
        Property.Progress_Current => currentTier + 1,
        Property.Progress_Total => tierCount,
        Property.Progress_OverTime => new ProgressValue(tierCount, currentTier + 1, currentTier),
        _ => null,
    };
}

public sealed class ContestThemeModel : RedemptionThemeModel<ContestThemeModel.Property>
{
    public enum Property;

    public override string Key => "Contest";
}

public sealed class CraftingThemeModel : RedemptionThemeModel<CraftingThemeModel.Property>
{
    public enum Property;

    public override string Key => "Crafting";
}

public sealed class MysteryBoxThemeModel : RedemptionThemeModel<MysteryBoxThemeModel.Property>
{
    public enum Property;

    public override string Key => "MysteryBox";
}
