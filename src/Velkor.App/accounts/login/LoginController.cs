using Velkor.Authorization;
using Velkor.UI;

namespace Velkor.Login;

/// <summary>Shows one form after another, and leads people on once they are in.</summary>
public sealed class LoginController : Component, IInitializer
{
    Button leaveButton = null!;
    SceneObject page = null!;
    SceneObject? view;
    string profileBefore = "";

    public ViewState ViewState { get; private set; }

    static bool IsGuest => ProfileManager.Instance?.Current?.IsGuest == true;

    internal void Use(Button leave, SceneObject content) => (leaveButton, page) = (leave, content);

    public void Initialize(object? initializerData)
    {
        profileBefore = ProfileManager.Instance?.ProfileId ?? "";
        // whoever was signed out has to sign in: what lies behind is not theirs until then
        leaveButton.Owner.SetActive(AuthorizationManager.Instance?.HasJwtExpired != true);
        Show((initializerData as LoginInitializationData)?.ViewState ?? ViewState.Signin);
    }

    /// <summary>Shows a form, empty.</summary>
    /// <param name="identity">Who the person is at another service, when they sign up with that.</param>
    internal void Show(ViewState state, OutsideIdentity? identity = null)
    {
        ViewState = state;
        view?.Destroy();
        Selectable? first = null;
        view = page.Build(state.ToString(), item =>
        {
            item.Stacked(Axis.Vertical, Space.OneAndHalf);
            first = state switch
            {
                ViewState.Signin => SigninView.Build(item, this),
                ViewState.SignupSelection => SignupSelectionView.Build(item, this),
                _ => SignupView.Build(item, this, identity),
            };
        });
        first!.Select();
    }

    /// <summary>A guest who has come here from a feature goes home, anybody else to where they were.</summary>
    internal void Leave()
    {
        AnalyticsManager.Instance?.TrackRegistrationEvent(ViewState switch
        {
            ViewState.Signin => "registration.login_page.exit",
            ViewState.SignupSelection => "registration.new_signup_page.sign_up_selection_exit",
            _ => "registration.new_signup_page.sign_up_exit",
        });
        if (IsGuest) NavigationManager.Existing.NavigateHome();
        else Navigator.NavigateBack();
    }

    internal static void HandleNeedHelp()
    {
        AnalyticsManager.Instance?.TrackRegistrationEvent("registration.need_help_signing_in");
        PopupManager.Instance?.ShowConfigurablePopup(PopupWindowData.GetConfirm("", I2Loc.Get("Profiles/NEED_HELP_MESSAGE"), null));
    }

    /// <summary>Somebody is signed in.</summary>
    internal void GoOn(AuthType method, LoginType type)
    {
        if (type is LoginType.Existing or LoginType.ExistingFromGuest)
        {
            AnalyticsManager.Instance?.TrackRegistrationEvent($"registration.existing_user_{method.ToString().ToLowerInvariant()}");
            AnalyticsManager.Instance?.TrackFTUECompleted();
        }
        WebSocketManager.Instance?.Register();
        var isBack = type == LoginType.ExistingRelogin && profileBefore == ProfileManager.Existing.ProfileId;
        if (isBack && NavigationManager.Existing.CanNavigateBack && SignInCover.IsStarted) Navigator.NavigateBack();
        else SignInCover.Leave(Owner);
    }
}

/// <summary>During the start the sign-in screens lie above the splash, which shows how far the start is.</summary>
static class SignInCover
{
    public static bool IsStarted => StartupManager.Instance is { IsStarted: true };

    /// <summary>
    /// Leads home. During the start the screen is only taken out of the way, with its keys, for nobody must sign in twice: the first screen
    /// of the app closes it.
    /// </summary>
    public static void Leave(SceneObject screen)
    {
        if (IsStarted) NavigationManager.Existing.NavigateHome();
        else screen.GetAbove<Canvas>()!.Owner.SetActive(false);
    }
}
