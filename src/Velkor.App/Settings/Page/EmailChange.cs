using Velkor.Authorization;
using Velkor.Engine.Text;
using Velkor.Login;
using Velkor.Privacy;
using Velkor.Services;

namespace Velkor.Settings;

/// <summary>Gives an account another e-mail address. What is wrong with it stands beside the field, and what was typed stays.</summary>
static class EmailChange
{
    public static void Ask() => RoutineManager.Start(async _ =>
    {
        // the address may have been changed or confirmed elsewhere
        if (!await Busy.While(static () => ProfileManager.Existing.RefreshCurrentProfile()) || ProfileManager.Existing.Current is not { } own) return;
        InputFieldPopup? popup = null;
        // whoever signs in by another service need not confirm their address
        var how = own.AuthType == LoginAuthType.Qurel ? I2Loc.Get("Settings/CHANGE_EMAIL_POPUP_BODY") : null;
        var current = string.IsNullOrEmpty(own.Email) ? null : $"{I2Loc.Get("Common/CURRENT_EMAIL")} {own.Email}";
        popup = PopupManager.Instance?.InstantiateInputFieldPopup(new InputFieldPopupData
        {
            title = I2Loc.Get("Settings/CHANGE_EMAIL_POPUP_TITLE"),
            description = string.Join("\n\n", new[] { how, current }.OfType<string>()),
            confirmText = I2Loc.Get("Settings/CHANGE_EMAIL"),
            placeholderText = I2Loc.Get("Common/ENTER_NEW_EMAIL"),
            confirmCallback = text => RoutineManager.Start(_ => Change(popup!, text.Trim())),
        });
    });

    static async Task Change(InputFieldPopup popup, string email)
    {
        if (!EmailUtility.IsValid(email))
        {
            popup.ShowWarningText(I2Loc.Get("Profiles/EMAIL_INVALID"));
            return;
        }
        popup.HideWarningText();
        var (refusal, answer) = await Busy.While(() => Send(email));
        if (popup.Live() is null) return;
        if (refusal is not null) popup.ShowWarningText(refusal);
        else if (!answer.IsSuccess) PopupManager.Instance?.DisplayServerErrorPopup(answer);
        else
        {
            popup.Close();
            // the link that makes the address count has been sent already
            if (!LoginNavigationHandler.ShowGuestPopup("settings.change_email", static () => { }))
                PopupManager.Instance?.ShowPassive(I2Loc.Get("Settings/EMAIL_CHANGED", RichText.Escape(email)));
        }
    }

    /// <summary>Answers why the address can't be used, or else how the change went.</summary>
    static async Task<(string? Refusal, ServiceResult Answer)> Send(string email)
    {
        var found = await PersonalInfoManager.Instance.CheckEmail(email);
        if (found.Data is { StatusCode: not 200 } refused)
            return (AuthErrors.TextOf(refused.Code) ?? refused.Msg ?? I2Loc.Get("Profiles/EMAIL_INVALID"), found);
        if (!found.IsSuccess) return (null, found);
        var changed = await PersonalInfoManager.Instance.PostUpdateEmail(email);
        if (changed.IsSuccess) await ProfileManager.Existing.RefreshCurrentProfile(pullAgainToUpdateCollectionScore: false);
        return (null, changed);
    }
}
