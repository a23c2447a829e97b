using Velkor.Backend.Controls;
using Velkor.Campaigns;
using Velkor.Collectibles;
using Velkor.Engine;
using Velkor.Login;
using Velkor.Testing;

namespace Velkor.App.Tests.Accounts;

public sealed class SignUpTests : AccountsTest
{
    void OpenSignUp()
    {
        StartCollecting();
        OpenSignUpChoice();
    }

    string Below(string field) => App.Find(Role.TextField, field).Object.GetAbove<UI.FormField>()!.Problem ?? "";

    [Fact]
    public void What_a_name_needs_is_said_before_one_is_typed()
    {
        OpenSignUp();
        Press("Sign up with a user name");
        See("6 or more: A–Z, 0–9");
        App.Wait(0.5);
        App.Screenshot("sign-up", new WindowShape(750, 1334), new WindowShape(400, 700));
    }

    [Fact]
    public void A_refused_name_is_named_beside_its_field_and_nothing_typed_is_lost()
    {
        RegisterElsewhere();
        OpenSignUp();
        App.ExpectError("This user name is taken");
        FillSignUp("annika", "another@example.com");
        App.Until(() => Below("User name") == "That user name isn't available.");
        Assert.False(App.Find(Role.Button, "Create account").IsInteractable);
        App.Press(Key.Escape);
        See("What you have typed will be lost.");
        App.Press(Key.Escape);

        // somebody takes the name in the last moment
        App.Find(Role.TextField, "User name").Type("99");
        Backend.Fail("auth://auth/register_user", new RouteFailure { Code = 13905, Times = 1 });
        App.ExpectError("This failure was asked for");
        Press("Create account");
        App.Until(() => Below("User name") == "That user name is taken.");
        Assert.Equal("another@example.com", App.Find(Role.TextField, "E-mail").Value);
        App.Find(Role.TextField, "User name").Type("9");
        Press("Create account");
        App.Until(() => !Me.IsGuest && !IsBusy);
        Assert.Equal("annika999", Me.Username);
    }

    [Fact]
    public void Whoever_signs_up_to_buy_something_buys_it_then()
    {
        StartCollecting();
        Call(() => CurrencyStoreHelper.Navigate(CurrencyStoreHelper.GEMS_SUBTYPE));
        App.Until(() => App.FindAll(Role.Button).Exists(static button => button.Label.StartsWith("60 gems")));
        App.FindAll(Role.Button).First(static button => button.Label.StartsWith("60 gems")).Press();
        Press("Sign up");
        Press("Sign up with a user name");
        App.Until(() => App.Sees(Role.TextField, "User name"));
        App.Wait(0.5);
        foreach (var text in (string[])["Ada Berg", "ada@example.com", Password, Password])
        {
            App.Type(text);
            App.Press(Key.Tab);
        }
        App.Press(Key.Tab, KeyModifiers.Shift);
        Assert.Equal("Show the password", App.Stage.Input.Selection.Current!.Get<IControl>()!.Label);
        App.Find(Role.Toggle, "I am old enough and accept the terms").Press();
        Press("Create account");
        Press("Pretend to pay");
        App.Until(() => Me.Gems == 110 && Me.Username == "AdaBerg");
    }

    [Fact]
    public void Whoever_signs_up_to_join_a_campaign_joins_it_then()
    {
        StartCollecting();
        var campaign = App.Await(() => CampaignService.Instance.FindCampaignHub(default)).Data!.First(static found => found.Status == "live");
        Call(() => Navigator.Open(LayoutDefinitions.GetCampaignJoinScreen(campaign.Id)));
        App.ExpectError("Campaigns need an account");
        Press("Join");
        Press("Continue");
        SignUp("annika", "annika@example.com");
        App.Until(() => NavigationManager.Existing.Current?.Layout?.Tabs.Any(static tab => tab.SceneName == "CampaignJourney") == true);
        Assert.False(Me.IsGuest);
        Assert.NotNull(App.Await(() => CampaignService.Instance.Find(campaign.Id, default)).Data!.JoinedJourney);
    }

