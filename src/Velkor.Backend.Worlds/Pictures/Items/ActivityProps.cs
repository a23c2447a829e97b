/*
 * Draws objects at fixed coordinates in a square of 480, straight onto the caller's canvas. Each
 * is built from back to front, mostly shadow, body, light and then details, so the order of the
 * calls decides what covers what. The methods share only the colours. DrawCup, DrawPennant,
 * DrawNews and DrawLock leave the canvas scaled or turned, so a caller that goes on drawing must
 * save and restore around them.
 */
using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures.Items;

/// <summary>What people do besides collecting, each as a thing that fits a square of 480.</summary>
internal static class ActivityProps
{
    static readonly SKColor gold = new(0xFFF2B431), violet = new(0xFF6C45E6), coral = new(0xFFE5533D), teal = new(0xFF1E9E8F), wood = new(0xFF8A5638);

    /// <summary>Awards.</summary>
    public static void DrawCup(SKCanvas canvas)
    {
        // The cup has units of its own; 320 of them fill the square of 480.
        canvas.Scale(1.5f);
        Cup.Draw(canvas, new Trophy("trophy-pe01", "", Tier.Grand));
    }

    /// <summary>What is done once and for all.</summary>
    public static void DrawMedal(SKCanvas canvas)
    {
        // The darker right-hand band comes first, so that the left one lies over it where they
        // cross.
        foreach ((string band, SKColor colour) in ((string, SKColor)[])[("M306 14 L392 14 L282 226 L222 196 Z", teal.Darker(0.3f)), ("M88 14 L174 14 L262 196 L204 230 Z", teal)])
        {
            using SKPath ribbon = Shapes.Svg(band);
            canvas.Fill(ribbon, SKShader.CreateLinearGradient(new(0, 14), new(0, 230), [colour.Lighter(0.15f), colour.Darker(0.2f)], SKShaderTileMode.Clamp));
        }
        // Runs down the middle of the left band: from 131, halfway between 88 and 174, to the
        // middle of its lower edge at (233, 213).
        canvas.Stroke(Shapes.Svg("M131 14 L233 213"), Colours.Cream.Fade(0.9f), 16);
        // As large as the medal but 12 lower, so only a crescent of shadow shows beneath it.
        canvas.Disc(240, 328, 134, SKColors.Black.Fade(0.3f));
        // Oval takes whole widths and Disc a radius, so 268 here matches the 134 above. The foil's
        // box encloses the same circle.
        canvas.Fill(Shapes.Oval(240, 316, 268, 268), Foil.Metal(new(106, 182, 374, 450), gold));
        // Shows as a groove round the inner disc, which is smaller and sits 2 lower: 6 wide at the
        // top and 2 at the bottom.
        canvas.Disc(240, 316, 104, gold.Darker(0.38f));
        canvas.Fill(Shapes.Oval(240, 318, 200, 200), Foil.Metal(new(140, 218, 340, 418), gold));
        // The dark star lies 5 lower than the light one and makes it look raised.
        canvas.Fill(Shapes.Star(240, 316, 76, 33, 5), gold.Darker(0.5f));
        canvas.Fill(Shapes.Star(240, 311, 76, 33, 5), Colours.Cream);
    }

    /// <summary>Contests: what hangs in the stands.</summary>
    public static void DrawPennant(SKCanvas canvas)
    {
        // Turned before anything is drawn, so cloth, pole and shadow tilt as one.
        canvas.RotateDegrees(-9, 240, 240);
        using SKPath cloth = Shapes.Svg("M92 84 L446 214 Q458 220 446 228 L92 356 Z");
        canvas.Fill(cloth.Moved(4, 14), SKColors.Black.Fade(0.28f));
        canvas.Fill(cloth, SKShader.CreateLinearGradient(new(92, 0), new(446, 0), [coral.Lighter(0.08f), coral.Darker(0.22f)], SKShaderTileMode.Clamp));
        // The cream band is a plain rectangle, taller than the cloth at that place; the clip gives
        // it the slanted ends.
        canvas.Within(cloth, () =>
        {
            canvas.Fill(new SKRect(92, 60, 132, 380), Colours.Cream);
            canvas.Fill(Shapes.Svg("M132 98 L448 214 L448 226 L132 112 Z"), SKColors.White.Fade(0.25f));
        });
        canvas.Fill(Shapes.Star(222, 220, 62, 27, 5), Colours.Cream);
        using SKPath pole = Shapes.Rounded(new(62, 40, 92, 452), 15);
        // Light to dark across the width makes the pole look round. Its right edge at 92 meets the
        // cloth.
        canvas.Fill(pole, SKShader.CreateLinearGradient(new(62, 0), new(92, 0), [wood.Lighter(0.35f), wood.Darker(0.3f)], SKShaderTileMode.Clamp));
        canvas.Disc(77, 38, 24, gold);
    }

