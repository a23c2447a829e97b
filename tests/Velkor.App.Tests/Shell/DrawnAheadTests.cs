using SkiaSharp;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests.Shell;

public sealed class DrawnAheadTests : AppTest
{
    [Fact]
    public void What_is_seen_later_is_drawn_ahead_once_while_home_rests_and_given_up_for_whoever_presses()
    {
        var drawn = 0;
        using var surface = SKSurface.Create(new SKImageInfo(App.Stage.PixelSize.Width, App.Stage.PixelSize.Height));
        using var painter = new Painter(App.Stage, null);
        using var ahead = new Painter(App.Stage, null);
        App.Stage.Draw = () => painter.Paint(surface.Canvas, App.Stage.PixelSize);
        App.Stage.DrawAhead = () =>
        {
            drawn++;
            return ahead.PaintAhead(surface.Canvas, App.Stage.PixelSize);
        };
        App.StartAsGuest();
        App.Until(() => drawn > 3, seconds: 60);
        Assert.Contains("Drawn ahead", Places);
        Assert.False(App.Sees(Role.Button, "Tear it open"));
        App.Press(Key.Tab);
        Assert.Null(App.Stage.Ahead);
        App.Until(() => Places.Count == 0);

        var before = drawn;
        App.Until(() => drawn > before && App.Stage.Ahead is not null, seconds: 60);
        var quiet = 0;
        App.Until(() => (quiet = App.Stage.Ahead is null ? quiet + 1 : 0) > 200, seconds: 120);
        Assert.Empty(Places);
        (before, quiet) = (drawn, 0);
        App.Wait(5);
        Assert.Equal(before, drawn);
    }

    List<string> Places => [.. App.Stage.Root.Children.Select(static item => item.Name).Where(static name => name == "Drawn ahead")];
}
