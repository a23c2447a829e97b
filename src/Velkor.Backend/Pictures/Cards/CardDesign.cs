using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;

namespace Velkor.Backend.Pictures.Cards;

/// <summary>
/// How the cards of a set look. A front is drawn in three layers, which the app can also ask for one by one and move
/// against each other.
/// </summary>
internal abstract class CardDesign
{
    /// <summary>The colours of the set itself, whoever is on the card: for backs, packs and banners.</summary>
    public abstract Livery Livery { get; }

    public abstract void DrawGround(SKCanvas canvas, CardArt art);
    public abstract void DrawSubject(SKCanvas canvas, CardArt art);
    public abstract void DrawFrame(SKCanvas canvas, CardArt art);

    /// <summary>Grain and ageing that lie over the whole card. A single layer goes without them.</summary>
    public virtual void DrawSurface(SKCanvas canvas, CardArt art)
    {
    }

    /// <summary>The ornament that the set is known by, on its own colours.</summary>
    public abstract void DrawOrnament(SKCanvas canvas, SKRect area);
}

/// <param name="Ground">Behind everything.</param>
/// <param name="Ink">Lettering on the ground.</param>
/// <param name="Spark">The colour that catches the eye.</param>
/// <param name="Title">How the name of the set is written; the size is chosen by the place.</param>
internal sealed record Livery(SKColor Ground, SKColor Ink, SKColor Spark, Lettertype Title);
