using Material.Icons;

namespace Velkor.UI;

/// <summary>What a picture shows. It says what stands in for one that cannot be had.</summary>
public enum PictureCategory { Default, Card, Set, Pack, Person, Club, Award, Story }

static class FallbackPictures
{
    public static MaterialIconKind Of(PictureCategory category) => category switch
    {
        PictureCategory.Card => MaterialIconKind.CardsOutline,
        PictureCategory.Set => MaterialIconKind.CardsPlayingOutline,
        PictureCategory.Pack => MaterialIconKind.PackageVariantClosed,
        PictureCategory.Person => MaterialIconKind.AccountOutline,
        PictureCategory.Club => MaterialIconKind.ShieldOutline,
        PictureCategory.Award => MaterialIconKind.TrophyOutline,
        PictureCategory.Story => MaterialIconKind.NewspaperVariantOutline,
        _ => MaterialIconKind.ImageOffOutline,
    };
}
