using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests;

public sealed class MotionSceneTests : AppTest
{
    float ButtonHeight => App.Find(Role.Button, "Play").Object.Transform.Position.Y;

    [Fact]
    public void Panels_fold_and_a_show_is_skipped()
    {
        App.PrepareApp().Open("Motion");
        App.Wait(0.5);
        Assert.False(App.SeesText("Five cards"));
        var before = ButtonHeight;
        App.Find(Role.Button, "What is in a pack?").Press();
        App.Wait(0.1);
        Assert.InRange(ButtonHeight, before - 200, before - 10);
        App.Wait(0.3);
        Assert.True(App.SeesText("Five cards"));
        App.Screenshot("motion", new WindowShape(518, 922));
        var opened = ButtonHeight;
        App.Find(Role.Button, "Change that").Press();
        App.Wait(0.2);
        Assert.True(ButtonHeight < opened);

        App.Find(Role.Button, "Play").Press();
        App.Wait(0.5);
        Assert.False(App.SeesText("12,500") || App.SeesText("Set complete"));
        App.Screenshot("motion counts", new WindowShape(518, 922));
        App.Find(Role.Button, "Skip").Press();
        App.Wait(0.1);
        Assert.True(App.SeesText("12,500") && App.SeesText("20 / 20") && App.SeesText("Set complete"));
    }
}
