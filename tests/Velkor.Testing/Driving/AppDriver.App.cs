using Velkor.Authorization;
using Velkor.Engine;
using Velkor.Services.Authorization;

namespace Velkor.Testing;

public sealed partial class AppDriver
{
    /// <summary>
    /// Makes the run one of the app, as its start does: settings are read, and its scenes can be opened. Whoever starts the app or opens a scene alone
    /// needs it only for another edition, or to change something before.
    /// </summary>
    public AppDriver PrepareApp(string edition = "Pellan")
    {
        using (Run.Enter()) AppSetup.Prepare(edition);
        isPrepared = true;
        return this;
    }

    bool isPrepared;

    /// <summary>Whether this person wants to see what they got. Most tests are about something else, so celebrations end as soon as they begin.</summary>
    public bool WatchesCelebrations { get; set; }

    /// <summary>Whether this person wants to be led through the app. Most tests go their own way, so guides let go as soon as they begin.</summary>
    public bool FollowsGuides { get; set; }

    void EnsurePrepared()
    {
        if (!isPrepared) PrepareApp();
    }

    /// <summary>
    /// Starts the whole app with its backend. Somebody new then finds the welcome screen; see <see cref="StartAsGuest"/>.
    /// </summary>
    public void Start()
    {
        EnsurePrepared();
        _ = Backend;
        Stage.Scenes.Load(SceneNames.Boot);
    }

    /// <summary>Starts the app for somebody new, who leaves out its first pages: now they can begin, sign up or sign in.</summary>
    public void StartAsNewPerson()
    {
        Start();
        PassWelcome();
    }

    public void PassWelcome()
    {
        Until(() => Sees(Role.Button, "Skip") && NavigationManager.Instance is { Navigating: false }, seconds: 30, "The first pages");
        Find(Role.Button, "Skip").Press();
        Until(() => Sees(Role.Button, "Start collecting"));
        Wait(0.5);
    }

    /// <summary>Starts the app for a guest who has been here before, and waits until they are at home.</summary>
    public void StartAsGuest()
    {
        SignInGuest();
        Start();
        UntilHome();
    }

    /// <summary>The same for somebody with an account, who trades, writes and enters contests.</summary>
    public void StartAsMember()
    {
        SignIn(static person => person.BecomeMember());
        Start();
        UntilHome();
    }

    /// <summary>The same for somebody who has collected for days, and has things on every screen: see <see cref="Living.Regular"/>.</summary>
    public void StartAsRegular()
    {
        Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(90);
        using var friend = NewClient();
        SignIn(static person => person.BecomeMember(), person => new Living.Regular(this, person, friend).Live());
        Start();
        UntilHome();
        using (Run.Enter()) AuthorizationManager.HasWarnedCommentRules.p_Value = true;
    }

    /// <summary>Somebody has been here before: the app finds their sign-in when it starts, or opens a scene.</summary>
    public void SignInGuest() => SignIn(static person => person.BecomeGuest());

    void SignIn(Func<SignedClient, Task<SignedClient>> become, Action<SignedClient>? live = null)
    {
        EnsurePrepared();
        using var person = NewClient();
        using (Run.Enter()) person.App = GameConfig.AppStringLower;
        Meanwhile(() => become(person));
        Meanwhile(() => AnswerFirstQuestions(person));
        // whoever has signed up has taken their gift; there is none for guests
        Meanwhile(() => person.Post("giveaways://bonus_instances/claim", """{"bonus_instance_id": "welcome-gift"}"""));
        live?.Invoke(person);
        using var entered = Run.Enter();
        Keep(person);
        // this device knows what they allow
        ExtendedPlayerPrefs.SetBool("CountingRefused", false);
    }

    /// <summary>Answers what the app asks on the first day, and what it would explain then and later.</summary>
    public static async Task<Reply> AnswerFirstQuestions(SignedClient guest)
    {
        foreach (var guide in new[] { "FTUE", "Trade", "Notification" }) await guest.Post("campaigns://guide/skip", $$"""{"guide_type": "{{guide}}"}""");
        // the letter that comes at the end was read, too
        await guest.Post("mail://mail_instances/remove", """{"instance_id": "welcome.0"}""");
        return await guest.Post("users://profile_preferences/set_preferences", """{"privacy": {"data_tracking": true, "personalized_ads": true, "version": "1"}}""");
    }

    /// <summary>Lets the app of the current run find somebody's sign-in.</summary>
    public static void Keep(SignedClient guest) =>
        AuthorizationManager.UpdateJwt(new JwtData { ProfileId = guest.Profile, Jwt = guest.Token, JwtRefreshToken = guest.RefreshToken }, updatePlayerPrefs: true);

    /// <summary>Waits until the start is over and the first screen can be seen.</summary>
    public void UntilHome() => Until(
        () => StartupManager.Instance?.IsStarted == true && SplashScreenController.Instance is not { Owner.IsActive: true },
        seconds: 30, "The start");
}
