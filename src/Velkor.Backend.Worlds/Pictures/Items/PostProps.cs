using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;

namespace Velkor.Backend.Pictures.Items;

/// <summary>What comes by post, each as a thing that fits a square of 480.</summary>
internal static class PostProps
{
    static readonly SKColor gold = new(0xFFF2B431), violet = new(0xFF6C45E6), coral = new(0xFFE5533D);

    /// <summary>A letter that was opened: its sheet looks out.</summary>
    public static void DrawLetter(SKCanvas canvas)
    {
        canvas.Fill(Shapes.Svg("M34 210 L240 64 L446 210 L446 420 L34 420 Z").Moved(0, 12), SKColors.Black.Fade(0.28f));
        canvas.Fill(Shapes.Svg("M34 210 L218 74 Q240 60 262 74 L446 210 Z"), new SKColor(0xFFCFC1A3));
        using SKPath sheet = Shapes.Rounded(new(84, 88, 396, 380), 10);
        canvas.Fill(sheet, new SKColor(0xFFFFFDF6));
        for (int i = 0; i < 4; i++)
            canvas.Fill(new SKRect(120, 128 + (i * 30), i == 3 ? 270 : 360, 138 + (i * 30)), new SKColor(0xFF3B3550).Fade(0.35f));
        using SKPath front = Shapes.Svg("M34 210 L200 306 Q240 328 280 306 L446 210 L446 396 Q446 422 420 422 L60 422 Q34 422 34 396 Z");
        canvas.Fill(front, SKShader.CreateLinearGradient(new(0, 210), new(0, 422), [Colours.Cream, new(0xFFE6D9BF)], SKShaderTileMode.Clamp));
        canvas.Stroke(Shapes.Svg("M42 414 L204 306 M438 414 L276 306"), new SKColor(0xFFB8A88B), 4);
    }

    /// <summary>A title: a plate of brass, as it is screwed below a picture.</summary>
    public static void DrawPlate(SKCanvas canvas)
    {
        canvas.RotateDegrees(-5, 240, 240);
        using SKPath plate = Shapes.Rounded(new(26, 148, 454, 332), 24);
        canvas.Fill(plate.Moved(0, 12), SKColors.Black.Fade(0.3f));
        canvas.Fill(plate, Foil.Metal(plate.Bounds, gold));
        canvas.Stroke(Shapes.Rounded(new(48, 170, 432, 310), 14), new SKColor(0xFF7A4A06).Fade(0.6f), 5);
        foreach (float x in (ReadOnlySpan<float>)[76, 404])
            canvas.Disc(x, 240, 13, new SKColor(0xFF7A4A06));
        canvas.Fill(Shapes.Star(240, 242, 52, 22, 5), new SKColor(0xFF7A4A06));
        foreach (float x in (ReadOnlySpan<float>)[148, 332])
            canvas.Fill(Shapes.Star(x, 242, 28, 12, 5), new SKColor(0xFF7A4A06));
    }

    /// <summary>A gift in paper and string.</summary>
    public static void DrawParcel(SKCanvas canvas)
    {
        using SKPath parcel = Shapes.Rounded(new(54, 150, 426, 430), 16);
        canvas.Fill(parcel.Moved(0, 14), SKColors.Black.Fade(0.3f));
        canvas.Fill(parcel, SKShader.CreateLinearGradient(new(0, 150), new(0, 430), [coral.Lighter(0.1f), coral.Darker(0.25f)], SKShaderTileMode.Clamp));
        canvas.Within(parcel, () =>
        {
            for (int i = 0; i < 22; i++)
                canvas.Fill(Shapes.Star(92 + (i % 5 * 76) + (i / 5 % 2 * 38), 182 + (i / 5 * 58), 15, 6.5f, 5), Colours.Cream.Fade(0.3f));
            canvas.Fill(Shapes.Svg("M54 150 L190 150 L96 430 L54 430 Z"), SKColors.White.Fade(0.1f));
        });
        canvas.Fill(new SKRect(214, 150, 266, 430), Foil.Metal(new(214, 100, 266, 470), gold));
        canvas.Fill(new SKRect(54, 262, 426, 310), Foil.Metal(new(54, 262, 426, 310), gold));
        foreach (float side in (ReadOnlySpan<float>)[-1, 1])
        {
            canvas.Save();
            canvas.Scale(side, 1, 240, 0);
            canvas.Fill(Shapes.Svg("M240 158 C276 60 392 30 404 86 C414 134 318 158 240 158 Z"), Foil.Metal(new(240, 40, 404, 160), gold));
            canvas.Fill(Shapes.Svg("M262 146 C292 90 362 70 372 94 C380 120 322 142 262 146 Z"), gold.Darker(0.5f));
            canvas.Restore();
        }
        canvas.Disc(240, 152, 30, violet.Darker(0.3f));
        canvas.Fill(Shapes.Star(240, 152, 22, 10, 5), gold.Lighter(0.3f));
    }
}
