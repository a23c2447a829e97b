using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures.Cards;

/// <summary>
/// How the cards of a set look. A front is drawn in three layers, which the app can also ask for one by one and move
/// against each other.
/// </summary>
internal abstract class CardDesign
{
    /// <summary>The first issue keeps the design's own colours; each later one has others, so that people know the year by its packs and backs.</summary>
    static readonly HueTurn[] issues = [new(0), new(-75), new(150), new(215)];

    /// <summary>The design's own colours, whoever is on the card.</summary>
    protected abstract Livery Livery { get; }

    public abstract void DrawGround(SKCanvas canvas, CardArt art);
    public abstract void DrawSubject(SKCanvas canvas, CardArt art);
    public abstract void DrawFrame(SKCanvas canvas, CardArt art);

    /// <summary>Grain and ageing that lie over the whole card. A single layer goes without them.</summary>
    public virtual void DrawSurface(SKCanvas canvas, CardArt art)
    {
    }

    /// <summary>The colours of a set of this design: for backs, packs and banners.</summary>
    public Livery LiveryOf(CardSet set)
    {
        HueTurn turn = TurnOf(set);
        return Livery with { Ground = turn.Of(Livery.Ground), Ink = turn.Of(Livery.Ink), Spark = turn.Of(Livery.Spark) };
    }

    /// <summary>The ornament that a set is known by, in its colours.</summary>
    public void DrawOrnament(SKCanvas canvas, SKRect area, CardSet set)
    {
        if (set.Issue == 1)
            DrawOrnament(canvas, area);
        else
            canvas.Filtered(TurnOf(set).MakeFilter(), () => DrawOrnament(canvas, area));
    }

    /// <summary>Draws the ornament on the design's own colours.</summary>
    protected abstract void DrawOrnament(SKCanvas canvas, SKRect area);

    static HueTurn TurnOf(CardSet set) => issues[(set.Issue - 1) % issues.Length];
}

/// <param name="Ground">Behind everything.</param>
/// <param name="Ink">Lettering on the ground.</param>
/// <param name="Spark">The colour that catches the eye.</param>
/// <param name="Title">How the name of the set is written; the size is chosen by the place.</param>
internal sealed record Livery(SKColor Ground, SKColor Ink, SKColor Spark, Lettertype Title);
