/*
 * Paints the neck, then the shirt, then the collar, each covering the seam of what came before.
 * The shapes are written as seen from the front and all pass through one Turn, so that cloth,
 * pattern and folds shift to the side together. Shadows and the club's pattern are drawn too large
 * on purpose and clipped to the shape they belong to.
 */
using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures.Athletes;

/// <summary>Neck, shoulders and chest in the kit of a club.</summary>
internal static class Torso
{
    public static void Draw(SKCanvas canvas, Look look, Club club)
    {
        SKColor cloth = Colours.Of(club.Primary), trim = Colours.Of(club.Secondary);
        SKColor shade = look.Skin.Mix(new SKColor(0x5A, 0x18, 0x2A), 0.38f).Darker(0.22f);
        // 262 is also the half width of the body path at the hem, so the two numbers should change
        // together.
        Turn turn = look.Turned(262, 0.9f);
        // The build goes straight into the numbers of the neck: 1.1 gives a half width of 63.8.
        // The path text is formatted with the invariant culture, because a decimal comma would
        // split one number into two.
        float neck = 58 * look.Build, wide = look.Build;

        using SKPath throat = turn.Svg(FormattableString.Invariant($"M{-neck} 60 L{-neck - 4} 150 L-110 196 L0 260 L110 196 L{neck + 4} 150 L{neck} 60 Z"));
        canvas.Fill(throat, look.Skin);
        canvas.Within(throat, () =>
        {
            canvas.Fill(turn.Svg("M-120 60 L-66 92 Q0 188 64 138 L30 200 L10 260 L160 260 L160 40 Z"), shade);
            canvas.Fill(turn.Svg("M-20 190 L-4 236 L-30 214 Z"), shade);
        });

        using SKPath body = turn.Svg("M-66 150 Q-92 178 -160 198 Q-216 214 -236 268 Q-254 330 -262 440 L262 440 Q254 330 236 268 Q216 214 160 198 Q92 178 66 150 Q60 196 0 244 Q-60 196 -66 150 Z")
            .Moved(SKMatrix.CreateScale(wide, 1));
        // The body is turned at its nominal width and only then scaled sideways about x = 0, so
        // the turn works on the same numbers for every build.
        canvas.Fill(body, cloth);
        canvas.Within(body, () =>
        {
            // The pattern goes on before the folds, so that they darken and lighten the stripes
            // along with the cloth.
            DrawPattern(canvas, turn, club, trim);
            // Folds and the side away from the light.
            canvas.Fill(turn.Svg("M70 140 L40 250 L64 330 L48 440 L300 440 L300 140 Z"), cloth.Darker(0.55f).Fade(0.55f));
            canvas.Fill(turn.Svg("M-176 300 L-150 440 L-196 440 Z M176 290 L140 440 L190 440 Z"), SKColors.Black.Fade(0.25f));
            canvas.Fill(turn.Svg("M-224 232 Q-170 196 -104 184 L-150 214 Q-200 236 -224 280 Z"), SKColors.White.Fade(0.22f));
        });
        using SKPath collar = turn.Svg("M-66 150 Q-60 196 0 244 Q60 196 66 150 L80 160 Q74 214 0 268 Q-74 214 -80 160 Z").Moved(SKMatrix.CreateScale(wide, 1));
        canvas.Fill(collar, trim);
        canvas.Within(collar, () => canvas.Fill(turn.Svg("M0 240 L100 130 L100 300 L0 300 Z"), SKColors.Black.Fade(0.3f)));
    }

    /// <summary>
    /// Bands run out to 300 on both sides, past the shirt, so this has to be called inside the clip
    /// of the body.
    /// </summary>
    static void DrawPattern(SKCanvas canvas, Turn turn, Club club, SKColor trim)
    {
        // The pattern follows from the number behind the emblem, so clubs whose emblems are four
        // apart share one: 2 and 6 both get the middle stripe with the side panels.
        switch ((int)club.Emblem % 4)
        {
            case 0:
                // Stripes start at -250 and end at 244. Both ends of a stripe get the same turned
                // x, so it stays upright while the gaps grow narrower on one side and wider on the
                // other.
                for (int x = -250; x <= 250; x += 26)
                    canvas.Line(turn.At(x), 140, turn.At(x), 440, trim.Fade(0.45f), 2.5f);
                break;
            case 1:
                canvas.Fill(turn.Svg("M-300 150 L300 150 L300 262 L120 246 L0 300 L-120 246 L-300 262 Z"), trim.Fade(0.9f));
                break;
            case 2:
                canvas.Fill(turn.Svg("M-14 240 L14 240 L14 440 L-14 440 Z"), trim);
                canvas.Fill(turn.Svg("M-190 180 L-172 180 L-182 440 L-204 440 Z M190 180 L172 180 L182 440 L204 440 Z"), trim);
                break;
            case 3:
                canvas.Fill(turn.Svg("M-300 330 L300 250 L300 300 L-300 380 Z"), trim);
                break;
        }
    }
}
