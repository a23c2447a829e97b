using SkiaSharp;
using Velkor.Backend.Pictures.Cards;
using Velkor.Backend.Pictures.Drawing;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures.Items;

/// <summary>The picture of a set: three of its cards on its ornament, with its name. 960 × 600, with round corners.</summary>
internal static class SetPoster
{
    static readonly SKRect area = new(0, 0, 960, 600);

    public static void Draw(SKCanvas canvas, CardSet set)
    {
        CardDesign design = CardDesigns.Find(set.Design);
        canvas.ClipRoundRect(new SKRoundRect(area, 36), SKClipOperation.Intersect, true);
        Livery livery = design.LiveryOf(set);
        design.DrawOrnament(canvas, area, set);
        canvas.Fill(area, SKShader.CreateLinearGradient(new(0, 0), new(620, 0), [livery.Ground, livery.Ground.Fade(0.85f), livery.Ground.WithAlpha(0)], [0, 0.5f, 1], SKShaderTileMode.Clamp));

        Variant[] variants = [.. set.Variants];
        DrawCard(canvas, variants[^1].Cards[^1], 856, 310, 13, 0.42f);
        DrawCard(canvas, variants[variants.Length / 2].Cards[0], 590, 314, -11, 0.42f);
        DrawCard(canvas, variants[0].Cards[variants[0].Cards.Count / 2], 722, 300, 1, 0.5f);

        // smaller rather than condensed, and clear of the cards
        using SKPath natural = Lettering.Line(set.Title, livery.Title with { Size = 104 });
        using SKPath title = Lettering.Line(set.Title, livery.Title with { Size = 104 * Math.Min(1, 356 / natural.Bounds.Width) }).Placed(48, 318);
        canvas.Fill(title, livery.Ink);
        Lettering.Draw(canvas, $"{set.Year}", 50, title.Bounds.Top - 26, new(Inter.SemiBold, 34, 1, 0, 0.3f), livery.Ink);
        canvas.Fill(new SKRect(50, 352, 146, 362), livery.Spark);
    }

    public static void DrawCard(SKCanvas canvas, Card card, float x, float y, float turn, float scale)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.RotateDegrees(turn);
        canvas.Scale(scale);
        canvas.Translate(-CardArt.Width / 2, -CardArt.Height / 2);
        for (int depth = 5; depth > 0; depth--)
            canvas.Fill(Shapes.Rounded(SKRect.Inflate(CardArt.Area, depth * 2, depth * 2), CardArt.Corner + depth).Moved(0, 14), SKColors.Black.Fade(0.09f));
        canvas.ClipRoundRect(new SKRoundRect(CardArt.Area, CardArt.Corner), SKClipOperation.Intersect, true);
        CardFace.Draw(canvas, new CardArt(card));
        canvas.Restore();
    }
}
