using Velkor.Authorization;
using Velkor.Login;
using Velkor.Privacy;

namespace Velkor.Settings;

/// <summary>Gives an account another e-mail address. What is wrong with it stands beside the field, and what was typed stays.</summary>
static class EmailChange
{
    public static void Ask() => RoutineManager.Start(async _ =>
    {
        // it may have been changed or confirmed elsewhere
        if (!await Busy.While(static () => ProfileManager.Existing.RefreshCurrentProfile()) || ProfileManager.Existing.Current is not { } own) return;
        InputFieldPopup? popup = null;
        var current = string.IsNullOrEmpty(own.Email) ? "" : $"\n\n{I2Loc.Get("Common/CURRENT_EMAIL")} {own.Email}";
        popup = PopupManager.Instance?.InstantiateInputFieldPopup(new InputFieldPopupData
        {
            title = I2Loc.Get("Settings/CHANGE_EMAIL_POPUP_TITLE"),
            description = I2Loc.Get("Settings/CHANGE_EMAIL_POPUP_BODY") + current,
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
        var answer = await Busy.While(async () =>
        {
            var changed = await PersonalInfoManager.Instance.PostUpdateEmail(email);
            if (changed.IsSuccess) await ProfileManager.Existing.RefreshCurrentProfile(pullAgainToUpdateCollectionScore: false);
            return changed;
        });
        if (popup.Live() is null) return;
        if (answer.IsSuccess)
        {
            popup.Close();
            // the link that makes the address count has been sent already
            LoginNavigationHandler.ShowGuestPopup("settings.change_email");
        }
        else if (AuthErrors.TextOf(answer) is { } problem) popup.ShowWarningText(problem);
        else PopupManager.Instance?.DisplayServerErrorPopup(answer);
    }
}
