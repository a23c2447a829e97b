using Velkor.App.Tests.Shell;
using Velkor.Collectibles;
using Velkor.Customization;
using Velkor.Engine;
using Velkor.Notifications;
using Velkor.Profile;

namespace Velkor.App.Tests.Platform;

public sealed class LauncherTests() : ShellTest("Brimet")
{
    [Fact]
    public void Whoever_wants_no_other_edition_finds_back()
    {
        Open(LayoutDefinitions.GetBundleLauncherScreen(), clearStack: true);
        // somebody new has nothing to go on with elsewhere
        App.Find(Role.Button, "OK").Press();
        App.Find(Role.Button, "Back").Press();
        App.Until(() => App.SeesText("Activities"));
    }

    [Fact]
    public void People_follow_the_same_ones_wherever_they_come_from()
    {
        // the first visit makes them a profile there
        Assert.True(App.Await(() => GameConfig.SwitchApp(GameConfig.AppName.Pellan)));
        App.Await(() => ProfileManager.Existing.Social.Follow("c0113c70-0000-4000-8000-000100000010", follow: true));
        Assert.True(App.Await(GameConfig.SwitchToDefaultApp));
        ProfileManager.Existing.Current!.Follow("somebody");
        Open(LayoutDefinitions.GetBundleLauncherScreen(), clearStack: true);
        App.Until(() => App.FindAll(Role.Button).Exists(static button => button is { Label: "Pellan", IsInteractable: true }));
        Assert.Equal(["somebody"], ProfileManager.Existing.Current!.Following.Keys);
        App.Find(Role.Button, "Pellan").Press();
        App.Until(() => App.SeesText("Activities"));
        Assert.Equal(["c0113c70-0000-4000-8000-000100000010"], ProfileManager.Existing.Current!.Following.Keys);
    }

    [Fact]
    public void What_a_game_was_made_of_can_be_read_in_an_edition_that_has_games()
    {
        Assert.False(IsKnown());
        Assert.True(App.Await(() => GameConfig.SwitchApp(GameConfig.AppName.Pellan)));
        Assert.True(IsKnown());
        Assert.True(App.Await(GameConfig.SwitchToDefaultApp));
        Assert.False(IsKnown());

        static bool IsKnown() =>
            StatEvaluator.EvaluateDefault(new Dictionary<string, Dictionary<string, float>?> { ["batter"] = new() { ["home_run"] = 2 } }, 1) is { Stats: [{ BaseScore: > 0 }] };
    }

    [Fact]
    public void Without_a_server_people_stay_who_they_are_and_find_back()
    {
        App.ExpectError("associated_profiles");
        App.Backend.Controls.Fail("users://profiles/associated_profiles", new());
        Open(LayoutDefinitions.GetBundleLauncherScreen(), clearStack: true);
        App.Until(() => App.Sees(Role.Button, "Try again"));
        Assert.NotNull(ProfileManager.Existing.Current);
        App.Find(Role.Button, "Back").Press();
        App.Until(() => App.SeesText("Activities"));
    }

    [Fact]
    public void Whoever_goes_on_with_what_they_have_begun_in_another_edition_stays_there()
    {
        Assert.True(App.Await(() => GameConfig.SwitchApp(GameConfig.AppName.Pellan)));
        Open(LayoutDefinitions.GetProfileCustomizationScreen());
        App.Until(() => App.Sees(Role.Button, "That's me"));
        var face = CustomizationManager.Existing.Options!.GetAll<AvatarCustomizationDefinition>().First(static face => !face.RequiresUnlock && face.Id != new ProfileViewModel().AvatarId);
        App.Find(Role.Button, face.Name!).Press();
        GoBack();
        App.Press(Key.Escape);
        Settle();
        Assert.Equal(GameConfig.AppName.Pellan, GameConfig.App);
        GoBack();
        App.Find(Role.Button, "Yes").Press();
        App.Until(() => App.SeesText("Activities"));
        Assert.True(GameConfig.IsDefaultAppSet);

        void GoBack()
        {
            NavMenuToggle.Existing.SetVisible(true);
            App.Wait(0.5);
            App.Find(Role.Button, "Apps").Press();
            App.Until(() => App.SeesText("Are you sure?"));
        }
    }

    [Fact]
    public void A_notice_leads_to_the_edition_in_which_something_waits()
    {
        Assert.True(App.Await(() => GameConfig.SwitchApp(GameConfig.AppName.Pellan)));
        using (App.Run.Enter()) LocalNotificationManager.Existing.Plan(NoticeKind.Fusion, "kiln", App.Clock.GetUtcNow().AddHours(2));
        Assert.True(App.Await(GameConfig.SwitchToDefaultApp));
        Open(LayoutDefinitions.GetSettingsScreen(), clearStack: true);
        // nobody is somebody else in the middle of a sentence
        PopupManager.Existing.InstantiateCommentEntry("Write something", null);
        App.Wait(0.5);
        App.Type("Half a sentence");
        Navigation.SetDeepLink("fusion", DeepLinkSource.NOTIFICATION, GameConfig.AppName.Pellan);
        App.Until(() => App.SeesText("What you have typed will be lost."));
        Assert.True(GameConfig.IsDefaultAppSet);
        PopupManager.Existing.ClearAllPopups();
        App.Clock.Advance(TimeSpan.FromHours(2));
        App.Until(() => App.SeesText("Your craft is ready!"));
        App.Wait(0.5);
        App.FindText("Your craft is ready!").Press();
        App.Until(() => GameConfig.App == GameConfig.AppName.Pellan && Navigation.GetMiddleSceneTitle() == "Crafting");
    }

    [Fact]
    public void In_each_edition_people_are_who_they_are_there()
    {
        string[] seen = [Visit(GameConfig.AppName.Pellan), Visit(GameConfig.AppName.Mivoro), Visit(GameConfig.AppName.Pellan)];
        Assert.Equal(seen[0], seen[2]);
        Assert.NotEqual(seen[0], seen[1]);

        string Visit(GameConfig.AppName app)
        {
            Assert.True(App.Await(() => GameConfig.SwitchApp(app)));
            var id = App.Await(() => ProfileService.Instance.GetPreferences()).Preferences!.ProfileId!;
            Assert.True(App.Await(GameConfig.SwitchToDefaultApp));
            return id;
        }
    }
}
