using Velkor.Backend.Controls;
using Velkor.Engine;
using Velkor.Profile;
using Velkor.Trade;

namespace Velkor.App.Tests.Accounts;

/// <summary>A member looks for somebody by name, follows them, thinks better of it and blocks them.</summary>
public sealed class PeopleTests : AccountsTest
{
    [Fact]
    public void Somebody_is_found_followed_and_blocked()
    {
        StartCollecting();
        Call(() => Navigator.Open(LayoutDefinitions.GetLocalUserProfileScreen(OwnProfile.Current.Model)));
        // a guest is asked to become a member first, and is led on to what they have pressed
        Press("Find people");
        Press("Continue");
        SignUp("annika", "annika@example.com");
        Press("Read the e-mail");
        Press("Open the link");
        See("Type at least 4 letters of a name");
        App.Find(Role.TextField).Type("zeldaf");
        See("ZeldaFoil");
        // a lost answer is no refusal
        Backend.Fail("users://social/follow", new RouteFailure { LosesAnswer = true, Times = 1 });
        App.ExpectError("users://social/follow");
        Press("Follow");
        See("You now follow ZeldaFoil.");
        App.Wait(3);
        Assert.Single(Me.Following);
        App.FindText("ZeldaFoil").Press();
        Backend.Fail("users://social/ignore", new RouteFailure { LosesAnswer = true, Times = 3 });
        App.ExpectError("users://social/ignore");
        Press("Block or report");
        Press("Block");
        Answer("Block");
        See("No connection");
        Press("OK");
        App.Until(() => App.Sees(Role.Button, "Unblock"));
        Assert.Equal((0, 1), (Me.Following.Count, Me.IgnoredUsers.Count));
        App.Wait(3);
        // the list that they came from knows of it
        App.Press(Key.Escape);
        App.Until(() => App.SeesText("ZeldaFoil") && !App.Sees(Role.Button, "Unblock") && !IsBusy);
        App.Wait(1);
        Assert.False(App.Sees(Role.Button, "Unfollow"));
    }

    [Fact]
    public void Whoever_double_clicks_follows_as_well()
    {
        App.StartAsMember();
        Call(() => Navigator.Open(LayoutDefinitions.GetFollowUsersScreen()));
        See("Type at least 4 letters of a name");
        App.Find(Role.TextField).Type("zeldaf");
        See("ZeldaFoil");
        App.Find(Role.Button, "Follow").Press(2, apart: 0.1);
        App.Wait(1);
        Assert.Single(Me.Following);
    }

    [Fact]
    public void The_place_in_a_list_is_kept_while_somebody_of_it_is_looked_at()
    {
        App.StartAsMember();
        Call(() => Navigator.Open(LayoutDefinitions.GetLocalUserProfileScreen(OwnProfile.Current.Model)));
        Press("Find people");
        See("Type at least 4 letters of a name");
        App.Find(Role.TextField).Type("bind");
        See("Binder");
        App.Wait(1);
        var list = App.Find(Role.List);
        list.Scroll(-6);
        App.Wait(1);
        Assert.True(list.Object.Get<ScrollView>()!.DistanceFromTop > 600);
        var seen = Names();
        App.FindAll(Role.Button).Where(static row => row.Label.Contains("Binder", StringComparison.Ordinal)).ElementAt(3).Press();
        App.Until(() => App.Sees(Role.Button, "Block or report") && !IsBusy);
        // somebody comes who stands above all of them
        RegisterElsewhere("AABINDER");
        App.Wait(1);
        App.Press(Key.Escape);
        App.Until(() => !App.Sees(Role.Button, "Block or report") && !IsBusy);
        App.Wait(1);
        Assert.Equal(seen, Names());
        Assert.Equal(list.Object, App.Find(Role.List).Object);

        List<string> Names() => [.. App.FindAll(Role.Button).Select(static row => row.Label).Where(static name => name.Contains("Binder", StringComparison.Ordinal))];
    }

    [Fact]
    public void A_guest_who_wants_an_account_is_not_asked_again()
    {
        StartCollecting();
        Call(() => Navigator.Open(LayoutDefinitions.GetLocalUserProfileScreen(null)));
        Press("Create your account");
        See("Sign up with a user name");
        Assert.Empty(App.FindAll(Role.Dialog));
    }

    [Fact]
    public void Nobody_puts_together_an_offer_for_somebody_who_cannot_trade_yet()
    {
        App.StartAsMember();
        RegisterElsewhere("BERTHOLD");
        Call(() => PeopleScreen.Open(ListType.FindNewUsers, null));
        See("Type at least 4 letters of a name");
        App.Find(Role.TextField).Type("berthold");
        See("BERTHOLD");
        App.FindText("BERTHOLD").Press();
        Press("New trade");
        See("This collector can't trade at the moment.");
        Press("OK");
        Call(() => Navigator.Open(LayoutDefinitions.GetTradeScreen(new NewTradeData(TradeMode.Open))));
        App.Until(() => App.FindAll(Role.TextField).Count == 1 && !IsBusy);
        App.Find(Role.TextField).Type("berthold");
        See("BERTHOLD");
        App.FindText("BERTHOLD").Press();
        See("This collector can't trade at the moment.");
    }

    [Fact]
    public void Whoever_looks_for_people_is_told_two_that_there_are()
    {
        StartCollecting();
        Call(() => PeopleScreen.Open(ListType.FindNewUsers, null));
        See("For example AmberBinder or ClaraVault.");
        foreach (var name in (string[])["AmberBinder", "ClaraVault"])
        {
            App.Press(Key.A, KeyModifiers.Control);
            App.Type(name);
            App.Until(() => App.FindAll(Role.Button).Exists(row => row.Label.Contains(name, StringComparison.Ordinal)));
        }
    }

    [Theory]
    [InlineData(ListType.Followers, "Followers", "No followers yet")]
    [InlineData(ListType.Ignored, "Blocked people", "block them on their page")]
    public void Each_list_has_its_own_title_and_words(ListType type, string title, string text)
    {
        StartCollecting();
        Call(() => PeopleScreen.Open(type, null));
        See(text);
        Assert.True(App.Sees(Role.Heading, title));
        Assert.True(App.Sees(Role.Button, "Home"));
        Assert.False(App.SeesText("good to trade with") && type == ListType.Ignored);
    }

    [Fact]
    public void People_stay_in_the_list_while_others_are_looked_for()
    {
        StartCollecting();
        Call(() => PeopleScreen.Open(ListType.FindNewUsers, null));
        See("Type at least 4 letters of a name");
        App.Find(Role.TextField).Type("binder");
        See("AmberBinder");
        App.Wait(1);
        var seen = App.FindAll(Role.Button).Count(button => button.Label == "Follow");

        Backend.Delay("users://profiles/search_by_username", TimeSpan.FromSeconds(3));
        App.Type("x");
        App.Wait(2);
        // a higher window shows more of them
        App.Stage.Resize(App.Stage.PixelSize.Width, App.Stage.PixelSize.Height * 2);
        App.Wait(0.1);
        Assert.InRange(App.FindAll(Role.Button).Count(button => button.Label == "Follow"), seen + 1, int.MaxValue);

        See("Nobody has this name");
    }
}
