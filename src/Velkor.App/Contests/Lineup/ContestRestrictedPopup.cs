using Velkor.UI;

namespace Velkor.Contests;

/// <summary>Reminds of the rules before a lineup is sent, until the person doesn't want to read them again.</summary>
public sealed class ContestRestrictedPopup : PopupPanel
{
    bool isMuted;

    public void Init(Action? onAccept, Action? onCancel)
    {
        SetTitle(I2Loc.Get("Contests/LINEUP_NOTICE_TITLE"));
        SetMessage(I2Loc.Get("Contests/LINEUP_NOTICE"));
        SetConfirmText(I2Loc.Get("Contests/CONFIRM_LINEUP"));
        SetCancelText(I2Loc.Get("Common/Cancel"));
        Content.SetActive(true);
        Content.AddSwitch(I2Loc.Get("Contests/DONT_SHOW_AGAIN"), false, isOn => isMuted = isOn);
        SetConfirmCallback(() =>
        {
            if (isMuted)
            {
                QurelPlayerPrefs.MuteContestRestrictedPopup.p_Value = true;
                AnalyticsManager.Instance?.TrackEvent("contests.mute_restricted_popup");
            }
            onAccept?.Invoke();
        });
        if (onCancel is not null) SetCancelCallback(onCancel);
    }
}
