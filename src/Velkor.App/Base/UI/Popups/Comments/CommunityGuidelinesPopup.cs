using Velkor.Authorization;
using Velkor.Browser;
using Velkor.UI;

namespace Velkor;

/// <summary>Texts as they are shown. Without a title or description the popup has none.</summary>
public sealed record CommunityGuidelinesPopupData(
    string? Title, string? Description, string ConfirmText, string CancelText, string CommunityGuidelinesText, Action? ConfirmCallback = null, Action? CancelCallback = null);

/// <summary>How people talk to each other here. Whoever wants to write agrees to it once.</summary>
public sealed class CommunityGuidelinesPopup : Popup
{
    CommunityGuidelinesPopupData data = null!;
    Button agree = null!;

    public override string Label => data.Title ?? data.Description ?? "";
    protected override Selectable? FirstChoice => agree;

    public static void Build(SceneObject root)
    {
        PopupFrame.Make(root);
        root.Add<CommunityGuidelinesPopup>();
    }

    public void Init(CommunityGuidelinesPopupData given)
    {
        data = given;
        var panel = Owner.Get<PopupFrame>()!.Panel;
        if (!string.IsNullOrEmpty(data.Title)) panel.AddTitle(data.Title, align: Engine.Text.TextAlign.Centre);
        if (!string.IsNullOrEmpty(data.Description)) PopupText.Make(panel).Label.Text = data.Description;
        panel.AddButton(data.CommunityGuidelinesText, static () => WebBrowserView.LaunchURL(ConfigManager.Get(ConfigSection.URLs, "GuidelinesURL", "")), ButtonLook.Quiet);
        var buttons = PopupButtons.Make(panel);
        buttons.AddButton(data.CancelText, () => End(PopupEnd.Cancelled, Only(data.CancelCallback))).Owner.Add<BackButtonTrigger>();
        agree = buttons.AddButton(data.ConfirmText, () => End(PopupEnd.Confirmed, Only(data.ConfirmCallback)), ButtonLook.Main);
        buttons.Get<PopupButtons>()!.Arrange();
    }
}

/// <summary>What people write to each other.</summary>
public sealed partial class PopupManager
{
    /// <summary>Lets somebody write a comment, as soon as they have agreed to how people talk here.</summary>
    /// <param name="title">What is asked for, such as "Write something".</param>
    /// <param name="availableFrom">When they may send it, in universal time.</param>
    /// <param name="take">Sends it, and says whether it has arrived: until then nothing that was written is lost.</param>
    /// <param name="submitText">What the button says, where it does not send the text yet.</param>
    public void WriteComment(string title, Func<string, Task<bool>> take, string startingText = "", DateTime availableFrom = default, string? submitText = null)
    {
        if (AuthorizationManager.HasWarnedCommentRules) Open<CommentEntryPopup>(PopupKind.CommentEntry, popup => popup.Init(title, take, startingText, availableFrom, submitText));
        else InstantiateCommunityGuidelinesPopup(() => WriteComment(title, take, startingText, availableFrom, submitText));
    }

    /// <summary>When somebody may write again, in universal time.</summary>
    /// <param name="last">When they last did.</param>
    /// <param name="pause">How many seconds lie between two comments.</param>
    public static DateTime NextComment(DateTime last, float pause) =>
        // a clock that was ahead silences nobody
        last > AppRun.Current.Clock.GetUtcNow().UtcDateTime ? default : last.AddSeconds(pause);

    /// <summary>Lets somebody write. <see cref="WriteComment"/> also asks for the rules.</summary>
    public CommentEntryPopup? InstantiateCommentEntry(string title, Action<string>? onSubmit, Action? onCancel = null, string startingText = "", DateTime submitAvailabilityDate = default) =>
        Open<CommentEntryPopup>(PopupKind.CommentEntry, popup => popup.Init(title, onSubmit, onCancel, startingText, submitAvailabilityDate));

    public CommunityGuidelinesPopup? InstantiateCommunityGuidelinesPopup(CommunityGuidelinesPopupData data) =>
        Open<CommunityGuidelinesPopup>(PopupKind.CommunityGuidelines, popup => popup.Init(data));

    /// <summary>Asks whether somebody agrees to the rules, and remembers it when they do.</summary>
    public CommunityGuidelinesPopup? InstantiateCommunityGuidelinesPopup(Action? confirmCallback = null, Action? cancelCallback = null) =>
        InstantiateCommunityGuidelinesPopup(new CommunityGuidelinesPopupData(I2Loc.Get("Feed/GUIDELINES_WARNING_TITLE"), I2Loc.Get("Feed/GUIDELINES_WARNING_BODY"),
            I2Loc.Get("Common/Agree"), I2Loc.Get("Common/Decline"), I2Loc.Get("Social/View Community Policy"), () =>
            {
                AuthorizationManager.HasWarnedCommentRules.p_Value = true;
                confirmCallback?.Invoke();
            }, cancelCallback));
}
