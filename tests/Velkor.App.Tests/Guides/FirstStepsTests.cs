using Velkor.Authorization;
using Velkor.Backend.Controls;
using Velkor.Engine;
using Velkor.Guides;
using Velkor.Login;
using Velkor.Settings;
using Velkor.Testing;
using Velkor.UI;

namespace Velkor.App.Tests.Guides;

/// <summary>Somebody new is led through their first steps.</summary>
public sealed class FirstStepsTests : AppTest
{
    const string Packs = "Three packs, fifteen cards.", Award = "A full list is worth something.", Collection = "Every card has a pocket here.";

    static bool IsLed => GuideManager.Instance is { InProgress: true };

    void BeNew()
    {
        App.PrepareApp();
        App.FollowsGuides = true;
        App.StartAsNewPerson();
        Press("Start collecting");
        Press("Allow all", 30);
        See(Packs);
    }

    void See(string text, double seconds = 10) => App.Until(() => App.SeesText(text), seconds, $"The text '{text}'");

    void Press(string button, double seconds = 10)
    {
        App.Until(() => App.Sees(Role.Button, button), seconds, $"The button '{button}'");
        App.Wait(0.5);
        App.FindAll(Role.Button).Last(found => found.Label == button).Press();
    }

    [Fact]
    public void Somebody_new_is_led_from_the_first_packs_to_their_collection_and_then_invited_once()
    {
        BeNew();
        App.Screenshot("guide packs");
        // nothing else can be reached, neither by pointer nor by keys
        Assert.Throws<AppTestException>(() => App.Find(Role.Button, "Store").Press());
        App.Press(Key.Tab);
        App.Press(Key.Escape);
        Assert.Equal("Open all", App.Stage.Input.Selection.Current?.Get<Button>()?.Label);
        App.Press(Key.Enter);
        See(Award);
        Assert.True(App.Sees(Role.Button, "Skip the tour"));
        App.FindAll(Role.Button).First(static found => found.Label == "Claim").Press();
        See(Collection);
        Press("Collection");
        See("Your missions tell what comes next.");
        Press("Off I go");
        See("Sign up, and your cards are safe.");
        Press("Dismiss");
        App.Wait(1);
        Assert.False(IsLed);
        Assert.False(NavigationLocks.Current.IsLocked);

        // never again, and the letter is there
        Press("Home");
        App.Wait(3);
        Assert.False(IsLed);
        Assert.Empty(App.FindAll(Role.Dialog));
        Assert.Equal(4, App.Backend.Controls.Journal.Count(static entry => entry.Route == "campaigns://guide/step_completed"));
    }

    [Fact]
    public void A_note_covers_nothing_of_what_it_is_about_in_a_large_window()
    {
        BeNew();
        App.Resize(new WindowShape(1600, 1000));
        App.Wait(1);
        App.Press(Key.Enter);
        See(Award);
        App.Wait(1);
        App.Screenshot("guide award wide");
        var panel = App.Stage.Root.GetBelow<AwardPanel>()!.Owner;
        var (award, note) = (SeenPlace.Of(panel, App.Stage.Root), SeenPlace.Of(App.Stage.Root.GetBelow<TipNote>()!.Owner, App.Stage.Root));
        Assert.True(Math.Abs(award.Middle.Y - note.Middle.Y) >= (award.Size.Y + note.Size.Y) / 2 - 40);
    }

    [Fact]
    public void Whoever_skips_finds_the_app_whole_and_is_not_led_again()
    {
        BeNew();
        Press("Open all");
        See(Award);
        App.Press(Key.Escape);
        See("Skip the tour?");
        Press("No");
        See(Award);
        Press("Skip the tour");
        Press("Yes");
        See("Sign up, and your cards are safe.");
        Press("Dismiss");
        CheckIsWhole();
        Press("Store");
        Press("Home");
        App.Wait(3);
        Assert.False(IsLed);
        Assert.Empty(App.FindAll(Role.Dialog));
    }

