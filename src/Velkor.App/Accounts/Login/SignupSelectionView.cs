using Velkor.UI;

namespace Velkor.Login;

/// <summary>The choice of how to make an account.</summary>
sealed class SignupSelectionView : Component
{
    LoginController controller = null!;

    public static Selectable Build(SceneObject item, LoginController controller)
    {
        var view = item.Add<SignupSelectionView>();
        view.controller = controller;
        item.AddHeading("Profiles/SIGN_UP_TITLE", "Profiles/SIGN_UP_TEXT");
        var hasOwn = FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_QUREL_AUTH_SIGNUP) == FeatureState.On;
        Selectable? first = null;
        foreach (var method in InOrder(hasOwn))
        {
            var button = method == AuthType.Qurel
                ? item.AddAction("Profiles/SIGN_UP_WITH_NAME", view.HandleQurelClicked, ButtonLook.Main)
                : OutsideLogin.AddButton(item, method, () => view.SignUpWith(method));
            first ??= button;
            if (method == AuthType.Qurel && first == button) item.AddOr();
        }
        item.AddAction("Profiles/HAVE_ACCOUNT", view.HandleAlreadyHaveAccount, ButtonLook.Quiet);
        return first!;
    }

    /// <summary>The maker can change the order from afar; what is not named follows as it was.</summary>
    static IEnumerable<AuthType> InOrder(bool hasOwn)
    {
        var named = ConfigManager.Get(ConfigSection.FTUE, "HomescreenOrder", "").Split(',', StringSplitOptions.TrimEntries);
        var place = (AuthType method) => Array.FindIndex(named, name => name.Equals(method.ToString(), StringComparison.OrdinalIgnoreCase));
        AuthType[] all = hasOwn ? [AuthType.Qurel, .. OutsideLogin.Methods] : [.. OutsideLogin.Methods];
        return all.OrderBy(method => place(method) is >= 0 and var at ? at : int.MaxValue);
    }

    void HandleQurelClicked()
    {
        AnalyticsManager.Instance?.TrackRegistrationEvent("registration.qurel_auth_clicked_new");
        controller.Show(ViewState.Signup);
    }

    void SignUpWith(AuthType method)
    {
        AnalyticsManager.Instance?.TrackRegistrationEvent($"registration.{method.ToString().ToLowerInvariant()}_button_clicked_new");
        Run(async _ =>
        {
            var attempt = LoginAttempt.Begin();
            var (isSignedIn, isNew) = await OutsideLogin.Authenticate(method, isSignup: true);
            if (isSignedIn) controller.GoOn(method, attempt.SignedIn);
            else if (isNew is not null) controller.Show(ViewState.Signup, isNew);
        });
    }

    void HandleAlreadyHaveAccount()
    {
        AnalyticsManager.Instance?.TrackRegistrationEvent("registration.new_signup_page.login_clicked");
        controller.Show(ViewState.Signin);
    }
}
