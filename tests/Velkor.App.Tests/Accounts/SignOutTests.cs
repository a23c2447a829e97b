using System.Text.Json;
using Velkor.Authorization;
using Velkor.Backend.Controls;
using Velkor.Backend.Worlds;
using Velkor.Engine;
using Velkor.Login;
using Velkor.Notifications;
using Velkor.Settings;
using Velkor.Stores;

namespace Velkor.App.Tests.Accounts;

/// <summary>Several people share a device.</summary>
public sealed class SignOutTests : AccountsTest
{
    void SignOut()
    {
        App.Until(() => !IsBusy);
        Call(() => Navigator.Open(LayoutDefinitions.GetSettingsScreen()));
        See("Sign out");
        Press("Sign out");
        App.Until(() => App.Sees(Role.Button, "Cancel"));
        Answer("Sign out");
        App.Until(() => !IsBusy && (App.Sees(Role.Button, "Back to my cards") || App.Sees(Role.Button, "Sign in")));
        Assert.False(AuthorizationManager.IsLoggedIn);
        Assert.Equal((1, null), (NavigationManager.Existing.ScreenCount, OwnProfile.Current.Model));
        // nothing of the person before is left behind the first pages
        Assert.False(App.Sees(Role.Button, "Home"));
    }

    [Fact]
    public void Everybody_comes_back_to_their_own_collection_and_a_guest_too()
    {
        var annika = RegisterElsewhere();
        StartCollecting();
        var guest = Me.Id;
        SignOut();
        SignIn("ANNIKA");
        Assert.Equal(annika, Me.Id);
        SignOut();
        Press("Go on as a guest");
        App.Until(() => OwnProfile.Current.Model is not null && IsAtHome && !IsBusy);
        Assert.Equal((guest, true), (Me.Id, Me.IsGuest));

        // a guest who signs in without signing out first loses nothing either
        Call(() => LoginScene.Open(ViewState.SignupSelection));
        SignIn("ANNIKA");
        SignOut();
        Press("Go on as a guest");
        App.Until(() => OwnProfile.Current.Model is not null && IsAtHome && !IsBusy);
        Assert.Equal(guest, Me.Id);
        Assert.Single(Asked("auth://auth/register_guest"));
    }

    [Fact]
    public void Whoever_has_signed_up_without_an_answer_is_no_guest_whom_the_next_person_may_go_on_as()
    {
        RegisterElsewhere();
        StartCollecting();
        var made = Me.Id;
        OpenSignUpChoice();
        Backend.Fail("auth://auth/register_user", new RouteFailure { LosesAnswer = true, Times = 1 });
        App.ExpectError("can't connect");
        SignUp("BERTHOLD", "berthold@example.com");
        See("No connection");
        Press("OK");
        Call(() => LoginScene.Open(ViewState.SignupSelection));
        SignIn("ANNIKA");
        SignOut();
        App.ExpectError("The guest has an account by now");
        Press("Go on as a guest");
        App.Until(() => OwnProfile.Current.Model is not null && IsAtHome && !IsBusy);
        Assert.True(Me.IsGuest);
        // their password still opens it
        SignOut();
        SignIn("BERTHOLD");
        Assert.Equal(made, Me.Id);
    }

    [Fact]
    public void A_guest_who_has_left_can_still_take_their_cards_into_an_account()
    {
        StartCollecting();
        var guest = Me.Id;
        SignOut();
        Press("Create account");
        FillSignUp("ANNIKA", "berthold@example.com");
        Assert.Equal("on", App.Find(Role.Toggle, "Keep the cards collected here as a guest").Value);
        // a name that is taken costs nothing
        RegisterElsewhere();
        App.ExpectError("This user name is taken");
        Press("Create account");
        See("That user name is taken.");
        Fill("User name", "BERTHOLD");
        Press("Create account");
        App.Until(() => OwnProfile.Current.Model is not null && IsAtHome && !IsBusy);
        Assert.Equal((guest, false), (Me.Id, Me.IsGuest));
        Assert.False(AuthorizationManager.HasGuestLeft);
    }

