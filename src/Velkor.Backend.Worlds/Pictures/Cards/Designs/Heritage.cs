/*
 * Paints a card like an old collector's picture: an aged landscape in a frame, a portrait with
 * faded colours and a ribbon bearing the name. DrawGround clips to the picture rectangle and
 * builds the scene from back to front, with DrawSky choosing the motif by issue. DrawSubject clips
 * to the same rectangle, and DrawFrame then covers the lower edge of the portrait with a strip and
 * the ribbon. Aged gives club colours and fixed ones a common brown cast, so that they sit
 * together on the paper.
 */
using SkiaSharp;
using Velkor.Backend.Pictures.Crests;
using Velkor.Backend.Pictures.Drawing;

namespace Velkor.Backend.Pictures.Cards.Designs;

/// <summary>As found in a grandfather's drawer: a painted sky with rays, a ribbon with the name, faded ink.</summary>
internal sealed class Heritage : CardDesign
{
    /// <summary>
    /// Ground, subject and frame share this rectangle; changing it also means moving the inner line
    /// and the ribbon, whose coordinates are written out.
    /// </summary>
    static readonly SKRect picture = new(46, 46, 690, 978);
    static readonly SKColor paper = new(0xFFF1E4C8);

    protected override Livery Livery { get; } = new(new(0xFF8E2F22), paper, new(0xFFE3B04B), new(Inter.Bold, 100, 0.8f, 0, 0.06f));

    public override void DrawGround(SKCanvas canvas, CardArt art)
    {
        canvas.Fill(CardArt.Area, art.Foil(paper));
        // A secondary colour with a luminance above 0.8 would leave hardly any sky to see, so the
        // primary is toned and used instead.
        SKColor sky = Aged(art.Secondary.Luminance() > 0.8f ? art.Primary.Toned(0.5f, 0.7f) : art.Secondary).Lighter(0.25f);
        canvas.Save();
        canvas.ClipRect(picture);
        // The sky brightens downwards until y 800; Clamp holds the last colour below that.
        canvas.Fill(picture, SKShader.CreateLinearGradient(new(0, 46), new(0, 800), [sky.Darker(0.12f), sky.Lighter(0.5f)], SKShaderTileMode.Clamp));
        DrawSky(canvas, art, sky);
        // A grandstand with pennants on the horizon.
        SKColor stand = Aged(art.Primary).Mix(sky, 0.45f);
        // The stand lies over the sky, and the grass drawn later hides its foot at 820.
        canvas.Fill(Shapes.Svg("M0 640 L120 600 L120 560 L616 560 L616 600 L736 640 L736 820 L0 820 Z"), stand);
        for (int mast = 0; mast < 7; mast++)
        {
            // The masts stand from x 138 to 600, within the roof's span of 120 to 616. They end at
            // 562, two units inside the roof at 560, so no gap shows.
            float x = 138 + (mast * 77);
            canvas.Line(x, 490, x, 562, stand, 4);
            canvas.Fill(Shapes.Polygon(new(x, 490), new(x + 42, 502), new(x, 516)), stand);
        }
        canvas.Fill(Shapes.Svg("M0 730 Q368 680 736 730 L736 1000 L0 1000 Z"), Aged(new SKColor(0xFF5D7F4A)));
        canvas.Restore();
    }

    /// <summary>Rays, then a low sun, a balloon among clouds, and a moonlit night.</summary>
    static void DrawSky(SKCanvas canvas, CardArt art, SKColor sky)
    {
        SKColor light = sky.Lighter(0.6f);
        // Issues 1 to 3 have their own motif; any other number gets the night.
        switch (art.Issue)
        {
            case 1:
                canvas.Fill(Patterns.Rays(368, 560, 22, turn: 0.07f), light.Fade(0.75f));
                break;
            case 2:
                // The largest disc, radius 560, comes first, as it would otherwise hide the
                // smaller ones. Odd rings are mixed 0.55 towards orange and even ones stay plain,
                // which gives the stripes.
                for (int ring = 5; ring > 0; ring--)
                    canvas.Disc(368, 600, ring * 112, light.Mix(new SKColor(0xFFE9A25A), ring % 2 * 0.55f));
                break;
            case 3:
                DrawBalloon(canvas, art, 586, 196);
                foreach ((float x, float y, float size) in (ReadOnlySpan<(float, float, float)>)[(170, 330, 1), (600, 420, 1.25f), (330, 130, 0.8f)])
                {
                    using SKPath cloud = Shapes.Svg("M-110 30 Q-130 -14 -80 -14 Q-64 -62 -10 -48 Q30 -82 62 -30 Q120 -34 112 30 Z");
                    // The matrix scales the cloud about its own origin and then moves it, so x and
                    // y stay card coordinates whatever the size.
                    canvas.Fill(cloud.Moved(SKMatrix.CreateScaleTranslation(size, size, x, y)), light.Lighter(0.3f));
                }
                break;
            default:
                // The dark blue is not quite opaque and lets a trace of the club's sky through.
                canvas.Fill(picture, new SKColor(0xFF2B3A55).Fade(0.82f));
                canvas.Disc(368, 330, 236, new SKColor(0xFFF0DDA8));
                canvas.Disc(290, 270, 34, new SKColor(0xFFE0C888));
                canvas.Disc(470, 420, 48, new SKColor(0xFFE0C888));
                // The sine of x times y scatters the star sizes between 0 and 3 without a dice, so
                // the pattern is the same on each card.
                canvas.Fill(Patterns.Dots(new(60, 60, 676, 560), 92, (x, y) => 1.5f + (MathF.Sin(x * y) * 1.5f)), paper);
                break;
        }
    }

