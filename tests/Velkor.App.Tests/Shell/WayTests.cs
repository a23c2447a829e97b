using Velkor.Browser;
using Velkor.Engine;
using Velkor.Feeds;
using Velkor.Profile;

namespace Velkor.App.Tests.Shell;

/// <summary>Ways through the app that cross each other: interruptions, bars that come and go, links into what is open.</summary>
public sealed class WayTests : ShellTest
{
    /// <summary>Somebody whom every backend knows.</summary>
    const string Collector = "c0113c70-0000-4000-8000-000100000000";

    string Here => Navigation.Current!.Layout!.Tabs[0].SceneName;

    sealed class Form : Component, IEditableInitializer
    {
        public int Asked;
        public TaskCompletionSource<bool> Answer = new();

        public Task<bool> TryHaltAsync()
        {
            Asked++;
            return Answer.Task;
        }
    }

    Form OpenForm()
    {
        Form form = null!;
        App.Stage.Scenes.Register(SceneNames.BuildSceneName("Form"), ScreenScene.Builder("Form/Canvas", screen => form = screen.Add<Form>()));
        Open(new() { Tabs = [new ScreenEntry("Form/Canvas") { LiteralTitle = static () => "Form" }] });
        return form;
    }

    [Fact]
    public void Maintenance_leads_home_and_lets_nobody_back_before()
    {
        Open(LayoutDefinitions.GetMissionsScreen());
        App.Backend.Controls.Maintenance = true;
        App.ExpectError("Under maintenance");
        App.Await(() => ProfileService.Instance.FetchProfile(Collector));
        App.Until(() => App.SeesText("We'll be right back"));
        App.Press(Key.Escape);
        Settle();
        Assert.Equal("Missions", Here);
        App.Backend.Controls.Maintenance = false;
        App.Until(() => !App.SeesText("We'll be right back"), seconds: 31);
        Settle();
        Assert.Equal(("HomeMenu", 1), (Here, Navigation.ScreenCount));
    }

    [Fact]
    public void Whoever_writes_or_signs_in_goes_on_with_that_after_maintenance()
    {
        Authorization.AuthorizationManager.HasWarnedCommentRules.p_Value = true;
        Open(LayoutDefinitions.GetMissionsScreen());
        PopupManager.Existing.WriteComment("Write something", static _ => Task.FromResult(true));
        App.Until(() => App.Stage.Input.Selection.WantsText);
        App.Type("A long thought");
        PassMaintenance();
        Assert.Equal(("Missions", "A long thought"), (Here, App.Find(Role.TextField, "Write something").Value));
        App.Type("!");
        App.Find(Role.Button, "Post").Press();
        Settle();

        Login.LoginScene.Open(Login.ViewState.Signin);
        Settle();
        PassMaintenance();
        Assert.True(App.SeesText("Welcome back"));
    }

    [Fact]
    public void Whoever_follows_a_link_during_maintenance_gets_there_afterwards()
    {
        PassMaintenance(static () => DeepLinkManager.TakeAddress("velkor://wheel"));
        Assert.Equal("PrizeWheel", Here);
    }

    void PassMaintenance(Action? meanwhile = null)
    {
        App.Backend.Controls.Maintenance = true;
        App.ExpectError("Under maintenance");
        App.Await(() => ProfileService.Instance.FetchProfile(Collector));
        App.Until(() => App.SeesText("We'll be right back"));
        App.Press(Key.Escape);
        meanwhile?.Invoke();
        App.Wait(1);
        App.Backend.Controls.Maintenance = false;
        App.Until(() => !App.SeesText("We'll be right back"), seconds: 31);
        Settle();
    }

    [Fact]
    public void The_bar_above_says_whose_screen_it_is()
    {
        var someone = new ProfileViewModel { Id = Collector, Username = "", IsGuest = false };
        Open(LayoutDefinitions.GetOtherUserCardListScreen(someone, null));
        App.Until(() => App.SeesText("AmberBinder"));
        Assert.False(App.Sees(Role.Button, "Get more"));
        Navigation.NavigateHome();
        Settle();
        Assert.False(App.SeesText("AmberBinder"));

        // an answer that comes when the person is elsewhere
        App.Clock.Advance(TimeSpan.FromMinutes(6));
        App.Backend.Controls.Delay("users://profiles/find_one_with_options", TimeSpan.FromSeconds(2));
        Open(LayoutDefinitions.GetOtherUserCardListScreen(someone, null));
        Navigation.NavigateHome();
        App.Wait(3);
        Assert.False(App.SeesText("AmberBinder"));
        ProfileManager.Existing.SetProfileHeader(Collector);
        App.Until(() => App.SeesText("AmberBinder"));
    }