    // whoever has signed up may find one at home
    void LeaveGift()
    {
        App.Wait(2);
        PopupManager.Existing.ClearAllPopups();
        App.Step(2);
    }

    [Fact]
    public void News_reach_the_one_who_is_here_now()
    {
        RegisterElsewhere();
        StartCollecting();
        SignOut();
        SignIn("ANNIKA");
        LeaveGift();
        App.Find(Role.Button, "Home").Hover();
        App.Until(() => Asked("users://notification_preferences/register").Any(entry => entry.Profile == Me.Id), what: "The device's registration");
        using var other = App.NewClient();
        App.Meanwhile(other.BecomeGuest);
        App.Meanwhile(() => other.Post("users://social/follow", $$"""{"target_id": "{{Me.Id}}", "follow": true}"""));
        App.Until(() => App.SeesText("follows you"));
    }

    [Fact]
    public void Whoever_wants_no_notices_finds_them_off_and_can_have_them_again()
    {
        RegisterElsewhere();
        StartCollecting();
        SignOut();
        SignIn("ANNIKA");
        UntilSettingsCame(1);
        LeaveGift();
        Turn(false);
        SignOut();
        Press("Go on as a guest");
        UntilSettingsCame(2);
        Assert.True(AppSettings.GetValueForSetting<bool>(AppSettings.ALLOW_NOTIFICATIONS));
        SignOut();
        SignIn("ANNIKA");
        UntilSettingsCame(3);
        LeaveGift();
        Assert.False(AppSettings.GetValueForSetting<bool>(AppSettings.ALLOW_NOTIFICATIONS));
        Turn(true);
        Assert.Contains("\"follow_received\":true", Asked("users://notification_preferences/update_settings").Last().Body, StringComparison.Ordinal);

        void UntilSettingsCame(int times)
        {
            App.Until(() => Asked("users://notification_preferences/get_notification_settings").Count() == times, what: "The person's choice of news");
            App.Wait(0.5);
        }

        void Turn(bool isOn)
        {
            Call(() => Navigator.Open(LayoutDefinitions.GetSettingsScreen()));
            See("Sign out");
            App.Wait(0.5);
            App.Find(Role.Toggle, I2Loc.Get("Settings/SOUND_EFFECTS")).Scroll(-8);
            App.Wait(1);
            var notices = App.Find(Role.Toggle, I2Loc.Get("Settings/NOTIFICATIONS"));
            Assert.Equal(isOn ? "off" : "on", notices.Value);
            notices.Press();
            App.Wait(1);
            notices.Scroll(20);
            App.Wait(1);
        }
    }

    [Fact]
    public void A_notice_that_the_desktop_still_has_leads_nobody_but_its_owner()
    {
        var notices = ((NoHost)App.Stage.Host).Notices = [];
        RegisterElsewhere();
        App.StartAsGuest();
        App.Until(() => NoticeBoard.Instance is not null);
        Call(static () => NoticeBoard.Existing.Show(new Notice("", "For a guest", "", "missions")));
        App.Until(() => notices.ContainsKey("For a guest"));
        SignOut();
        SignIn("ANNIKA");
        LeaveGift();
        Call(notices["For a guest"]);
        App.Wait(2);
        Assert.True(IsAtHome);
    }

    [Fact]
    public void Reminders_rest_until_their_owner_is_back()
    {
        RegisterElsewhere();
        App.StartAsGuest();
        App.Until(() => NoticeBoard.Instance is not null);
        var ready = Call(static () => AppRun.Current.Clock.GetUtcNow().AddDays(1));
        Call(() => LocalNotificationManager.Existing.Plan(NoticeKind.Wheel, "", ready));
        Assert.True(IsPlanned());
        SignOut();
        SignIn("ANNIKA");
        Assert.False(IsPlanned());
        SignOut();
        Press("Go on as a guest");
        App.Until(() => OwnProfile.Current.Model is not null && IsAtHome && !IsBusy);
        Assert.True(IsPlanned());

        bool IsPlanned() => Call(() => NoticeBoard.Existing.IsPlanned(NoticeKind.Wheel.IdOf(""), ready));
    }

