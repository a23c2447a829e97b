using Velkor.Browser;
using Velkor.Services.Report;
using Velkor.UI;

namespace Velkor;

public sealed partial class PopupManager
{
    /// <summary>Asks what is wrong with somebody, and reports it.</summary>
    public ReportPopup? ReportPopup(string profileId) => Open<ReportPopup>(PopupKind.Report, popup => popup.Init(profileId));
}

/// <summary>The form in which somebody is reported. It stays, with all that was typed, until the report has arrived.</summary>
public sealed class ReportPopup : Popup
{
    // as they are shown, and as they travel
    static readonly (string Term, string Name)[] reasons =
    [
        ("Social/REPORT_SPEECH", "speech"), ("Social/REPORT_SCAM", "scam"), ("Social/REPORT_SPAM", "spam"), ("Social/REPORT_BULLY", "bully"),
        ("Social/REPORT_IMAGE", "image"), ("Social/REPORT_OTHER", "other"),
    ];

    readonly List<string> chosen = [];
    string profileId = "";
    FormField notes = null!;
    Button send = null!;

    public override string Label => I2Loc.Get("Social/REPORT_QUESTION");
    protected override Selectable? FirstChoice => null;
    public override bool HasWords => UIUtility.SaysSomething(notes.Text);

    public static void Build(SceneObject root)
    {
        PopupFrame.Make(root, isTray: true);
        root.Add<ReportPopup>();
    }

    public void Init(string profile)
    {
        profileId = profile;
        var panel = Owner.Get<PopupFrame>()!.Panel;
        panel.AddTitle(Label);
        var block = ToggleBlock.Make(panel, asPills: true);
        foreach (var (term, name) in reasons) block.AddOption(I2Loc.Get(term), false, (_, isOn) => Choose(name, isOn));
        var limit = ConfigManager.Get(ConfigSection.UI, "ReportUserCharacterLimit", 256);
        notes = panel.AddField(I2Loc.Get("Social/REPORT_NOTE"), limit: limit);
        notes.Hint = I2Loc.Get("Social/COMMENT_CHARACTER_LIMIT", $"{limit}");
        notes.Field.Changed.Add(text => notes.Hint = $"{I2Loc.Get("Social/CHARACTERS_REMAINING")} {limit - text.Length}");
        panel.AddButton(I2Loc.Get("Settings/COMMUNITY_POLICY"), static () => WebBrowserView.LaunchURL(ConfigManager.Get(ConfigSection.URLs, "GuidelinesURL", "")), ButtonLook.Quiet);
        var buttons = PopupButtons.Make(panel);
        buttons.AddButton(I2Loc.Get("Common/Cancel"), () => GiveUp()).Owner.Add<BackButtonTrigger>();
        send = buttons.AddButton(I2Loc.Get("Social/SEND_REPORT"), () => Run(_ => Send()), ButtonLook.Main);
        buttons.Get<PopupButtons>()!.Arrange();
    }

    void Choose(string reason, bool isOn)
    {
        if (isOn) chosen.Add(reason);
        else chosen.Remove(reason);
    }

    async Task Send()
    {
        if (chosen.Count == 0)
        {
            PopupManager.Existing.Instantiate(I2Loc.Get("Common/Reason To Report"));
            return;
        }
        send.Interactable = false;
        var hasArrived = await ReportService.Instance.ReportRequest(profileId, [.. chosen], notes.Text);
        if (IsDestroyed) return;
        send.Interactable = true;
        if (!hasArrived)
        {
            PopupManager.Existing.DisplayServerErrorPopup();
            return;
        }
        AnalyticsManager.Instance?.TrackEvent("opp.report");
        PopupManager.Existing.Instantiate(I2Loc.Get("Common/Report Received"), I2Loc.Get("Common/Thank You"));
        End(PopupEnd.Confirmed);
    }
}
