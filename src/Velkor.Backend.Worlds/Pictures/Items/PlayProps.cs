using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;

namespace Velkor.Backend.Pictures.Items;

/// <summary>What people get and use up while they play, each as a thing that fits a square of 480.</summary>
internal static class PlayProps
{
    static readonly SKColor plum = new(0xFF7C2A6E);

    /// <summary>A ticket of the arcade.</summary>
    public static void DrawTicket(SKCanvas canvas)
    {
        canvas.RotateDegrees(-14, 240, 240);
        using SKPath whole = Shapes.Rounded(new(20, 130, 460, 350), 22);
        using SKPath left = Shapes.Oval(20, 240, 62, 62), right = Shapes.Oval(460, 240, 62, 62);
        using SKPath half = whole.Op(left, SKPathOp.Difference), ticket = half.Op(right, SKPathOp.Difference);
        canvas.Fill(ticket.Moved(0, 14), SKColors.Black.Fade(0.3f));
        canvas.Fill(ticket, SKShader.CreateLinearGradient(new(0, 130), new(0, 350), [plum.Lighter(0.28f), plum], SKShaderTileMode.Clamp));
        canvas.Within(ticket, () =>
        {
            canvas.Fill(Patterns.Rays(240, 240, 26, 330, 0.5f), SKColors.White.Fade(0.1f));
            for (int i = 0; i < 9; i++)
                canvas.Disc(368, 144 + (i * 24), 4.5f, Colours.Cream.Fade(0.75f));
        });
        canvas.Stroke(Shapes.Rounded(new(66, 152, 346, 328), 12), Colours.Cream.Fade(0.85f), 6);
        canvas.Fill(Shapes.Star(206, 242, 68, 29, 5), Colours.Cream);
        canvas.Fill(Shapes.Star(412, 240, 20, 9, 5), Colours.Cream);
    }
}
