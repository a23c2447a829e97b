/*
 * Draws a front as ground, subject and frame, then the surface over all three; each layer can also
 * be drawn alone, and then goes without the surface.
 */
using SkiaSharp;

namespace Velkor.Backend.Pictures.Cards;

/// <summary>Puts the front of a card together.</summary>
internal static class CardFace
{
    public static void Draw(SKCanvas canvas, CardArt art)
    {
        DrawGround(canvas, art);
        DrawSubject(canvas, art);
        DrawFrame(canvas, art);
        art.Design.DrawSurface(canvas, art);
    }

    public static void DrawGround(SKCanvas canvas, CardArt art) => Finishing.DrawGround(canvas, art, () => art.Design.DrawGround(canvas, art));

    public static void DrawSubject(SKCanvas canvas, CardArt art) => art.Design.DrawSubject(canvas, art);

    public static void DrawFrame(SKCanvas canvas, CardArt art)
    {
        art.Design.DrawFrame(canvas, art);
        // Part of the frame layer, so the edge lies over the design's frame even when that layer
        // is drawn alone.
        Finishing.DrawEdge(canvas, art);
    }
}
