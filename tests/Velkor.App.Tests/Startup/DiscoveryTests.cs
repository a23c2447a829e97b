using Velkor.App.Tests.Net;

namespace Velkor.App.Tests;

public sealed class DiscoveryTests : ConnectedTest
{
    [Fact]
    public void The_backend_learns_of_opening_and_returning_once_and_sets_the_clock()
    {
        SignIn();
        Backend.ClockOffset = TimeSpan.FromSeconds(100);
        var manager = DiscoveryManager.Create();
        var returns = 0;
        GlobalEventDispatcher.Existing.dispatcher.AddListener<AppRefocusedEvent>(_ => returns++);
        Assert.True(App.Await(manager.StartupAsync));
        Assert.Equal(100, (DateTimeUtility.UtcNow - App.Clock.GetUtcNow().UtcDateTime).TotalSeconds, 1.0);

        foreach (var focused in (bool[])[false, true, false, true])
        {
            App.Stage.Notices.SetFocus(focused);
            App.Step(3);
        }
        App.Wait(2);
        Assert.Equal((2, 1, 1), (Asked("users://profiles/active").Count(), Asked("discovery://on_app_focus").Count(), returns));

        manager.SetDiscoveryManagerStatus(false);
        App.Stage.Notices.SetFocus(false);
        App.Wait(2);
        Assert.Equal(2, Asked("users://profiles/active").Count());
    }
}
