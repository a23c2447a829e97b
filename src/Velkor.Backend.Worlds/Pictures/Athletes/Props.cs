/*
 * Draws the item that a portrait holds, picked by the look, in the same fixed units as the figure.
 * Each item is built from back to front, so the hand closes over the bat and the ball lies in the
 * pocket of the glove. The shapes start from one shared lighting and replace only its reach, which
 * differs with their size and direction.
 */
using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures.Athletes;

/// <summary>The bat on the shoulder and the glove before the chest, on portraits.</summary>
internal static class Props
{
    static readonly SKColor leather = new(0xFFA4622E), wood = new(0xFFDDAA68);
    static readonly Lighting lighting = new(new SKPoint(-9, -4), null);

    public static void Draw(SKCanvas canvas, Look look, Club club)
    {
        // A value without a case here draws nothing, so a new prop needs its own case.
        switch (look.Prop)
        {
            case Prop.Bat: DrawBat(canvas, look, club); break;
            case Prop.Glove: DrawGlove(canvas, club); break;
        }
    }

    static void DrawBat(SKCanvas canvas, Look look, Club club)
    {
        using SKPath bat = Shapes.Taper(new(226, -96), 36, new(82, 368), 13);
        canvas.Shaded(bat, wood, lighting with { Reach = new(-12, 2) });
        canvas.Fill(Shapes.Svg("M196 -70 L202 -60 L150 120 L146 118 Z"), SKColors.White.Fade(0.45f));
        using SKPath grip = Shapes.Taper(new(112, 272), 15, new(82, 368), 14);
        // The grip ends at the same point as the bat, (82, 368), but with 14 against 13, so that
        // it covers the wood to its edges.
        canvas.Fill(grip, Colours.Ink);
        canvas.Shaded(Shapes.Oval(80, 376, 40, 26), wood, lighting);

        SKColor glove = Colours.Of(club.Secondary);
        using SKPath forearm = Part.Limb(new(214, 470), 50 * look.Build, new(128, 352), 33 * look.Build, 0.1f);
        canvas.Shaded(forearm, look.Skin, lighting with { Reach = new(-16, -8) });
        using SKPath cuff = Part.Limb(new(146, 374), 37 * look.Build, new(120, 338), 36 * look.Build, 0);
        canvas.Shaded(cuff, glove, lighting);
        // Each finger lies 21 lower and a little further left than the last: the one with index 3
        // runs from (105, 359) to (63, 357). They come after bat and grip because they wrap around
        // them.
        for (int finger = 0; finger < 4; finger++)
        {
            using SKPath shape = Part.Limb(new(126 - (finger * 7), 296 + (finger * 21)), 13, new(78 - (finger * 5), 294 + (finger * 21)), 12, 0.05f);
            canvas.Shaded(shape, glove, lighting with { Reach = new(-3, -4) });
        }
    }

    static void DrawGlove(SKCanvas canvas, Club club)
    {
        // The glove is described around its own origin. Moving before turning makes it turn by 24
        // degrees about that origin instead of the canvas's, and the matching Restore keeps both
        // steps from whatever is drawn next.
        canvas.Save();
        canvas.Translate(-104, 356);
        canvas.RotateDegrees(24);
        using SKPath glove = Shapes.Svg("M-70 92 Q-104 30 -96 -22 Q-92 -58 -66 -52 Q-62 -98 -34 -94 Q-16 -118 8 -96 Q36 -104 44 -66 Q72 -70 82 -34 Q102 -44 108 -14 Q108 46 66 96 Z");
        canvas.Shaded(glove, leather, lighting with { Reach = new(-14, -10) });
        canvas.Within(glove, () => canvas.Fill(Shapes.Svg("M-34 70 Q-60 10 -28 -20 Q10 -36 44 -10 Q66 24 40 76 Z"), leather.Darker(0.5f)));
        canvas.Stroke(Shapes.Svg("M-64 -44 L-50 20 M-32 -86 L-26 -18 M8 -90 L6 -24 M44 -60 L34 -10 M-80 60 Q0 30 80 64"), leather.Darker(0.65f), 5);
        canvas.Disc(4, 16, 40, new SKColor(0xFFF7F3EA));
        // The crescent of shade shares the rim of the ball: both ends of its arc, (4, 56) and (36,
        // -8), are 40 away from the centre (4, 16). Move or resize the ball and this path has to
        // follow.
        canvas.Fill(Shapes.Svg("M4 56 A40 40 0 0 0 36 -8 Q30 32 4 56 Z"), new SKColor(0xFFC9C0B4));
        canvas.Stroke(Shapes.Svg("M-26 -8 Q-6 16 -20 44 M34 -10 Q16 14 30 42"), new SKColor(0xFFD5303E), 4.5f);
        canvas.Stroke(Shapes.Svg("M-66 78 Q0 52 66 82"), Colours.Of(club.Secondary), 12);
        canvas.Restore();
    }
}
