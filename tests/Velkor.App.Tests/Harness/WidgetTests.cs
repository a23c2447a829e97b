using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests.Harness;

/// <summary>The example of how the app is tested, on its own widgets.</summary>
public sealed class WidgetTests : AppTest
{
    [Fact]
    public void A_press_is_counted()
    {
        App.PrepareApp().Open("Widgets");
        App.Find(Role.Button, "Count presses").Press();
        App.Until(() => App.SeesText("Pressed 1 times"));
        App.Screenshot("widgets", new WindowShape(518, 922), new WindowShape(1280, 800, 1.25f));
    }
}
