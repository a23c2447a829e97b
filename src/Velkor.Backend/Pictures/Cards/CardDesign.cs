using SkiaSharp;

namespace Velkor.Backend.Pictures.Cards;

/// <summary>
/// How the cards of a set look. A front is drawn in three layers, which the app can also ask for one by one and move
/// against each other.
/// </summary>
internal abstract class CardDesign
{
    public abstract void DrawGround(SKCanvas canvas, CardArt art);
    public abstract void DrawSubject(SKCanvas canvas, CardArt art);
    public abstract void DrawFrame(SKCanvas canvas, CardArt art);
}
