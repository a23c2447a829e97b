using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;

namespace Velkor.Backend.Pictures.Athletes;

internal sealed class Hair(Look look)
{
    readonly SKColor dark = look.Hair.Darker(0.45f);
    readonly Turn turn = look.Turned(118);
    readonly SKColor shine = look.Hair.Lighter(0.22f);

    /// <summary>What falls behind neck and shoulders.</summary>
    public void DrawBehind(SKCanvas canvas)
    {
        string? shape = look.Style switch
        {
            HairStyle.Long => "M-96 -80 Q-132 40 -124 150 Q-118 220 -92 250 L92 250 Q118 220 124 150 Q132 40 96 -80 Z",
            HairStyle.Bob => "M-96 -80 Q-126 10 -118 96 L-70 118 L70 118 L118 96 Q126 10 96 -80 Z",
            HairStyle.Ponytail => "M60 -110 Q150 -120 158 -20 Q164 90 124 190 Q120 110 104 40 Q96 -20 60 -40 Z",
            _ => null,
        };
        // The hair falls on the side that the face turns away from.
        if (shape != null)
            canvas.Fill(look.Turned(160, -0.5f).Svg(shape, look.Aside > 0 ? -1 : 1), dark);
        if (look.Style == HairStyle.Bun && look.Headwear == Headwear.None)
            canvas.Disc(14, -168, 42, dark);
        if (look.Style == HairStyle.Braids)
        {
            foreach (int side in (int[])[-1, 1])
            {
                for (int i = 0; i < 9; i++)
                    canvas.Fill(Shapes.Oval(side * (104 + (i * 1.5f)), 10 + (i * 25), 32 - i, 30), i % 2 == 0 ? look.Hair : dark);
            }
        }
    }

    /// <summary>What lies on the head when it is bare.</summary>
    public void DrawInFront(SKCanvas canvas)
    {
        if (look.Style == HairStyle.Curls)
        {
            DrawCurls(canvas);
            return;
        }
        using SKPath cover = turn.Svg(look.Style switch
        {
            HairStyle.Buzz => "M-95 -20 Q-104 -96 -62 -132 Q0 -166 62 -132 Q104 -96 95 -20 L86 -56 Q72 -92 40 -96 Q0 -102 -40 -96 Q-72 -92 -86 -56 Z",
            HairStyle.Swept => "M-96 -14 Q-116 -112 -64 -158 Q10 -196 86 -152 Q122 -104 96 -10 L86 -50 Q74 -78 56 -86 Q-20 -84 -64 -116 Q-80 -84 -86 -48 Z",
            HairStyle.Short => "M-96 -10 Q-112 -104 -66 -146 Q0 -184 66 -146 Q112 -104 96 -10 L86 -52 L70 -84 L44 -92 L26 -82 L4 -96 L-18 -84 L-40 -94 L-66 -82 L-86 -52 Z",
            _ => "M-98 20 Q-118 -100 -66 -146 Q0 -182 66 -146 Q118 -100 98 20 L88 -30 Q72 -84 8 -104 Q-66 -84 -88 -30 Z",
        });
        canvas.Fill(cover, look.Hair);
        canvas.Within(cover, () =>
        {
            canvas.Fill(turn.Svg("M30 -200 L52 -90 L80 40 L160 40 L160 -200 Z"), dark);
            canvas.Fill(turn.Svg("M-84 -96 Q-56 -142 0 -152 Q-40 -132 -66 -84 Z"), shine.Fade(0.8f));
            canvas.Fill(turn.Svg("M-46 -100 Q-20 -134 34 -144 Q-4 -122 -22 -92 Z"), shine.Fade(0.5f));
        });
    }

    void DrawCurls(SKCanvas canvas)
    {
        for (int ring = 0; ring < 2; ring++)
        {
            for (int i = 0; i <= 12; i++)
            {
                float angle = MathF.PI * (0.94f + (i * 1.12f / 12));
                float reach = 112 - (ring * 30);
                float x = MathF.Cos(angle) * reach, y = -42 + (MathF.Sin(angle) * reach);
                canvas.Disc(x, y, 27, x > 26 ? dark : look.Hair);
                if (x < 10)
                    canvas.Disc(x - 5, y - 8, 9, shine.Fade(0.7f));
            }
        }
    }
}