    [Fact]
    public void The_gems_lead_to_more_of_them_unless_their_store_is_open()
    {
        App.Screenshot("purse");
        App.Find(Role.Button, "Get more").Press();
        Settle();
        Assert.Equal(("CurrencyStore", "selected"), (Here, App.Find(Role.Tab, "Gems").Value));
        // what is too dear there leads to it once more
        CurrencyStoreHelper.Navigate(CurrencyStoreHelper.COINS_SUBTYPE);
        Settle();
        Assert.False(App.Find(Role.Button, "Get more").IsInteractable);
        // and so does what costs gems there, for whoever has come for gems and looks at the coins now
        App.Press(Key.Escape);
        Settle();
        App.Find(Role.Tab, "Coins").Press();
        var screens = Navigation.ScreenCount;
        CurrencyStoreHelper.Navigate(CurrencyStoreHelper.GEMS_SUBTYPE);
        Settle();
        Assert.Equal(("selected", screens), (App.Find(Role.Tab, "Gems").Value, Navigation.ScreenCount));
        ProfileManager.Existing.ToggleProfileHeaderCurrencyButton(false);
        Assert.False(App.Find(Role.Button, "Get more").IsInteractable);
        ProfileManager.Existing.ToggleProfileHeaderCurrencyButton(true);
        Assert.True(App.Find(Role.Button, "Get more").IsInteractable);
    }

    [Fact]
    public void Whoever_goes_from_one_piece_of_news_to_the_next_by_the_envelope_needs_one_step_back()
    {
        Navigation.NavigateToMail(LayoutDefinitions.MailTabs.Articles);
        Settle();
        App.Find(Role.Button, "Inbox").Press();
        Settle();
        Assert.Equal((2, "Inbox"), (Navigation.ScreenCount, App.FindAll(Role.Tab).Single(static tab => tab.Value == "selected").Label.Split(' ')[0]));
    }

    [Fact]
    public void A_screen_takes_the_room_of_bars_that_go_away()
    {
        Open(LayoutDefinitions.GetMissionsScreen());
        var room = Navigation.Current!.Screen!.Root;
        var before = room.Transform.Height;
        NavigationManager.HideNavButton();
        App.Wait(0.5);
        Assert.Equal(before + NavigationBar.Height, room.Transform.Height);
        NavigationManager.SetTopSectionDisplayMode(LayoutTemplate.DisplayMode.Hidden);
        App.Wait(0.5);
        Assert.Equal(LayoutTemplate.Existing.Transform.Height, room.Transform.Height);
        NavigationManager.ShowNavButton();
        NavigationManager.SetTopSectionDisplayMode(LayoutTemplate.DisplayMode.Small);
        App.Wait(0.5);
        Assert.Equal(before, room.Transform.Height);
    }

    [Fact]
    public void The_second_of_two_quick_requests_gets_what_it_asks_for()
    {
        var told = new List<string>();
        Navigator.Open(LayoutDefinitions.GetMissionsScreen(), _ => told.Add("first"));
        Navigator.Open(LayoutDefinitions.GetMissionsScreen(), _ => told.Add("second"));
        Settle();
        Assert.Equal(["first", "second"], told);
        Assert.Equal(2, Navigation.ScreenCount);
        Navigator.Open(LayoutDefinitions.GetArcadeScreen());
        Navigator.Open(LayoutDefinitions.GetArcadeScreen(), clearStack: true);
        Settle();
        Assert.Equal(1, Navigation.ScreenCount);
        var tabs = NavigationManager.MailTabs();
        Navigator.Open(LayoutDefinitions.GetMailScreen(0, tabs));
        Navigator.Open(LayoutDefinitions.GetMailScreen(1, tabs));
        Settle();
        Assert.Equal(1, Navigation.Current!.Layout!.StartingTab);
    }

    [Fact]
    public void A_double_click_on_the_way_back_ends_at_home()
    {
        Open(LayoutDefinitions.GetSettingsScreen());
        App.FindObject("Header/Page/Column/Row/Icon button").Press();
        var place = App.Stage.Input.Pointers.Position!.Value;
        var pixels = new System.Numerics.Vector2(place.X, App.Stage.Size.Y - place.Y) * App.Stage.PixelScale;
        App.Step(9);
        App.Stage.Input.Press(0, pixels);
        App.Step(3);
        App.Stage.Input.Release(0, pixels);
        App.Step();
        Settle();
        Assert.Equal("HomeMenu", Here);
    }

