using Velkor.Backend.Controls;
using Velkor.Browser;
using Velkor.Collectibles;
using Velkor.Engine;
using Velkor.Profile;
using Velkor.Testing;

namespace Velkor.App.Tests.Shell;

/// <summary>
/// Goes everywhere, in any order and in a hurry. The random walk is as long as the environment's VELKOR_WALK_STEPS says.
/// </summary>
public abstract class WalkTests : ShellTest
{
    const int UsualSteps = 2_000, MostRounds = 5;
    const string Failure = "This request fails for the walk";

    protected WalkTests(string edition, bool isMember) : base(edition, isMember) => App.AllowsRefusals = true;

    static int Steps => int.TryParse(Environment.GetEnvironmentVariable("VELKOR_WALK_STEPS"), out var steps) ? steps : UsualSteps;

    [Fact]
    public void A_long_random_walk_ends_at_home_and_leaves_nothing_behind()
    {
        // links ask the server before they open something, as they do once their features are there
        LinkLookups.Instance.Article = static async id => await ProfileService.Instance.FetchProfile(ScreenWalk.Collector) is null ? null : new(id);
        LinkLookups.Instance.Contest = static async _ => (await ProfileService.Instance.FetchProfile(ScreenWalk.Collector) is null ? LinkAnswer.NO_INTERNET : LinkAnswer.SUCCESS, false);
        LinkLookups.Instance.Campaigns = static async () => await ProfileService.Instance.FetchProfile(ScreenWalk.Collector) is null ? null : [];
        App.Stage.Notices.WantsToQuit += static () => false;
        App.ExpectError(Failure);
        // whoever is in a hurry presses a link while another screen is still coming
        App.AllowError("navigation locked");
        // what was won can't be shown when nothing is to be learned about it
        App.AllowError("No packs or currency came from this redemption");
        App.Backend.Controls.Disturb(slowEvery: 5, TimeSpan.FromSeconds(4), failsEvery: 10, new RouteFailure { Code = 10005, Message = Failure });
        var atHome = ScreenWalk.CountObjects(App.Stage.Root);
        var seen = new HashSet<string>();
        NavigationManager.FinishedNavigatingEvent.Add(url => seen.UnionWith(url.Layout?.Tabs.Select(tab => tab.SceneName) ?? []));
        var random = new Random(7);
        var screens = ScreenWalk.Screens();
        var links = FeatureBook.Current.Links.Keys.Concat(["contests:lineup:5", "article:5", "campaigns:5", "nowhere"]).ToList();
        for (var left = Steps; left > 0; left--)
        {
            switch (random.Next(12))
            {
                case < 4: PressAnything(random); break;
                case 4 or 5: Navigator.Open(screens[random.Next(screens.Count)](), clearStack: random.Next(4) == 0, removeCurrent: random.Next(4) == 0); break;
                case 6: App.Press(Key.Escape); break;
                case 7: Navigator.NavigateBack(); break;
                case 8: Navigation.NavigateHome(); break;
                case 9: Navigation.SetDeepLink(links[random.Next(links.Count)], (DeepLinkSource)random.Next(11)); break;
                case 10: PopupManager.Existing.Instantiate("Here is something else.", "One moment", "Fine", "Later"); break;
                default: App.Wait(random.NextDouble()); break;
            }
            App.Step(random.Next(3));
        }
        App.Backend.Controls.RestoreRoutes();
        App.Wait(10); // for what is still on its way
        // popups and texts about the app lie above the screens: the back key closes them
        for (var more = 40; more > 0 && (WebBrowserView.Existing.IsOpen || App.FindAll(Role.Dialog).Count > 0); more--) App.Press(Key.Escape);
        Assert.Equal([], App.FindAll(Role.Dialog).Select(dialog => dialog.Label));
        NavMenuToggle.Existing.SetVisible(false);
        Navigation.NavigateHome();
        Settle();
        // whoever has changed something on the last screen is asked before it is lost
        if (App.Sees(Role.Button, "Yes")) App.Find(Role.Button, "Yes").Press();
        Settle();
        Assert.Equal((1, "HomeMenu"), (Navigation.ScreenCount, Navigation.FirstScreenName));
        // cards that lie ready for the next screen belong to nobody's screen
        var ready = ScreenWalk.CountObjects(CollectibleFactory.Existing.Owner);
        // home may have news by now, and shelves of the store; what each screen or popup leaves behind would be more
        Assert.InRange(ScreenWalk.CountObjects(App.Stage.Root) - ready, 1, atHome + 250);
        App.FindObject("Store").Press();
        Settle();
        Assert.Equal("Store", Navigation.FirstScreenName);
        Assert.InRange(seen.Count, 20, int.MaxValue);
    }

    [Fact]
    public void Every_screen_of_the_edition_opens_with_its_title()
    {
        foreach (var screen in ScreenWalk.Screens())
        {
            var layout = screen();
            App.Backend.Controls.ClearJournal();
            Open(layout);
            // about what the server does not know a screen may say so, or lead elsewhere
            if (App.Refusals.Any()) continue;
            Assert.Equal(layout.Tabs[0].SceneName, Navigation.Current!.Layout!.Tabs[0].SceneName);
            Assert.False(App.SeesText(I2Loc.Get("Common/MSG_APP_ENCOUNTERED_ERROR")), layout.Tabs[0].Url);
        }
    }

    [Fact]
    public void Going_round_through_all_screens_comes_to_take_no_more_memory()
    {
        var rounds = new List<(int Objects, long Pictures)> { ScreenWalk.GoRound(App) };
        Assert.True(rounds[0].Pictures > 0);
        // the first ones fill pools and caches; what leaks grows in each
        do rounds.Add(ScreenWalk.GoRound(App));
        while (Grows() && rounds.Count < MostRounds);
        Assert.False(Grows(), string.Join(", ", rounds));
        // what was lent is given back, and nobody stops listening who never did
        Assert.Equal([], App.Lines.Where(static line => line.Severity == LogSeverity.Warning).Select(static line => line.Text).Distinct());

        bool Grows() => rounds[^1].Objects > rounds[^2].Objects || rounds[^1].Pictures > rounds[^2].Pictures;
    }

    void PressAnything(Random random)
    {
        // a cover lies over everything while something is sent
        if (NavigationLocks.Current.IsLocked) return;
        var controls = App.Stage.Drawing.FindSeen().Select(item => item.Get<IControl>()).OfType<IControl>().Where(control => control.IsInteractable && control.Role is Role.Button or Role.Tab or Role.Toggle or Role.Radio).ToList();
        // whoever signs out has ended the walk
        controls.RemoveAll(control => control.Label == I2Loc.Get("Profiles/SIGN_OUT"));
        if (controls.Count > 0) controls[random.Next(controls.Count)].Act();
    }
}

public sealed class PellanWalkTests() : WalkTests("Pellan", isMember: false);

public sealed class ZenquoWalkTests() : WalkTests("Zenquo", isMember: true);
