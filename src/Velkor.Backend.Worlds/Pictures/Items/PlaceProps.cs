using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;

namespace Velkor.Backend.Pictures.Items;

/// <summary>The five places of the navigation, plain enough to be told apart at the size of a thumb. Each fits a square of 480.</summary>
internal static class PlaceProps
{
    static readonly SKColor gold = new(0xFFF2B431), violet = new(0xFF6C45E6), coral = new(0xFFE5533D), teal = new(0xFF1E9E8F);

    public static void DrawHome(SKCanvas canvas)
    {
        canvas.Fill(Shapes.Svg("M96 214 L384 214 L384 420 Q384 436 368 436 L112 436 Q96 436 96 420 Z"), Colours.Cream);
        canvas.Fill(Shapes.Svg("M196 436 L196 318 Q196 274 240 274 Q284 274 284 318 L284 436 Z"), violet);
        canvas.Fill(Shapes.Svg("M240 44 Q256 44 268 56 L446 226 Q464 252 432 256 L48 256 Q16 252 34 226 L212 56 Q224 44 240 44 Z"), coral);
        canvas.Fill(Shapes.Star(240, 176, 46, 20, 5), gold.Lighter(0.3f));
    }

    public static void DrawCards(SKCanvas canvas)
    {
        SKColor[] colours = [teal, gold, coral];
        for (int i = 0; i < 3; i++)
        {
            canvas.Save();
            canvas.Scale(0.9f, 0.9f, 240, 260);
            canvas.RotateDegrees((i - 1) * 19, 240, 520);
            using SKPath card = Shapes.Rounded(new(126, 62, 354, 380), 34);
            canvas.Fill(card, Colours.Cream);
            canvas.Fill(Shapes.Rounded(new(148, 84, 332, 358), 18), colours[i]);
            if (i == 2)
                canvas.Fill(Shapes.Star(240, 222, 66, 28, 5), Colours.Cream);
            canvas.Restore();
        }
    }

    public static void DrawKiosk(SKCanvas canvas)
    {
        canvas.Fill(Shapes.Svg("M76 210 L404 210 L404 420 Q404 440 384 440 L96 440 Q76 440 76 420 Z"), Colours.Cream);
        canvas.Fill(Shapes.Rounded(new(116, 262, 364, 366), 14), violet);
        canvas.Fill(Shapes.Svg("M60 366 L420 366 L420 400 L60 400 Z"), new SKColor(0xFF8A5638));
        for (int i = 0; i < 5; i++)
        {
            float left = 36 + (i * 81.6f);
            canvas.Fill(Shapes.Svg(FormattableString.Invariant($"M{left + 12 - (i * 6)} 60 L{left + 81.6 + 6 - (i * 6)} 60 L{left + 81.6} 196 A40.8 40.8 0 0 1 {left} 196 Z")), i % 2 == 0 ? coral : Colours.Cream.Darker(0.06f));
        }
    }

    public static void DrawSwap(SKCanvas canvas)
    {
        void Card(float turn, float x, float y, SKColor colour)
        {
            canvas.Save();
            canvas.RotateDegrees(turn, x, y);
            canvas.Fill(Shapes.Rounded(new(x - 92, y - 126, x + 92, y + 126), 28), Colours.Cream);
            canvas.Fill(Shapes.Rounded(new(x - 72, y - 106, x + 72, y + 106), 14), colour);
            canvas.Restore();
        }
        Card(-9, 150, 196, teal);
        Card(9, 330, 286, coral);
        canvas.Fill(Shapes.Svg("M268 58 L350 58 Q414 58 414 118 L446 118 L394 176 L342 118 L374 118 Q374 98 350 98 L268 98 Z"), gold);
        canvas.Fill(Shapes.Svg("M212 424 L130 424 Q66 424 66 364 L34 364 L86 306 L138 364 L106 364 Q106 384 130 384 L212 384 Z"), gold);
    }

    public static void DrawTiles(SKCanvas canvas)
    {
        SKColor[] colours = [coral, gold, teal, violet];
        for (int i = 0; i < 4; i++)
            canvas.Fill(Shapes.Rounded(SKRect.Create(62 + (i % 2 * 188), 62 + (i / 2 * 188), 166, 166), 40), colours[i]);
    }
}
