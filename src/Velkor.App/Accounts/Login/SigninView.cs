using Velkor.Authorization;
using Velkor.Services;
using Velkor.Services.Authorization;
using Velkor.UI;

namespace Velkor.Login;

/// <summary>For people who have an account.</summary>
sealed class SigninView : Component
{
    LoginController controller = null!;
    FormField userName = null!, password = null!;
    Button signIn = null!;
    bool isRunning;

    public static Selectable Build(SceneObject item, LoginController controller)
    {
        var view = item.Add<SigninView>();
        view.controller = controller;
        item.Get<StackGroup>()!.Spacing = Space.One;
        // a guest's cards do not go with them
        var isGuest = ProfileManager.Instance?.Current is { IsGuest: true };
        item.AddHeading("Profiles/SIGN_IN_TITLE", isGuest ? "Profiles/SIGN_IN_GUEST_TEXT" : "Profiles/SIGN_IN_TEXT");
        view.userName = item.AddField(I2Loc.Get("Profiles/NAME_OR_EMAIL"));
        view.password = item.AddField(I2Loc.Get("Profiles/PASSWORD"), TextContent.Password);
        view.signIn = item.AddAction("Common/Login", view.SignIn, ButtonLook.Main);
        foreach (var field in (FormField[])[view.userName, view.password]) field.Field.Changed.Add(_ => view.Refresh());
        LoginForm.Chain(view.SignIn, view.userName, view.password);
        item.AddAction("Profiles/FORGOT_PASSWORD", HandleForgotPassword, ButtonLook.Quiet);
        item.AddOr();
        foreach (var method in OutsideLogin.Methods) OutsideLogin.AddButton(item, method, () => view.SignInWith(method));
        item.AddAction("Profiles/NO_ACCOUNT_YET", view.HandleDontHaveAccount, ButtonLook.Quiet);
        view.Refresh();
        return view.userName.Field;
    }

    string Name => LoginUtils.NameOf(userName.Text);

    void Refresh() =>
        signIn.Interactable = LoginUtils.CheckSigninUsername(Name) is null && LoginUtils.CheckSigninPassword(password.Text) is null;

    void SignIn()
    {
        userName.Problem = LoginUtils.CheckSigninUsername(Name);
        password.Problem = LoginUtils.CheckSigninPassword(password.Text);
        if (!signIn.Interactable || isRunning) return;
        Run(async _ =>
        {
            isRunning = true;
            var attempt = LoginAttempt.Begin();
            var request = new VorsaneLoginRequest { AuthType = AuthConstants.QurelAuth, Identifier = Name, Access = password.Text };
            var answer = await Busy.While(() => AuthorizationManager.Existing.SignIn(request));
            isRunning = false;
            AnalyticsManager.Instance?.TrackSignIn(answer.IsSuccess, nameof(AuthType.Qurel), answer.Error?.Reason);
            if (answer.IsSuccess) controller.GoOn(AuthType.Qurel, attempt.SignedIn);
            else Refuse(answer);
        });
    }

    void Refuse(ServiceResult answer)
    {
        if (answer.ServerCode is not (ErrorCodes.INVALID_CREDENTIALS or ErrorCodes.NO_USER_FOR_CREDENTIALS))
        {
            AuthErrors.Show(answer);
            return;
        }
        password.Problem = AuthErrors.TextOf(answer);
        password.Field.Select();
    }

    void SignInWith(AuthType method)
    {
        AnalyticsManager.Instance?.TrackRegistrationEvent($"registration.{method.ToString().ToLowerInvariant()}_button_clicked_existing");
        Run(async _ =>
        {
            var attempt = LoginAttempt.Begin();
            if ((await OutsideLogin.Authenticate(method, isSignup: false)).IsSignedIn) controller.GoOn(method, attempt.SignedIn);
        });
    }

    void HandleDontHaveAccount()
    {
        AnalyticsManager.Instance?.TrackRegistrationEvent("registration.login_page.sign_up_clicked");
        controller.Show(ViewState.SignupSelection);
    }

    static void HandleForgotPassword()
    {
        AnalyticsManager.Instance?.TrackRegistrationEvent("registration.forgot_login_info_clicked");
        LoginForm.OpenPage("ResetPasswordURL");
    }
}
