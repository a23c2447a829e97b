/*
 * Turns an athlete into a star chart: a sky with a bright band and chart lines, a dark figure with
 * a light rim, and the pose's bones drawn over it as lines and stars. DrawSubject draws the same
 * action three times with one box, so that rim, figure and bones coincide. DrawFrame then darkens
 * the foot of the card for the lettering. DrawOrnament makes its own small sky and links some of
 * its stars into a chain.
 */
using SkiaSharp;
using Velkor.Backend.Pictures.Athletes;
using Velkor.Backend.Pictures.Drawing;

namespace Velkor.Backend.Pictures.Cards.Designs;

/// <summary>An athlete among the stars: each joint is one, and lines join them as on a chart of the sky.</summary>
internal sealed class Constellation : CardDesign
{
    static readonly SKColor night = new(0xFF070B1E);

    protected override Livery Livery { get; } = new(night, SKColors.White, new(0xFF9CC2FF), new(Inter.Light, 100, 1, 0, 0.18f));

    public override void DrawGround(SKCanvas canvas, CardArt art)
    {
        canvas.Fill(CardArt.Area, SKShader.CreateLinearGradient(new(0, 0), new(300, 1024), [night, art.Issue == 1 ? new(0xFF0F1B4D) : new(0xFF3A0F45), night], SKShaderTileMode.Clamp));
        var dice = art.Dice("stars");
        // The band of the galaxy runs across, in the club's colours.
        for (int cloud = 0; cloud < 9; cloud++)
        {
            float along = cloud / 8f;
            SKColor light = (cloud % 2 == 0 ? art.Primary : art.Secondary).Toned(0.8f, 0.42f);
            // The clouds climb from lower left to upper right: before the random shift, the first
            // is at (-40, 880), the middle one at (370, 500) and the last at (780, 120).
            canvas.Glow((along * 820) - 40 + dice.Between(-50, 50), 880 - (along * 760) + dice.Between(-60, 60), dice.Between(130, 260), light.Fade(0.42f));
        }
        for (int i = 0; i < 420; i++)
        {
            // The sixth power keeps nearly all stars small: a roll of 0.5 gives about 0.75, and
            // only rolls near 1 come close to 4.1.
            float size = 0.7f + (MathF.Pow((float)dice.Next(), 6) * 3.4f), x = dice.Between(0, 736);
            // Half of the stars keep to the band.
            float y = i % 2 == 0 ? dice.Between(0, 1024) : 880 - (x * 1.03f) + ((dice.Between(-1, 1) + dice.Between(-1, 1)) * 120);
            canvas.Disc(x, y, size, SKColors.White.Fade(dice.Between(0.3, 1)));
        }
        SKColor chart = SKColors.White.Fade(0.2f);
        foreach (int radius in (int[])[150, 262, 374, 486])
            canvas.Ring(368, 450, radius, chart, 1.4f);
        for (int hour = 0; hour < 24; hour++)
        {
            // Spokes stand 15 degrees apart and run only from the inner ring to the outer one,
            // which leaves the middle free.
            float angle = hour * MathF.Tau / 24;
            canvas.Line(368 + (150 * MathF.Cos(angle)), 450 + (150 * MathF.Sin(angle)), 368 + (486 * MathF.Cos(angle)), 450 + (486 * MathF.Sin(angle)), chart.Fade(0.6f), 1);
        }
    }

    public override void DrawSubject(SKCanvas canvas, CardArt art)
    {
        // Shared by all three passes below; a different box in one of them would pull the bones
        // off the body.
        var box = new SKRect(70, 80, 666, 840);
        SKColor light = art.Secondary.Lighter(0.35f);
        Cutout.Draw(canvas, CardArt.Area, 5, light, target => Subject.DrawAction(target, art.Person, art.Card.Set.Id, box, new Lighting(new(-12, 10))));
        // SrcATop lays the dark blue over the figure but keeps its alpha, so the outline stays
        // sharp while the colours nearly vanish.
        canvas.Filtered(SKColorFilter.CreateBlendMode(new SKColor(0xFF0A1238).Fade(0.88f), SKBlendMode.SrcATop),
            () => Subject.DrawAction(canvas, art.Person, art.Card.Set.Id, box, new Lighting(new(-12, 10))));
        Subject.InAction(canvas, art.Person, art.Card.Set.Id, box, pose =>
        {
            // Lines first and stars in a second loop, so that no bone is drawn across a star.
            foreach ((SKPoint from, SKPoint to) in pose.Bones)
                canvas.Line(from.X, from.Y, to.X, to.Y, SKColors.White, 3);
            // Only the far end of a bone gets a star; a point where bones merely start has lines
            // but no star.
            foreach ((_, SKPoint joint) in pose.Bones)
            {
                canvas.Glow(joint.X, joint.Y, 56, light);
                canvas.Fill(Shapes.Star(joint.X, joint.Y, 24, 5.5f, 4), SKColors.White);
            }
        });
    }

    public override void DrawFrame(SKCanvas canvas, CardArt art)
    {
        // Starts from night with zero alpha, so the blend keeps its hue. Below 930 the clamp holds
        // the dark end under the lettering.
        canvas.Fill(new SKRect(0, 800, 736, 1024), SKShader.CreateLinearGradient(new(0, 800), new(0, 930), [night.WithAlpha(0), night.Fade(0.92f)], SKShaderTileMode.Clamp));
        using SKPath name = Lettering.Line(art.Surname.ToUpperInvariant(), new(Inter.Light, 72, 1, 0, 0.2f), 630).Placed(368, 930, Align.Centre);
        canvas.Fill(name, art.Foil(SKColors.White, name.Bounds));
        Lettering.Draw(canvas, $"{art.Forename}  ·  {art.Club.ShortName}  ·  {art.Person.Number}".ToUpperInvariant(), 368, 970, new(Inter.Medium, 19, 1, 0, 0.26f), SKColors.White.Fade(0.75f), Align.Centre, 630);
        canvas.Stroke(Shapes.Rounded(new(22, 22, 714, 1002), 18), art.Foil(SKColors.White.Fade(0.8f)), 3);
    }

    protected override void DrawOrnament(SKCanvas canvas, SKRect area)
    {
        canvas.Fill(area, SKShader.CreateRadialGradient(new(area.MidX, area.MidY), area.Height * 0.6f, [new(0xFF20357F), night], SKShaderTileMode.Clamp));
        var dice = new Worlds.Dice("ornament");
        // The chain hangs from the middle of the top edge.
        SKPoint last = new(area.MidX, area.Top);
        for (int i = 0; i < 150; i++)
        {
            var star = new SKPoint(dice.Between(area.Left, area.Right), dice.Between(area.Top, area.Bottom));
            canvas.Disc(star.X, star.Y, dice.Between(0.8, 2.6), SKColors.White.Fade(0.8f));
            // Every ninth star joins the chain, from 0 to 144, which makes 17; the rest stay plain
            // dots.
            if (i % 9 != 0)
                continue;
            canvas.Line(last.X, last.Y, star.X, star.Y, Livery.Spark.Fade(0.4f), 1.4f);
            canvas.Fill(Shapes.Star(star.X, star.Y, 13, 3, 4), SKColors.White);
            // Moves only for linked stars, so each line starts where the previous one ended.
            last = star;
        }
    }
}
