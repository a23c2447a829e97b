using Velkor.Articles;
using Velkor.Backend.Controls;
using Velkor.Engine;
using static Velkor.DeepLinkSource;

namespace Velkor.App.Tests.Shell;

public sealed class LinkTests : ShellTest
{
    static DeepLinkManager Links => DeepLinkManager.Existing;

    string Here => string.Join(' ', Navigation.Current!.Layout!.Tabs.Select(tab => tab.SceneName)) + " " + Navigation.Current.Layout.StartingTab;
    object? OpenedWith => Navigation.Current!.Layout!.Tabs[Navigation.Current.Layout.StartingTab].InitializerData;

    bool Follow(string link, DeepLinkSource source = MISSION, params string[] arguments)
    {
        var led = App.Await(() => Links.Navigate(link, source, arguments));
        Settle();
        return led;
    }

    /// <summary>Links of a message, each with the screen and the tab to which it leads.</summary>
    static readonly Dictionary<string, string> places = new()
    {
        ["missions"] = "Missions 0",
        ["  WHEEL "] = "PrizeWheel 0",
        ["threads"] = "Articles ThreadsInbox Mail 1",
        ["inbox"] = "Articles ThreadsInbox Mail 2",
        ["currencystore"] = "CurrencyStore CurrencyStore 0",
        ["article:first-list"] = "ArticleDetail 0",
        ["sets"] = "SetAwardProgress SetCollection CuratedCollections 1",
        ["sets:1:2"] = "SetDetail 0",
        ["campaigns:unknown"] = "CampaignHub 0",
        ["curated_collections:personal:someone"] = "CuratedCollections 0",
        ["curated_collections:details:5"] = "CuratedCollection 0",
        ["home"] = "HomeMenu 0",
    };

    [Fact]
    public void Links_lead_to_their_places()
    {
        LinkLookups.Instance.CuratedCollection = static _ => Task.FromResult(LinkAnswer.SUCCESS);
        Assert.Equal(places, places.Keys.ToDictionary(static link => link, link => Follow(link) ? Here : "nowhere"));
    }

    [Fact]
    public void A_link_that_leads_nowhere_leaves_the_person_where_they_are()
    {
        AppRunTest.Settings("[Application]\nBundleName = Pellan\n[FeatureStates]\nFusion = Off\nAwards = Off");
        foreach (var (link, line, isTold) in new[]
        {
            ("nowhere", "Bad deeplink received: host='nowhere'", false), ("", "Bad deeplink received: host=''", false), ("fusion", "Deeplink disabled: host='fusion'", true),
            ("trade", "Deeplink disabled: host='trade'", false), ("timeline", "Deeplink disabled: host='timeline'", true), ("trophies", "Deep link processing: host='trophies'", true),
        })
        {
            Assert.False(Follow(link));
            Assert.Equal(isTold, App.SeesText("This is not available at the moment."));
            PopupManager.Existing.ClearAllPopups();
            Assert.Equal("HomeMenu 0", Here);
            Assert.Contains(App.Lines, logged => logged.Text.Contains(line, StringComparison.Ordinal));
        }
        Assert.Equal((FeatureState.Off, FeatureState.On), (DeepLinkManager.GetDeepLinkFeatureState("fusion"), DeepLinkManager.GetDeepLinkFeatureState("fusion:5")));
    }

    sealed class Advertisements : IAdvertisements
    {
        public string Shown = "";
        public void ShowCoinsVideo() => Shown = "coins";
        public void ShowGemsVideo() => Shown = "gems";
        public void ShowFreeCoinsMenu() => Shown = "menu";
        public void ShowPlacement(string placementId, string type) => Shown = $"{placementId} {type}";
        public void AdvertiseWithVideos() => Shown = "videos";
        public void AdvertiseWithAppDownloads() => Shown = "apps";
    }

    [Theory]
    [InlineData("ads:ad_placement:7:video", false, "7 video")]
    [InlineData("ads:ad_placement:7", false, "")]
    [InlineData("ads:video:gems", false, "videos")]
    [InlineData("ads:video:gems", true, "gems")]
    [InlineData("ads:video", true, "")]
    public void Links_open_offers_above_the_screen(string link, bool usesOwnVideos, string shown)
    {
        AppRunTest.Settings($"[Application]\nBundleName = Pellan\n[Ads]\nuseKeltaAds = {usesOwnVideos}");
        var ads = new Advertisements();
        AdvertisementLinks.Shown = ads;
        Navigator.Open(LayoutDefinitions.GetMissionsScreen());
        Settle();
        Assert.Equal(shown != "", Follow(link, NOTIFICATION));
        Assert.Equal((shown, 2), (ads.Shown, Navigation.ScreenCount));
    }

