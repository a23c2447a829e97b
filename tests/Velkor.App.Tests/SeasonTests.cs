using Velkor.App.Tests.Shell;
using Velkor.Authorization;
using Velkor.Backend.Controls;
using Velkor.Customization;
using Velkor.Engine;
using Velkor.Seasons;
using Velkor.Testing;

namespace Velkor.App.Tests;

public sealed class SeasonTests : ShellTest
{
    void Grant(string bundle)
    {
        App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, bundle));
        App.Meanwhile(() => ProfileManager.Existing.RefreshCurrentProfile());
    }

    static (int Coins, int Gems) Purse => (ProfileManager.Existing.Current!.Coins, ProfileManager.Existing.Current.Gems);

    [Fact]
    public void Levels_are_torn_off_and_the_pass_opens_the_golden_ones()
    {
        Grant("""{"xp": 900, "gems": 400}""");
        Open(LayoutDefinitions.GetProgressionScreen(), clearStack: true);
        App.Until(() => App.Sees(Role.Button, "Claim"));
        App.FindAll(Role.Button).First(static button => button.Label == "Claim").Press();
        App.Until(() => Purse == (1200, 450));
        App.Wait(2);
        App.Screenshot("season-claimed");
        MenuCounts("3");

        App.Find(Role.Button, "Get the season pass").Press();
        App.Wait(1);
        App.Screenshot("season-pass");
        // it is not sold twice while the news are on their way
        App.Backend.Controls.Delay("progressions://progression_instances/my_progression", TimeSpan.FromSeconds(20));
        App.Find(Role.Button, "400 gems").Press();
        App.Until(() => Purse == (1200, 50) && !App.Sees(Role.Button, "Get the season pass"));
        App.Backend.Controls.RestoreRoutes();
        Open(LayoutDefinitions.GetProgressionScreen(), clearStack: true);
        App.Wait(2);
        App.Screenshot("season-with-pass");
        MenuCounts("3+");

        // what was reached before has its golden coupon, too; one press brings both
        App.Find(Role.Button, "Level 2, Season pass").Press();
        Settle();
        App.Until(() => App.SeesText("Ready for you"));
        App.Wait(1);
        App.Screenshot("season-level");
        App.Find(Role.Button, "Claim").Press();
        App.Until(() => Purse == (1500, 50) && !App.Sees(Role.Button, "Claim"));

        // beside the level
        void MenuCounts(string rewards)
        {
            using (App.Run.Enter()) NavMenuToggle.Existing.SetVisible(true);
            App.Until(() => App.Sees(Role.Button, $"Season {rewards} 5"));
            using (App.Run.Enter()) NavMenuToggle.Existing.SetVisible(false);
            App.Wait(1);
        }
    }

    [Fact]
    public void Who_has_done_all_levels_sees_them_done_until_the_pass_adds_more()
    {
        Grant("""{"xp": 100000, "gems": 400}""");
        Open(LayoutDefinitions.GetProgressionScreen(), clearStack: true);
        App.Until(() => App.SeesText("Season complete"));
        App.Until(() => Done() == 1);
        App.Screenshot("season-complete");
        App.Find(Role.Button, "Get the season pass").Press();
        App.Wait(1);
        App.Find(Role.Button, "400 gems").Press();
        App.Until(() => Done() < 1);

        float Done() => App.Stage.Root.GetBelow<SeasonHead>()!.Owner.GetBelow<ProgressBar>()!.Done;
    }

    [Fact]
    public void What_was_taken_is_not_offered_again_while_the_news_of_it_are_on_their_way()
    {
        int Claims() => App.FindAll(Role.Button).Count(static button => button.Label == "Claim");
        App.Resize(new WindowShape(750, 2600));
        Grant("""{"xp": 900}""");
        Open(LayoutDefinitions.GetProgressionScreen(), clearStack: true);
        App.Until(() => Claims() > 0);
        var (claims, coins) = (Claims(), Purse.Coins);
        App.Backend.Controls.Delay("progressions://progression_instances/my_progression", TimeSpan.FromSeconds(8));
        App.FindAll(Role.Button).First(static button => button.Label == "Claim").Press();
        App.Until(() => Purse.Coins > coins);
        App.Wait(1);
        Assert.Equal(claims - 1, Claims());

        // nor what was taken on the level's own screen
        App.Backend.Controls.RestoreRoutes();
        App.Find(Role.Button, "Level 2, For everybody").Press();
        Settle();
        App.Until(() => App.Sees(Role.Button, "Claim"));
        App.Backend.Controls.Delay("progressions://progression_instances/my_progression", TimeSpan.FromSeconds(8));
        App.Find(Role.Button, "Claim").Press();
        App.Until(() => !App.Sees(Role.Button, "Claim"));
        using (App.Run.Enter()) Navigator.NavigateBack();
        Settle();
        Assert.Equal(claims - 2, Claims());
    }

    [Fact]
    public void Whoever_has_taken_everything_is_led_to_their_level_and_sees_the_next_season_from_its_top()
    {
        App.Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(100);
        Grant("""{"xp": 2500}""");
        var season = App.Await(() => ProgressionService.Instance.GetAll(default)).Data![0];
        // one stays to be fetched later, or the season would be gone after its end
        foreach (var level in season.Levels.Where(static level => level.IsClaimable).SkipLast(1)) App.Await(() => ProgressionService.Instance.Claim(season, level, $"press {level.SortKey}"));
        Open(LayoutDefinitions.GetProgressionScreen(), clearStack: true);
        App.Until(() => App.Sees(Role.Button, "Claim") && App.Sees(Role.Button, $"Level {season.CurrentLevel}, For everybody"));
        Assert.False(App.Sees(Role.Button, "Level 1, For everybody"));

        App.Clock.Advance(TimeSpan.FromDays(13));
        App.Until(() => App.Sees(Role.Tab, "Deep Snow"));
        App.Find(Role.Tab, "Deep Snow").Press();
        App.Until(() => App.Sees(Role.Button, "Level 1, For everybody"));
    }

    [Fact]
    public void A_pass_that_was_bought_while_the_line_was_cut_is_there()
    {
        Grant("""{"gems": 400}""");
        Open(LayoutDefinitions.GetProgressionScreen(), clearStack: true);
        App.Until(() => App.Sees(Role.Button, "Get the season pass"));
        App.ExpectError("can't connect");
        App.Backend.Controls.Fail("progressions://progression_instances/purchase", new RouteFailure { LosesAnswer = true });
        App.Find(Role.Button, "Get the season pass").Press();
        App.Until(() => App.Sees(Role.Button, "400 gems"));
        App.Find(Role.Button, "400 gems").Press();
        App.Until(() => App.Sees(Role.Button, "OK"), seconds: 60);
        App.Find(Role.Button, "OK").Press();
        App.Until(() => Purse == (1000, 50) && !App.Sees(Role.Button, "Get the season pass"));
    }

    [Fact]
    public void A_face_that_was_bought_meanwhile_is_no_longer_promised()
    {
        var season = App.Await(() => ProgressionService.Instance.GetAll(default)).Data!.Find(static season => season.IsCurrent)!;
        var level = season.Levels.ToList().FindIndex(static level => level.FreeRedeemable.HasCustomizationOfType("avatar"));
        var face = App.Await(() => CustomizationManager.Existing.FetchOptionsWith([]))!.GetAll<AvatarCustomizationDefinition>()
            .First(face => face.Id == season.Levels.ElementAt(level).FreeRedeemable.UnlockedCustomizationIdsOfType("avatar")[0]);
        Open(LayoutDefinitions.GetProgressionLevelDetailsScreen(season.ProgressionInstanceId, level));
        App.Until(() => App.SeesText(face.Name!));
        using (App.Run.Enter()) AvatarDetailPopup.Open(new(face));
        App.Until(() => App.Sees(Role.Button, "Get it for 40 gems"));
        App.Find(Role.Button, "Get it for 40 gems").Press();
        App.Until(() => App.Sees(Role.Button, "OK"));
        App.Find(Role.Button, "OK").Press();
        App.Until(() => App.Sees(Role.Button, "Use this avatar"));
        App.Press(Key.Escape);
        App.Until(() => App.FindAll(Role.Dialog).Count == 0 && !App.SeesText(face.Name!));
    }

    [Fact]
    public void A_pass_that_was_bought_on_the_screen_of_a_level_is_not_sold_again_anywhere()
    {
        App.Resize(new WindowShape(750, 2600));
        Grant("""{"xp": 900, "gems": 400}""");
        Open(LayoutDefinitions.GetProgressionScreen(), clearStack: true);
        App.Until(() => App.Sees(Role.Button, "Get the season pass"));
        App.Find(Role.Button, "Level 2, For everybody").Press();
        Settle();
        App.Until(() => App.Sees(Role.Button, "Get the season pass"));
        App.Find(Role.Button, "Get the season pass").Press();
        App.Until(() => App.Sees(Role.Button, "400 gems"));
        // nothing else tells here how long the pass is of use
        Assert.True(App.SeesText("Ends in"));
        App.Backend.Controls.Delay("progressions://progression_instances/my_progression", TimeSpan.FromSeconds(8));
        App.Find(Role.Button, "400 gems").Press();
        App.Until(() => !App.Sees(Role.Button, "Get the season pass") && !App.Sees(Role.Button, "400 gems"));
        using (App.Run.Enter()) Navigator.NavigateBack();
        Settle();
        Assert.False(App.Sees(Role.Button, "Get the season pass"));
    }

    [Fact]
    public void Whoever_has_just_spent_their_gems_on_another_device_reads_what_is_missing()
    {
        Grant("""{"gems": 400}""");
        Open(LayoutDefinitions.GetProgressionScreen(), clearStack: true);
        App.Until(() => App.Sees(Role.Button, "Get the season pass"));
        App.Find(Role.Button, "Get the season pass").Press();
        App.Until(() => App.Sees(Role.Button, "400 gems"));
        App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, """{"gems": -100}"""));
        App.ExpectError("not enough gems");
        App.Find(Role.Button, "400 gems").Press();
        App.Until(() => App.SeesText("You need 50 more gems to buy this."));
    }

    [Fact]
    public void The_pass_can_be_paid_for_once_Monday_has_filled_the_purse()
    {
        App.Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(100);
        App.Clock.Advance(TimeSpan.FromDays(21));
        Open(LayoutDefinitions.GetProgressionScreen(), clearStack: true);
        foreach (var button in new[] { "Get the season pass", "€5.99", "Buy anyway", "Pretend to pay" })
        {
            App.Until(() => App.Sees(Role.Button, button));
            App.Wait(1);
            App.Find(Role.Button, button).Press();
        }
        App.Until(() => !App.Sees(Role.Button, "Get the season pass"));
        Assert.Equal(50, Purse.Gems);
    }

    [Fact]
    public void What_is_done_once_has_a_list_of_its_own()
    {
        Open(LayoutDefinitions.GetMissionsScreen(), clearStack: true);
        App.Until(() => App.Sees(Role.Tab, "Monthly"));
        App.Find(Role.Tab, "Monthly").Press();
        App.Until(() => App.Sees(Role.Button, "Medals"));
        App.Find(Role.Button, "Medals").Press();
        App.Until(() => App.SeesText("Tear the foil"));
        App.Screenshot("achievements");
        App.FindAll(Role.Button).First(static button => button.Label.StartsWith("Tear the foil", StringComparison.Ordinal)).Press();
        Settle();
        App.Until(() => App.SeesText("Open your first pack."));
        App.Wait(1);
        App.Screenshot("achievement");
        Open(LayoutDefinitions.GetSettingsScreen());
        using (App.Run.Enter()) LocalizationManager.Instance.ChooseLanguage(Language.Named("German")!);
        App.Press(Key.Escape);
        Settle();
        App.Until(() => App.SeesText("Öffne dein erstes Pack."));
    }

    [Fact]
    public void A_season_that_ends_takes_nobody_away_and_stands_beside_the_next_one()
    {
        App.Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(100);
        App.Resize(new WindowShape(750, 2600));
        Grant("""{"xp": 900}""");
        Open(LayoutDefinitions.GetProgressionScreen(), clearStack: true);
        Open(LayoutDefinitions.GetAchievementsScreen());
        App.Clock.Advance(TimeSpan.FromDays(13));
        App.Wait(5);
        Assert.Equal("Medals", Navigation.GetMiddleSceneTitle());

        using (App.Run.Enter()) Navigator.NavigateBack();
        Settle();
        // whoever comes back is shown the season they looked at, and there is still something to fetch
        App.Until(() => App.Sees(Role.Tab, "Deep Snow") && App.SeesText("Claim within"));
        App.Find(Role.Tab, "Deep Snow").Press();
        App.Until(() => App.SeesText("Collect your rewards before they are gone."));
        App.FindAll(Role.Tab).First(static tab => tab.Label.StartsWith("Lantern Weeks", StringComparison.Ordinal)).Press();
        App.Until(() => App.SeesText("Claim within"));
        Assert.True(App.SeesText("Level 5"));

        // whoever takes something there is counted as one visitor
        var coins = Purse.Coins;
        App.FindAll(Role.Button).First(static button => button.Label == "Claim").Press();
        App.Until(() => Purse.Coins > coins);
        App.Wait(1);
        EventLog.Current.Dispose();
        Assert.Single(File.ReadLines(EventLog.Current.Path), static line => line.Contains("navigate_to_ended_season", StringComparison.Ordinal));

        // nobody is promised what can't be had any more
        foreach (var (level, words) in ((string, string)[])[("Level 1", "Done"), ("Level 7", "This season is over.")])
        {
            App.Find(Role.Button, $"{level}, For everybody").Press();
            Settle();
            App.Until(() => App.FindAll(Role.Heading).Exists(heading => heading.Label == words));
            Assert.False(App.SeesText("XP to go"));
            using (App.Run.Enter()) Navigator.NavigateBack();
            Settle();
        }
    }

    [Fact]
    public void What_was_fetched_on_another_device_is_not_offered_on_the_screen_of_its_level()
    {
        Grant("""{"xp": 900}""");
        var season = App.Await(() => ProgressionService.Instance.GetAll(default)).Data![0];
        Open(LayoutDefinitions.GetProgressionLevelDetailsScreen(season.ProgressionInstanceId, 0));
        App.Until(() => App.Sees(Role.Button, "Claim"));
        using var other = App.NewClient();
        other.Token = AuthorizationManager.Jwt;
        var level = $$"""{"progression_instance_id": "{{season.ProgressionInstanceId}}", "level_definition_id": "{{season.Levels[0].LevelId}}", "operation_id": "there"}""";
        Assert.Equal(200, App.Meanwhile(() => other.Post("progressions://progression_instances/claim", level)).Status);
        App.Until(() => !App.Sees(Role.Button, "Claim"));
    }

    [Fact]
    public void The_next_season_begins_at_level_1_also_while_the_bar_still_rises()
    {
        App.Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(100);
        Grant("""{"xp": 900}""");
        Open(LayoutDefinitions.GetProgressionScreen(), clearStack: true);
        App.Clock.Advance(TimeSpan.FromDays(13));
        App.Until(() => App.Sees(Role.Tab, "Deep Snow"));
        App.Wait(1);
        Assert.True(App.Sees(Role.Button, "Level 1"));
    }

    [Fact]
    public void A_season_has_its_name_in_the_language_of_the_moment()
    {
        App.Resize(new WindowShape(750, 1900));
        App.Until(() => App.SeesText("Lantern Weeks"));
        using (App.Run.Enter()) LocalizationManager.Instance.ChooseLanguage(Language.Named("German")!);
        App.Until(() => App.SeesText("Laternenwochen"));
    }

    [Fact]
    public void A_page_of_somebody_says_how_far_they_are()
    {
        App.ExpectError("can't connect");
        App.Backend.Controls.Fail("progressions://progression_instances/get_profile", new RouteFailure { Times = 1, LosesAnswer = true });
        // she comes every day for hours
        Open(LayoutDefinitions.GetOtherUserProfileScreen(new ProfileViewModel("c0113c70-0000-4000-8000-000100000012", "")));
        App.Until(() => App.Stage.Root.GetAllBelow<Label>().Exists(static label => label.Text.StartsWith("Lantern Weeks · ", StringComparison.Ordinal) && !label.Text.Contains("Level 1 ", StringComparison.Ordinal)));
        Assert.DoesNotContain(App.FindAll(Role.Button), static button => button.Label.StartsWith("Lantern Weeks", StringComparison.Ordinal));
    }
}

public sealed class WithoutSeasonTests : AppTest
{
    [Fact]
    public void Where_seasons_are_off_the_profile_bar_has_the_score_in_place_of_the_level()
    {
        App.PrepareApp();
        App.Meanwhile(async () =>
        {
            await App.Backend.Controls.Configure("FeatureStates", "Progressions", "Off");
            return true;
        });
        App.StartAsGuest();
        App.UntilHome();
        App.Until(() => App.SeesText("Score 5"));
        App.Wait(1);
        Assert.False(App.SeesText("Level 1") || App.SeesText("Lantern Weeks"));
    }
}
