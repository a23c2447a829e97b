using Velkor.Desktop;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests.Desktop;

public sealed class HotReloadTests : AppTest
{
    void ChangeCode(string scene)
    {
        HotReload.Follow(App.Run, scene);
        HotReload.UpdateApplication(null);
    }

    [Fact]
    public void A_scene_that_is_open_alone_is_built_anew()
    {
        App.OpenAlone("Widgets");
        App.Find(Role.Button, "Count presses").Press();
        App.Until(() => App.SeesText("Pressed 1 times"));
        ChangeCode("Widgets");
        App.Until(() => App.SeesText("Pressed 0 times"));
        Assert.Single(App.Stage.Scenes.All, scene => scene.Name == "Widgets");
    }

    [Fact]
    public void In_the_whole_app_only_the_present_screen_is()
    {
        App.StartAsGuest();
        using (App.Run.Enter()) Navigator.Open(LayoutDefinitions.GetSettingsScreen());
        App.Until(() => App.Sees(Role.Button, "Blocked people") && !NavigationManager.Existing.Navigating);
        var before = App.Find(Role.Button, "Blocked people").Object;
        ChangeCode(SceneNames.Boot);
        // one change may follow upon another
        App.Step();
        ChangeCode(SceneNames.Boot);
        App.Until(() => before.IsDestroyed && App.Sees(Role.Button, "Blocked people"));
        App.Wait(1);
        Assert.Single(App.FindAll(Role.Button), button => button.Label == "Blocked people");
        App.Press(Key.Escape);
        App.Until(() => App.SeesText("Activities"));
    }
}
