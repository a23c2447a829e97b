/*
 * Paints a sunset over a grid floor, the player in dusk colours before it, and the name in chrome
 * at the bottom. Ground and floor meet at one shared horizon, which also ends the sky's gradient
 * and cuts off the sun. The printing's finish decides what fills sun and name: plain paper gets
 * painted gradients, any other finish its foil. The ornament repeats the scene without a card, in
 * proportions of the area it is given.
 */
using SkiaSharp;
using Velkor.Backend.Pictures.Athletes;
using Velkor.Backend.Pictures.Drawing;

namespace Velkor.Backend.Pictures.Cards.Designs;

/// <summary>The last game of a hot summer, as an old game console would dream it.</summary>
internal sealed class Afterglow : CardDesign
{
    static readonly SKColor violet = new(0xFF1B0B3B), magenta = new(0xFFFF2E93), cyan = new(0xFF35E8FF), amber = new(0xFFFFC145);
    const float horizon = 640;

    protected override Livery Livery { get; } = new(violet, SKColors.White, magenta, new(Inter.Bold, 100, 0.78f, 0.16f, Heavy: true));

    public override void DrawGround(SKCanvas canvas, CardArt art)
    {
        // The first issue fades to magenta, later ones to green. Below the horizon the last colour
        // simply continues, and the floor is painted over it.
        canvas.Fill(CardArt.Area, SKShader.CreateLinearGradient(new(0, 0), new(0, horizon), [violet, art.Issue == 1 ? new(0xFF5A1A78) : new(0xFF0E5C7A), art.Issue == 1 ? magenta.Mix(amber, 0.25f) : new(0xFF5FE3C0)], [0, 0.55f, 1], SKShaderTileMode.Clamp));
        // The dice are seeded by purpose, set and person, so the stars return to the same places
        // whenever the card is drawn. Adding or reordering throws in the loop moves all that
        // follow.
        var dice = art.Dice("stars");
        for (int i = 0; i < 90; i++)
            canvas.Disc(dice.Between(0, 736), dice.Between(0, 330), dice.Between(0.8, 2.4), SKColors.White.Fade(dice.Between(0.3, 0.9)));
        canvas.Glow(368, 440, 420, magenta.Fade(0.7f));
        DrawSun(canvas, art);
        DrawFloor(canvas);
    }

    static void DrawSun(SKCanvas canvas, CardArt art)
    {
        using SKPath sun = Shapes.Oval(368, 420, 500, 500);
        canvas.Save();
        // Each pass takes a strip out of the area that can still be painted, so the sky shows
        // through the sun. The strips widen downwards: the first covers 410 to 414, the one with
        // index 7 covers 613 to 631.
        for (int slat = 0; slat < 9; slat++)
        {
            float y = 410 + (slat * 29);
            canvas.ClipRect(new(0, y, 736, y + 4 + (slat * 2)), SKClipOperation.Difference);
        }
        // The sun reaches down to 670, so this clip lets it set behind the horizon at 640. Restore
        // lifts it together with the strips.
        canvas.ClipRect(new(0, 0, 736, horizon));
        canvas.Fill(sun, art.Parallel.Finish == Worlds.Finish.Paper
            ? SKShader.CreateLinearGradient(new(0, 170), new(0, 670), [amber.Lighter(0.3f), amber, magenta], SKShaderTileMode.Clamp)
            : art.Foil(amber, sun.Bounds));
        canvas.Restore();
    }

    static void DrawFloor(SKCanvas canvas)
    {
        var floor = new SKRect(0, horizon, 736, 1024);
        canvas.Fill(floor, SKShader.CreateLinearGradient(new(0, horizon), new(0, 1024), [new(0xFF4A1173), violet], SKShaderTileMode.Clamp));
        for (int i = -14; i <= 14; i++)
            canvas.Line(368 + (i * 22), horizon, 368 + (i * 150), 1024, cyan.Fade(0.75f), 2.2f);
        for (int i = 0; i < 11; i++)
        {
            // The power pushes the rows towards the horizon: index 0 lies at 640, index 5 at about
            // 730 and index 10 at 1024.
            float y = horizon + (384 * MathF.Pow(i / 10f, 2.1f));
            canvas.Line(0, y, 736, y, cyan.Fade(0.75f), 1.4f + (i * 0.25f));
        }
        canvas.Fill(new SKRect(0, horizon - 3, 736, horizon + 4), SKColors.White);
        // Screen can only lighten, so the glow spreads over sky and floor without dulling the
        // white line beneath it.
        canvas.Fill(new SKRect(0, horizon - 40, 736, horizon + 40), SKShader.CreateLinearGradient(new(0, horizon - 40), new(0, horizon + 40), [magenta.WithAlpha(0), magenta, magenta.WithAlpha(0)], SKShaderTileMode.Clamp), SKBlendMode.Screen);
    }