    static void DrawBalloon(SKCanvas canvas, CardArt art, float x, float y)
    {
        // The balloon is drawn about its own origin. The ropes come first, so that the basket and
        // the envelope cover their ends.
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Stroke(Shapes.Svg("M-26 78 L-12 116 M26 78 L12 116"), Aged(Colours.Ink), 2);
        canvas.Fill(new SKRect(-14, 114, 14, 134), Aged(new SKColor(0xFF8A5A32)));
        canvas.Fill(Shapes.Svg("M0 -84 C-96 -84 -84 30 -26 80 H26 C84 30 96 -84 0 -84 Z"), Aged(art.Primary));
        canvas.Fill(Shapes.Svg("M0 -84 C-40 -70 -34 40 -10 80 H10 C34 40 40 -70 0 -84 Z"), paper);
        canvas.Restore();
    }

    /// <summary>
    /// Pulls a colour 0.24 of the way to a warm brown.
    /// </summary>
    static SKColor Aged(SKColor colour) => colour.Mix(new SKColor(0xFFB08A5A), 0.24f);

    /// <summary>
    /// The clip cuts the shoulders off at the picture's edge. The matrix mixes a little of each
    /// channel into the others and weakens blue most: white keeps its full red but falls to about
    /// 0.88 in blue, which gives the yellowed look. Its last row leaves alpha alone.
    /// </summary>
    public override void DrawSubject(SKCanvas canvas, CardArt art)
    {
        canvas.Save();
        canvas.ClipRect(picture);
        // Colours that have seen some summers.
        canvas.Filtered(SKColorFilter.CreateColorMatrix([0.86f, 0.12f, 0.04f, 0, 0.02f, 0.06f, 0.84f, 0.06f, 0, 0.012f, 0.05f, 0.12f, 0.70f, 0, 0.01f, 0, 0, 0, 1, 0]),
            () => Subject.DrawPortrait(canvas, art.Person, 368, 380, 1.32f));
        canvas.Restore();
    }

    public override void DrawFrame(SKCanvas canvas, CardArt art)
    {
        SKColor ribbon = Aged(art.Primary), ink = Colours.Readable(ribbon, paper, art.Accent);
        // This dark strip, from 916 down to the picture's lower edge, is the ground for the line
        // with location and position.
        canvas.Fill(picture with { Top = 916 }, ribbon.Darker(0.55f));
        canvas.Stroke(Shapes.Rounded(picture, 2), ribbon.Darker(0.3f), 5);
        canvas.Stroke(Shapes.Rounded(new(58, 58, 678, 966), 2), paper.Fade(0.8f), 2.5f);

        // The tails reach inwards to x 112 and 624 while the band spans 64 to 672, so the band
        // must be painted later to look folded over them.
        canvas.Fill(Shapes.Svg("M12 838 L112 822 L112 930 L12 946 L44 892 Z M724 838 L624 822 L624 930 L724 946 L692 892 Z"), ribbon.Darker(0.45f));
        using SKPath band = Shapes.Svg("M64 806 Q368 764 672 806 L672 916 Q368 874 64 916 Z");
        canvas.Fill(band.Moved(0, 8), SKColors.Black.Fade(0.25f));
        canvas.Fill(band, ribbon);
        // Both lines repeat the curve of the band's edges, 12 units inside; a change to the band
        // needs the same change here.
        canvas.Stroke(Shapes.Svg("M64 818 Q368 776 672 818 M64 904 Q368 862 672 904"), ink.Fade(0.8f), 2.5f);
        Lettering.Draw(canvas, art.Person.Name.ToUpperInvariant(), 368, 868, new(Inter.Bold, 56, 0.8f, 0, 0.05f), ink, Align.Centre, 540);

        Lettering.Draw(canvas, $"{art.Club.Location} · {art.Person.Position.Name}".ToUpperInvariant(), 368, 950, new(Inter.SemiBold, 20, 1, 0, 0.16f), paper, Align.Centre, 580);
        Crest.Draw(canvas, art.Club, 124, 130, 116);
    }

    public override void DrawSurface(SKCanvas canvas, CardArt art)
    {
        Surfaces.Grain(canvas, CardArt.Area, 0.4f);
        // The tint is clear up to 0.6 of the radius, 396 units from the centre, and then browns
        // towards the corners, which lie about 630 away.
        canvas.Fill(CardArt.Area, SKShader.CreateRadialGradient(new(368, 512), 660, [Colours.Clear, Colours.Clear, new SKColor(0x667A4A1C)], [0, 0.6f, 1], SKShaderTileMode.Clamp), SKBlendMode.Multiply);
    }

    protected override void DrawOrnament(SKCanvas canvas, SKRect area)
    {
        canvas.Fill(area, Livery.Ground);
        canvas.Fill(Patterns.Rays(area.MidX, area.MidY, 28, area.Height, turn: 0.05f), Livery.Ground.Darker(0.2f));
        canvas.Stroke(Shapes.Rounded(SKRect.Inflate(area, -26, -26), 4), Livery.Spark, 4);
        canvas.Stroke(Shapes.Rounded(SKRect.Inflate(area, -38, -38), 2), Livery.Spark, 1.6f);
    }
}
