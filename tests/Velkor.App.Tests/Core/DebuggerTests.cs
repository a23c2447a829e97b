using SkiaSharp;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests;

public sealed class DebuggerTests : AppTest
{
    [Fact]
    public void Developers_see_what_has_come_since_their_snapshot()
    {
        App.OpenAlone("Small widgets");
        App.Press(Key.F12);
        Assert.False(App.SeesText("Debugger"));
        DebugManager.IsDebugMode = true;
        App.Press(Key.F12);
        App.Find(Role.Button, "Snapshot").Press();
        App.Press(Key.F12);
        Assert.False(App.SeesText("Debugger"));

        var leaked = App.Stage.Root.New("Leaked");
        App.Press(Key.F12);
        App.Find(Role.Button, "Compare").Press();
        App.Until(() => App.SeesText("New since the snapshot: 1"));
        Assert.True(App.SeesText("Stage/Leaked"));
        App.Screenshot("debugger");
        leaked.DestroyNow();
        App.Find(Role.Button, "Compare").Press();
        App.Until(() => App.SeesText("New since the snapshot: 0"));
        App.Find(Role.Button, "Clean up").Press();
        // and not what lies behind
        App.Press(Key.Escape);
        Assert.False(App.SeesText("Debugger"));
    }

    [Fact]
    public void Shared_pictures_count_once_and_a_snapshot_holds_nothing()
    {
        App.OpenAlone("Small widgets");
        var root = App.Stage.Root.New("Pictures");
        using var bitmap = new SKBitmap(512, 1024);
        using var picture = PictureLoader.Decode(bitmap.Encode(SKEncodedImageFormat.Png, 100).ToArray()).Picture!;
        foreach (var name in new[] { "A", "B" }) root.New(name).Add<Image>().Picture = picture.Share();
        var snapshot = new MemorySnapshot(root);
        var seen = Assert.Single(snapshot.Alive, entry => entry.Type == ObjectType.Texture2D);
        Assert.Equal("512x1024 (2Mb) on Stage/Pictures/A", seen.Text);
        root.DestroyNow();
        Assert.DoesNotContain(snapshot.Alive, entry => entry.Type is ObjectType.SceneObject or ObjectType.Component);
        Assert.Equal("1023kb", MemorySnapshot.GetSizeText((1 << 20) - 1));
    }
}