    [Fact]
    public void What_waits_for_somebody_is_not_shown_to_the_next_person()
    {
        App.StartAsMember();
        App.Meanwhile(() => Backend.Grant(Me.Id!, """{"collectibles": {"pe3111001": 2, "pe2611002": 2, "pe2011003": 2, "pe3311002": 2, "pe2711001": 2}}"""));
        App.Wait(60);
        App.Clock.Advance(TimeSpan.FromMinutes(30));
        App.Until(() => CountBadges() == 2);
        Call(() => ToasterManager.Existing.Show(new NoticeToaster(new("", "For one alone", "", ""), static _ => { })));
        See("For one alone");
        RegisterElsewhere();
        SignOut();
        App.Wait(1);
        Assert.False(App.SeesText("For one alone"));
        Backend.Delay("trading://trades/pending_count", TimeSpan.FromSeconds(3));
        SignIn("ANNIKA");
        App.Wait(1);
        Assert.Equal(0, CountBadges());

        int CountBadges() => App.FindAll(Role.Button).Count(static button => button.Label == "Trades 1");
    }

    [Fact]
    public void A_set_on_which_an_award_waits_for_the_person_before_has_no_cup_for_the_next_one()
    {
        const string Awards = "collections://set_award_instance/granted_awards";
        var list = WorldCatalogue.Of("pellan").Sets.SelectMany(static set => set.Variants).Where(static list => list.Award is not null).MinBy(static list => list.Cards.Count)!.Cards;
        var annika = RegisterElsewhere();
        StartCollecting();
        Give(annika, list.Take(1));
        Give(Me.Id, list);
        Assert.True(SeesCup());
        SignOut();
        App.ExpectError(Awards);
        Backend.Fail(Awards, new RouteFailure());
        SignIn("ANNIKA");
        LeaveGift();
        Assert.False(SeesCup());

        void Give(string person, IEnumerable<Card> cards) =>
            App.Meanwhile(() => Backend.Grant(person, JsonSerializer.Serialize(new { collectibles = cards.ToDictionary(static card => card.Id, static _ => 1) })));

        bool SeesCup()
        {
            Call(() => Navigator.Open(LayoutDefinitions.GetSetsScreen(LayoutDefinitions.SetsScreenType.SETS)));
            App.Until(() => App.FindAll(Role.Button).Exists(static poster => poster.Value.Contains(" / ", StringComparison.Ordinal)));
            return App.Stage.Drawing.FindSeen().Exists(static item => item.Name == "Award");
        }
    }

    [Fact]
    public void Nobody_rises_from_the_level_of_the_person_before()
    {
        var annika = RegisterElsewhere();
        App.Meanwhile(() => Backend.Grant(annika, """{"xp": 2150}"""));
        StartCollecting();
        App.Until(() => App.SeesText("Level 1"));
        SignOut();
        SignIn("ANNIKA");
        App.Until(() => App.SeesText("Level "));
        Assert.True(App.SeesText("Level 9"));
    }

    [Fact]
    public void Whoever_signs_in_begins_with_their_cards_whatever_list_the_person_before_has_read()
    {
        RegisterElsewhere();
        StartCollecting();
        Call(() => Navigator.Open(LayoutDefinitions.GetLocalUserCollectionScreen()));
        Press("My cards");
        Press("Wish list");
        SignOut();
        SignIn("ANNIKA");
        Call(() => Navigator.Open(LayoutDefinitions.GetLocalUserCollectionScreen()));
        App.Until(() => App.Sees(Role.Button, "My cards"));
    }

