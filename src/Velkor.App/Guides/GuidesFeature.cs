namespace Velkor.Guides;

/// <summary>Leads people through the app: their first steps, and tips about what they see.</summary>
public sealed class GuidesFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.Scene(SceneNames.Tooltips, TooltipManager.BuildScene);
        book.Header(TooltipHintTrigger.Build);
        book.Popup(PopupKind.Tooltip, TooltipPopup.Build);
        book.ComponentSystem<GuideManager>(StartupStep.SecondFeatures, 30);
        book.AskAtHome(HomeQuestion.Guide, static () => GuideManager.Existing.StartFTUEGuide());
        book.AskAtHome(HomeQuestion.Account, static () => GuideManager.Existing.InviteWithoutGuide());
    }
}
