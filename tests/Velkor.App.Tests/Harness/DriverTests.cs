using SkiaSharp;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests.Harness;

public sealed class DriverTests : AppTest
{
    [Fact]
    public void Acts_as_a_person_does()
    {
        App.Open(root =>
        {
            Things.Put<Counter>(root, "Buy", 20, 20);
            Things.Put<TextBox>(root, "Name", 20, 600);
            Things.Put<Slider>(root, "Handle", 20, 300);
        });
        var buy = App.Find(Role.Button, "Buy");
        buy.Press();
        buy.Press(times: 2);
        Assert.Equal("3", buy.Value);
        Assert.Equal("Buy: 3", App.FindText("Buy").Text);

        var handle = App.FindObject("test/Handle");
        handle.Drag(right: 150, up: -40);
        Assert.Equal("170 -340", handle.Value);
        handle.Scroll(up: 2);
        Assert.Equal("170 -320", handle.Value);
        handle.DragTo(App.Find(Role.TextField));
        Assert.Equal("20 -600", handle.Value);

        handle.Drag(right: 0, up: 300);
        App.Find(Role.TextField, "Name").Type("Zoë 🂡!");
        App.Press(Key.Backspace);
        Assert.Equal("Zoë 🂡", App.Find(Role.TextField).Value);
    }

    [Fact]
    public void Finds_and_presses_only_what_a_person_could()
    {
        var root = App.Open(root =>
        {
            Things.Put<Counter>(root, "Covered", 0, 0);
            Things.Box(root, "lid", 50, 0);
            Things.Put<Counter>(root, "Hidden", 300, 0).Owner.Add<Group>().Alpha = 0;
            Things.Put<Counter>(root, "Outside", -500, 0);
            Things.Put<Counter>(root, "Twice", 0, 300);
            Things.Put<Counter>(root, "Twice", 0, 500);
        });
        Assert.Contains("'Stage/test/lid' covers it", Assert.Throws<AppTestException>(() => App.Find(Role.Button, "Covered").Press()).Message);
        Assert.Contains("Button 'Covered' = '0'", Assert.Throws<AppTestException>(() => App.Find(Role.Button, "Hidden")).Message);
        Assert.False(App.Sees(Role.Button, "Outside"));
        Assert.Contains("There are 2", Assert.Throws<AppTestException>(() => App.Find(Role.Button, "Twice")).Message);
        root.Find("lid")!.Destroy();
        App.Step();
        App.Find(Role.Button, "Covered").Press();
        Assert.Equal("1", App.Find(Role.Button, "Covered").Value);
    }

    [Fact]
    public void Waits_in_app_time_and_comes_back_with_results()
    {
        var begun = App.Clock.GetUtcNow();
        Assert.Equal("read", App.Await(async () =>
        {
            await Task.Delay(TimeSpan.FromMinutes(1), App.Clock);
            return await App.Run.Outside.Run(() => "read");
        }, seconds: 61));
        Assert.InRange((App.Clock.GetUtcNow() - begun).TotalSeconds, 60, 60.1);
        Assert.Contains("within 5 s of app time", Assert.Throws<AppTestException>(() => App.Until(() => false, seconds: 5)).Message);
    }

    [Fact]
    public void Errors_fail_a_test_unless_it_has_announced_them()
    {
        App.ExpectError("no stock");
        App.Run.Log.Error("There is no stock left.");
        App.Step();
        App.Run.Log.Error("Something else broke.");
        Assert.Contains("Something else broke", Assert.Throws<AppTestException>(() => App.Step()).Message);

        var other = new AppDriver();
        other.ExpectError("that never comes");
        Assert.Contains("never came", Assert.Throws<AppTestException>(other.Dispose).Message);
    }

    [Fact]
    public void Saves_a_picture_of_any_moment_in_windows_of_any_shape()
    {
        App.Open(root => Things.Put<Counter>(root, "Buy", 20, 20).Owner.Get<Panel>()!.Color = new Color(1, 0, 0));
        App.Screenshot("harness", new WindowShape(375, 667), new WindowShape(1200, 800, 1.25f));
        using var small = SKBitmap.Decode(Path.Combine(AppDriver.ScreenshotFolder, "harness 375x667.png"));
        using var large = SKBitmap.Decode(Path.Combine(AppDriver.ScreenshotFolder, "harness 1200x800@1.25.png"));
        Assert.Equal((375, 667, 1500, 1000), (small.Width, small.Height, large.Width, large.Height));
        Assert.Equal(SKColors.Red, small.GetPixel(30, 30));
        Assert.Equal(SKColors.Black, small.GetPixel(200, 200));
        Assert.Equal(SKColors.Red, large.GetPixel(40, 40));
    }
}