    [Theory]
    [InlineData("contests", "2 1", "ContestId = ")]
    [InlineData("contests:joined", "2 2", "ContestId = ")]
    [InlineData("contests:Lineup:77", "1 0", "ContestId = 77, ScreenType = UPCOMING_CONTEST, Contest = ")]
    [InlineData("contests:details:mine", "1 0", "ContestId = mine, ScreenType = JOINED_CONTEST, Contest = ")]
    [InlineData("contests:lineup:mine:EDIT:3", "1 0", "ContestId = mine, SlotIndex = 3, NavigateToLineupOnConfirm = True")]
    [InlineData("contests:lineup:mine:edit:-1", "1 0", "ContestId = mine, SlotIndex = , NavigateToLineupOnConfirm = True")]
    [InlineData("contests:standings:mine:weekly:2", "3 2", "ContestId = mine")]
    public void Contest_links_know_who_takes_part(string link, string tabs, string data)
    {
        BecomeMember();
        // there is no such contest, and the server knows them as a guest
        App.AllowsRefusals = true;
        LinkLookups.Instance.Contest = id => Task.FromResult((LinkAnswer.SUCCESS, id == "mine"));
        Assert.True(Follow(link));
        var layout = Navigation.Current!.Layout!;
        Assert.Equal(tabs, $"{layout.Tabs.Count - (link is "contests" or "contests:joined" ? 1 : 0)} {layout.StartingTab}");
        Assert.Contains($"{{ {data} }}", $"{OpenedWith}", StringComparison.Ordinal);
    }

    [Fact]
    public void Whoever_cannot_go_somewhere_learns_why()
    {
        Assert.False(Follow("contests"));
        Assert.True(App.SeesText("Create an account"));
        App.Find(Role.Button, "Cancel").Press();
        Settle();
        BecomeMember();
        LinkLookups.Instance.Contest = _ => Task.FromResult((LinkAnswer.NOT_EXISTS, false));
        App.ExpectError("Bad contests deeplink arguments received: 'details', '5'");
        Assert.False(Follow("contests:details:5"));
        Assert.True(App.SeesText("This contest does not exist."));
        App.Find(Role.Button, "OK").Press();
        LinkLookups.Instance.Article = _ => Task.FromResult<ArticleInitializationData?>(null);
        Assert.False(Follow("article:5"));
        Assert.True(App.SeesText("This article is no longer available."));
        App.Find(Role.Button, "OK").Press();
        // what can't be asked for may be there all the same
        App.Backend.Controls.Fail("store://products/find_by_id_for_profile", new RouteFailure { Status = 500 });
        App.ExpectError("500");
        Assert.False(Follow("product:5"));
        Assert.True(App.SeesText("Something went wrong"));
        App.Find(Role.Button, "OK").Press();
        LinkLookups.Instance.Contest = _ => Task.FromResult((LinkAnswer.UNKNOWN_ERROR, false));
        Assert.False(Follow("contests:details:5"));
        Assert.True(App.SeesText("Something went wrong"));
        App.Find(Role.Button, "OK").Press();
        App.Backend.Controls.Fail("campaigns://campaigns/my_hub", new RouteFailure { Status = 500 });
        Assert.True(Follow("campaigns:5"));
        App.Until(() => App.Sees(Role.Button, "Try again"));
        Assert.True(Follow("home"));
        AppRunTest.Settings("[Application]\nBundleName = Pellan\n[FeatureStates]\nContests = TempOff");
        Assert.False(Follow("contests"));
        Assert.True(App.SeesText("Stay tuned!"));
        Assert.Equal("HomeMenu 0", Here);
    }

    [Fact]
    public void Whoever_comes_from_outside_begins_anew()
    {
        LinkLookups.Instance.Campaigns = () => Task.FromResult<IReadOnlyList<LinkedCampaign>?>([new("spring", "journey", false)]);
        PopupManager.Existing.Instantiate("A question");
        Assert.True(Follow("missions"));
        Assert.Equal(2, Navigation.ScreenCount);
        Assert.True(App.SeesText("A question"));
        Assert.True(Follow("store", APP_LINK));
        Assert.Equal((1, false), (Navigation.ScreenCount, App.SeesText("A question")));
        Assert.True(Follow("campaigns:spring", APP_LINK));
        Assert.Equal((2, "CampaignJourney 0"), (Navigation.ScreenCount, Here));
        Assert.True(Follow("article", LINK_WIDGET, "first-list"));
        Assert.Equal(new ArticleInitializationData("first-list"), OpenedWith);
    }

    [Fact]
    public void Nobody_loses_by_a_link_or_a_key_or_with_the_window_what_they_are_writing()
    {
        PopupManager.Existing.InstantiateCommentEntry("Write something", null, startingText: "@ADA ");
        App.Wait(0.5);
        App.Press(Key.Escape);
        Settle();
        Assert.False(App.Sees(Role.TextField, "Write something"));
        PopupManager.Existing.InstantiateCommentEntry("Write something", null, startingText: "@ADA ");
        App.Wait(0.5);
        App.Type("Half a sentence");
        foreach (var leave in new Action[] { static () => DeepLinkManager.TakeAddress("velkor://wheel"), App.Stage.Notices.AskToQuit, () => App.Press(Key.Escape) })
        {
            leave();
            App.Until(() => App.SeesText("What you have typed will be lost."));
            App.Press(Key.Escape);
            Settle();
            App.Type(",");
        }
        Assert.Equal(("@ADA Half a sentence,,,", "HomeMenu 0", false), (App.Find(Role.TextField).Value, Here, App.Run.IsQuitting));
        DeepLinkManager.TakeAddress("velkor://wheel");
        App.Until(() => App.Sees(Role.Button, "Yes"));
        App.Find(Role.Button, "Yes").Press();
        Settle();
        Assert.Equal(("PrizeWheel 0", false), (Here, App.Sees(Role.TextField, "Write something")));
    }

