using System.Numerics;
using SkiaSharp;
using Velkor.Backend.Controls;
using Velkor.Engine;
using Velkor.Redemption;
using Velkor.Testing;

namespace Velkor.App.Tests.Shell;

public sealed class DrawnAheadTests : AppTest
{
    const string Cards = "collectibles://collectible_binder/find";

    readonly SKSurface surface;
    readonly Painter painter, ahead;
    int drawn;

    public DrawnAheadTests()
    {
        // a tenth of the pixels
        App.Stage.Resize(75, 134);
        surface = SKSurface.Create(new SKImageInfo(App.Stage.PixelSize.Width, App.Stage.PixelSize.Height));
        (painter, ahead) = (new Painter(App.Stage, null), new Painter(App.Stage, null));
        App.Stage.Draw = () => painter.Paint(surface.Canvas, App.Stage.PixelSize);
        App.Stage.DrawAhead = () =>
        {
            drawn++;
            return ahead.PaintAhead(surface.Canvas, App.Stage.PixelSize);
        };
    }

    List<string> Places => [.. App.Stage.Root.Children.Select(static item => item.Name).Where(static name => name == "Drawn ahead")];

    int Asked => App.Backend.Controls.Journal.Count(static entry => entry.Route == Cards);

    static float LowerEdgeOf(SceneObject item)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        item.Transform.GetCorners(corners);
        return corners[0].Y;
    }

    void UntilDone(Action? look = null)
    {
        var quiet = 0;
        App.Until(() =>
        {
            look?.Invoke();
            return (quiet = App.Stage.Ahead is null ? quiet + 1 : 0) > 200;
        }, seconds: 120);
    }

    [Fact]
    public void What_is_seen_later_is_drawn_ahead_once_while_home_rests_and_given_up_for_whoever_presses()
    {
        using var output = new SilentOutput();
        SoundMixer.Current.Connect(output);
        App.StartAsGuest();
        App.Stage.Input.Move(0, new(37, 90));
        App.Until(() => drawn > 3, seconds: 60);
        Assert.Contains("Drawn ahead", Places);
        Assert.False(App.Sees(Role.Button, "Tear it open"));
        // a window that becomes narrow is higher in units
        App.Stage.Resize(30, 134);
        App.Wait(0.1);
        Assert.True(LowerEdgeOf(App.Stage.Ahead!.Owner) >= App.Stage.Size.Y);
        App.Stage.Resize(75, 134);
        App.Press(Key.Tab);
        Assert.Null(App.Stage.Ahead);
        App.Until(() => Places.Count == 0);

        var (before, asked) = (drawn, Asked);
        output.Listen(4);
        App.Until(() => drawn > before && App.Stage.Ahead is not null, seconds: 60);
        UntilDone(() => Assert.Equal(0, output.Listen(FrameTime.StepLength.TotalSeconds).Max(MathF.Abs)));
        Assert.Empty(Places);
        Assert.Equal(asked, Asked);
        Assert.Null(App.Stage.DrawAhead);
        before = drawn;
        App.Wait(5);
        Assert.Equal(before, drawn);
    }

    [Fact]
    public void What_the_server_could_not_tell_is_drawn_ahead_later_and_never_during_a_celebration()
    {
        App.WatchesCelebrations = true;
        App.StartAsGuest();
        App.Backend.Controls.Fail(Cards, new RouteFailure { Status = 500 });
        App.ExpectError("HTTP 500");
        App.Until(() => App.Stage.Ahead is not null, seconds: 60);
        App.Wait(2);
        Assert.Equal(0, drawn);
        App.Backend.Controls.RestoreRoutes();

        App.Find(Role.Button, "Open").Press();
        App.Until(() => App.Sees(Role.Button, "Tear it open"));
        App.Wait(5);
        Assert.Null(App.Stage.Ahead);
        RedemptionCelebrationManager.Existing.Skip();
        UntilDone();
        Assert.NotEqual(0, drawn);
    }

    public override void Dispose()
    {
        base.Dispose();
        painter.Dispose();
        ahead.Dispose();
        surface.Dispose();
    }
}
