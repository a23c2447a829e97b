namespace Velkor.Privacy;

/// <summary>What people allow to be done with their data.</summary>
public sealed class PrivacyFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.ComponentSystem<PrivacyManager>(StartupStep.SecondFeatures, 20);
        book.AskAtHome(HomeQuestion.Consent, static () => PrivacyManager.Existing.TryShowPrivacyPopup());
        book.Popup(PopupKind.DataPrivacy, PrivacyPopup.Build);
        book.Popup(PopupKind.Consent, ConsentPopup.Build);
    }
}
