using SkiaSharp;
using Velkor.Backend.Pictures.Athletes;
using Velkor.Backend.Pictures.Cards;
using Velkor.Backend.Pictures.Drawing;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures.Packs;

/// <summary>A sealed wrapper in the look of its set: crimped ends, creases, a hero in front, light running over the foil.</summary>
internal static class PackArt
{
    public const float Width = 640;
    public const float Height = 960;
    static readonly SKRect body = new(34, 26, 606, 934);
    const float crimp = 62;

    public static void Draw(SKCanvas canvas, Pack pack)
    {
        CardSet set = pack.Wave.Set;
        CardDesign design = CardDesigns.Find(set.Design);
        Livery livery = design.LiveryOf(set);
        using SKPath wrapper = Wrapper();
        for (int depth = 5; depth > 0; depth--)
            canvas.Fill(wrapper.Moved(0, depth * 3), SKColors.Black.Fade(0.07f));
        canvas.Within(wrapper, () =>
        {
            design.DrawOrnament(canvas, body, set);
            if (MetalOf(pack) is SKColor metal)
                canvas.Fill(body, Foil.Metal(body, metal), SKBlendMode.Overlay, 0.6f);
            if (pack.Tier == Tier.Grand)
                canvas.Fill(Shapes.Svg("M388 26 L520 26 L360 934 L228 934 Z"), Foil.Rainbow(new(228, 26, 700, 500)), SKBlendMode.Overlay, 0.7f);
            DrawHero(canvas, pack, livery);
            DrawTitle(canvas, pack, livery);
            DrawFoil(canvas, MetalOf(pack) ?? livery.Spark, MetalOf(pack) is not null);
        });
    }

    /// <summary>The wrapper of packs that hold cards of several sets: the edition's own look, which promises none of them.</summary>
    public static void DrawMixed(SKCanvas canvas, World world, int cardCount)
    {
        SKColor gold = Colours.Of(StandardParallels.Aurum.Colour), ink = Colours.Readable(gold, SKColors.Black);
        using SKPath wrapper = Wrapper();
        for (int depth = 5; depth > 0; depth--)
            canvas.Fill(wrapper.Moved(0, depth * 3), SKColors.Black.Fade(0.07f));
        canvas.Within(wrapper, () =>
        {
            using (new SKAutoCanvasRestore(canvas))
            {
                // the ornament goes on behind the seams
                float scale = body.Height / CardArt.Height * 1.04f;
                canvas.Translate(body.MidX - (CardArt.Width * scale / 2), body.MidY - (CardArt.Height * scale / 2));
                canvas.Scale(scale);
                PlainBack.Draw(canvas, world);
            }
            DrawBanner(canvas, cardCount, "", gold, ink, isMetal: true);
            DrawFoil(canvas, gold, isMetal: true);
        });
    }

    /// <summary>Slightly waisted, as a filled bag is, with teeth along both ends.</summary>
    static SKPath Wrapper()
    {
        using var builder = new SKPathBuilder();
        const int teeth = 36;
        float step = body.Width / teeth;
        builder.MoveTo(body.Left, body.Top);
        for (int i = 0; i < teeth; i++)
        {
            builder.LineTo(body.Left + ((i + 0.5f) * step), body.Top + 9);
            builder.LineTo(body.Left + ((i + 1) * step), body.Top);
        }
        builder.LineTo(body.Right, body.Top + crimp);
        builder.CubicTo(body.Right + 9, body.Top + 240, body.Right + 9, body.Bottom - 240, body.Right, body.Bottom - crimp);
        builder.LineTo(body.Right, body.Bottom);
        for (int i = teeth - 1; i >= 0; i--)
        {
            builder.LineTo(body.Left + ((i + 0.5f) * step), body.Bottom - 9);
            builder.LineTo(body.Left + (i * step), body.Bottom);
        }
        builder.LineTo(body.Left, body.Bottom - crimp);
        builder.CubicTo(body.Left - 9, body.Bottom - 240, body.Left - 9, body.Top + 240, body.Left, body.Top + crimp);
        builder.Close();
        return builder.Detach();
    }

    static void DrawHero(SKCanvas canvas, Pack pack, Livery livery)
    {
        Person hero = new Dice("hero " + pack.Id).Pick(pack.Wave.Variants[0].Cards).Person;
        canvas.Glow(320, 520, 330, livery.Spark.Fade(0.75f), livery.Ground.Luminance() > 0.4f ? SKBlendMode.SrcOver : SKBlendMode.Screen);
        var box = new SKRect(80, 296, 560, 800);
        Cutout.Draw(canvas, new(0, 0, Width, Height), 9, SKColors.White, target => Subject.DrawAction(target, hero, pack.Id, box, new Lighting(new(-12, -8))));
        Subject.DrawAction(canvas, hero, pack.Id, box, new Lighting(new(-12, -8)));
    }

    static void DrawTitle(SKCanvas canvas, Pack pack, Livery livery)
    {
        using SKPath title = Lettering.Line(pack.Wave.Set.Title, livery.Title with { Size = 124 }, 470).Placed(320, 240, Align.Centre);
        canvas.Stroke(title.Moved(0, 7), SKColors.Black.Fade(0.3f), 30);
        canvas.Stroke(title, livery.Ground, 28);
        canvas.Fill(title, livery.Ink);
        // on a pattern the year could lie on shapes of its own colour
        using SKPath year = Lettering.Line($"{pack.Wave.Set.Year}", new(Inter.SemiBold, 32, 1, 0, 0.5f)).Placed(320, title.Bounds.Top - 26, Align.Centre);
        canvas.Stroke(year, livery.Ground, 12);
        canvas.Fill(year, livery.Ink);

        SKColor ground = MetalOf(pack) ?? livery.Spark;
        DrawBanner(canvas, pack.CardCount, pack.Tier == Tier.Standard ? pack.Wave.Name : $"{pack.Tier} · {pack.Wave.Name}", ground, Colours.Readable(ground, livery.Ground), MetalOf(pack) is not null);
    }