    [Fact]
    public void Whoever_signs_up_for_a_place_is_led_there_and_asked_nothing_else_on_the_way()
    {
        StartCollecting();
        Call(() => MenuEntry.All.First(static entry => entry.Term == "NavMenu/CONTESTS").Open());
        Press("Continue");
        SignUp("annika", "annika@example.com");
        Press("Read the e-mail");
        App.Wait(2);
        Assert.False(App.SeesText("Something to begin with"));
        Press("Open the link");
        App.Until(() => NavigationManager.Existing.Current?.Layout?.Tabs.Any(static tab => tab.SceneName.Contains("Contest", StringComparison.Ordinal)) == true && !IsBusy);
        Call(() => NavigationManager.Existing.NavigateHome());
        See("Something to begin with");
    }

    [Fact]
    public void Whoever_signs_up_to_put_a_card_into_a_collection_finds_their_lists_afterwards_as_they_had_switched_them()
    {
        StartCollecting();
        var cards = App.Await(static () => CollectibleManager.Existing.GetCollectiblesAsync(null, null, "mine", "", Me.Id, 1, 0))!;
        Call(() => Navigator.Open(LayoutDefinitions.GetLocalUserCollectibleDetailScreen(new() { CollectibleList = cards })));
        Press("Add to");
        App.Find(Role.Toggle, "Wish list").Press();
        Press("Into a collection");
        Press("Cancel");
        SeeWishListOn();
        Press("Into a collection");
        Press("Continue");
        Press("Back");
        SeeWishListOn();
        Press("Into a collection");
        Press("Continue");
        SignUp("annika", "annika@example.com");
        Press("Read the e-mail");
        Press("Open the link");
        App.Until(() => NavigationManager.Existing.Current?.Layout?.Tabs[0].SceneName == "CuratedCollections" && !IsBusy);
        App.Until(() => App.FindAll(Role.Dialog).Count == 0);
        App.Press(Key.Escape);
        SeeWishListOn();

        void SeeWishListOn() => App.Until(() => App.FindAll(Role.Toggle).Exists(static list => list is { Label: "Wish list", Value: "on" }));
    }

    [Fact]
    public void The_form_works_with_the_keyboard_alone_and_says_what_is_missing()
    {
        OpenSignUp();
        App.Wait(0.3);
        App.Press(Key.Enter);
        App.Wait(0.3);
        App.Type("abc");
        App.Press(Key.Enter);
        App.Type("nobody");
        App.Press(Key.Enter);
        App.Type("abc");
        App.Press(Key.Enter);
        App.Type("abd");
        App.Press(Key.Enter);
        Assert.All(["User name", "E-mail", "Password", "Repeat password"], field => Assert.NotEqual("", Below(field)));
        Assert.Equal("User name", App.Stage.Input.Selection.Current!.Get<IControl>()!.Label);

        foreach (var text in (string[])["annika", "annika@example.com", Password, Password])
        {
            App.Press(Key.A, KeyModifiers.Control);
            App.Type(text);
            App.Press(Key.Enter);
        }
        // the terms are what is missing now
        App.Press(Key.Space);
        App.Press(Key.Tab);
        App.Press(Key.Space);
        App.Press(Key.Tab);
        App.Press(Key.Enter);
        App.Until(() => !Me.IsGuest && !IsBusy);
        App.Wait(1);
        Assert.Contains("true", Assert.Single(Asked("users://profiles/toggle_email")).Body, StringComparison.Ordinal);
    }

