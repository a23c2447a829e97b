/*
 * Builds a crest from one shield path, filled three times at shrinking scales: dark edge, border,
 * then field. Draw derives shield and division from the club, clips the division and the shading
 * to the field, and lets Charges put the emblem on top. It works around the origin and scales to
 * the size asked for, which DrawLogo uses to place the crest in its square.
 */
using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures.Crests;

/// <summary>
/// A club's crest: a shield with a border, a division in the club's colours and its emblem. Shield and division follow
/// from the club, so that no two look alike.
/// </summary>
internal static class Crest
{
    static readonly string[] shields =
    [
        "M-90 -92 L90 -92 L90 10 Q86 78 0 112 Q-86 78 -90 10 Z",
        "M0 -108 Q46 -84 92 -88 Q104 60 0 114 Q-104 60 -92 -88 Q-46 -84 0 -108 Z",
        "M0 -106 L92 -53 L92 53 L0 106 L-92 53 L-92 -53 Z",
        "M0 -104 a104 104 0 1 0 0.1 0 Z",
        "M-96 -74 Q-48 -74 -30 -104 L30 -104 Q48 -74 96 -74 L84 34 Q64 84 0 112 Q-64 84 -84 34 Z",
        "M-62 -104 L62 -104 L100 -40 L62 78 L0 114 L-62 78 L-100 -40 Z",
    ];

    /// <summary>Fits a square of the given size around the point.</summary>
    public static void Draw(SKCanvas canvas, Club club, float x, float y, float size)
    {
        SKColor field = Colours.Of(club.Primary), second = Colours.Of(club.Secondary), third = Colours.Of(club.Accent);
        // Remainder and quotient choose separately, so 30 sums in a row give 30 different pairs. A
        // sum of 31 takes shield 1 (31 % 6) and division 0 (31 / 6 % 5). Another number of shields
        // would change the crests of existing clubs.
        int variant = Math.Abs(club.Location.Length + (club.Nickname.Length * 3) + (int)club.Emblem);
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(size / 236);
        using SKPath shield = Shapes.Svg(shields[variant % shields.Length]);
        // On a nearly black field a darker edge would not show, so the second colour takes its
        // place.
        SKColor edge = field.Luminance() < 0.03f ? second : field.Darker(0.6f);

        canvas.Fill(shield, edge);
        using (SKPath border = shield.Moved(SKMatrix.CreateScale(0.955f, 0.955f)))
            canvas.Fill(border, second);
        using SKPath inner = shield.Moved(SKMatrix.CreateScale(0.88f, 0.88f));
        canvas.Fill(inner, field);
        canvas.Within(inner, () =>
        {
            Divide(canvas, variant / shields.Length % 5, field, second, third);
            canvas.Fill(new SKRect(0, -130, 130, 130), SKColors.Black.Fade(0.14f));
            canvas.Fill(Shapes.Svg("M-130 -130 L40 -130 L-130 60 Z"), SKColors.White.Fade(0.08f));
        });
        canvas.Stroke(inner, edge, 3);

        // The second colour is used only if it stands out from the field; otherwise the accent is
        // taken without a test.
        SKColor mark = second.Contrast(field) > 2.4f ? second : third;
        Charges.Draw(canvas, club.Emblem, 0, 2, 112, mark, field);
        canvas.Restore();
    }

    /// <summary>The crest alone, in a square of 240, with a light edge where it has to stand on something dark.</summary>
    public static void DrawLogo(SKCanvas canvas, Club club, bool overLight)
    {
        // Cutout runs this on a surface of its own, hence the target. The crest drawn next covers
        // all but the rim.
        if (!overLight)
            Cutout.Draw(canvas, new(0, 0, 240, 240), 4, SKColors.White.Fade(0.9f), target => Draw(target, club, 120, 120, 218));
        Draw(canvas, club, 120, 120, 218);
    }

    static void Divide(SKCanvas canvas, int division, SKColor field, SKColor second, SKColor third)
    {
        // Dark fields are lightened instead, since darkening them further would hardly show.
        SKColor quiet = field.Luminance() > 0.12f ? field.Darker(0.24f) : field.Lighter(0.1f);
        // The shapes run past the shield and rely on the caller's clip. A new case also needs a
        // larger divisor in Draw.
        switch (division)
        {
            case 0: canvas.Fill(Shapes.Svg("M0 0 L-130 -130 L-60 -150 Z M0 0 L0 -150 L70 -150 Z M0 0 L130 -90 L130 -20 Z M0 0 L130 60 L100 130 Z M0 0 L30 130 L-40 130 Z M0 0 L-110 130 L-130 60 Z M0 0 L-130 0 L-130 -60 Z"), quiet); break;
            case 1: canvas.Fill(Shapes.Svg("M-130 -130 L130 -130 L130 -62 L-130 -62 Z"), second.Fade(0.9f)); canvas.Fill(Shapes.Svg("M-130 -56 L130 -56 L130 -50 L-130 -50 Z"), third); break;
            case 2: canvas.Fill(Shapes.Svg("M-130 60 L130 -110 L130 -40 L-130 130 Z"), quiet); break;
            case 3: canvas.Fill(Shapes.Svg("M-130 20 L0 -70 L130 20 L130 70 L0 -20 L-130 70 Z"), quiet); break;
            case 4: for (int x = -100; x <= 100; x += 40) canvas.Fill(new SKRect(x - 10, -130, x + 10, 130), quiet); break;
        }
    }
}