    static void DrawBanner(SKCanvas canvas, int cardCount, string name, SKColor ground, SKColor ink, bool isMetal)
    {
        using SKPath banner = Shapes.Svg("M34 786 L606 756 L606 850 L34 850 Z");
        if (isMetal)
        {
            // a better pack wears a band of metal, and one sees from afar which
            canvas.Fill(banner, Foil.Metal(banner.Bounds, ground));
            canvas.Fill(banner, ground.Lighter(0.35f).Fade(0.45f));
            canvas.Stroke(Shapes.Svg("M34 794 L606 764 M34 842 L606 842"), ink.Fade(0.55f), 3);
        }
        else
            canvas.Fill(banner, ground);
        Lettering.Draw(canvas, name, 562, 830, new(Inter.SemiBold, 30), ink, Align.Right, 290);
        if (cardCount == 0)
            return;
        using SKPath count = Lettering.Line($"{cardCount}", new(Inter.Bold, 64, 0.9f)).Placed(74, 834);
        canvas.Fill(count, ink);
        Lettering.Draw(canvas, cardCount == 1 ? "CARD" : "CARDS", count.Bounds.Right + 12, 832, new(Inter.Bold, 26, 1, 0, 0.1f), ink);
    }

    /// <summary>The metal of the better packs; none for the plain one.</summary>
    static SKColor? MetalOf(Pack pack) => pack.Tier switch
    {
        Tier.Grand => Colours.Of(StandardParallels.Aurum.Colour),
        Tier.Premium => Colours.Of(StandardParallels.Sterling.Colour),
        _ => null,
    };

    static void DrawFoil(SKCanvas canvas, SKColor seams, bool isMetal)
    {
        foreach (float top in (ReadOnlySpan<float>)[body.Top, body.Bottom - crimp])
        {
            var seam = new SKRect(body.Left, top, body.Right, top + crimp);
            if (isMetal)
                canvas.Fill(seam, Foil.Metal(new(seam.Left, seam.Top - 200, seam.Right, seam.Bottom + 200), seams));
            else
                canvas.Fill(seam, seams.Fade(0.85f));
            for (float x = seam.Left; x < seam.Right; x += 9)
                canvas.Fill(new SKRect(x, seam.Top, x + 4, seam.Bottom), SKColors.Black.Fade(0.18f));
            canvas.Fill(new SKRect(seam.Left, top == body.Top ? seam.Bottom : seam.Top - 3, seam.Right, top == body.Top ? seam.Bottom + 3 : seam.Top), SKColors.Black.Fade(0.3f));
        }
        // The bag bulges: light near the left edge, dark at both sides.
        canvas.Fill(body, SKShader.CreateLinearGradient(new(body.Left, 0), new(body.Right, 0),
            [SKColors.Black.Fade(0.45f), Colours.Clear, SKColors.White.Fade(0.42f), SKColors.White.WithAlpha(0), Colours.Clear, SKColors.White.Fade(0.16f), SKColors.Black.Fade(0.5f)], [0, 0.07f, 0.15f, 0.26f, 0.76f, 0.9f, 1], SKShaderTileMode.Clamp));
        canvas.Fill(Shapes.Svg("M34 88 L230 88 L34 380 Z"), SKColors.White.Fade(0.08f));
        canvas.Stroke(Shapes.Svg("M60 92 Q90 150 70 230 M560 96 Q520 150 540 220 M590 860 Q540 800 560 720 M60 866 Q110 820 92 760"), SKColors.White.Fade(0.3f), 3);
        canvas.Stroke(Shapes.Svg("M66 92 Q96 150 76 230 M566 96 Q526 150 546 220 M596 860 Q546 800 566 720"), SKColors.Black.Fade(0.22f), 3);
    }

    /// <summary>The same behind a pack of several sets.</summary>
    public static void DrawMixedOpening(SKCanvas canvas, World world)
    {
        PlainBack.Draw(canvas, world);
        canvas.Fill(CardArt.Area, SKColors.Black.Fade(0.4f));
        canvas.Glow(368, 512, 420, Colours.Of(StandardParallels.Aurum.Colour));
    }

    /// <summary>What is shown behind a pack while it is being opened: 736 × 1024.</summary>
    public static void DrawOpening(SKCanvas canvas, Pack pack)
    {
        CardDesign design = CardDesigns.Find(pack.Wave.Set.Design);
        Livery livery = design.LiveryOf(pack.Wave.Set);
        design.DrawOrnament(canvas, CardArt.Area, pack.Wave.Set);
        canvas.Fill(CardArt.Area, livery.Ground.Darker(0.5f).Fade(0.55f));
        canvas.Fill(Patterns.Rays(368, 512, 20, 900, 0.45f), SKShader.CreateRadialGradient(new(368, 512), 700, [livery.Spark.Fade(0.7f), livery.Spark.WithAlpha(0)], SKShaderTileMode.Clamp), SKBlendMode.Screen);
        canvas.Glow(368, 512, 420, livery.Spark);
    }
}
