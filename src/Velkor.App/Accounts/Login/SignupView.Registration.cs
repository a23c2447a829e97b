using Velkor.Authorization;
using Velkor.Engine.Text;
using Velkor.Profile;
using Velkor.Services;
using Velkor.Services.Authorization;
using Velkor.Settings;

namespace Velkor.Login;

sealed partial class SignupView
{
    void SignUp()
    {
        if (isRunning) return;
        var problems = CheckAll().Where(check => check.Problem is not null).ToList();
        foreach (var (field, problem) in problems) field.Problem = problem;
        if (problems.Count > 0) problems[0].Field.Field.Select();
        else if (!terms.IsOn) terms.Select();
        else Run(_ => Register());
    }

    async Task Register()
    {
        isRunning = true;
        var attempt = LoginAttempt.Begin();
        var answer = await Busy.While(async () =>
        {
            var registered = await AuthorizationManager.Existing.RegisterUser(MakeRequest(), keepsCards?.IsOn == true);
            if (registered.IsSuccess) await StoreNewsChoice(news.IsOn);
            return registered;
        });
        isRunning = false;
        if (!answer.IsSuccess)
        {
            Refuse(answer);
            return;
        }
        var method = identity is null ? "qurel_auth" : OutsideLogin.NameOf(Method);
        AnalyticsManager.Instance?.TrackRegistrationEvent($"registration.{method}_account_created");
        AnalyticsManager.Instance?.TrackSignUp(true, Method.ToString(), null);
        if (identity is not null) AnalyticsManager.Instance?.TrackFTUECompleted();
        controller.GoOn(Method, attempt.SignedUp);
    }

    VorsaneRegisterUserRequest MakeRequest() => identity is null
        ? new VorsaneRegisterUserRequest
        {
            Username = Name,
            AuthType = AuthConstants.QurelAuth,
            Access = password!.Text,
            Email = email!.Text.Trim(),
            AgeVerification = terms.IsOn,
        }
        : new VorsaneRegisterOutsideUserRequest
        {
            Username = Name,
            AuthType = OutsideLogin.NameOf(Method),
            Access = identity.UserId,
            AccessToken = identity.Token,
            Email = identity.Email,
            AgeVerification = terms.IsOn,
        };

    static async Task StoreNewsChoice(bool wantsNews)
    {
        var own = ProfileManager.Existing.Current;
        // whoever is not asked for news gets none: that need not be said
        var mustSay = wantsNews || own is { EmailOn: true };
        own?.EmailOn = wantsNews;
        AppSettings.SetValueForSetting(AppSettings.RECEIVE_EMAILS_ENABLED, wantsNews);
        if (mustSay && await ProfileService.Instance.PostEmailOptInChoiceAsync(wantsNews))
            await ProfileManager.Existing.RefreshCurrentProfile(pullAgainToUpdateCollectionScore: false);
    }

    /// <summary>Says what is wrong beside the field that it is about, and everything else in a popup. What was typed stays.</summary>
    void Refuse(ServiceResult answer)
    {
        var field = answer.ServerCode switch
        {
            ErrorCodes.USERNAME_TAKEN or ErrorCodes.INVALID_USERNAME or ErrorCodes.PROFANITY => userName,
            ErrorCodes.BLOCKED_EMAIL or ErrorCodes.AUTH_IN_USE or ErrorCodes.INVALID_EMAIL_FORMAT => email,
            >= ErrorCodes.PASSWORD_WHITESPACE and <= ErrorCodes.PASSWORD_LENGTH => password,
            _ => null,
        };
        if (field is null)
        {
            if (answer.ServerCode == ErrorCodes.AUTH_IN_USE && identity?.Email is { } address) Run(_ => OfferSignIn(address));
            else AuthErrors.Show(answer);
            return;
        }
        field.Problem = AuthErrors.TextOf(answer);
        field.Field.Select();
        Refresh();
    }

    /// <summary>Few people remember by which of the services they came the last time.</summary>
    async Task OfferSignIn(string address)
    {
        var popup = PopupManager.Instance?.Instantiate(
            I2Loc.Get("Profiles/ADDRESS_HAS_ACCOUNT", RichText.Escape(address)), confirmText: I2Loc.Get("Common/Login"), cancelText: I2Loc.Get("Common/Cancel"));
        if (popup is not null && await popup.Ended == PopupEnd.Confirmed) controller.Show(ViewState.Signin);
    }
}