    public override void DrawSubject(SKCanvas canvas, CardArt art)
    {
        // The last number of each row is added whatever the input, so black turns into a deep
        // violet of 0.05 red and 0.13 blue. The fourth row leaves alpha as it is, which keeps the
        // outline of the figure.
        SKColorFilter dusk = SKColorFilter.CreateColorMatrix([0.78f, 0.05f, 0.1f, 0, 0.05f, 0.02f, 0.55f, 0.1f, 0, 0, 0.08f, 0.1f, 0.82f, 0, 0.13f, 0, 0, 0, 1, 0]);
        canvas.Filtered(dusk, () => Subject.DrawAction(canvas, art.Person, art.Card.Set.Id, new(50, 40, 686, 880), new Lighting(new(14, -6), new SKColor(0xFF9AF6FF))));
    }

    public override void DrawFrame(SKCanvas canvas, CardArt art)
    {
        using SKPath name = Lettering.Line(art.Surname.ToUpperInvariant(), new(Inter.Bold, 122, 0.76f, 0.16f, 0.025f, true), 640).Placed(368, 934, Align.Centre);
        // Works from the back: a violet copy 8 lower as a shadow, then two outlines. Of the
        // strokes 3.5 of magenta stay visible around the letters, and violet beyond that up to 8.
        canvas.Fill(name.Moved(0, 8), violet);
        canvas.Stroke(name, violet, 16);
        canvas.Stroke(name, magenta, 7);
        // Measured after the name is fitted and placed, so the gradient spans the actual letters
        // and the forename keeps its distance above them, however far a long name was shrunk.
        SKRect box = name.Bounds;
        // Sky above, earth below: the chrome of airbrushed vans.
        canvas.Fill(name, art.Parallel.Finish == Worlds.Finish.Paper
            ? SKShader.CreateLinearGradient(new(0, box.Top), new(0, box.Bottom), [new(0xFF2A63D6), cyan.Lighter(0.7f), SKColors.White, violet, magenta, amber], [0, 0.4f, 0.5f, 0.53f, 0.75f, 1], SKShaderTileMode.Clamp)
            : art.Foil(amber, box));
        Lettering.Draw(canvas, art.Forename, 368, box.Top - 14, new(Inter.SemiBold, 40, 1, 0.2f), SKColors.White, Align.Centre, 600);
        Lettering.Draw(canvas, $"{art.Club.Name}  ·  {art.Person.Position.Abbreviation} {art.Person.Number}".ToUpperInvariant(), 368, 980, new(Inter.SemiBold, 20, 1, 0, 0.18f), cyan.Lighter(0.4f), Align.Centre, 640);
    }

    protected override void DrawOrnament(SKCanvas canvas, SKRect area)
    {
        canvas.Fill(area, SKShader.CreateLinearGradient(new(0, area.Top), new(0, area.Bottom), [violet, new(0xFF7A1F86), magenta, violet], [0, 0.35f, 0.6f, 0.62f], SKShaderTileMode.Clamp));
        canvas.Save();
        canvas.ClipRect(area);
        // Lies between the stops at 0.6 and 0.62, where the gradient jumps from magenta to violet,
        // so the floor begins right at that edge.
        float ground = area.Top + (area.Height * 0.61f);
        for (int i = -16; i <= 16; i++)
            canvas.Line(area.MidX + (i * 20), ground, area.MidX + (i * 150), area.Bottom, cyan.Fade(0.8f), 2);
        // Squares spread the rows from the horizon to the lower edge: index 3 lies a ninth of the
        // way down and index 9 at the very bottom.
        for (int i = 0; i < 10; i++)
            canvas.Line(area.Left, ground + ((area.Bottom - ground) * i * i / 81f), area.Right, ground + ((area.Bottom - ground) * i * i / 81f), cyan.Fade(0.8f), 2);
        // Narrows the clip that is already set. Without it the sun would hang 0.13 of the area's
        // width below the horizon.
        canvas.ClipRect(new(area.Left, area.Top, area.Right, ground));
        canvas.Fill(Shapes.Oval(area.MidX, ground - (area.Width * 0.2f), area.Width * 0.66f, area.Width * 0.66f), SKShader.CreateLinearGradient(new(0, ground - (area.Width * 0.5f)), new(0, ground), [amber.Lighter(0.3f), amber, magenta], SKShaderTileMode.Clamp));
        canvas.Restore();
    }
}
