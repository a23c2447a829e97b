using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor;

/// <summary>The generic popup and its many uses. Where one may not be shown now, none is returned and no callback runs.</summary>
public sealed partial class PopupManager
{
    const float SocialNoticeSeconds = 2;

    /// <summary>What links in a message look like.</summary>
    static string HyperlinkTemplate => $"<color=#{Theme.Paper.AccentLine.ToHex()}><u>{{0}}</u></color>";

    /// <summary>Shows the generic popup. Without any text for it, the confirm button says "OK".</summary>
    public PopupPanel? Instantiate(PopupData popupData) => MayShow ? Open<PopupPanel>(PopupKind.Generic, panel => Fill(panel, popupData)) : null;

    public PopupPanel? Instantiate(string? message, string? title = null, string? confirmText = null, string? cancelText = null,
        Action? confirmCallback = null, Action? cancelCallback = null) => Instantiate(new PopupData
        {
            message = message, title = title, confirmText = confirmText, cancelText = cancelText,
            confirmCallback = confirmCallback, cancelCallback = cancelCallback,
        });

    /// <summary>A short notice without buttons, which goes by itself or when it is pressed.</summary>
    public PopupPanel? ShowPassive(string? text, float durationInSeconds = PASSIVE_POPUP_DEFAULT_DURATION, string? title = null,
        Action? dismissCallback = null, Action? timoutCallback = null) => Instantiate(new PopupData
        {
            message = text, title = title, duration = durationInSeconds, fullscreenDismissCallback = dismissCallback, timoutCallback = timoutCallback,
        });

    /// <summary>The generic popup for something that can wait: its main button does not draw the eye.</summary>
    public PopupPanel? InstantiateBlueButtons(PopupData popupData) => Open<PopupPanel>(PopupKind.BlueButtons, panel => Fill(panel, popupData));

    /// <summary>The popup that a feature has described button by button.</summary>
    public PopupWindow? ShowConfigurablePopup(PopupWindowData data) => Open<PopupWindow>(PopupKind.Configurable, window => window.Init(data));

    static void Fill(PopupPanel panel, PopupData data)
    {
        panel.SetTitle(data.title);
        panel.SetMessage(UIUtility.ProcessHyperlinks(data.message, HyperlinkTemplate));
        panel.SetDateText(data.dateText);
        panel.SetThing(data.thing);
        if (data.duration > 0)
        {
            panel.SetPassive(true);
            panel.SetFullscreenDismissHandler(data.fullscreenDismissCallback);
            panel.EndAfter(data.duration, data.timoutCallback);
            return;
        }
        var hasDefaultCancel = string.IsNullOrEmpty(data.cancelText) && data.cancelCallback is not null;
        panel.SetConfirmText(string.IsNullOrEmpty(data.confirmText) ? I2Loc.Get("Common/Ok") : data.confirmText);
        panel.SetCancelText(hasDefaultCancel ? I2Loc.Get("Common/Cancel") : data.cancelText, data.cancelButtonReactsOnEscape);
        panel.SetConfirmCallback(data.confirmCallback);
        panel.SetCancelCallback(data.cancelCallback);
        panel.AddSendEmailHandlers(data.sendEmailCallbacks);
        panel.PopulateDeepLinks(data.deeplinkModels, data.DeeplinkCallback);
    }

    public PopupPanel? TradesLockedPopup() =>
        FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_TRADE) == FeatureState.On ? null : Instantiate(I2Loc.Get("Common/Coming Soon"));

    public void DisplayFollowSuccessPopup(string fanName) => TellOf("Social/NOW_FOLLOWING", fanName);
    public void DisplayUnfollowSuccessPopup(string fanName) => TellOf("Social/NO_LONGER_FOLLOWING", fanName);
    public void DisplayBlockSuccessPopup(bool blocked, string fanName) => TellOf(blocked ? "Social/BLOCKED_USER" : "Social/UNBLOCKED_USER", fanName);

    // names are what people have typed: no sign in them may act as a mark
    void TellOf(string term, string fanName) => ShowPassive(I2Loc.Get(term, RichText.Escape(fanName)), SocialNoticeSeconds);
}
