using Velkor.Engine;

namespace Velkor.App.Tests.Shell;

/// <summary>Navigation when things go wrong, or at the wrong moment.</summary>
public sealed class MishapTests : ShellTest
{
    sealed class Editor : Component, IInitializer, IEditableInitializer
    {
        public readonly List<string> Told = [];
        public TaskCompletionSource<bool> Answer = new();
        public void Initialize(object? initializerData) => Told.Add($"opened with {initializerData}");
        protected override void OnStart() => Told.Add("started");
        public bool FailsOnLeaving;
        public void TransitionOut()
        {
            Told.Add("left");
            if (FailsOnLeaving) throw new InvalidOperationException("cannot part");
        }
        public Task<bool> TryHaltAsync() => Answer.Task;
    }

    static LayoutTemplateData Tabs(params string[] scenes) => new()
    {
        Tabs = [.. scenes.Select(scene => new ScreenEntry($"{scene}/Canvas") { LiteralTitle = () => scene, InitializerData = scene })],
        Header = LayoutTemplate.HeaderMode.Tabs,
    };

    void Register(string name, Action<SceneObject> build) => App.Stage.Scenes.Register(SceneNames.BuildSceneName(name), ScreenScene.Builder($"{name}/Canvas", build));

    [Fact]
    public void A_tab_that_cannot_be_made_says_so_and_can_be_tried_again()
    {
        var works = false;
        Register("Broken", screen =>
        {
            if (!works) throw new InvalidOperationException("no plan");
            screen.Add(new Label { Text = "It works" });
        });
        Register("Sound", screen => screen.Add(new Label { Text = "All is well" }));
        App.ExpectError("no plan");
        Open(Tabs("Broken", "Sound"));
        App.Find(Role.Tab, "Sound").Press();
        App.Wait(0.2);
        Assert.True(App.SeesText("All is well"));
        App.Find(Role.Tab, "Broken").Press();
        App.Wait(0.2);
        works = true;
        App.Find(Role.Button, "Try again").Press();
        App.Wait(0.2);
        Assert.True(App.SeesText("It works"));
        Assert.False(App.SeesText("All is well"));

        App.ExpectError("There is no scene named 'Pellan-Nowhere'");
        Navigator.Url.NavigateToUrl("Nowhere/Canvas");
        Settle();
        App.Find(Role.Tab, "Sound").Press();
        App.Wait(0.2);
        Assert.True(App.SeesText("All is well"));
    }

    [Fact]
    public void A_screen_opened_with_something_else_than_it_needs_says_so()
    {
        var book = new FeatureBook();
        book.Screen<SetDetailInitializationData>("Set/Canvas", static (screen, opened) => screen.Add(new Label { Text = $"All about {opened.SetId}" }));
        var (name, build) = Assert.Single(book.Scenes);
        App.Stage.Scenes.Register(name, build);
        Open(SetWith(new SetDetailInitializationData("night")));
        Assert.True(App.SeesText("All about night"));
        foreach (var wrong in new object?[] { "night", null })
        {
            App.ExpectError("It needs a SetDetailInitializationData");
            Open(SetWith(wrong));
            Assert.True(App.SeesText("Something went wrong"));
        }

        static LayoutTemplateData SetWith(object? data) => new() { Tabs = [new ScreenEntry("Set/Canvas") { InitializerData = data }] };
    }

    [Fact]
    public void A_screen_learns_what_it_is_opened_with_and_is_asked_before_it_is_left()
    {
        Editor editor = null!;
        Register("Editor", screen => editor = screen.Add<Editor>());
        Open(Tabs("Editor"));
        Assert.Equal(["opened with Editor", "started"], editor.Told);
        App.Press(Key.Escape);
        editor.Answer.SetResult(false);
        Settle();
        Assert.Equal(2, Navigation.ScreenCount);

        // while the question stands, the person goes elsewhere: the answer must not close that screen
        editor.Answer = new TaskCompletionSource<bool>();
        Navigator.NavigateBack();
        Open(LayoutDefinitions.GetMissionsScreen());
        editor.Answer.SetResult(true);
        Settle();
        Assert.Equal(3, Navigation.ScreenCount);
        Assert.Equal("left", editor.Told[^1]);
        Navigator.NavigateBack();
        Settle();
        App.Press(Key.Escape);
        Settle();
        Assert.True(editor.IsDestroyed);
        Assert.Equal(1, Navigation.ScreenCount);
    }

