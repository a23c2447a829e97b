using Velkor.Contests;

namespace Velkor;

public sealed partial class PopupManager
{
    /// <summary>Reminds of the rules before a lineup is sent. Answers false, and shows nothing, when the person doesn't want to read them again.</summary>
    public bool InstantiateContestRestrictedPopup(ContestCardsSwappingType swapping, Action? onAccept, Action? onCancel = null) => !QurelPlayerPrefs.MuteContestRestrictedPopup.p_Value
        && Open<ContestRestrictedPopup>(PopupKind.ContestRestricted, popup => popup.Init(swapping, onAccept, onCancel)) is not null;
}
