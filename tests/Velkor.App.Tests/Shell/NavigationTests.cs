using Velkor.Engine;
using Velkor.Testing;
using Velkor.UI;

namespace Velkor.App.Tests.Shell;

public sealed class NavigationTests : ShellTest
{
    string Here => Navigation.Current!.Layout!.Tabs[0].SceneName;

    [Fact]
    public void Goes_forwards_and_back_as_a_person_does()
    {
        Assert.Equal(("HomeMenu", "Pellan-MiddleLayoutContainer0"), (Here, Navigation.CurrentSceneName));
        Open(LayoutDefinitions.GetTradeScreen());
        Assert.Equal("selected", App.Find(Role.Tab, "Trades").Value);
        App.Find(Role.Tab, "Feed").Press();
        App.Wait(0.3);
        Assert.True(App.SeesText("Feed"));
        Assert.EndsWith("-Feed", Navigation.GetMostRecentlyViewedSceneName());

        Open(LayoutDefinitions.GetCampaignJoinScreen("a campaign"));
        App.Find(Role.Button, "Feed").Press();
        Settle();
        Assert.Equal("Feed", Here);
        App.Press(Key.Escape);
        Settle();
        Assert.Equal(("HomeMenu", 1), (Here, Navigation.ScreenCount));
        // a short note keeps nobody
        Open(LayoutDefinitions.GetLocalUserCollectionScreen());
        PopupManager.Existing.ShowPassive("Card locked", 60);
        App.Step(2);
        App.Press(Key.Escape);
        Settle();
        Assert.Equal("HomeMenu", Here);
        // one press too many ends nothing
        App.Press(Key.Escape);
        App.Step();
        Assert.True(App.SeesText("Quit Velkor?"));
        App.Press(Key.Escape);
        App.Step();
        Assert.False(App.SeesText("Quit Velkor?") || App.Run.IsQuitting);
        App.Press(Key.Escape);
        App.Find(Role.Button, "Quit").Press();
        App.Until(() => App.Run.IsQuitting);
    }

    [Fact]
    public void Keys_are_where_they_were_when_one_comes_back()
    {
        string? Chosen() => App.Stage.Input.Selection.Current?.Get<IControl>()?.Label;
        for (var i = 0; i < 40 && Chosen() != "Settings"; i++) App.Press(Key.Tab);
        App.Press(Key.Enter);
        Settle();
        Assert.Equal("Settings", Here);
        App.Press(Key.Escape);
        Settle();
        Assert.Equal(("HomeMenu", "Settings"), (Here, Chosen()));
        // what a popup opens may stay longer than the popup
        PopupManager.Existing.Instantiate("one", confirmCallback: () => PopupManager.Existing.Instantiate("two"));
        App.Wait(0.4);
        App.Press(Key.Enter);
        App.Wait(0.4);
        App.Press(Key.Enter);
        App.Step(2);
        Assert.Equal("Settings", Chosen());
    }

    [Fact]
    public void Keys_go_on_beside_what_is_gone_when_one_comes_back()
    {
        var selection = App.Stage.Input.Selection;
        App.Press(Key.Tab);
        var first = selection.Current;
        for (var i = 0; i < 40 && selection.Current?.Get<IControl>()?.Label != "Settings"; i++) App.Press(Key.Tab);
        var pressed = selection.Current!;
        App.Press(Key.Enter);
        Settle();
        App.Press(Key.Tab);
        pressed.Destroy();
        App.Press(Key.Escape);
        Settle();
        App.Press(Key.Tab);
        Assert.NotEqual(first, selection.Current);
        Assert.True(selection.Current!.IsBelow(Navigation.Current!.Screen!.Root));
    }

    [Fact]
    public void Whoever_goes_by_the_bar_goes_on_in_the_new_screen()
    {
        App.Press(Key.Tab, KeyModifiers.Shift);
        for (var i = 0; i < 3; i++) App.Press(Key.Left);
        App.Press(Key.Enter);
        Settle();
        Assert.Equal("UserCollection", Here);
        App.Press(Key.Tab);
        Assert.True(App.Stage.Input.Selection.Current!.IsBelow(Navigation.Current!.Screen!.Root));
    }