    [Fact]
    public void Whose_offer_is_accepted_while_they_are_led_hears_of_it_when_the_guide_lets_them_go()
    {
        BeNew();
        using SignedClient own = App.NewClient(), friend = App.NewClient();
        using (App.Run.Enter()) own.Token = AuthorizationManager.Jwt;
        App.Meanwhile(async () =>
        {
            await friend.BecomeMember("FLORENCE");
            await own.Post("auth://auth/register_user", $$"""
                {"profile_id": "{{ProfileManager.Existing.ProfileId}}", "user_name": "MATILDA", "auth_type": "google", "access": "M", "access_token": "{{own.ProviderToken("google", "M")}}", "age_verification": true}
                """);
            await App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, """{"collectibles": {"pe3111001": 2}}""");
            await App.Backend.Controls.Grant(friend.Profile!, """{"collectibles": {"pe2611002": 2}}""");
            var offer = (await own.Post("trading://trades/create", $$"""{"to_id": "{{friend.Profile}}", "from_definition_ids": {"pe3111001": 1}, "to_definition_ids": {"pe2611002": 1} }""")).Data;
            return await friend.Post("trading://trades/accept", $$$"""{"filter_fields": {"id": "{{{offer.GetProperty("id")}}}", "trade_state_id": "{{{offer.GetProperty("trade_state_id")}}}"}}""");
        });
        App.Wait(3);
        Assert.False(App.SeesText("accepts your trade"));
        Press("Open all");
        See(Award);
        Press("Skip the tour");
        Press("Yes");
        See("FLORENCE accepts your trade");
        App.Wait(1);
        App.Screenshot("guide told of a trade");
    }

    [Fact]
    public void Reminders_are_offered_with_the_first_box_of_another_day()
    {
        BeNew();
        Press("Open all");
        Press("Skip the tour");
        Press("Yes");
        Press("Dismiss");
        OpenBox();
        Assert.Empty(App.FindAll(Role.Dialog));

        // nor does anybody ask who wants no notices at all
        AppSettings.Turn(AppSettings.ALLOW_NOTIFICATIONS, false);
        App.Clock.Advance(TimeSpan.FromDays(1));
        Press("Store");
        Press("Home");
        OpenBox();
        Assert.Empty(App.FindAll(Role.Dialog));

        AppSettings.Turn(AppSettings.ALLOW_NOTIFICATIONS, true);
        App.Clock.Advance(TimeSpan.FromDays(1));
        Press("Store");
        Press("Home");
        OpenBox();
        See("a short message can remind you");
        Press("No, thanks");
        // also when the server does not hear of it for a while
        App.ExpectError("502");
        App.Backend.Controls.Fail("campaigns://guide/step_completed", new() { Status = 502, Times = 12 });
        Press("Got it");
        App.Until(() => App.Backend.Controls.Journal.Any(static entry =>
            entry is { Route: "campaigns://guide/step_completed", Status: 200 } && entry.Body.Contains("guide.reminders", StringComparison.Ordinal)), 90);
        Assert.False(AppSettings.GetValueForSetting<bool>(AppSettings.ALLOW_MYSTERY_BOX_NOTIFICATIONS));
        Assert.Contains(App.Backend.Controls.Journal, static entry => entry.Body.Contains("push_notification_opt_out", StringComparison.Ordinal));

        App.Clock.Advance(TimeSpan.FromDays(1));
        Press("Store");
        Press("Home");
        OpenBox();
        Assert.Empty(App.FindAll(Role.Dialog));

        // its button is the first one below the packs
        void OpenBox()
        {
            App.Until(() => App.Sees(Role.Button, "Claim"));
            App.Wait(1);
            App.FindAll(Role.Button).First(static found => found.Label == "Claim").Press();
            App.Wait(4);
        }
    }

    [Theory]
    // the packs stay sealed
    [InlineData("packs://pack_instances/open", false)]
    // there is no award to light
    [InlineData("collections://set_award_instance/find", true)]
    public void Where_the_server_fails_the_guide_lets_go(string route, bool isInvited)
    {
        BeNew();
        App.AllowError(route);
        App.AllowError("500");
        App.Backend.Controls.Fail(route, new RouteFailure());
        Press("Open all");
        App.Until(() => !IsLed, seconds: 60);
        App.Backend.Controls.RestoreRoutes();
        App.Until(() => App.FindAll(Role.Dialog).Count > 0);
        Press("OK");
        if (isInvited) Press("Dismiss");
        App.Wait(1);
        Assert.Contains(App.Lines, static line => line.Text.Contains("The guide 'FTUE' let go", StringComparison.Ordinal));
        CheckIsWhole();
    }

    [Fact]
    public void Where_nobody_is_led_guests_are_invited_at_home()
    {
        App.PrepareApp();
        App.Meanwhile(async () =>
        {
            await App.Backend.Controls.Configure("Guide", "ShowFTUEGuide", "false");
            return true;
        });
        App.StartAsGuest();
        See("Sign up, and your cards are safe.");
        Press("Dismiss");
        Press("Store");
        Press("Home");
        App.Wait(2);
        Assert.Empty(App.FindAll(Role.Dialog));
    }

    [Fact]
    public void Whoever_has_to_sign_in_again_is_led_nowhere()
    {
        BeNew();
        using (App.Run.Enter()) LoginScene.Open(ViewState.Signin);
        See("Welcome back");
        Press("Back");
        CheckIsWhole();
    }

    /// <summary>Nothing is dark or locked, and Escape asks whether to quit.</summary>
    void CheckIsWhole()
    {
        App.Wait(1);
        Assert.False(IsLed);
        Assert.False(NavigationLocks.Current.IsLocked);
        Assert.False(App.Sees(Role.Button, "Skip the tour"));
        App.Press(Key.Escape);
        See("Quit Velkor?");
        Press("Cancel");
        App.Until(() => App.FindAll(Role.Dialog).Count == 0);
    }
}
