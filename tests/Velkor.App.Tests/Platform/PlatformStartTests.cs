using Velkor.Browser;
using Velkor.Testing;

namespace Velkor.App.Tests;

public sealed class PlatformStartTests : AppTest
{
    [Fact]
    public void A_start_is_tuned_counted_and_can_show_texts()
    {
        App.PrepareApp();
        App.Meanwhile(async () =>
        {
            await App.Backend.Controls.Configure("UI", "Probe", "7");
            return true;
        });
        App.StartAsGuest();
        App.Wait(1);
        Assert.Equal(7, ConfigManager.Get(ConfigSection.UI, "Probe", 0));
        Assert.NotNull(WebBrowserView.Instance);
        App.Step();
        var events = File.ReadAllText(EventLog.Current.Path);
        string[] expected = ["startup.start", "startup.increment", "app_open", "install"];
        Assert.All(expected, name => Assert.Contains($"\"event\":\"{name}\"", events));
        Assert.DoesNotContain("token", events, StringComparison.OrdinalIgnoreCase);
    }
}
