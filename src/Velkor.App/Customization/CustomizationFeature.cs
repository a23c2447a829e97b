namespace Velkor.Customization;

/// <summary>The faces and titles that people choose for themselves.</summary>
public sealed class CustomizationFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.System<CustomizationManager>(StartupStep.Features, 4, SystemStartupType.MAJOR, loadingProgress: 2, waitsFor: StartupStep.Profile);
        book.Screen<ProfileCustomizationInitializationData>(Navigator.ProfileCustomization, DressUpScreen.Build, static () => new());
        book.Popup(PopupKind.AvatarDetail, AvatarDetailPopup.Build);
    }
}
