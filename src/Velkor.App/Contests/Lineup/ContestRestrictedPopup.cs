using Velkor.UI;

namespace Velkor.Contests;

/// <summary>Reminds of the rules before a lineup is sent, until the person doesn't want to read them again.</summary>
public sealed class ContestRestrictedPopup : PopupPanel
{
    bool isMuted;

    /// <summary>What whoever puts up a lineup should know about later changes.</summary>
    public static string RuleOf(ContestCardsSwappingType swapping) => I2Loc.Get($"Contests/LINEUP_NOTICE_{swapping}");

    public void Init(ContestCardsSwappingType swapping, Action? onAccept, Action? onCancel)
    {
        SetTitle(I2Loc.Get("Contests/LINEUP_NOTICE_TITLE"));
        SetMessage(RuleOf(swapping));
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
