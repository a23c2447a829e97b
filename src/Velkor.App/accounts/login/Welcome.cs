/*
 * Runs the two ways on from the welcome screen: registering a guest and going home, or opening the
 * sign-in form. The button to select has to be given through Use before Initialize runs.
 */
using Velkor.Authorization;

namespace Velkor.Login;

/// <summary>Lets somebody new begin at once: an account can wait until they have something to lose.</summary>
sealed class Welcome : Component, IInitializer
{
    Button start = null!;
    bool isRunning;

    internal void Use(Button button) => start = button;

    public void Initialize(object? initializerData) => start.Select();

    internal void StartCollecting()
    {
        if (isRunning) return;
        Run(async _ =>
        {
            isRunning = true;
            var answer = await Busy.While(AuthorizationManager.Existing.RegisterGuest);
            // Cleared before the answer is looked at, so that after a failure the button works
            // again; presses during the wait are dropped.
            isRunning = false;
            if (!answer.IsSuccess)
            {
                AuthErrors.Show(answer);
                return;
            }
            AnalyticsManager.Instance?.TrackFTUECompleted();
            WebSocketManager.Instance?.Register();
            WayHome.Take(Owner);
        });
    }

    internal static void SignIn()
    {
        AnalyticsManager.Instance?.TrackRegistrationEvent("registration.login_page.viewed");
        LoginScene.Open(ViewState.Signin);
    }
}