    /// <summary>The timeline: a photograph that somebody liked.</summary>
    public static void DrawPhoto(SKCanvas canvas)
    {
        void Photo(float turn, SKColor colour, bool front)
        {
            // Without save and restore the turns would add up, and the front photo would stand at
            // -8 degrees instead of 5.
            canvas.Save();
            canvas.RotateDegrees(turn, 240, 260);
            using SKPath paper = Shapes.Rounded(new(92, 48, 388, 408), 14);
            canvas.Fill(paper.Moved(0, 10), SKColors.Black.Fade(0.28f));
            canvas.Fill(paper, Colours.Cream);
            using SKPath picture = Shapes.Rounded(new(116, 72, 364, 316), 6);
            canvas.Fill(picture, SKShader.CreateLinearGradient(new(0, 72), new(0, 316), [colour.Lighter(0.25f), colour.Darker(0.25f)], SKShaderTileMode.Clamp));
            // Only the front photo shows a portrait. The shoulders are an oval that reaches down
            // to 400, and the clip cuts it at the picture's edge at 316. The cap comes last, to
            // cover the top of the head.
            if (front)
                canvas.Within(picture, () =>
                {
                    canvas.Disc(240, 176, 52, Colours.Cream);
                    canvas.Fill(Shapes.Oval(240, 320, 190, 160), Colours.Cream);
                    canvas.Fill(Shapes.Svg("M184 168 Q184 112 240 112 Q296 112 296 168 L326 174 L326 184 L184 184 Z"), coral);
                });
            canvas.Restore();
        }
        Photo(-13, teal, false);
        Photo(5, violet, true);
        using SKPath heart = Shapes.Svg("M372 448 C300 396 288 352 312 326 C334 304 360 312 372 334 C384 312 410 304 432 326 C456 352 444 396 372 448 Z");
        // Stroked before it is filled: the fill hides the inner half, and a white rim of 9
        // remains.
        canvas.Stroke(heart, SKColors.White, 18);
        canvas.Fill(heart, coral);
    }

    /// <summary>Campaigns: a way with an end.</summary>
    public static void DrawMap(SKCanvas canvas)
    {
        using SKPath map = Shapes.Svg("M36 150 L166 106 L314 150 L444 106 L444 388 L314 432 L166 388 L36 432 Z");
        canvas.Fill(map.Moved(0, 12), SKColors.Black.Fade(0.28f));
        canvas.Fill(map, Colours.Cream);
        canvas.Within(map, () =>
        {
            // The land runs below and beside the map's slanted edge and relies on the clip.
            canvas.Fill(Shapes.Svg("M36 330 Q120 290 200 340 T444 300 L444 440 L36 440 Z"), teal.Lighter(0.45f));
            // Shades only the middle one of three panels, between the creases at 166 and 314, so
            // that the map looks folded.
            canvas.Fill(Shapes.Svg("M166 106 L314 150 L314 432 L166 388 Z"), SKColors.Black.Fade(0.09f));
        });
        // Round caps add half the line's width of 13 to both ends of a dash, so 20 on and 22 off
        // appear as 33 and 9.
        using var dots = SKPathEffect.CreateDash([20, 22], 0);
        using var line = new SKPaint { Style = SKPaintStyle.Stroke, StrokeWidth = 13, StrokeCap = SKStrokeCap.Round, PathEffect = dots, Color = coral, IsAntialias = true };
        using SKPath way = Shapes.Svg("M86 360 Q130 250 212 286 T338 262");
        canvas.DrawPath(way, line);
        // The flag's pole ends at 268, next to the end of the dotted way at (338, 262).
        canvas.Fill(Shapes.Rounded(new(340, 58, 354, 268), 7), wood.Darker(0.2f));
        canvas.Fill(Shapes.Svg("M354 62 L456 96 L354 134 Z"), coral);
        canvas.Disc(347, 54, 14, gold);
    }

