using Velkor.Authorization;
using Velkor.UI;

namespace Velkor.Login;

/// <summary>Shows one form after another, and leads people on once they are in.</summary>
public sealed class LoginController : Component, IInitializer, IEditableInitializer
{
    /// <summary>Whose screens lie behind this one.</summary>
    readonly string? owner = ProfileManager.Instance?.ProfileId;

    Button leaveButton = null!;
    SceneObject page = null!;
    SceneObject? view;
    bool mayLeave;

    public ViewState ViewState { get; private set; }

    static bool IsGuest => ProfileManager.Instance?.Current?.IsGuest == true;

    internal void Use(Button leave, SceneObject content) => (leaveButton, page) = (leave, content);

    public void Initialize(object? initializerData)
    {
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
            item.AsPaper(PaperCut.Sheet, 14).Stacked(Axis.Vertical, Space.OneAndHalf, new Margins(Space.Two, Space.Two, Space.Two, Space.One));
            first = state switch
            {
                ViewState.Signin => SigninView.Build(item, this),
                ViewState.SignupSelection => SignupSelectionView.Build(item, this),
                _ => SignupView.Build(item, this, identity),
            };
        });
        first!.Select();
    }

    /// <summary>A guest who has come here from a feature goes home, anybody else to where they were; so does a guest whom something waits for there.</summary>
    internal void Leave() => Run(async _ =>
    {
        if (!await TryHaltAsync()) return;
        mayLeave = true;
        AnalyticsManager.Instance?.TrackRegistrationEvent(ViewState switch
        {
            ViewState.Signin => "registration.login_page.exit",
            ViewState.SignupSelection => "registration.new_signup_page.sign_up_selection_exit",
            _ => "registration.new_signup_page.sign_up_exit",
        });
        var wasNeeded = LoginScene.End(false);
        if (IsGuest && !wasNeeded) NavigationManager.Existing.NavigateHome();
        else Navigator.NavigateBack();
    });

    /// <summary>Whoever has begun to fill in the form for an account is asked before it goes. A name and a password are typed again soon.</summary>
    public async Task<bool> TryHaltAsync() =>
        mayLeave || view.Live()?.Get<SignupView>() is not { HasWords: true } || await PopupManager.Existing.MayLoseWords();

    internal static void HandleNeedHelp()
    {
        AnalyticsManager.Instance?.TrackRegistrationEvent("registration.need_help_signing_in");
        PopupManager.Instance?.Instantiate(I2Loc.Get("Profiles/NEED_HELP_MESSAGE", I2Loc.Get("Common/SUPPORT_EMAIL")));
    }

    /// <summary>Somebody is signed in.</summary>
    internal void GoOn(AuthType method, LoginType type)
    {
        mayLeave = true;
        if (type is LoginType.Existing or LoginType.ExistingFromGuest)
        {
            AnalyticsManager.Instance?.TrackRegistrationEvent($"registration.existing_user_{method.ToString().ToLowerInvariant()}");
            AnalyticsManager.Instance?.TrackFTUECompleted();
        }
        WebSocketManager.Instance?.Register();
        // somebody else's cards are another matter
        var leadsBack = LoginScene.End(type == LoginType.NewFromGuest) && type == LoginType.NewFromGuest;
        // an offer or a comment half written is still theirs
        var isBack = type == LoginType.ExistingRelogin && owner == ProfileManager.Existing.ProfileId;
        leadsBack |= PopupManager.Existing.TakeUpWords(isBack) || (isBack && NavigationManager.Existing.LeadsBackToForm);
        if (leadsBack) Navigator.NavigateBack();
        else WayHome.Take(Owner);
    }

    protected override void OnDestroy() => LoginScene.End(false);
}

/// <summary>The way on from the sign-in screens, with nothing behind it.</summary>
static class WayHome
{
    /// <summary>
    /// During the start the screen stays until home takes its place. It shows that something is going on, and nobody can sign in there twice.
    /// </summary>
    public static void Take(SceneObject screen)
    {
        if (StartupManager.Instance is { IsStarted: true })
        {
            NavigationManager.Existing.NavigateHome();
            return;
        }
        // the splash screen lies below, and would be seen once more over home
        SplashScreenController.Instance?.Hide();
        var canvas = screen.GetAbove<Canvas>()!.Owner;
        foreach (var key in canvas.GetAllBelow<BackButtonTrigger>()) key.Enabled = false;
        screen.Stage.Input.Selection.Set(null);
        LoadingScreen.Make(canvas).Show();
    }
}