    [Fact]
    public void An_unsaved_form_asks_once_whichever_way_the_person_leaves()
    {
        var form = OpenForm();
        App.Press(Key.Escape);
        App.Press(Key.Escape);
        Navigator.NavigateBack();
        Assert.Equal(1, form.Asked);
        form.Answer.SetResult(false);
        Settle();
        Assert.Equal("Form", Here);

        form.Answer = new();
        App.FindObject("Home").Press();
        App.FindObject("Home").Press();
        Settle();
        Assert.Equal(("Form", 2), (Here, form.Asked));
        form.Answer.SetResult(true);
        Settle();
        Assert.Equal(("HomeMenu", true), (Here, form.IsDestroyed));
    }

    [Fact]
    public void So_it_does_when_the_window_is_closed()
    {
        var form = OpenForm();
        foreach (var leaves in new[] { false, true })
        {
            form.Answer = new();
            // a double click
            App.Stage.Notices.AskToQuit();
            App.Step();
            App.Stage.Notices.AskToQuit();
            App.Step();
            Assert.False(App.Run.IsQuitting);
            form.Answer.SetResult(leaves);
            App.Step(3);
            Assert.Equal(leaves, App.Run.IsQuitting);
        }
        Assert.Equal(2, form.Asked);
    }

    [Fact]
    public void Whoever_closes_the_window_is_asked_once_for_all_that_is_unfinished()
    {
        var form = OpenForm();
        PopupManager.Existing.InstantiateCommentEntry("Write something", null);
        App.Wait(0.5);
        App.Type("Half a sentence");
        App.Stage.Notices.AskToQuit();
        App.Until(() => App.Sees(Role.Button, "Yes"));
        App.Find(Role.Button, "Yes").Press();
        App.Until(() => App.Run.IsQuitting);
        Assert.Equal(0, form.Asked);
    }

    [Fact]
    public void So_does_one_that_lies_below_what_is_left()
    {
        var form = OpenForm();
        Open(LayoutDefinitions.GetMissionsScreen());
        Assert.Equal(0, form.Asked);
        Navigation.NavigateHome();
        Settle();
        form.Answer.SetResult(false);
        Settle();
        Assert.Equal(("Missions", 1), (Here, form.Asked));
        Navigator.NavigateBack();
        Settle();
        Assert.Equal("Form", Here);

        // and whoever is only just on their way back to it
        form.Answer = new();
        Open(LayoutDefinitions.GetMissionsScreen());
        App.Press(Key.Escape);
        App.FindObject("Home").Press();
        Settle();
        Assert.Equal((2, false), (form.Asked, form.IsDestroyed));
    }

    [Fact]
    public void A_link_shows_its_screen_whatever_lay_above()
    {
        NavMenuToggle.Existing.SetVisible(true);
        App.Wait(0.5);
        App.Await(() => DeepLinkManager.Existing.Navigate("missions", DeepLinkSource.MISSION));
        Settle();
        Assert.Equal((false, "Missions"), (NavMenuToggle.Existing.IsVisible, Here));
        WebBrowserView.LaunchURL(ConfigManager.Get(ConfigSection.URLs, "TermsOfServiceURL", ""));
        App.Wait(0.5);
        Assert.True(WebBrowserView.Existing.IsOpen);
        ScreenLinks.Instance.Open!("velkor://wheel");
        Settle();
        Assert.Equal((false, "PrizeWheel"), (WebBrowserView.Existing.IsOpen, Here));
    }

    [Fact]
    public void The_back_key_closes_a_tray_before_it_leaves_its_screen_also_after_a_way_back_there()
    {
        Open(LayoutDefinitions.GetMissionsScreen());
        var tray = PopupTray.Add(Navigation.Current!.Screen!.Root, new FeedTray(new(FeedType.Trade)));
        tray.Show();
        Open(LayoutDefinitions.GetArcadeScreen());
        App.Press(Key.Escape);
        Settle();
        Assert.Equal(("Missions", true), (Here, tray.Owner.IsActive));
        App.Press(Key.Escape);
        Settle();
        App.Wait(1);
        Assert.Equal(("Missions", false), (Here, tray.Owner.IsActive));
    }

    [Fact]
    public void The_keyboard_stays_before_what_covers_the_window()
    {
        var question = PopupManager.Existing.Instantiate("A question")!;
        Login.LoginScene.Open(Login.ViewState.Signin);
        Settle();
        // the popup lies above the sign-in, which came later
        Assert.True(ReachedByTab().All(item => item.IsBelow(question.Owner)));
        question.Close();
        App.Wait(0.5);
        var signIn = Navigation.Current!.Screen!.Root;
        Assert.Equal([], ReachedByTab().Where(item => !item.IsBelow(signIn.GetAbove<Canvas>()!.Owner)).Select(item => item.Path));
    }

    List<SceneObject> ReachedByTab()
    {
        var reached = new List<SceneObject>();
        for (var i = 0; i < 30; i++)
        {
            App.Press(Key.Tab);
            reached.Add(App.Stage.Input.Selection.Current!);
        }
        return reached;
    }
}
