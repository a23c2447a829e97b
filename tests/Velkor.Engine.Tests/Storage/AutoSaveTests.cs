using Velkor.Testing;

namespace Velkor.Engine.Tests;

public sealed class AutoSaveTests : AppTest
{
    [Fact]
    public void Preferences_are_saved_soon_after_a_change()
    {
        Preferences.Current.SetInt("age", 1);
        var file = Path.Combine(App.Run.DataFolder, "preferences.json");
        App.Step();
        Assert.False(File.Exists(file));
        App.Wait(1);
        Assert.Contains("age", File.ReadAllText(file));
        File.Delete(file);
        App.Wait(1);
        Assert.False(File.Exists(file));
    }
}