    [Fact]
    public void The_inbox_of_the_menu_opens_where_its_letters_lie()
    {
        using (App.Run.Enter()) MenuEntry.All.First(static entry => entry.Term == "NavMenu/NOTIFICATIONS").Open();
        Settle();
        Assert.Equal("Inbox", App.FindAll(Role.Tab).Single(static tab => tab.Value == "selected").Label);
    }

    [Fact]
    public void Buttons_that_are_only_symbols_speak_the_new_language_too()
    {
        App.Resize(new WindowShape(1600, 1000));
        Assert.True(App.Sees(Role.Button, "Get more") && App.Sees(Role.Button, "Inbox"));
        LocalizationManager.Instance.ChooseLanguage(Language.Named("German")!);
        App.Step();
        Assert.True(App.Sees(Role.Button, "Mehr holen") && App.Sees(Role.Button, "Postfach"));
    }

    [Fact]
    public void The_title_stands_in_line_with_what_is_below_it()
    {
        Open(LayoutDefinitions.GetCraftingScreen());
        var distances = new WindowShape[] { new(750, 1334), new(1000, 1000), new(1920, 1080) }.Select(shape =>
        {
            App.Resize(shape);
            return MathF.Round(LeftOf(App.FindText("Crafting")) - LeftOf(App.Find(Role.Button, "All")));
        });
        Assert.Single(distances.Distinct());
    }

    [Fact]
    public void In_a_wide_window_the_profile_bar_stands_in_the_same_place_on_every_screen()
    {
        App.Resize(new WindowShape(2240, 1334));
        LayoutTemplateData[] screens =
        [
            LayoutDefinitions.GetHomeScreen(), LayoutDefinitions.GetStoreScreen(), LayoutDefinitions.GetMissionsScreen(), LayoutDefinitions.GetLocalUserCollectionScreen(),
            LayoutDefinitions.GetProgressionScreen(), LayoutDefinitions.GetTradeScreen(),
        ];
        var places = screens.Select(screen =>
        {
            Open(screen);
            return (LeftOf(App.FindText(OwnProfile.Current.Model!.Username)), LeftOf(App.Find(Role.Button, "Inbox")));
        }).ToList();
        Assert.Single(places.Distinct());
        // the head of a column ends before it
        Assert.All(App.FindAll(Role.Tab), tab => Assert.True(LeftOf(tab) + SeenPlace.Of(tab.Object, App.Stage.Root).Size.X < places[0].Item1));
    }

    float LeftOf(Found thing) => SeenPlace.Of(thing.Object, App.Stage.Root) is var place ? place.Middle.X - place.Size.X / 2 : 0;

    [Fact]
    public void The_second_of_two_quick_presses_changes_nothing()
    {
        Navigator.Open(LayoutDefinitions.GetMissionsScreen());
        Navigator.Open(LayoutDefinitions.GetMissionsScreen());
        Settle();
        Assert.Equal(2, Navigation.ScreenCount);
        Open(LayoutDefinitions.GetArcadeScreen());
        App.Press(Key.Escape);
        App.Press(Key.Escape);
        Settle();
        Assert.Equal(("Missions", 2), (Here, Navigation.ScreenCount));
    }

    [Fact]
    public void A_screen_over_the_whole_window_covers_the_frame()
    {
        Login.LoginScene.Open(Login.ViewState.Signin);
        Settle();
        Assert.True(App.SeesText("Welcome back"));
        Assert.Throws<AppTestException>(() => App.FindObject("Store").Press());
        Open(LayoutDefinitions.GetMissionsScreen(), clearStack: true);
        Assert.False(App.SeesText("Welcome back"));
        Assert.Equal((1, "Missions"), (Navigation.ScreenCount, Here));
    }

