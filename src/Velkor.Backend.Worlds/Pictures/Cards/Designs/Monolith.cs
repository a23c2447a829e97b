/*
 * Paints a card from a flat colour, a huge shirt number, an enlarged portrait and a few lines of
 * text. Field and Tone divide two colours between ground and number and swap them by issue, with
 * Other supplying the partner to the primary. DrawFrame picks its ink against the ground as
 * Finishing leaves it, not as DrawGround painted it. DrawOrnament makes the same play with a
 * single digit in the livery's colour.
 */
using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;

namespace Velkor.Backend.Pictures.Cards.Designs;

/// <summary>One colour, one number larger than the card, one face. Nothing else.</summary>
internal sealed class Monolith : CardDesign
{
    protected override Livery Livery { get; } = new(new(0xFFFF5530), SKColors.White, new(0xFF17171C), new(Inter.Bold, 100, 0.96f, 0, -0.035f));

    public override void DrawGround(SKCanvas canvas, CardArt art)
    {
        canvas.Fill(CardArt.Area, Field(art));
        using SKPath number = Lettering.Line($"{art.Person.Number}", new(Inter.Bold, 1000, Heavy: true));
        using SKPath tall = number.Moved(SKMatrix.CreateScale(820 / number.Bounds.Width, 960 / number.Bounds.Height));
        using SKPath placed = tall.Moved(-42 - tall.Bounds.Left, 190 - tall.Bounds.Top);
        // Any number, 7 or 23, has been stretched to 820 by 960 and placed by its bounds from x
        // -42 and y 190. It therefore runs off the left, right and bottom edges by design of these
        // figures.
        canvas.Fill(placed, art.Foil(Tone(art), placed.Bounds));
    }

    /// <summary>The second issue turns the club's colours round.</summary>
    static SKColor Field(CardArt art) => art.Issue == 1 ? art.Primary : Other(art);

    /// <summary>
    /// The mirror of Field: one returns the primary exactly when the other returns Other, so a
    /// change to the issue test belongs in both.
    /// </summary>
    static SKColor Tone(CardArt art) => art.Issue == 1 ? Other(art) : art.Primary;

    /// <summary>
    /// A secondary too close to the primary, at a contrast of 1.7 or less, would make the number
    /// vanish, so the accent steps in.
    /// </summary>
    static SKColor Other(CardArt art) => art.Secondary.Contrast(art.Primary) > 1.7f ? art.Secondary : art.Accent;

    /// <summary>What the ground is after a rare printing has been at it.</summary>
    static SKColor Recoloured(CardArt art) => Finishing.Recoloured(art, Field(art));

    public override void DrawSubject(SKCanvas canvas, CardArt art) => Subject.DrawPortrait(canvas, art.Person, 430, 560, 1.75f);

    public override void DrawFrame(SKCanvas canvas, CardArt art)
    {
        // White is offered as the preferred ink, judged against the recoloured ground, because a
        // finish may change how light the field is.
        SKColor ink = Colours.Readable(Recoloured(art), SKColors.White);
        Lettering.Draw(canvas, art.Surname, 40, 118, new(Inter.Bold, 96, 0.96f, 0, -0.035f), ink, Align.Left, 656);
        Lettering.Draw(canvas, art.Forename, 42, 162, new(Inter.Medium, 32), ink);
        Lettering.Draw(canvas, art.Club.Name, 694, 162, new(Inter.Medium, 24), ink, Align.Right, 380);
        canvas.Fill(new SKRect(40, 184, 696, 187), ink);
    }

    protected override void DrawOrnament(SKCanvas canvas, SKRect area)
    {
        canvas.Fill(area, Livery.Ground);
        using SKPath letter = Lettering.Line("9", new(Inter.Bold, area.Height * 1.3f, Heavy: true));
        canvas.Save();
        canvas.ClipRect(area);
        // The digit is 1.3 times as tall as the area and sits low and to the right, so the clip
        // cuts it off.
        canvas.Fill(letter.Placed(area.MidX + (area.Width * 0.16f), area.Bottom + (area.Height * 0.1f), Align.Centre), Livery.Ground.Darker(0.16f));
        canvas.Restore();
    }
}
