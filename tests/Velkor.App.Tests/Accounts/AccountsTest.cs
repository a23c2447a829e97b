using Velkor.Backend.Controls;
using Velkor.Engine;
using Velkor.Login;
using Velkor.Testing;

namespace Velkor.App.Tests.Accounts;

/// <summary>Somebody who has just started the app for the first time.</summary>
public abstract class AccountsTest : AppTest
{
    protected const string Password = "Abcdefg1";

    protected AccountsTest(AppDriverOptions? options = null) : base(options)
    {
        App.PrepareApp();
        // the question of the first visit at home has tests of its own
        App.Meanwhile(async () =>
        {
            await Backend.Configure("Privacy", "providerName", "None");
            return true;
        });
    }

    protected BackendControls Backend => App.Backend.Controls;
    protected static ProfileModel Me => ProfileManager.Existing.Current!;

    protected IEnumerable<JournalEntry> Asked(string route) => Backend.Journal.Where(entry => entry.Route == route);

    /// <summary>Somebody makes an account on another device. Answers with their profile's id.</summary>
    protected string RegisterElsewhere(string name = "ANNIKA", string type = "qurel", string access = Password, string? email = null)
    {
        _ = App.Backend;
        using var other = App.NewClient();
        var token = other.ProviderToken(type, access);
        var reply = App.Meanwhile(() => other.Post("auth://auth/register_user", $$"""
            {"user_name": "{{name}}", "auth_type": "{{type}}", "access": "{{access}}", "access_token": "{{token}}",
             "email": "{{email ?? $"{name}@example.com"}}", "age_verification": true}
            """));
        other.Keep(reply);
        App.Meanwhile(() => other.Post("giveaways://bonus_instances/claim", """{"bonus_instance_id": "welcome-gift"}"""));
        App.Meanwhile(() => AppDriver.AnswerFirstQuestions(other));
        return reply.Data.GetProperty("profile_id").GetString()!;
    }

    protected void StartAsNewPerson()
    {
        App.StartAsNewPerson();
        See("Start collecting");
    }

    /// <summary>At home, with no way back to anything before.</summary>
    protected static bool IsAtHome => NavigationManager.Existing is { FirstScreenName: "HomeMenu", ScreenCount: 1 };

    /// <summary>Waits for a text.</summary>
    protected void See(string text) => App.Until(() => App.SeesText(text) && !IsBusy, what: $"The text '{text}'");

    protected static bool IsBusy =>
        LoadingManager.Instance?.IsFullScreenLoadingScreenDisplayed() == true || NavigationManager.Instance?.Navigating == true;

    /// <summary>Calls the app as its own code would, so that what comes of it later runs in its frames.</summary>
    protected T Call<T>(Func<T> call)
    {
        using (App.Run.Enter()) return call();
    }

    protected void Call(Action call)
    {
        using (App.Run.Enter()) call();
    }

    /// <summary>Taps something that needs an account. Answers whether the person is stopped.</summary>
    protected bool IsStopped() => Call(() => LoginNavigationHandler.ShowGuestPopup("test", static () => { }));

    protected void OpenSignUpChoice()
    {
        Call(() => LoginScene.Open(ViewState.SignupSelection));
        See("Create your account");
    }

    /// <summary>Presses a button as soon as it is there.</summary>
    protected void Press(string button)
    {
        App.Until(() => App.Sees(Role.Button, button) && !IsBusy, what: $"The button '{button}'");
        App.Wait(0.3);
        App.Find(Role.Button, button).Press();
    }

    /// <summary>Presses a button of the popup that is open.</summary>
    protected void Answer(string button)
    {
        App.Wait(0.3);
        App.FindAll(Role.Button)
            .Single(found => found.Label == button && found.Object.Path.Contains("-Popup/", StringComparison.Ordinal)).Press();
    }

    protected void Fill(string field, string text) => App.Find(Role.TextField, field).Type(text);

    /// <summary>Fills in the form for an account of our own and presses the button below it.</summary>
    protected void SignUp(string name, string email)
    {
        FillSignUp(name, email);
        Press("Create account");
    }

    protected void FillSignUp(string name, string email)
    {
        Press("Sign up with a user name");
        See("Choose a user name", "Create account");
        Fill("User name", name);
        Fill("E-mail", email);
        Fill("Password", Password);
        Fill("Repeat password", Password);
        App.Find(Role.Toggle, "I am old enough and accept the terms").Press();
    }

    void See(params string[] anyOf) => App.Until(() => anyOf.Any(App.SeesText) && !IsBusy);

    /// <summary>A guest at home.</summary>
    protected void StartCollecting()
    {
        StartAsNewPerson();
        Press("Start collecting");
        App.UntilHome();
        App.Until(() => !IsBusy);
    }

    /// <summary>Signs in with a name and the usual password, from the first screen of all.</summary>
    protected void SignIn(string name)
    {
        App.Until(() => App.Sees(Role.Button, "I have an account") || App.Sees(Role.Button, "Sign in"));
        Press(App.Sees(Role.Button, "I have an account") ? "I have an account" : "Sign in");
        See("Welcome back");
        App.Type(name);
        App.Press(Key.Enter);
        App.Type(Password);
        App.Press(Key.Enter);
        App.Until(() => OwnProfile.Current.Model?.Username == name && IsAtHome && !IsBusy);
    }
}