    [Fact]
    public void The_two_passwords_are_compared_whichever_of_them_changes()
    {
        OpenSignUp();
        FillSignUp("annika", "annika@example.com");
        var create = App.Find(Role.Button, "Create account");
        Assert.True(create.IsInteractable);
        App.Find(Role.TextField, "Password").Type("x");
        App.Press(Key.Tab);
        Assert.Equal((false, "The passwords don't match."), (create.IsInteractable, Below("Repeat password")));
        App.Find(Role.TextField, "Password").Press();
        App.Press(Key.End);
        App.Press(Key.Backspace);
        Assert.Equal((true, ""), (create.IsInteractable, Below("Repeat password")));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void News_are_offered_as_the_profile_has_them(bool isOn)
    {
        StartCollecting();
        if (isOn) Me.EmailOn = true;
        OpenSignUpChoice();
        Press("Sign up with a user name");
        See("Send me news by e-mail");
        Assert.Equal(isOn ? "on" : "off", App.Find(Role.Toggle, "Send me news by e-mail").Value);
    }

    void SignUpWithLostAnswer()
    {
        Backend.Fail("auth://auth/register_user", new RouteFailure { LosesAnswer = true, Times = 1 });
        App.ExpectError("can't connect");
        App.ExpectError("This user name is taken");
        SignUp("annika", "annika@example.com");
        See("No connection");
        Press("OK");
        // whoever looks at what they have typed is not told that somebody has their name
        App.Find(Role.TextField, "User name").Press();
        App.Press(Key.Tab);
        App.Wait(1);
        Press("Create account");
    }

    [Fact]
    public void An_account_whose_answer_was_lost_is_still_the_person_s_own()
    {
        OpenSignUp();
        var guest = Me.Id;
        SignUpWithLostAnswer();
        App.Until(() => !Me.IsGuest && !IsBusy);
        Assert.Equal((guest, "annika"), (Me.Id, Me.Username));
    }

    [Fact]
    public void So_is_that_of_somebody_who_was_no_guest_before()
    {
        StartAsNewPerson();
        Press("I have an account");
        Press("I don't have an account yet");
        Backend.Fail("auth://auth/signin", new RouteFailure { LosesAnswer = true, Times = 1 });
        SignUpWithLostAnswer();
        // the line is still bad
        See("No connection");
        Press("OK");
        Press("Create account");
        App.UntilHome();
        Assert.Equal("annika", Me.Username);
    }

    [Fact]
    public void Where_real_mail_is_sent_people_say_that_they_have_confirmed_their_address()
    {
        App.Meanwhile(async () =>
        {
            await Backend.Configure("API", "HasOutbox", "false");
            return true;
        });
        OpenSignUp();
        SignUp("annika", "annika@example.com");
        TakeGift();
        Assert.True(IsStopped());
        Press("I have confirmed it");
        See("annika@example.com is not confirmed yet.");
        Press("Send e-mail again");
        See("We sent a link to annika@example.com.");
    }

    void TakeGift()
    {
        See("Something to begin with");
        App.FindAll(Role.Button).First(static button => button.Label == "Claim").Press();
        App.Until(() => !App.SeesText("Something to begin with") && !IsBusy);
        App.Wait(1);
    }

    [Fact]
    public void The_gate_opens_once_the_link_in_the_mail_was_followed()
    {
        OpenSignUp();
        SignUp("annika", "annika@example.com");
        TakeGift();
        Assert.True(IsStopped());
        App.Until(() => App.Sees(Role.Button, "Read the e-mail"));
        Assert.Equal(["OK", "Read the e-mail"],
            App.FindAll(Role.Button).Where(button => button.Object.Path.Contains("-Popup/", StringComparison.Ordinal) && button.Label != "").Select(button => button.Label));
        Press("Read the e-mail");
        See("Open this link");
        Assert.DoesNotContain(App.FindAll(Role.Text), text => text.Label.Contains("https", StringComparison.Ordinal));
        Press("Open the link");
        See("Confirmed. Thank you!");
        Assert.False(IsStopped());
    }

    public static TheoryData<string, bool> Passwords => new()
    {
        { "Abcdefg1", true }, { "abcdefg1", false }, { "ABCDEFG1", false }, { "Abcdefgh", false },
        { "Abc def1", false }, { "Abcde1", false },
        { "Ab1" + new string('x', 61), true }, { "Ab1" + new string('x', 62), false },
    };

    [Theory]
    [MemberData(nameof(Passwords))]
    public void New_passwords_are_strong(string password, bool isGood) =>
        Assert.Equal(isGood, LoginUtils.CheckNewPassword(password) is null);
}