    [Fact]
    public void While_something_loads_or_before_the_first_steps_no_link_is_followed()
    {
        LoadingManager.Existing.ShowFullScreenLoadingScreen();
        App.ExpectError("Deeplink MISSION navigation locked: 'missions'");
        Assert.False(Follow("missions"));
        DeepLinkManager.TakeAddress("velkor://store");
        DeepLinkManager.TakeAddress("velkor://wheel");
        Settle();
        Assert.Equal("HomeMenu 0", Here);
        LoadingManager.Existing.HideFullScreenLoadingScreen();
        Settle();
        Assert.Equal("PrizeWheel 0", Here);
        QurelPlayerPrefs.FtueCompleted.p_Value = false;
        Assert.False(Follow("missions"));
        Assert.Equal("PrizeWheel 0", Here);
    }

    [Fact]
    public void A_loading_sign_that_nobody_takes_down_holds_links_for_a_while_only()
    {
        App.ExpectError("The loading screen was taken down");
        LoadingManager.Existing.ShowFullScreenLoadingScreen(5);
        DeepLinkManager.TakeAddress("velkor://wheel");
        App.Wait(6);
        Assert.Equal("HomeMenu 0", Here);
        App.Wait(2);
        Settle();
        Assert.Equal("PrizeWheel 0", Here);
    }

    [Theory]
    [InlineData("velkor://missions", "Missions 0")]
    [InlineData("pellan-dev://sets:1:2", "SetDetail 0")]
    [InlineData("PELLAN-DEV://missions", null)]
    [InlineData("zenquo-dev://missions", null)]
    [InlineData("https://cards.example.org/open?x=1&deeplink=missions", null)]
    [InlineData("https://cards.example.org/open?deeplink=wheel", "PrizeWheel 0")]
    [InlineData("https://cards.example.org/open%3Fdeeplink%3Dwheel%20", "PrizeWheel 0")]
    [InlineData("singular-link-pellan-dev://go.example.org/x?_dl=singular-links://inbox&p=1", "Articles ThreadsInbox Mail 2")]
    [InlineData("fb1://x?al_applink_data={\"target_url\":\"https:\\/\\/a.b\\/?dl=store\"}", "Store 0")]
    public void Addresses_from_outside_are_followed(string address, string? place)
    {
        AppRunTest.Settings("[Application]\nBundleName = Pellan\n[DeepLinking]\nShortLinkHost = go.example.org");
        DeepLinkManager.TakeAddress(address);
        Settle();
        Assert.Equal(place ?? "HomeMenu 0", Here);
        Assert.Equal(place is null, App.Lines.Any(line => line.Text.Contains("Unknown Deep Link", StringComparison.Ordinal)));
    }
}

/// <summary>An address that the app is opened with.</summary>
public sealed class LaunchLinkTests : Velkor.Testing.AppTest
{
    [Theory]
    [InlineData("velkor://missions", "Missions")]
    [InlineData("velkor://trade", "HomeMenu")]
    [InlineData("velkor://nonsense", "HomeMenu")]
    public void The_app_begins_where_the_address_leads(string address, string place)
    {
        App.PrepareApp();
        using (App.Run.Enter()) DeepLinkManager.TakeAddress(address);
        App.StartAsGuest();
        App.Until(() => NavigationManager.Existing is { Navigating: false, AnyValidSceneLoaded: true });
        Assert.Equal((1, place), (NavigationManager.Existing.ScreenCount, NavigationManager.Existing.FirstScreenName));
    }

    [Fact]
    public void An_offer_lies_above_home_when_the_app_is_opened_with_it()
    {
        App.PrepareApp();
        using (App.Run.Enter()) DeepLinkManager.TakeAddress("velkor://ads:menu");
        App.StartAsGuest();
        App.Until(() => App.Sees(Role.Button, "Watch a film"));
        Assert.Equal("HomeMenu", NavigationManager.Existing.FirstScreenName);
    }

    [Fact]
    public void Whoever_comes_straight_to_the_wheel_can_watch_a_film_for_a_ticket()
    {
        App.PrepareApp();
        using (App.Run.Enter()) DeepLinkManager.TakeAddress("velkor://wheel");
        App.StartAsGuest();
        App.Until(() => App.Sees(Role.Button, "Watch a film for a ticket"));
        App.Find(Role.Button, "Watch a film for a ticket").Press();
        App.Until(() => App.Sees(Role.Button, "Leave the film without a reward"));
    }
}
