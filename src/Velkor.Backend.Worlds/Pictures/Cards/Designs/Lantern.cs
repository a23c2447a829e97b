/*
 * Paints a card as dark water with a glowing lamp behind the portrait, weeds, drifting specks and
 * the name in light lettering. DrawGround lays gradient, glows, weeds and specks in that order,
 * DrawSubject sets the portrait over the lamp, and DrawFrame darkens the foot before it writes
 * there. The livery's ink doubles as the colour of the lamp and the specks. DrawOrnament repeats
 * the mood in any area without needing a card.
 */
using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;

namespace Velkor.Backend.Pictures.Cards.Designs;

/// <summary>Deep water at night, and one lamp: whoever comes near shines.</summary>
internal sealed class Lantern : CardDesign
{
    static readonly SKColor deep = new(0xFF04131C);

    protected override Livery Livery { get; } = new(deep, new(0xFFFFF1C9), new(0xFFFFC861), new(Inter.SemiBold, 100, 0.96f, 0, 0.02f));

    public override void DrawGround(SKCanvas canvas, CardArt art)
    {
        SKColor water = art.Primary.Toned(0.62f, 0.2f);
        canvas.Fill(CardArt.Area, SKShader.CreateLinearGradient(new(0, 0), new(0, 1024), [deep, water, deep], SKShaderTileMode.Clamp));
        // Both glows share a centre behind the portrait; the smaller, paler one goes on top as the
        // core of the lamp.
        canvas.Glow(368, 400, 500, art.Secondary.Toned(0.8f, 0.5f).Fade(0.75f));
        canvas.Glow(368, 400, 280, Livery.Ink.Fade(0.6f));
        // Weeds and specks draw from the same dice, so changing the number of weeds also moves the
        // specks.
        var dice = art.Dice("weeds");
        for (int layer = 0; layer < 3; layer++)
        {
            // Later layers lie in front and are darker and wider: 0.35, 0.65 and 0.95 of the way
            // to the deep colour, with half widths of 9, 16 and 23.
            SKColor weed = water.Mix(deep, 0.35f + (layer * 0.3f));
            for (int i = 0; i < 13; i++)
            {
                // Weeds keep their full height at the edges and lose half in the middle, which
                // leaves the portrait clear: 400 becomes 200 at x 368. The clamp holds the factor
                // at 1 for roots outside the card.
                float x = dice.Between(-20, 756), height = dice.Between(180, 460) * (1 - (0.5f * MathF.Sin(MathF.PI * Math.Clamp(x / 736, 0, 1)))), sway = dice.Between(-90, 90), width = 9 + (layer * 7);
                canvas.Fill(Shapes.Svg(FormattableString.Invariant($"M{x - width} 1024 Q{x - width + sway} {1024 - (height * 0.6f)} {x + (sway * 0.4f)} {1024 - height} Q{x + width + sway} {1024 - (height * 0.5f)} {x + width} 1024 Z")), weed);
            }
        }
        for (int i = 0; i < 70; i++)
        {
            // Strength falls with size, from 0.5 at 1.5 to about 0.08 at 9, so large specks look
            // out of focus.
            float size = dice.Between(1.5, 9);
            canvas.Disc(dice.Between(0, 736), dice.Between(0, 1000), size, Livery.Ink.Fade(0.75f / size), SKBlendMode.Screen);
        }
    }

    public override void DrawSubject(SKCanvas canvas, CardArt art)
    {
        // The pale cutout lies behind the portrait, so both calls must use the same position and
        // scale.
        Cutout.Draw(canvas, CardArt.Area, 22, art.Secondary.Lighter(0.3f).Fade(0.22f), target => Subject.DrawPortrait(target, art.Person, 368, 380, 1.22f));
        Subject.DrawPortrait(canvas, art.Person, 368, 380, 1.22f);
    }

    public override void DrawFrame(SKCanvas canvas, CardArt art)
    {
        // The gradient starts from the deep colour at zero alpha, so only the opacity changes on
        // the way down.
        canvas.Fill(new SKRect(0, 740, 736, 1024), SKShader.CreateLinearGradient(new(0, 740), new(0, 930), [deep.WithAlpha(0), deep.Fade(0.9f)], SKShaderTileMode.Clamp));
        using SKPath name = Lettering.Line(art.Surname, new(Inter.SemiBold, 94, 0.96f, 0, -0.02f), 630).Placed(368, 926, Align.Centre);
        canvas.Fill(name, art.Foil(Livery.Ink, name.Bounds));
        Lettering.Draw(canvas, art.Forename, 368, 842, new(Inter.Light, 42, 1, 0, 0.04f), Livery.Ink, Align.Centre, 600);
        Lettering.Draw(canvas, $"{art.Club.Name}  ·  {art.Person.Position.Name}".ToUpperInvariant(), 368, 972, new(Inter.Medium, 18, 1, 0, 0.26f), Livery.Spark, Align.Centre, 620);
    }

    public override void DrawSurface(SKCanvas canvas, CardArt art) => Surfaces.Grain(canvas, CardArt.Area, 0.18f);

    protected override void DrawOrnament(SKCanvas canvas, SKRect area)
    {
        canvas.Fill(area, deep);
        canvas.Glow(area.MidX, area.MidY, area.Width * 0.7f, new(0xFF1D6F7A));
        canvas.Glow(area.MidX, area.MidY, area.Width * 0.34f, Livery.Spark.Fade(0.8f));
        // There is no card here, so the dice gets a fixed word.
        var dice = new Worlds.Dice("sparks");
        for (int i = 0; i < 120; i++)
            canvas.Disc(dice.Between(area.Left, area.Right), dice.Between(area.Top, area.Bottom), dice.Between(1, 6), Livery.Ink.Fade(0.35f));
    }
}