    [Fact]
    public void Whoever_has_chosen_another_language_comes_back_to_screens_that_speak_it()
    {
        Open(LayoutDefinitions.GetUserTrophyScreen(new ProfileViewModel("c0113c70-0000-4000-8000-000100000010", "HannesRookies")));
        Assert.True(App.SeesText("HannesRookies's trophies"));
        Open(LayoutDefinitions.GetTradesMenuScreen());
        App.Until(() => App.SeesText("Open trade"));
        Open(LayoutDefinitions.GetProfileCustomizationScreen());
        App.Until(() => App.Sees(Role.Tab, "Face"));
        var form = App.Stage.Root.GetBelow<Velkor.Customization.DressUpScreen>();
        Open(LayoutDefinitions.GetSettingsScreen());
        using (App.Run.Enter()) LocalizationManager.Instance.ChooseLanguage(Language.Named("German")!);
        App.Press(Key.Escape);
        Settle();
        // what was tried on is not lost
        Assert.Same(form, App.Stage.Root.GetBelow<Velkor.Customization.DressUpScreen>());
        App.Press(Key.Escape);
        Settle();
        App.Until(() => App.SeesText("Freier Tausch"));
        Assert.False(App.SeesText("Open trade"));
        App.Press(Key.Escape);
        Settle();
        Assert.True(App.SeesText("HannesRookies: Trophäen"));
    }

    [Fact]
    public void Who_presses_everything_twice_presses_nothing_behind_a_popup()
    {
        Open(LayoutDefinitions.GetTradesMenuScreen());
        App.Until(() => App.SeesText("Open trade"));
        using (App.Run.Enter()) PopupManager.Existing.Instantiate("It lies over a button.", confirmText: "Fine");
        App.Wait(1);
        App.Find(Role.Button, "Fine").Press(2);
        App.Wait(1);
        Assert.Equal("TradesMenu", Here);
        // a moment later the button is itself again
        App.Find(Role.Button, "A card that I want").Press(2);
        Settle();
        Assert.NotEqual("TradesMenu", Here);
    }

    [Fact]
    public void Nor_do_they_press_anything_on_what_the_first_press_has_opened()
    {
        PressTwice("Menu");
        Assert.True(NavMenuToggle.Existing.IsVisible);
        App.Press(Key.Escape);
        App.Wait(1);
        PressTwice("Arcade 3");
        Assert.Equal("PrizeWheel", Here);
        Assert.DoesNotContain(App.Backend.Controls.Journal, static asked => asked.Route == "arcade://arcade_instances/play");
        Navigation.NavigateHome();
        Settle();
        Open(LayoutDefinitions.GetLocalUserProfileScreen(OwnProfile.Current.Model));
        PressTwice("Back");
        Assert.Equal("HomeMenu", Here);

        void PressTwice(string button)
        {
            App.Find(Role.Button, button).Press(2, apart: 0.3);
            Settle();
            App.Wait(1);
        }
    }

    [Fact]
    public void Nor_do_they_take_back_with_the_second_press_what_the_first_has_done()
    {
        foreach (var (screen, first, then) in new (LayoutTemplateData, string, string)[]
        {
            (LayoutDefinitions.GetLocalUserCollectionScreen(), "Hide signs", "Show signs"),
            (LayoutDefinitions.GetArticlesScreen(), "I like it", "I don't like it any more"),
        })
        {
            Open(screen);
            App.Until(() => Buttons(first).Any());
            Buttons(first).First().Press(2, apart: 0.1);
            App.Wait(1);
            Assert.Single(Buttons(then));
        }
        Open(LayoutDefinitions.GetSettingsScreen());
        App.Find(Role.Toggle, "Sound effects").Press(2, apart: 0.1);
        Assert.Equal("off", App.Find(Role.Toggle, "Sound effects").Value);

        IEnumerable<Found> Buttons(string start) => App.FindAll(Role.Button).Where(button => button.Label.StartsWith(start, StringComparison.Ordinal));
    }

    [Fact]
    public void The_menu_asks_guests_for_an_account_where_one_is_needed()
    {
        NavMenuToggle.Existing.SetVisible(true);
        App.Wait(0.5);
        App.FindObject("Column/Places/NavMenu/CONTESTS").Press();
        App.Until(() => App.Sees(Role.Button, "Continue"));
        Assert.Equal("HomeMenu", Here);
    }
}
