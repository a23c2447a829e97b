using Velkor.UI;

namespace Velkor.Crafting;

/// <summary>Cards that people don't need become others.</summary>
public sealed class CraftingFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.Screen<CraftingInitializerData>(Navigator.CraftingMain, CraftingScreen.Build, static () => new(null));
        book.Screen<CraftingCardsData>(Navigator.CraftingCards, CraftingCardsScreen.Build);
        book.Popup(PopupKind.CraftingRequirements, CraftingRequirementsPopup.Build);
        book.Popup(PopupKind.CraftingConfirmation, CraftingConfirmationPopup.Build);
        book.Count(ActivityType.Crafting, static token => CraftingService.Instance.CountClaimable(token));
    }
}
