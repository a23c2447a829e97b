using Velkor.App.Tests.Shell;
using Velkor.Authorization;
using Velkor.Backend.Controls;
using Velkor.Engine;
using Velkor.Profile;
using Velkor.Testing;

namespace Velkor.App.Tests.Accounts;

/// <summary>Lists of people that another part of the app opens: who likes something, and who is to be traded with.</summary>
public sealed class PeopleListTests() : ShellTest(isMember: true)
{
    const string Route = "users://profiles/find_one_with_options";

    static string Collector(int number) => $"c0113c70-0000-4000-8000-0001{number:x8}";

    void Show(ProfileFollowInitializationData opened)
    {
        using (App.Run.Enter()) PeopleScreen.Open(opened);
        Settle();
    }

    void Follow(params int[] numbers)
    {
        foreach (var number in numbers)
        {
            Assert.True(App.Await(() => ProfileManager.Existing.Social.Follow(Collector(number), true)).IsSuccess);
            ProfileManager.Existing.Current!.Follow(Collector(number));
        }
    }


    [Fact]
    public void A_partner_is_chosen_or_not()
    {
        var (chosen, cancelled) = (new List<string>(), 0);
        Follow(3, 5);
        var opened = new ProfileFollowInitializationData(null, ListType.Traders) { OnSelected = person => chosen.Add(person.Id), OnCancel = () => cancelled++ };
        Show(opened);
        App.Until(() => App.SeesText("BettinaPacks"));
        App.Screenshot("partners", new WindowShape(750, 1334));
        App.Press(Key.Escape);
        Settle();
        App.Until(() => cancelled == 1);

        Show(opened);
        App.Until(() => App.SeesText("BettinaPacks"));
        App.Backend.Controls.Fail(Route, new RouteFailure { Status = 500 });
        App.ExpectError(Route);
        App.FindText("BettinaPacks").Press();
        App.Until(() => App.FindAll(Role.Dialog).Count == 1);
        Assert.Empty(chosen);
        App.Backend.Controls.RestoreRoutes();
        App.Find(Role.Button, "OK").Press();
        App.Wait(0.5);
        App.FindText("BettinaPacks").Press();
        App.Until(() => chosen.Count == 1);
        Assert.Equal(Collector(3), chosen[0]);
        App.Press(Key.Escape);
        Settle();
        Assert.Equal(1, cancelled);
    }

    [Fact]
    public void Whoever_likes_something_is_listed_or_only_those_whom_one_follows()
    {
        Follow(3);
        var opened = new ProfileFollowInitializationData(null, ListType.Likers) { ProfilesToShow = [Collector(2), Collector(3), Collector(4)] };
        Show(opened);
        App.Until(() => App.SeesText("BastianMint") && App.SeesText("CedricRookies"));
        App.Screenshot("likers", new WindowShape(750, 1334));
        App.Find(Role.Toggle, "Only people I follow").Press();
        App.Until(() => App.SeesText("BettinaPacks") && !App.SeesText("BastianMint"));
        App.Press(Key.Escape);
        Settle();
        // the choice is remembered
        Show(opened);
        App.Until(() => App.SeesText("BettinaPacks"));
        Assert.False(App.SeesText("BastianMint"));
        App.Press(Key.Escape);
        Settle();
        // and whoever signs in next finds all of them
        App.Await(() => AuthorizationManager.Existing.RegisterGuest());
        Show(opened);
        App.Until(() => App.SeesText("BastianMint"));
    }
}
