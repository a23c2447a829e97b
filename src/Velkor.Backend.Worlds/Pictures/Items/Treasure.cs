using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures.Items;

/// <summary>A heap of coins or gems, as the store sells them, or of tickets: "coins-1" to "coins-6" and so on, the last ones the largest.</summary>
internal sealed record Treasure(string Of, int Size, bool Small)
{
    public static Treasure? Parse(string name)
    {
        bool small = name.EndsWith("_s.png", StringComparison.Ordinal);
        string[] parts = name.Replace(small ? "_s.png" : ".png", "", StringComparison.Ordinal).Split('-');
        return name.EndsWith(".png", StringComparison.Ordinal) && parts is ["coins" or "gems" or "tickets", [>= '1' and <= '6']] ? new Treasure(parts[0], parts[1][0] - '0', small) : null;
    }

    public void Draw(SKCanvas canvas)
    {
        canvas.Glow(240, 270, 230, new SKColor(Of switch { "gems" => 0xFF58E0FF, "tickets" => 0xFFE86BD0, _ => 0xFFFFC94D }).Fade(0.5f), SKBlendMode.SrcOver);
        var dice = new Dice($"treasure {Size}");
        int pieces = Of == "tickets" ? Size * 2 : Size * Size * 2;
        // From the back of the heap to the front.
        for (int i = 0; i < pieces; i++)
        {
            float depth = (i + 1f) / pieces, spread = 50 + (Size * 18 * depth), large = 1.75f - (Size * 0.125f);
            // Places that follow the golden section lie evenly, however many there are.
            float x = 240 + (spread * ((((i + 1) * 0.618f % 1) * 2) - 1)), y = 300 + (Size * 15) - ((1 - depth) * Size * 38) - dice.Between(0, 12);
            if (Of == "gems")
                DrawGem(canvas, x, y, dice.Between(34, 50) * large, dice.Between(-24, 24), dice.Next(3));
            else if (Of == "tickets")
                DrawTicket(canvas, x, y, dice.Between(70, 84) * large, dice.Between(-40, 50));
            else
                DrawCoin(canvas, x, y, dice.Between(36, 44) * large, dice.Between(0.45, 0.95), dice.Between(-30, 30));
        }
    }

    static void DrawTicket(SKCanvas canvas, float x, float y, float size, float turn)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.RotateDegrees(turn);
        canvas.Scale(size / 240);
        canvas.Translate(-240, -240);
        PlayProps.DrawTicket(canvas);
        canvas.Restore();
    }

    public static void DrawCoin(SKCanvas canvas, float x, float y, float size, float flat, float turn)
    {
        SKColor gold = new(0xFFF2B431);
        canvas.Save();
        canvas.Translate(x, y);
        canvas.RotateDegrees(turn);
        canvas.Scale(1, flat);
        canvas.Disc(0, 11, size, gold.Darker(0.6f));
        canvas.Disc(0, 0, size, gold.Lighter(0.45f));
        canvas.Disc(0, 0, size * 0.86f, gold.Darker(0.15f));
        canvas.Fill(Shapes.Oval(0, 0, size * 1.56f, size * 1.56f), Foil.Metal(new(-size, -size, size, size), gold));
        canvas.Fill(Shapes.Star(0, 0, size * 0.5f, size * 0.21f, 5), gold.Darker(0.45f));
        canvas.Restore();
    }

    public static void DrawGem(SKCanvas canvas, float x, float y, float size, float turn, int kind)
    {
        SKColor colour = kind switch { 0 => new(0xFF2BC8F2), 1 => new(0xFF7C6BFF), _ => new(0xFF27E0B0) };
        canvas.Save();
        canvas.Translate(x, y);
        canvas.RotateDegrees(turn);
        canvas.Scale(size / 50);
        canvas.Fill(Shapes.Svg("M-30 -34 L30 -34 L50 -8 L0 48 L-50 -8 Z"), colour);
        canvas.Fill(Shapes.Svg("M-30 -34 L-18 -8 L-50 -8 Z M-18 -8 L18 -8 L0 48 Z"), colour.Lighter(0.45f));
        canvas.Fill(Shapes.Svg("M-30 -34 L0 -34 L-18 -8 Z M0 -34 L18 -8 L-18 -8 Z"), colour.Lighter(0.75f));
        canvas.Fill(Shapes.Svg("M30 -34 L50 -8 L18 -8 Z M18 -8 L50 -8 L0 48 Z"), colour.Darker(0.35f));
        canvas.Stroke(Shapes.Svg("M-30 -34 L30 -34 L50 -8 L0 48 L-50 -8 Z"), colour.Darker(0.6f), 2.5f);
        canvas.Restore();
    }
}
