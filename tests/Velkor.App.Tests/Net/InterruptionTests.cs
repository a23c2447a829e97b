using Velkor.Engine;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.App.Tests.Net;

public sealed class InterruptionTests : ConnectedTest
{
    [Fact]
    public void Maintenance_takes_the_screen_and_lets_go_of_it()
    {
        var me = SignIn().ProfileId!;
        Backend.Maintenance = true;
        App.ExpectError("Under maintenance");
        var calls = App.Await(() => Task.WhenAll(PeopleService.Instance.Find(me), PeopleService.Instance.Find("a")));
        Assert.All(calls, call => Assert.Equal(GeneralResponseCode.UNDER_MAINTENANCE, call.Code));
        App.Until(() => App.SeesText("We'll be right back"));
        var held = Manager.DelayIfMaintenanceModeAsync();
        App.Wait(65);
        Assert.False(held.IsCompleted);
        Assert.Equal(3, Asked("discovery://maintenance_mode").Count());

        Localization.Current.Language = Language.Named("German")!;
        // a double click opens one window
        App.Find(Role.Button, "Hilfe").Press(2);
        Assert.Equal("https://velkor.example/status", ((NoHost)App.Stage.Host).Opened.Single().ToString());

        Backend.Maintenance = false;
        App.Until(() => !App.SeesText("Wir sind gleich zurück"), seconds: 31);
        App.Until(() => held.IsCompleted);
        Assert.True(App.Await(() => PeopleService.Instance.Find(me)).IsSuccess);
    }

    [Fact]
    public void A_version_that_is_too_old_can_only_be_updated()
    {
        var me = SignIn().ProfileId!;
        Backend.MinimumVersion = new Version(20, 0);
        App.ExpectError("Version 20.0 or later is needed");
        App.Await(() => Task.WhenAll(PeopleService.Instance.Find(me), PeopleService.Instance.Find(me)));
        App.Until(() => App.Sees(Role.Button, "Update"));
        Assert.Single(App.Stage.Scenes.All, scene => scene.Name == "Pellan-ForceUpdate");
        Assert.True(ForceUpdateManager.Existing.ShowingForceUpdate);
        // whoever starts the app for the first time: their first page comes behind it, and begins with a button
        App.Open(static root => root.AddButton("Continue", static () => { }).Select());
        App.Wait(0.5);
        App.Press(Key.Enter);
        Assert.Equal(GameConfig.ForceUpdateUrl, ((NoHost)App.Stage.Host).Opened.Single().ToString());
    }
}
