using Velkor.Browser;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Privacy;

/// <summary>Asks a member for their age, and whether they want mails with offers. It can only be answered.</summary>
public sealed class ConsentPopup : Popup
{
    Toggle ageVerificationToggle = null!, marketingAcceptToggle = null!;
    Button confirmButton = null!;

    public override string Label => I2Loc.Get("Profiles/CONSENT_TITLE");
    protected override Selectable? FirstChoice => ageVerificationToggle;

    /// <summary>Opens the popup for members who have not told their age yet. Guests are never asked.</summary>
    public static async Task ShowIfNeeded()
    {
        if (ProfileManager.Instance?.Current is not { IsGuest: false }) return;
        if (await PersonalInfoManager.Instance.GetPersonalInfo() is { AgeVerification: false }) PopupManager.Instance?.Open<ConsentPopup>(PopupKind.Consent);
    }

    public static void Build(SceneObject root)
    {
        var popup = root.Add<ConsentPopup>();
        var frame = PopupFrame.Make(root);
        frame.ShowThing(URLs.GetPropImageUrl("mail"));
        var panel = frame.Panel;
        panel.AddTitle("", align: TextAlign.Centre).Localized("Profiles/CONSENT_TITLE");
        popup.ageVerificationToggle = panel.AddSwitch(I2Loc.Get("Profiles/CONSENT_AGE"), false, isOn => popup.confirmButton.Interactable = isOn);
        popup.marketingAcceptToggle = panel.AddSwitch(I2Loc.Get("Profiles/CONSENT_MAILS"), false, static _ => { });
        panel.AddAction("Profiles/CONSENT_LEARN_MORE", static () => WebBrowserView.LaunchURL(ConfigManager.Get(ConfigSection.URLs, "PrivacyPolicyURL", "")), ButtonLook.Quiet);
        popup.confirmButton = panel.AddAction("Common/Ok", popup.Confirm, ButtonLook.Main);
        popup.confirmButton.Interactable = false;
    }

    void Confirm()
    {
        _ = Send(marketingAcceptToggle.IsOn);
        End(PopupEnd.Confirmed);
    }

    // the popup does not wait, but nobody is left believing that it was kept when it was not
    static async Task Send(bool acceptsMarketing)
    {
        var own = ProfileManager.Existing.Current!;
        var before = own.EmailOn;
        own.EmailOn = acceptsMarketing;
        if (await PersonalInfoManager.Instance.PostPersonalInfo(acceptsMarketing, ageVerification: true)) return;
        own.EmailOn = before;
        PopupManager.Instance?.DisplayServerErrorPopup();
    }
}
