using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures.Creatures;

/// <summary>A flower in full bloom on its stem; its family decides the shape. Fits into ±250 around the origin.</summary>
internal static class Blossom
{
    /// <param name="Width">Of the petals; at 1 they just touch each other.</param>
    readonly record struct Build(int Petals, int Rings, Petal Petal, float Width, float Heart, int Stamens = 0);

    enum Petal
    {
        Round, Pointed, Notched,
    }

    static Build Of(string family, int variety) => family switch
    {
        "Moonflower" => new(5, 1, Petal.Notched, 1.5f, 26, Stamens: 5),
        "Emberlily" => new(6, 1, Petal.Pointed, 1.35f, 18, Stamens: 6),
        "Starwort" => new(14 + (variety * 2), 2, Petal.Round, 0.9f, 62),
        "Glasspoppy" => new(4, 2, Petal.Round, 1.25f, 52, Stamens: 18),
        _ => new(7 + variety, 4, Petal.Round, 1, 30),
    };

    public static void Draw(SKCanvas canvas, Person creature)
    {
        var dice = new Dice("blossom " + creature.Id);
        SKColor petal = Colours.Of(creature.Club.Secondary).Toned(0.72f, dice.Between(0.55, 0.7)), heart = Colours.Of(creature.Club.Primary).Toned(0.7f, 0.36f), pale = Colours.Of(creature.Club.Accent);
        SKColor leaf = new SKColor(0xFF3F7F5A).Mix(heart, 0.35f);
        DrawStem(canvas, leaf);

        canvas.Save();
        canvas.Translate(0, -40);
        Build build = Of(creature.FamilyName, dice.Next(3));
        int petals = build.Petals;
        for (int ring = 0; ring < build.Rings; ring++)
        {
            float length = 200 - (ring * 44), width = 330f / petals * build.Width * (1 - (ring * 0.18f));
            SKColor colour = petal.Mix(ring == 0 ? heart : pale, ring * 0.22f + 0.06f);
            for (int i = 0; i < petals; i++)
            {
                canvas.Save();
                canvas.RotateDegrees((i + (ring * 0.5f)) * 360f / petals);
                DrawPetal(canvas, build.Petal, length, width, colour, heart, pale);
                canvas.Restore();
            }
        }
        for (int stamen = 0; stamen < build.Stamens; stamen++)
        {
            float angle = (stamen + 0.5f) * MathF.Tau / build.Stamens, reach = build.Heart + 44 + (stamen % 2 * 12);
            float x = reach * MathF.Cos(angle), y = reach * MathF.Sin(angle);
            canvas.Line(0, 0, x, y, pale.Fade(0.9f), 3.5f);
            canvas.Disc(x, y, 7.5f, heart.Lighter(0.12f));
            canvas.Disc(x - 1.5f, y - 1.5f, 4, pale);
        }
        canvas.Disc(0, 0, build.Heart, heart);
        // Seeds lie in the spiral in which sunflowers lay them.
        int seeds = (int)(build.Heart * 0.7f);
        for (int seed = 0; seed < seeds; seed++)
        {
            float angle = seed * 2.4f, reach = build.Heart * 0.9f * MathF.Sqrt((seed + 0.5f) / seeds);
            canvas.Disc(reach * MathF.Cos(angle), reach * MathF.Sin(angle), 4.5f, seed % 2 == 0 ? pale : petal.Lighter(0.3f));
        }
        canvas.Restore();
    }

    static void DrawStem(SKCanvas canvas, SKColor leaf)
    {
        canvas.Stroke(Shapes.Svg("M0 0 Q18 150 -10 420"), leaf.Darker(0.2f), 12);
        using SKPath left = Shapes.Svg("M4 250 Q-60 130 -170 150 Q-150 250 4 250 Z"), right = Shapes.Svg("M6 300 Q60 190 180 220 Q150 310 6 300 Z");
        foreach (SKPath shape in (SKPath[])[left, right])
            canvas.Fill(shape, leaf);
        canvas.Fill(Shapes.Svg("M4 250 Q-80 220 -170 150 Q-150 250 4 250 Z M6 300 Q90 280 180 220 Q150 310 6 300 Z"), leaf.Darker(0.35f));
    }

    static void DrawPetal(SKCanvas canvas, Petal petal, float length, float width, SKColor colour, SKColor heart, SKColor pale)
    {
        using SKPath shape = Shapes.Svg(petal switch
        {
            Petal.Round => FormattableString.Invariant($"M0 0 C{-width} {-length * 0.4f} {-width * 0.8f} {-length} 0 {-length} C{width * 0.8f} {-length} {width} {-length * 0.4f} 0 0 Z"),
            Petal.Pointed => FormattableString.Invariant($"M0 0 C{-width} {-length * 0.5f} {-width * 0.3f} {-length * 0.8f} 0 {-length * 1.1f} C{width * 0.3f} {-length * 0.8f} {width} {-length * 0.5f} 0 0 Z"),
            _ => FormattableString.Invariant($"M0 0 C{-width * 0.6f} {-length * 0.4f} {-width * 1.2f} {-length * 0.9f} {-width * 0.35f} {-length} Q0 {-length * 0.86f} {width * 0.35f} {-length} C{width * 1.2f} {-length * 0.9f} {width * 0.6f} {-length * 0.4f} 0 0 Z"),
        });
        canvas.Fill(shape, SKShader.CreateLinearGradient(new(0, 0), new(0, -length), [heart, colour, colour.Mix(pale, 0.5f)], [0, 0.5f, 1], SKShaderTileMode.Clamp));
        canvas.Within(shape, () =>
        {
            canvas.Fill(new SKRect(0, -length * 1.2f, width * 2, 0), heart.Fade(0.22f));
            for (int line = -2; line <= 2; line++)
                canvas.Line(0, 0, line * width * 0.3f, -length * 0.8f, heart.Fade(0.35f), 2);
        });
        canvas.Stroke(shape, heart.Fade(0.5f), 2);
    }
}
