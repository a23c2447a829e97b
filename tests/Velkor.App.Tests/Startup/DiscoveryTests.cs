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

    [Fact]
    public void Whoever_comes_back_in_another_time_zone_reads_the_time_that_it_is_there()
    {
        // only there can a test travel
        if (OperatingSystem.IsWindows()) return;
        var home = Environment.GetEnvironmentVariable("TZ");
        Assert.NotEqual(9, TimeZoneInfo.Local.BaseUtcOffset.TotalHours);
        Environment.SetEnvironmentVariable("TZ", "Asia/Tokyo");
        try
        {
            foreach (var focused in (bool[])[false, true])
            {
                App.Stage.Notices.SetFocus(focused);
                App.Step();
            }
            Assert.Equal(9, TimeZoneInfo.Local.BaseUtcOffset.TotalHours);
        }
        finally
        {
            Environment.SetEnvironmentVariable("TZ", home);
            TimeZoneInfo.ClearCachedData();
        }
    }
}
