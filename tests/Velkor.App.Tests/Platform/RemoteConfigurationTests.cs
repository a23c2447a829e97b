using Velkor.Marketing;
using Velkor.Testing;

namespace Velkor.App.Tests;

public sealed class RemoteConfigurationTests : AppTest
{
    public RemoteConfigurationTests() => App.PrepareApp();

    void Set(params (string Key, string Value)[] values)
    {
        foreach (var (key, value) in values) App.Meanwhile(async () =>
        {
            await App.Backend.Controls.Configure("UI", key, value);
            return true;
        });
    }

    SwrveManager Manager()
    {
        using (App.Run.Enter()) return SwrveManager.Create();
    }

    [Fact]
    public void Remote_values_come_before_the_apps_own()
    {
        Set(("Number", "12"), ("Half", "0.5"), ("State", "On"), ("Names", """["a","b"]"""), ("None", "null"));
        var manager = Manager();
        Assert.True(App.Await(manager.StartupAsync));
        using var entered = App.Run.Enter();
        ConfigManager.Initialize(manager);
        Assert.Equal((12, 0.5f), (ConfigManager.Get(ConfigSection.UI, "Number", 1), ConfigManager.Get(ConfigSection.UI, "Half", 1f)));
        Assert.Equal(FeatureState.On, ConfigManager.Get(ConfigSection.UI, "State", FeatureState.Off));
        Assert.Equal(["a", "b"], ConfigManager.GetArray<string>(ConfigSection.UI, "Names"));
        Assert.Null(ConfigManager.GetArray(ConfigSection.UI, "None", ["fallback"]));
        Assert.Equal(7, ConfigManager.Get(ConfigSection.UI, "Missing", 7));
    }

    [Theory]
    [InlineData("abc")]
    [InlineData("[1,2]")]
    public void What_cannot_be_read_is_reported_once_and_falls_back(string value)
    {
        Set(("Number", value), ("List", "1,2"));
        var manager = Manager();
        App.Await(manager.StartupAsync);
        App.ExpectError("Cannot convert value");
        App.ExpectError("Cannot convert value");
        using var entered = App.Run.Enter();
        ConfigManager.Initialize(manager);
        for (var i = 0; i < 2; i++)
        {
            Assert.Equal(5, ConfigManager.Get(ConfigSection.UI, "Number", 5));
            Assert.Equal([3], ConfigManager.GetArray(ConfigSection.UI, "List", [3]));
        }
    }

    [Fact]
    public void The_start_waits_a_second_and_takes_a_later_answer()
    {
        App.Backend.Controls.Delay("configuration://resources/get", TimeSpan.FromSeconds(1.5));
        var manager = Manager();
        var told = 0;
        manager.OnSwrveReady += () => told++;
        var from = App.Clock.GetUtcNow();
        Assert.Equal((true, false), (App.Await(manager.StartupAsync), manager.IsSwrveReady));
        Assert.InRange((App.Clock.GetUtcNow() - from).TotalSeconds, 0.9, 1.2);
        App.Until(() => manager.IsSwrveReady);
        Assert.True(App.Await(manager.StartupAsync));
        Assert.Equal(1, told);
        Assert.Single(App.Backend.Controls.Journal);
    }

    [Fact]
    public void Objects_stand_in_the_configured_order()
    {
        var row = App.Stage.Root.New("Row");
        var items = new[] { "other", "home", "trade", "store" }.ToDictionary(name => name, row.New);
        SwrveOrderSetter.SetObjectOrder(items, "Store, home ,Missing,Trade");
        Assert.Equal(["store", "home", "trade", "other"], row.Children.Select(child => child.Name));
        SwrveOrderSetter.SetObjectOrder(items, null);
        Assert.Equal("store", row.Children[0].Name);
    }
}