    [Fact]
    public void Everybody_pays_from_their_own_purse_and_gets_what_they_have_paid_for()
    {
        RegisterElsewhere();
        using var elsewhere = App.NewClient();
        elsewhere.Keep(App.Meanwhile(() => elsewhere.Post("auth://auth/signin", $$"""{"auth_type": "qurel", "identifier": "ANNIKA", "access": "{{Password}}"}""")));
        App.Meanwhile(() => elsewhere.Post("payments://payments/pay", """{"code": "gems.60", "operation_id": "the app was closed"}"""));
        StartCollecting();
        App.Until(() => IapManager.Existing.Purse == 500);
        SignOut();
        SignIn("ANNIKA");
        App.Until(() => IapManager.Existing.Purse == 401 && Me.Gems == 110);
    }

    [Fact]
    public void Whoever_got_no_answer_pays_once_also_when_somebody_else_has_bought_the_same_meanwhile()
    {
        var annika = RegisterElsewhere();
        StartCollecting();
        App.Meanwhile(() => Backend.Grant(annika, """{"coins": 5000}"""));
        App.Meanwhile(() => Backend.Grant(Me.Id!, """{"coins": 5000}"""));
        var item = App.Await(static () => StoreService.Instance.FetchStore(StoreService.TypeFront)).Data!.GetAllProducts.SelectMany(static product => product.StoreItems).First(static item => item.Cost.Coins > 0);
        App.ExpectError("can't connect");
        Backend.Fail("store://purchase", new RouteFailure { LosesAnswer = true });
        Assert.False(Buy());
        Backend.RestoreRoutes();
        SignOut();
        SignIn("ANNIKA");
        Assert.True(Buy());
        SignOut();
        Press("Go on as a guest");
        App.Until(() => OwnProfile.Current.Model is not null && IsAtHome && !IsBusy);
        Assert.True(Buy());
        App.Await(() => ProfileManager.Existing.RefreshCurrentProfile());
        Assert.Equal(6000 - item.Cost.Coins, Me.Coins);

        bool Buy() => App.Await(() => NetworkUtility.Press($"buy {item.Id}", press => StoreService.Instance.Purchase(item, StoreService.PurchaseSourceStore, press)), seconds: 60).HasData;
    }

    [Fact]
    public void What_was_paid_waits_for_whoever_has_paid()
    {
        App.ExpectError("store://purchase");
        StartCollecting();
        Backend.Fail("store://purchase", new RouteFailure { Times = int.MaxValue });
        Call(() => _ = IapManager.Existing.Buy(new PaidGoods("gems.60", "60 gems")));
        Press("Buy anyway");
        // the receipt is still being printed
        App.Wait(1);
        Press("Pretend to pay");
        See("your items will arrive on their own");
        Answer("OK");
        SignOut();
        Backend.RestoreRoutes();
        // nobody gets it meanwhile
        App.Wait(20);
        Press("Back to my cards");
        App.Until(() => OwnProfile.Current.Model?.Gems == 110);
    }

    [Fact]
    public void A_link_waits_until_somebody_has_signed_in()
    {
        StartCollecting();
        SignOut();
        Call(() => NavigationManager.Existing.SetDeepLink("missions", DeepLinkSource.APP_LINK));
        App.Wait(2);
        See("Back to my cards");
        Press("Back to my cards");
        App.Until(() => NavigationManager.Existing.Current!.Layout?.Tabs[0].SceneName == "Missions" && !IsBusy);
        Assert.True(AuthorizationManager.IsLoggedIn);
    }

    [Fact]
    public void What_somebody_has_begun_is_not_done_in_the_name_of_the_next_one()
    {
        RegisterElsewhere();
        var other = RegisterElsewhere("BERTHOLD");
        StartCollecting();
        App.ExpectError("The access token has expired");
        Backend.Delay("users://social/follow", TimeSpan.FromSeconds(12));
        Backend.ExpireAccessTokens();
        var follows = Call(() => ProfileManager.Existing.Social.Follow(other, true));
        SignOut();
        SignIn("ANNIKA");
        App.Until(() => follows.IsCompleted, seconds: 60);
        Assert.False(follows.Result.IsSuccess);
        Assert.Equal("ANNIKA", Me.Username);
        Assert.Single(Asked("users://social/follow"));
    }
}