    /// <summary>The season: a pass that is worn.</summary>
    public static void DrawPass(SKCanvas canvas)
    {
        using SKPath band = Shapes.Svg("M150 20 L222 148 L258 148 L330 20");
        // The narrow light stroke on top leaves a dark edge of 10 on either side.
        canvas.Stroke(band, violet.Darker(0.35f), 30);
        canvas.Stroke(band, violet.Lighter(0.15f), 10);
        // The band is already drawn, so only the card hangs askew, turned about a point near the
        // band's lower end.
        canvas.Save();
        canvas.RotateDegrees(5, 240, 160);
        using SKPath card = Shapes.Rounded(new(106, 138, 374, 452), 26);
        canvas.Fill(card.Moved(0, 12), SKColors.Black.Fade(0.3f));
        canvas.Fill(card, Foil.Metal(new(106, 138, 374, 452), gold));
        using SKPath inner = Shapes.Rounded(new(126, 198, 354, 432), 14);
        // Leaves a gold border of 20 at the sides and below, and 60 above, where the slot for the
        // band has its place.
        canvas.Fill(inner, SKShader.CreateLinearGradient(new(0, 198), new(0, 432), [violet, violet.Darker(0.45f)], SKShaderTileMode.Clamp));
        // Twenty rays of 9 degrees with gaps as wide. They reach beyond the panel, so the clip
        // ends them at its rounded edge.
        canvas.Within(inner, () => canvas.Fill(Patterns.Rays(240, 316, 20, 240, 0.5f), SKColors.White.Fade(0.09f)));
        canvas.Fill(Shapes.Star(240, 314, 78, 34, 5), Colours.Cream);
        canvas.Fill(Shapes.Rounded(new(204, 156, 276, 178), 11), violet.Darker(0.6f));
        canvas.Restore();
    }

    /// <summary>News, fresh from the press.</summary>
    public static void DrawNews(SKCanvas canvas)
    {
        canvas.RotateDegrees(-6, 240, 240);
        using SKPath behind = Shapes.Rounded(new(92, 62, 436, 424), 10);
        canvas.Fill(behind.Moved(0, 10), SKColors.Black.Fade(0.28f));
        canvas.Fill(behind, Colours.Cream.Darker(0.2f));
        canvas.Fill(Shapes.Rounded(new(52, 52, 408, 428), 10), Colours.Cream);
        SKColor ink = new(0xFF3B3550);
        canvas.Fill(new SKRect(82, 82, 378, 124), ink);
        canvas.Fill(new SKRect(82, 138, 378, 144), ink.Fade(0.6f));
        using SKPath picture = Shapes.Rounded(new(82, 164, 236, 316), 4);
        canvas.Fill(picture, SKShader.CreateLinearGradient(new(0, 164), new(0, 316), [coral.Lighter(0.15f), violet], SKShaderTileMode.Clamp));
        canvas.Fill(Shapes.Star(159, 242, 54, 23, 5), Colours.Cream);
        // Nine lines of text: six beside the picture, and three across the whole page that start
        // at 324, below its end at 316. Every third line is shorter, like the end of a paragraph.
        for (int i = 0; i < 9; i++)
            canvas.Fill(new SKRect(i < 6 ? 256 : 82, 168 + (i * 26), i % 3 == 2 ? 340 : 378, 180 + (i * 26)), ink.Fade(0.32f));
    }

    /// <summary>What is one's own: a padlock of brass.</summary>
    public static void DrawLock(SKCanvas canvas)
    {
        canvas.RotateDegrees(6, 240, 240);
        using SKPath shackle = Shapes.Svg("M136 236 V150 Q136 44 240 44 Q344 44 344 150 V236 H288 V152 Q288 100 240 100 Q192 100 192 152 V236 Z");
        // The foil is fitted to the shape's own bounds, so it follows when the outline is changed.
        // The shackle goes down to 236 and the body, drawn later from 206, hides its feet.
        canvas.Fill(shackle, Foil.Metal(shackle.Bounds, new SKColor(0xFF9AA6BC)));
        using SKPath body = Shapes.Rounded(new(76, 206, 404, 446), 44);
        canvas.Fill(body.Moved(0, 12), SKColors.Black.Fade(0.28f));
        canvas.Fill(body, Foil.Metal(body.Bounds, gold));
        using SKPath plate = Shapes.Rounded(new(100, 230, 380, 422), 28);
        canvas.Fill(plate, SKShader.CreateLinearGradient(new(0, 230), new(0, 422), [violet, violet.Darker(0.4f)], SKShaderTileMode.Clamp));
        // A slanted gleam with square corners, which the clip rounds off to fit the plate.
        canvas.Within(plate, () => canvas.Fill(Shapes.Svg("M100 230 L230 230 L150 422 L100 422 Z"), SKColors.White.Fade(0.14f)));
        canvas.Fill(Shapes.Star(240, 322, 62, 27, 5), gold.Lighter(0.3f));
    }
}
