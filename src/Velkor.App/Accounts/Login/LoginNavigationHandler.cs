using Velkor.Engine.Text;
using Velkor.Services.Authorization;

namespace Velkor.Login;

/// <summary>
/// The gate before everything that needs an account with a confirmed address. A feature asks first, and stops when it is told to. Whoever has then
/// done what it takes gets what they wanted, without another press:
/// <code>if (LoginNavigationHandler.ShowGuestPopup("Feed.trade_clicked", BeginTrade)) return;</code>
/// </summary>
public static class LoginNavigationHandler
{
    /// <summary>Tells whoever may not go on what they can do about it.</summary>
    /// <param name="feature">Names what the person wanted, for those who count it.</param>
    /// <param name="goOn">What they wanted, which is done as soon as they may.</param>
    /// <returns>Whether the caller must stop.</returns>
    public static bool ShowGuestPopup(string feature, Action goOn)
    {
        if (IsOpen) return false;
        RoutineManager.Start(async _ =>
        {
            if (await LetIn(feature)) goOn();
        });
        return true;
    }

    /// <summary>The same gate for whoever can wait before it. Tells whether the person may go on, once they have done what it takes.</summary>
    public static async Task<bool> LetIn(string feature) => IsOpen || await Home.HomeTurns.HoldWhile(async () =>
        (!IsForGuest || await InviteToSignUp(feature)) && (IsOpen || await AskForVerification()));

    static bool IsOpen => ProfileManager.Instance?.Current is { RegisteredAndVerified: true };
    static bool IsForGuest => ProfileManager.Instance?.Current is null or { IsGuest: true };

    /// <summary>Asks a guest to make an account, and leads them back to what they wanted. Tells whether they have one now.</summary>
    /// <param name="feature">Names what the person wanted, for those who count it.</param>
    public static async Task<bool> InviteToSignUp(string feature)
    {
        Track("guest.gate_popup.displayed", feature);
        switch (await Ask("Profiles/GUEST_POPUP_WARNING_TITLE", "Profiles/GUEST_POPUP_WARNING_BODY", "Common/Continue", "Common/Cancel"))
        {
            case true:
                Track("guest.gate_popup.continue", feature);
                return await LoginScene.SignUp();
            case false:
                Track("guest.gate_popup.cancel", feature);
                break;
        }
        return false;
    }

    static void Track(string name, string feature) => AnalyticsManager.Instance?.Track(name, "feature", feature);

    static async Task<bool> AskForVerification()
    {
        var goesOn = false;
        List<PopupButtonData> buttons =
        [
            new(I2Loc.Get("Common/Ok"), null, PopupButtonData.Style.Muted, TriggerOnBack: true),
            new(I2Loc.Get(VerifyTerm), () => goesOn = true),
        ];
        var popup = PopupManager.Instance?.ShowConfigurablePopup(
            new(I2Loc.Get("Profiles/VERIFY_TITLE"), I2Loc.Get("Profiles/Must Validate Email"), null, buttons));
        if (popup is not null) await popup.Ended;
        return goesOn && await InstantiateVerificationResultPopup();
    }

    /// <summary>What people press who want to have their address confirmed now.</summary>
    public static string VerifyTerm => StandInMailbox.IsNeeded ? "Profiles/READ_MAIL" : "Profiles/CHECK_VERIFY";

    /// <summary>Looks whether the person has opened the link in the mail, and offers to send another one. Tells whether their address is confirmed.</summary>
    public static async Task<bool> InstantiateVerificationResultPopup()
    {
        if (StandInMailbox.IsNeeded && !await StandInMailbox.Read()) return false;
        var manager = ProfileManager.Existing;
        if (!await Busy.While(() => manager.RefreshCurrentProfile()) || manager.Current is not { } own) return false;
        if (own.RegisteredAndVerified)
        {
            PopupManager.Instance?.ShowPassive(I2Loc.Get("Profiles/VERIFY_SUCCESS"), 1);
            return true;
        }
        var message = string.IsNullOrEmpty(own.Email)
            ? I2Loc.Get("Profiles/VERIFY_FAIL")
            : I2Loc.Get("Profiles/VERIFY_FAIL_WITH_EMAIL", RichText.Escape(own.Email));
        var popup = PopupManager.Instance?.Instantiate(
            message, I2Loc.Get("Profiles/VERIFY_TITLE"), I2Loc.Get("Common/Resend Email"), I2Loc.Get("Common/Cancel"));
        return popup is not null && await popup.Ended == PopupEnd.Confirmed && await SendVerificationEmail(own.Email ?? "") && await AskForVerification();
    }

    /// <summary>Sends the mail with the link to the account's address.</summary>
    public static async Task<bool> SendVerificationEmail(string email)
    {
        if (!await Busy.While(AuthorizationService.Instance.SendVerificationEmail)) return false;
        PopupManager.Instance?.ShowPassive(I2Loc.Get("Settings/VERIFICATION_SENT_SUCCESS", RichText.Escape(email)), 2.25f);
        return true;
    }

    /// <summary>Offers a guest an account at the end of the first steps. Whoever declines has them behind them.</summary>
    public static async Task ShowContinueAsGuestPopup()
    {
        switch (await Ask("FTUE/FTUE_GUEST_POPUP_TITLE", "FTUE/FTUE_GUEST_POPUP_BODY", "Profiles/Sign Up", "Common/DISMISS"))
        {
            case true:
                LoginScene.Open(ViewState.SignupSelection);
                AnalyticsManager.Instance?.TrackRegistrationEvent("GuestPopUp.SignUp");
                break;
            case false:
                AnalyticsManager.Instance?.TrackRegistrationEvent("GuestPopUp.Dismiss");
                AnalyticsManager.Instance?.TrackFTUECompleted();
                break;
        }
    }

    /// <summary>No answer at all when the question was taken away, as maintenance does.</summary>
    static async Task<bool?> Ask(string title, string message, string confirm, string cancel)
    {
        var popup = PopupManager.Instance?.Instantiate(I2Loc.Get(message), I2Loc.Get(title), I2Loc.Get(confirm), I2Loc.Get(cancel));
        return popup is null ? null : await popup.Ended switch
        {
            PopupEnd.Confirmed => true,
            PopupEnd.Cancelled => false,
            _ => null,
        };
    }
}
