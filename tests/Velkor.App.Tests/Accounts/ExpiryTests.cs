using Velkor.Authorization;
using Velkor.Backend.Controls;
using Velkor.Engine;
using Velkor.Profile;

namespace Velkor.App.Tests.Accounts;

/// <summary>A sign-in that ends while somebody uses the app, or while they were away.</summary>
public sealed class ExpiryTests : AccountsTest
{
    const string Told = "You've been away for a while";

    void StartAsMember()
    {
        StartCollecting();
        OpenSignUpChoice();
        SignUp("annika", "annika@example.com");
        App.Until(() => !Me.IsGuest && !IsBusy);
    }

    void Expire()
    {
        App.ExpectError("The access token has expired");
        App.ExpectError("Sign in again");
        Backend.RefreshTokenLifetime = TimeSpan.Zero;
        Backend.ExpireAccessTokens();
        App.Await(() => ProfileManager.Existing.RefreshCurrentProfile());
        Backend.RefreshTokenLifetime = TimeSpan.FromDays(30);
    }

    void SignInAgain()
    {
        Press("OK");
        See("Welcome back");
        // what lies behind is nobody's until then
        Assert.False(App.Sees(Role.Button, "Back"));
        App.Type("annika");
        App.Press(Key.Enter);
        App.Type(Password);
        App.Press(Key.Enter);
        App.Until(() => AuthorizationManager.IsLoggedIn && !IsBusy);
        App.Wait(1);
    }

    [Fact]
    public void The_same_person_begins_at_home()
    {
        StartAsMember();
        Navigator.Open(LayoutDefinitions.GetMissionsScreen());
        App.Until(() => !IsBusy);
        Expire();
        See(Told);
        SignInAgain();
        Assert.True(IsAtHome);
        Assert.False(App.Sees(Role.TextField, "Password"));
        // what fails from now on is told as before
        Assert.False(AuthorizationManager.Existing.HasJwtExpired);
    }

    [Fact]
    public void An_offer_that_was_being_written_is_still_there()
    {
        StartAsMember();
        var screen = LayoutDefinitions.GetTradeDetailScreen(new(new Velkor.Trade.TradeModel(new ProfileViewModel(new ProfileModel(new ProfileData { Id = "somebody" })), isBulk: false)));
        Call(() => Navigator.Open(screen));
        App.Until(() => !IsBusy);
        var written = NavigationManager.Existing.Current;
        Expire();
        See(Told);
        SignInAgain();
        Assert.Equal(written, NavigationManager.Existing.Current);
    }

    [Fact]
    public void A_comment_that_was_being_written_is_still_there()
    {
        StartAsMember();
        AuthorizationManager.HasWarnedCommentRules.p_Value = true;
        Call(() => Navigator.Open(LayoutDefinitions.GetMissionsScreen()));
        App.Until(() => !IsBusy);
        var behind = NavigationManager.Existing.Current;
        var said = "";
        Call(() => PopupManager.Existing.WriteComment("Write something", text => Task.FromResult((said = text) != "")));
        App.Until(() => App.Stage.Input.Selection.WantsText);
        App.Type("A long thought");
        Expire();
        See(Told);
        Assert.False(App.Sees(Role.TextField, "Write something"));
        // whoever closes the app before they are back is asked first
        App.Stage.Notices.AskToQuit();
        Answer("Cancel");
        Assert.False(App.Run.IsQuitting);
        SignInAgain();
        Assert.Equal(behind, NavigationManager.Existing.Current);
        App.Type("!");
        Press("Post");
        Assert.Equal("A long thought!", said);
    }

    [Fact]
    public void Somebody_else_starts_at_home_with_nothing_of_the_one_before()
    {
        StartAsMember();
        var before = Me.Id;
        Navigator.Open(LayoutDefinitions.GetMissionsScreen());
        App.Until(() => !IsBusy);
        Expire();
        See(Told);
        Press("OK");
        Press("I don't have an account yet");
        // their profile cannot be fetched at first: nobody must see the former one's instead
        Backend.Fail("users://profiles/find_one_with_social", new RouteFailure { Code = 10005, Times = 1 });
        App.ExpectError("find_one_with_social");
        SignUp("berthold", "berthold@example.com");
        App.Until(() => App.Sees(Role.Button, "Try again"));
        Assert.Null(ProfileManager.Existing.Current);
        Assert.NotEqual(before, ProfileManager.Existing.ProfileId);
        Answer("Try again");
        App.Until(() => ProfileManager.Existing.Current is not null && !IsBusy);
        App.Wait(1);
        Assert.Equal("berthold", OwnProfile.Current.Model!.Username);
        Assert.True(IsAtHome);
    }

    [Fact]
    public void During_maintenance_nobody_is_lost()
    {
        StartAsMember();
        App.ExpectError("The access token has expired");
        MaintenanceModeManager.Existing.ShowingMaintenanceMode = true;
        Expire();
        App.Wait(1);
        Assert.False(App.SeesText(Told));
        MaintenanceModeManager.Existing.ShowingMaintenanceMode = false;
        See(Told);
        PopupManager.Existing.ClearAllPopups();
        App.Wait(0.5);
        Press("OK");
        See("Welcome back");
    }
}
