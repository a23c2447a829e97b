using Velkor.Backend.Controls;
using Velkor.Engine;
using Velkor.Login;

namespace Velkor.App.Tests.Accounts;

/// <summary>Ways in, and ways that end before the door.</summary>
public sealed class SignInTests : AccountsTest
{
    void OpenSignIn()
    {
        StartAsNewPerson();
        Press("I have an account");
        See("Welcome back");
    }

    [Fact]
    public void After_a_wrong_password_everything_typed_is_still_there_and_the_right_one_opens_home()
    {
        RegisterElsewhere();
        OpenSignIn();
        // Under a Turkish system an "i" has another capital: the account must be found all the same.
        App.Run.Culture = new("tr-TR");
        App.Type(" annika ");
        App.Press(Key.Enter);
        App.Type("Wrong-one1");
        App.ExpectError("User name or password is wrong");
        App.Press(Key.Enter);
        See("User name or password is wrong.");
        Assert.Equal(" annika ", App.Find(Role.TextField, "User name or e-mail").Value);
        Assert.False(StartupManager.Existing.IsStarted);

        // the address is as good as the name
        App.Find(Role.TextField, "User name or e-mail").Press();
        App.Press(Key.A, KeyModifiers.Control);
        App.Type("annika@example.com");
        App.Press(Key.Enter);
        App.Press(Key.A, KeyModifiers.Control);
        App.Type(Password);
        App.Press(Key.Enter);
        App.UntilHome();
        Assert.Equal(("ANNIKA", false), (Me.Username, Me.Verified));
        Assert.DoesNotContain(App.Lines, line => line.ToString().Contains(Password, StringComparison.Ordinal));
        Assert.DoesNotContain(
            Directory.EnumerateFiles(App.Run.DataFolder), file => File.ReadAllText(file).Contains(Password, StringComparison.Ordinal));
    }

    [Theory]
    [InlineData("Google")]
    [InlineData("Facebook")]
    [InlineData("Apple")]
    public void Another_service_lets_in_whoever_has_an_account_here(string service)
    {
        RegisterElsewhere(type: service.ToLowerInvariant(), access: "1001");
        OpenSignIn();
        // changed their mind, then it goes wrong, then somebody without an account, then the right one
        Press($"Continue with {service}");
        Press("Cancel");
        if (service == "Google") Press("OK");
        Press($"Continue with {service}");
        Press("Let it go wrong");
        if (service != "Apple") Press("OK");
        Press($"Continue with {service}");
        Press("Sam Ortega");
        See("There is no account for this sign-in yet");
        Press("OK");
        Assert.False(NavigationLocks.Current.IsLocked);
        Press($"Continue with {service}");
        Press("Robin Hale");
        See("You already have the account ANNIKA");
        Answer("Sign in");
        App.UntilHome();
        Assert.Equal("ANNIKA", Me.Username);
        // the way back is the one that they came
        Call(SignOut.Ask);
        See($"“Continue with {service}” leads to it.");
    }

    [Fact]
    public void A_guest_who_finds_that_they_have_an_account_already_learns_where_their_cards_stay()
    {
        RegisterElsewhere(type: "google", access: "1001");
        StartCollecting();
        OpenSignUpChoice();
        // whoever presses everything twice has not said yet who they are
        App.Find(Role.Button, "Continue with Google").Press(2);
        Press("Robin Hale");
        See("You already have the account ANNIKA");
        See("The cards you have as a guest stay on this device.");
    }

    [Fact]
    public void Who_comes_from_another_service_only_chooses_a_name()
    {
        StartAsNewPerson();
        Press("I have an account");
        Press("I don't have an account yet");
        Press("Continue with Facebook");
        Press("Robin Hale");
        See("Choose a user name");
        Press("Back");
        Press("I have an account");
        Press("I don't have an account yet");
        Press("Continue with Facebook");
        Press("Mika Lund, without e-mail");
        See("Choose a user name");
        Assert.Single(App.FindAll(Role.TextField));
        App.Type("mikalund");
        App.Find(Role.Toggle, "I am old enough and accept the terms").Press();
        Press("Create account");
        App.UntilHome();
        // the address of whoever tried before is not theirs
        Assert.Equal(("mikalund", null, true), (Me.Username, Me.Email, Me.RegisteredAndVerified));
    }

    [Fact]
    public void Whoever_came_another_way_before_is_led_to_their_account()
    {
        RegisterElsewhere(email: "robin@example.com");
        StartCollecting();
        OpenSignUpChoice();
        Press("Continue with Apple");
        Press("Robin Hale");
        See("Choose a user name");
        App.Type("robinhale");
        App.Find(Role.Toggle, "I am old enough and accept the terms").Press();
        App.ExpectError("There is already an account with this e-mail address");
        Press("Create account");
        See("There is already an account with robin@example.com.");
        Answer("Sign in");
        See("Welcome back");
    }

    [Fact]
    public void A_guest_who_cannot_be_registered_stays_and_can_try_again()
    {
        App.ExpectError("500");
        StartAsNewPerson();
        Backend.Fail("auth://auth/register_guest", new RouteFailure { Status = 500, Times = 1 });
        Press("Start collecting");
        See("Something went wrong");
        Press("OK");
        // what comes on the second try is no failure
        Backend.Fail("users://profiles/find_one_with_social", new RouteFailure { Status = 500, Times = 1 });
        Press("Start collecting");
        App.UntilHome();
        Assert.True(Me.IsGuest);
        Assert.Empty(App.FindAll(Role.Dialog));
    }

    [Fact]
    public void Whoever_guesses_passwords_has_to_wait()
    {
        RegisterElsewhere();
        OpenSignIn();
        App.ExpectError("User name or password is wrong");
        App.ExpectError("Too many attempts");
        App.Type("annika");
        App.Press(Key.Enter);
        App.Type("Wrong-one1");
        for (var attempt = 1; attempt <= 11; attempt++)
        {
            App.Press(Key.Enter);
            App.Until(() => !IsBusy);
        }
        See("Too many attempts. Please wait a moment.");
    }
}