    [Fact]
    public void A_screen_that_fails_when_it_is_left_keeps_nobody()
    {
        Editor editor = null!;
        Register("Editor", screen => (editor = screen.Add<Editor>()).FailsOnLeaving = true);
        Open(Tabs("Editor"));
        App.ExpectError("cannot part");
        Open(LayoutDefinitions.GetMissionsScreen());
        Assert.True(App.SeesText("Missions"));
        App.Press(Key.Escape);
        Settle();
        App.ExpectError("no answer");
        editor.Answer.SetException(new InvalidOperationException("no answer"));
        App.Press(Key.Escape);
        Settle();
        Assert.Equal((1, true), (Navigation.ScreenCount, editor.IsDestroyed));
        Assert.True(App.SeesText("Activities"));
    }

    [Fact]
    public void Everybody_waits_behind_one_sign_while_the_start_is_not_over()
    {
        var late = new TaskCompletionSource();
        _ = Navigation.PostStartupNavigateAsync([late.Task]);
        Settle();
        Navigator.Open(LayoutDefinitions.GetMissionsScreen());
        Navigator.Open(LayoutDefinitions.GetArcadeScreen());
        App.Wait(3);
        Assert.Equal(1, Navigation.ScreenCount);
        Assert.True(LoadingManager.Existing.IsFullScreenLoadingScreenDisplayed());
        late.SetException(new InvalidOperationException("a failure has had its line already"));
        App.Wait(0.1);
        Settle();
        Assert.Equal(3, Navigation.ScreenCount);
        Assert.False(LoadingManager.Existing.IsFullScreenLoadingScreenDisplayed());
        Assert.False(NavigationLocks.Current.IsLocked);
    }

    [Fact]
    public void Of_the_links_that_come_too_early_the_last_one_is_followed()
    {
        var followed = new List<string>();
        var early = App.Stage.Root.New("early").Add<NavigationManager>();
        early.FollowLink = (link, source) =>
        {
            followed.Add($"{source} {link}");
            return Task.FromResult(true);
        };
        early.SetDeepLink("pellan://store", DeepLinkSource.APP_LINK);
        early.SetDeepLink("pellan://missions", DeepLinkSource.TOASTER);
        QurelPlayerPrefs.FtueCompleted.p_Value = true;
        App.Await(() => early.PostStartupNavigateAsync([]));
        early.SetDeepLink("pellan://arcade", DeepLinkSource.MISSION);
        QurelPlayerPrefs.FtueCompleted.p_Value = false;
        early.SetDeepLink("pellan://news", DeepLinkSource.MISSION);
        Assert.Equal(["TOASTER pellan://missions", "MISSION pellan://arcade"], followed);
    }

    [Fact]
    public void What_somebody_has_begun_is_there_however_far_they_have_gone()
    {
        Editor editor = null!;
        Register("Editor", screen => editor = screen.Add<Editor>());
        Open(Tabs("Editor"));
        for (var i = 0; i < 8; i++) Open(LayoutDefinitions.GetCampaignJoinScreen($"campaign {i}"));
        Assert.Equal((6, false), (Navigation.ScreenCount, editor.IsDestroyed));
        for (var i = 0; i < 5; i++)
        {
            App.Press(Key.Escape);
            Settle();
        }
        Assert.True(editor.IsRunning);
    }

    [Fact]
    public void Only_the_newest_screens_are_kept()
    {
        for (var i = 0; i < 7; i++) Open(LayoutDefinitions.GetCampaignJoinScreen($"campaign {i}"));
        Assert.Equal(6, Navigation.ScreenCount);
        for (var i = 0; i < 5; i++)
        {
            App.Press(Key.Escape);
            Settle();
        }
        Assert.Equal("campaign 1", Navigation.Current!.Layout!.Tabs[0].InitializerData);
        App.Press(Key.Escape);
        Settle();
        Assert.Equal("HomeMenu", Navigation.FirstScreenName);
    }
}
