using SkiaSharp;

namespace Velkor.Engine.Tests;

public sealed class AheadTests : DrawnTest
{
    readonly List<string> drawn = [];

    [Fact]
    public void What_is_ahead_is_drawn_bit_by_bit_while_nothing_else_is_and_never_seen()
    {
        var seen = Box(Stage.Root, new Color(0, 1, 0), 300, 600);
        Draw();
        var place = Stage.Root.New("place").Fill();
        place.Transform.AnchoredPosition = new(0, 5000);
        Stage.Ahead = place.Add<Sheet>();
        foreach (var name in new[] { "first", "second", "third" })
        {
            var slow = place.New(name).Fill().Add<Slow>();
            slow.CatchesPointer = true;
            slow.Told = () =>
            {
                if (drawn.LastOrDefault() != name) drawn.Add(name);
                Clock.Now += TimeSpan.FromMilliseconds(20);
            };
        }
        using var surface = SKSurface.Create(new SKImageInfo(750, 1334));
        using var painter = new Painter(Stage, null);
        using var ahead = new Painter(Stage, null);
        painter.Paint(surface.Canvas, Stage.PixelSize);
        Stage.DrawAhead = () => ahead.PaintAhead(surface.Canvas, Stage.PixelSize);
        Stage.Draw = () => painter.Paint(surface.Canvas, Stage.PixelSize);

        var done = Wait.DrawnAhead().AsTask();
        Step();
        Assert.Equal(["first"], drawn);
        seen.Color = new Color(0, 0, 1);
        Step();
        Assert.Equal(["first"], drawn);
        Step(2);
        Assert.Equal(["first", "second", "third"], drawn);
        Step(2);
        Assert.True(done.IsCompletedSuccessfully);

        // the next picture is that of the window alone
        seen.Color = new Color(0, 1, 0);
        Step();
        using var shot = surface.Snapshot();
        using var pixels = SKBitmap.FromImage(shot);
        Assert.Equal((SKColors.Lime, SKColors.Black), (pixels.GetPixel(350, 650), pixels.GetPixel(375, 100)));
        Assert.Null(Stage.Drawing.At(new(375, 100)));
    }

    [Fact]
    public void What_moves_on_and_on_upon_sheets_is_finished_all_the_same()
    {
        var place = Stage.Root.New("place").Fill();
        place.Transform.AnchoredPosition = new(0, 5000);
        Stage.Ahead = place.Add<Sheet>();
        for (var i = 0; i < 3; i++)
        {
            var slow = place.New($"sheet {i}").Fill().Add<Sheet>().Owner.New("slow").Fill().Add<Slow>();
            slow.Told = () => Clock.Now += TimeSpan.FromMilliseconds(20);
            slow.Owner.Add<Restless>();
        }
        using var surface = SKSurface.Create(new SKImageInfo(750, 1334));
        using var ahead = new Painter(Stage, null);
        Draw();
        Stage.DrawAhead = () => ahead.PaintAhead(surface.Canvas, Stage.PixelSize);
        var done = Wait.DrawnAhead().AsTask();
        Step(8);
        Assert.True(done.IsCompletedSuccessfully);
    }

    [Fact]
    public void Whoever_was_disturbed_begins_anew_and_goes_on_where_they_were()
    {
        var (drawings, sheet) = (0, Stage.Root.New("place").Add<Sheet>());
        Draw();
        Stage.DrawAhead = () => ++drawings > 0;
        using var stop = new CancellationTokenSource();
        var disturbed = DrawThree(stop.Token);
        Step(2);
        stop.Cancel();
        Stage.Ahead = null;
        Step();
        Assert.True(disturbed.IsCanceled);
        Assert.Equal(2, drawings);
        var done = DrawThree(default);
        Step(3);
        Assert.True(done.IsCompletedSuccessfully);
        Assert.Equal(3, drawings);

        async Task DrawThree(CancellationToken token)
        {
            Stage.Ahead = sheet;
            for (var step = 0; step < 3; step++) await Wait.DrawnAhead(token);
        }
    }

    sealed class Restless : Component, IAnimated
    {
        public void Animate(float seconds) => Owner.Get<Slow>()!.Color = new Color(Stage.Time.Frame % 2, 0, 0);
    }

    sealed class Slow : Graphic
    {
        public Action Told { get; set; } = null!;

        protected internal override void Draw(DrawPen pen)
        {
            Told();
            pen.Canvas.DrawRect(pen.Box, pen.Fill(new Color(1, 0, 0)));
        }
    }
}
