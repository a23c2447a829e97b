/*
 * Paints a card as a night sky: curtains of light on black, a portrait shaded into the dark, then
 * lettering and a foil border. DrawGround and DrawOrnament both go through DrawCurtains, which
 * takes its colours, dice and area from the caller. The later steps paint over what the canvas
 * already holds, so the portrait has to follow the ground, and the lettering has to follow the
 * portrait's fade to black.
 */
using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;

namespace Velkor.Backend.Pictures.Cards.Designs;

/// <summary>Curtains of light over a black sky, and a face half in the dark.</summary>
internal sealed class Borealis : CardDesign
{
    static readonly SKColor black = new(0xFF05070C);

    protected override Livery Livery { get; } = new(black, new(0xFFE9FFF6), new(0xFF3CF2B0), new(Inter.Light, 100, 0.94f, 0, -0.02f));

    public override void DrawGround(SKCanvas canvas, CardArt art)
    {
        canvas.Fill(CardArt.Area, black);
        var dice = art.Dice("curtains");
        SKColor[] lights = [art.Primary.Toned(0.9f, 0.55f), art.Secondary.Toned(0.9f, 0.6f), art.Primary.Turned(50).Toned(0.9f, 0.58f), art.Primary.Turned(-45).Toned(0.9f, 0.55f)];
        DrawCurtains(canvas, dice, lights, CardArt.Area);
        if (art.Issue > 1)
        {
            canvas.Fill(Shapes.Svg("M0 620 L96 470 L150 540 L260 380 L352 520 L430 440 L560 600 L640 500 L736 610 V1024 H0 Z"), black.Mix(art.Primary, 0.12f));
            canvas.Fill(Shapes.Svg("M260 380 L352 520 L310 500 L280 540 L262 470 L230 500 L214 452 Z M96 470 L150 540 L112 520 L84 536 L70 510 Z"), lights[0].Lighter(0.6f).Fade(0.5f));
        }
    }

    static void DrawCurtains(SKCanvas canvas, Worlds.Dice dice, SKColor[] lights, SKRect area)
    {
        for (int curtain = 0; curtain < 7; curtain++)
        {
            // The rolls are taken in this order for every curtain, so adding or moving one shifts
            // all the values after it. On an area 1024 high, top falls between about 61 and 420.
            float top = area.Top + (area.Height * dice.Between(0.06, 0.41)), swing = dice.Between(40, 130), phase = dice.Between(0, 6), wave = dice.Between(110, 210);
            // Wraps round when there are fewer colours than curtains: with four lights, curtains 4
            // to 6 reuse the first three.
            SKColor light = lights[curtain % lights.Length];
            // One strip of light, drawn again and again, each time as bright as the fold is deep at its place.
            using SKShader fade = SKShader.CreateLinearGradient(new(0, 0), new(0, 1), [light.WithAlpha(0), light, light.Lighter(0.4f), light.WithAlpha(0)], [0, 0.6f, 0.94f, 1], SKShaderTileMode.Clamp);
            using var paint = new SKPaint { Shader = fade, BlendMode = SKBlendMode.Screen };
            for (float x = area.Left; x < area.Right; x += 4)
            {
                // Height swings between 220 and 480, on a different wavelength from the fold, so
                // the upper edge does not simply copy the lower one.
                float fold = MathF.Sin((x / wave) + phase), height = 350 + (130 * MathF.Sin((x / 67) + (phase * 2)));
                float glow = 0.10f + (0.3f * MathF.Pow(MathF.Abs(MathF.Cos((x / wave) + phase)), 3));
                // White with this alpha leaves the shader's hue alone and only scales its
                // strength, from 0.10 to 0.40.
                paint.Color = SKColors.White.Fade(glow);
                canvas.Save();
                // Subtracting the height pins the strip's foot to top + swing * fold + 260; only
                // its upper end moves when the height changes.
                canvas.Translate(x, top + (swing * fold) + 260 - height);
                // The gradient runs from 0 to 1, so this scale stretches it over the whole strip
                // and one shader serves all heights.
                canvas.Scale(1, height);
                // Strips are 4.5 wide but 4 apart; the overlap keeps gaps from showing between
                // them.
                canvas.DrawRect(new(0, 0, 4.5f, 1), paint);
                canvas.Restore();
            }
        }
    }

    public override void DrawSubject(SKCanvas canvas, CardArt art)
    {
        canvas.Glow(368, 430, 330, art.Primary.Toned(0.8f, 0.5f).Fade(0.5f));
        // The portrait needs a layer of its own: SrcATop colours only what is already painted
        // there. Straight on the opaque ground, these fills would darken the whole card.
        canvas.Layer(1, SKBlendMode.SrcOver, () =>
        {
            Subject.DrawPortrait(canvas, art.Person, 368, 440, 1.5f);
            // The light comes from above and from the left; the rest belongs to the night.
            canvas.Fill(CardArt.Area, SKShader.CreateLinearGradient(new(350, 330), new(640, 420), [Colours.Clear, black.Fade(0.6f)], SKShaderTileMode.Clamp), SKBlendMode.SrcATop);
            canvas.Fill(CardArt.Area, SKShader.CreateLinearGradient(new(0, 640), new(0, 920), [Colours.Clear, black], SKShaderTileMode.Clamp), SKBlendMode.SrcATop);
            canvas.Fill(CardArt.Area, art.Primary.Toned(0.9f, 0.5f).Fade(0.08f), SKBlendMode.SrcATop);
        });
    }

    public override void DrawFrame(SKCanvas canvas, CardArt art)
    {
        SKColor light = art.Secondary.Toned(0.75f, 0.78f);
        using SKPath name = Lettering.Line(art.Surname, new(Inter.Light, 104, 0.94f, 0, -0.02f), 640).Placed(48, 916);
        canvas.Fill(name, art.Foil(SKColors.White, name.Bounds));
        Lettering.Draw(canvas, art.Forename, 52, 820, new(Inter.Light, 44), light);
        Lettering.Draw(canvas, art.Club.Name.ToUpperInvariant(), 52, 966, new(Inter.Medium, 19, 1, 0, 0.22f), light, Align.Left, 520);
        Lettering.Draw(canvas, $"{art.Person.Number}", 688, 966, new(Inter.Light, 44), light, Align.Right);
        // Half of the 10 wide stroke falls outside the path, so an inset of 5 brings its outer
        // edge exactly to 0, 736 and 1024.
        canvas.Stroke(Shapes.Rounded(new(5, 5, 731, 1019), 32), art.Foil(light), 10);
    }

    protected override void DrawOrnament(SKCanvas canvas, SKRect area)
    {
        canvas.Fill(area, black);
        canvas.Save();
        // Strips have fixed pixel heights and overlap the right edge, so without the clip they
        // could spill out of a small area.
        canvas.ClipRect(area);
        DrawCurtains(canvas, new Worlds.Dice("ornament"), [new(0xFF3CF2B0), new(0xFF38B6FF), new(0xFF9B5CFF), new(0xFF3CF2B0)], area);
        canvas.Restore();
    }
}
