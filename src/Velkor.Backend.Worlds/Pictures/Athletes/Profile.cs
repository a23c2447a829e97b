/*
 * Builds a head in side view from filled paths laid over each other, so the order of the calls is
 * the order of depth. Hair that hangs behind the neck comes first, then the face with its shadows
 * and beard, then the hair at the side, the ear, the cap and at last its peak. The path numbers
 * are fixed and lie around the origin, so place and size come from the transform that the canvas
 * already has.
 */
using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures.Athletes;

/// <summary>The head of a figure, seen from the side and looking right; about 130 units high, with the ear near the origin.</summary>
internal static class Profile
{
    public static void Draw(SKCanvas canvas, Look look, Club club, Lighting lighting)
    {
        SKColor cloth = Colours.Of(club.Primary), trim = Colours.Of(club.Secondary);
        // Halves both parts of the reach for this small form: (14, -6) becomes (7, -3). The rest
        // of the lighting is carried over.
        Lighting close = lighting with { Reach = new(lighting.Reach.X * 0.5f, lighting.Reach.Y * 0.5f) };
        if (look.Style is HairStyle.Long or HairStyle.Ponytail or HairStyle.Braids or HairStyle.Bob)
            canvas.Shaded(Shapes.Svg("M-40 -30 Q-66 0 -92 26 Q-116 44 -142 46 Q-116 62 -84 56 Q-48 46 -28 18 Z"), look.Hair, close);
        using SKPath face = Shapes.Svg("M-44 -20 Q-52 10 -34 34 L-30 66 L8 70 Q14 60 28 60 Q44 60 46 44 L44 34 L50 30 L46 22 L58 14 Q50 0 46 -12 L46 -40 L-30 -44 Z");
        canvas.Shaded(face, look.Skin, close);
        // Shadows and beard are drawn larger than the face, the beard down to y 80 for instance,
        // and rely on this clip to end at the jaw.
        canvas.Within(face, () =>
        {
            canvas.Fill(Shapes.Svg("M0 -44 L70 -44 L70 -2 L34 2 L18 -4 L0 -8 Z"), look.Skin.Mix(new SKColor(0x2A, 0x0E, 0x24), 0.7f).Fade(0.75f));
            canvas.Fill(Shapes.Svg("M48 30 L34 33 L46 36 Z"), look.Skin.Darker(0.7f));
            canvas.Fill(Shapes.Svg("M-50 30 L-14 34 L10 54 L40 62 L40 90 L-50 90 Z"), look.Skin.Darker(0.42f).Fade(0.8f));
            if (look.Beard is Beard.Full or Beard.Goatee)
                canvas.Fill(Shapes.Svg("M-8 8 L6 30 L36 26 L60 40 L50 80 L20 80 L-12 40 Z"), look.Hair);
        });
        canvas.Fill(Shapes.Svg("M-48 -26 L-12 -26 L-14 -4 L-24 8 L-30 36 L-46 26 Z"), look.Hair);
        canvas.Shaded(Shapes.Oval(-14, 4, 18, 28), look.Skin, close);
        using SKPath cap = Shapes.Svg("M-52 -14 Q-62 -74 -4 -80 Q50 -82 54 -26 Q10 -22 -52 -14 Z");
        canvas.Shaded(cap, cloth, close);
        canvas.Shaded(Shapes.Svg("M30 -32 Q60 -34 98 -16 Q104 -8 94 -8 Q64 -18 32 -18 Z"), trim, close);
    }
}
