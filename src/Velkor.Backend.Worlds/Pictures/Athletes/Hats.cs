using SkiaSharp;
using Velkor.Backend.Pictures.Crests;
using Velkor.Backend.Pictures.Drawing;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures.Athletes;

/// <summary>What is worn on the head, with the shadow that it throws on the face.</summary>
internal static class Hats
{
    public static void Draw(SKCanvas canvas, Look look, Face face, Club club)
    {
        SKColor cloth = Colours.Of(club.Primary), trim = Colours.Of(club.Secondary);
        Turn turn = look.Turned(122);
        canvas.Within(face.Outline, () => canvas.Fill(turn.Svg("M-120 -150 L120 -150 L120 -22 Q60 6 0 8 Q-60 6 -120 -22 Z"), new SKColor(0xFFB08C84), SKBlendMode.Multiply));
        // Hair at the temples keeps the hat from floating.
        canvas.Fill(Shapes.Svg("M-97 -70 L-84 -64 L-86 -8 L-94 14 L-100 -20 Z M97 -70 L84 -64 L86 -8 L94 14 L100 -20 Z"), look.Hair.Darker(0.2f));
        if (look.Headwear == Headwear.Cap)
            DrawCap(canvas, look, club, cloth, trim);
        else
            DrawHelmet(canvas, look, club, cloth, trim);
    }

    static void DrawCap(SKCanvas canvas, Look look, Club club, SKColor cloth, SKColor trim)
    {
        Turn turn = look.Turned(122);
        using SKPath crown = turn.Svg("M-106 -52 Q-116 -150 -50 -182 Q0 -200 50 -182 Q116 -150 106 -52 Q0 -86 -106 -52 Z");
        canvas.Fill(crown, cloth);
        canvas.Within(crown, () =>
        {
            canvas.Fill(turn.Svg("M44 -210 Q70 -130 60 -40 L140 -40 L140 -210 Z"), cloth.Darker(0.5f));
            canvas.Fill(turn.Svg("M-92 -100 Q-84 -150 -40 -172 Q-66 -140 -66 -84 Z"), SKColors.White.Fade(0.25f));
            canvas.Stroke(turn.Svg("M-46 -182 Q-64 -130 -56 -60 M46 -182 Q64 -130 56 -60"), SKColors.Black.Fade(0.25f), 2.5f);
        });
        canvas.Disc(0, -192, 8, trim);
        // The brim stands out furthest.
        turn = look.Turned(150, 1.7f);
        using SKPath brim = turn.Svg("M-112 -56 Q0 -96 112 -56 Q134 -34 118 -18 Q60 -48 0 -48 Q-60 -48 -118 -18 Q-134 -34 -112 -56 Z");
        canvas.Fill(brim, trim);
        canvas.Within(brim, () =>
        {
            canvas.Fill(turn.Svg("M20 -100 L40 0 L150 0 L150 -100 Z"), SKColors.Black.Fade(0.35f));
            canvas.Fill(turn.Svg("M-130 -30 Q-60 -56 0 -56 Q60 -56 130 -30 L130 0 L-130 0 Z"), SKColors.Black.Fade(0.28f));
        });
        Badge(canvas, club, look.Turned(122).At(0), -122);
    }

    static void DrawHelmet(SKCanvas canvas, Look look, Club club, SKColor cloth, SKColor trim)
    {
        Turn turn = look.Turned(122);
        using SKPath shell = turn.Svg("M-108 -50 Q-122 -158 -50 -188 Q0 -204 50 -188 Q122 -158 108 -50 L112 40 Q100 62 88 40 L84 -40 Q0 -74 -84 -40 L-88 40 Q-100 62 -112 40 Z");
        canvas.Fill(shell, cloth);
        canvas.Within(shell, () =>
        {
            canvas.Fill(turn.Svg("M40 -210 Q80 -110 70 80 L150 80 L150 -210 Z"), cloth.Darker(0.55f));
            canvas.Fill(turn.Svg("M-10 -210 L10 -210 L8 -60 L-8 -60 Z"), trim);
            canvas.Fill(turn.Svg("M-98 -90 Q-90 -150 -44 -176 Q-74 -136 -76 -80 Z"), SKColors.White.Fade(0.6f));
            canvas.Fill(turn.Svg("M-106 -20 L-100 -20 L-98 30 L-104 30 Z"), SKColors.White.Fade(0.4f));
        });
        using SKPath brim = turn.Svg("M-100 -52 Q0 -90 100 -52 Q112 -38 104 -28 Q52 -54 0 -54 Q-52 -54 -104 -28 Q-112 -38 -100 -52 Z");
        canvas.Fill(brim, cloth.Darker(0.25f));
        Badge(canvas, club, turn.At(0), -122);
    }

    static void Badge(SKCanvas canvas, Club club, float x, float y)
    {
        SKColor ground = Colours.Of(club.Primary);
        SKColor mark = Colours.Of(club.Secondary).Contrast(ground) > 2.2f ? Colours.Of(club.Secondary) : Colours.Of(club.Accent);
        Charges.Draw(canvas, club.Emblem, x, y, 62, mark, ground);
    }

    public static void DrawShades(SKCanvas canvas, Look look, Club club)
    {
        Turn turn = look.Turned(98, 1.15f);
        using SKPath lens = turn.Svg("M-88 -22 Q-44 -32 0 -24 Q44 -32 88 -22 Q92 4 66 20 Q34 30 12 2 Q0 -6 -12 2 Q-34 30 -66 20 Q-92 4 -88 -22 Z");
        SKColor tint = Colours.Of(club.Secondary);
        canvas.Fill(lens, SKShader.CreateLinearGradient(new(-60, -30), new(50, 30), [tint.Lighter(0.35f), tint, Colours.Ink], [0, 0.35f, 0.9f], SKShaderTileMode.Clamp));
        canvas.Within(lens, () => canvas.Fill(turn.Svg("M-70 -40 L-48 -40 L-66 30 L-88 30 Z M-38 -40 L-30 -40 L-48 30 L-56 30 Z"), SKColors.White.Fade(0.55f)));
        canvas.Stroke(lens, Colours.Ink, 5);
    }
}
