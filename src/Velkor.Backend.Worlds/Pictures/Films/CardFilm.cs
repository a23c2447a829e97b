/*
 * Encodes a short looping WebP animation of the person on a card. Encode renders the still ground
 * and frame once, then draws each picture in layers: ground, athlete or creature, a streak of
 * light, frame. Athletes take their pose and ball from Motion; creatures sway by sines of the
 * loop's angle. The last pictures are blended with the first one, so all bitmaps stay alive until
 * the encoder is done. People and light are placed in card units, which one scale turns into
 * pixels.
 */
using SkiaSharp;
using Velkor.Backend.Pictures.Athletes;
using Velkor.Backend.Pictures.Cards;
using Velkor.Backend.Pictures.Drawing;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures.Films;

/// <summary>
/// Some seconds of whoever is on a card, in the card's own frame: athletes pitch or bat, creatures come to life. It ends as it begins, to be played
/// over and over.
/// </summary>
internal sealed class CardFilm(Card card) : IDrawing
{
    /// <summary>
    /// In seconds. FilmSound derives its number of samples from it, and the poses in Motion are
    /// back at their start at 2.6, so a shorter film would cut off that return.
    /// </summary>
    public const double Length = 2.8;

    const int width = 368, height = 512, framesPerSecond = 12, quality = 72;

    /// <summary>How long the end takes to become the beginning again.</summary>
    const double blend = 0.3;

    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear);

    readonly CardArt art = new(card);

    public string ContentType => "image/webp";

    /// <summary>
    /// Throws when the encoder returns nothing, rather than handing out an empty film.
    /// </summary>
    public byte[] Encode()
    {
        using SKImage ground = Render(CardFace.DrawGround), frame = Render(CardFace.DrawFrame);
        var frames = new List<SKWebpEncoderFrame>();
        var pictures = new List<SKBitmap>();
        try
        {
            // 2.8 seconds at 12 a second is 33.6, so pictures 0 to 33 are made.
            for (int number = 0; number < Length * framesPerSecond; number++)
            {
                var picture = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque);
                // Listed before it is drawn on, so that the finally block disposes it even if
                // drawing throws.
                pictures.Add(picture);
                double time = number / (double)framesPerSecond;
                using var canvas = new SKCanvas(picture);
                Draw(canvas, time, ground, frame);
                // Negative until 2.5 seconds, then the share of the first picture laid over this
                // one: about 0.28, 0.56 and 0.83 in the last three. It never gets to 1, since that
                // would show the first picture twice.
                double end = (time - (Length - blend)) / blend;
                if (end > 0)
                    canvas.Layer((float)end, SKBlendMode.SrcOver, () => canvas.DrawBitmap(pictures[0], 0, 0, smooth));
                frames.Add(new SKWebpEncoderFrame(picture, TimeSpan.FromSeconds(1.0 / framesPerSecond)));
            }
            using SKData? film = SKWebpEncoder.EncodeAnimated([.. frames], new SKWebpEncoderOptions(SKWebpEncoderCompression.Lossy, quality));
            return film?.ToArray() ?? throw new InvalidOperationException($"The film of {card.Id} could not be encoded");
        }
        finally
        {
            pictures.ForEach(picture => picture.Dispose());
        }
    }

    /// <summary>A layer that stays the same, or only slides.</summary>
    SKImage Render(Action<SKCanvas, CardArt> draw)
    {
        using SKSurface surface = SKSurface.Create(new SKImageInfo(width, height));
        // The same scale as in Draw, so that the still layers and the moving ones fit each other.
        surface.Canvas.Scale(width / CardArt.Width);
        draw(surface.Canvas, art);
        return surface.Snapshot();
    }

    void Draw(SKCanvas canvas, double time, SKImage ground, SKImage frame)
    {
        // Once around: the eye drifts, and is back where it began.
        float around = (float)(time / Length * Math.Tau), drift = MathF.Sin(around);
        // The ground is 18 pixels larger on every side and slides by at most 9, so its edge never
        // comes into view.
        canvas.DrawImage(ground, SKRect.Create(-18 + (drift * 9), -18, width + 36, height + 36), smooth);
        // The scale holds for the figure and the light only; the frame is already in pixels and is
        // drawn after the restore.
        canvas.Save();
        canvas.Scale(width / CardArt.Width);
        if (Subject.IsAthlete(card.Person))
            DrawAthlete(canvas, time);
        else
            DrawCreature(canvas, around);
        // The streak's left end travels from -700 to 1900 over the film and is at 600 halfway. It
        // is clear at both ends, so the clamped rest of the card stays unlit.
        float light = (float)((time / Length * 2600) - 700);
        canvas.Fill(CardArt.Area, SKShader.CreateLinearGradient(new(light, 0), new(light + 420, 180), [Colours.Clear, SKColors.White.Fade(0.28f), Colours.Clear], [0, 0.5f, 1], SKShaderTileMode.Clamp), SKBlendMode.Screen);
        canvas.Restore();
        canvas.DrawImage(frame, 0, 0, smooth);
    }

    void DrawAthlete(SKCanvas canvas, double time)
    {
        Motion motion = Motion.Of(card.Person);
        canvas.Save();
        canvas.Translate(CardArt.Width / 2 - 40, 470);
        // A negative width mirrors left-handers. Ball and flash are drawn under the same
        // transform, so they change sides too.
        canvas.Scale(card.Person.LeftHanded ? -0.86f : 0.86f, 0.86f);
        canvas.Fill(Shapes.Oval(0, 430, 560, 56), SKColors.Black.Fade(0.4f));
        Figure.Draw(canvas, card.Person, motion.PoseAt(time), new Lighting(new(-13, 11), SKColors.White), card.Person.LeftHanded);
        if (motion.BallAt(time) is var (from, to))
        {
            canvas.Line(from.X, from.Y, to.X, to.Y, SKColors.White.Fade(0.45f), 30);
            canvas.Disc(to.X, to.Y, 24, SKColors.White);
        }
        // Strongest at the hit and gone 0.12 seconds before and after it. The pictures at 1.0 and
        // 1.083 seconds get about 0.58 and 0.72.
        float flash = (float)(1 - Math.Abs(time - Motion.Hit) / 0.12);
        if (flash > 0)
            canvas.Glow(motion.BallFrom.X, motion.BallFrom.Y, 300 * flash, art.Colour.Lighter(0.5f));
        canvas.Restore();
    }

    void DrawCreature(SKCanvas canvas, float around)
    {
        canvas.Save();
        // Angles here and below are whole multiples of the loop's angle, so each movement is back
        // at its start when the film repeats; a fraction would make it jump.
        canvas.Translate(CardArt.Width / 2, 440 + (14 * MathF.Sin(around * 2)));
        canvas.Scale(1.3f);
        switch (card.Person.Kind)
        {
            // Wings are suggested by squeezing the width between 0.6 and 1, seven times a film.
            case Kind.Moth: canvas.Scale(0.8f + (0.2f * MathF.Cos(around * 7)), 1); break;
            // Grows wider as it grows flatter, like a bell that pulses.
            case Kind.Medusa: canvas.Scale(1 + (0.07f * MathF.Sin(around * 3)), 1 - (0.09f * MathF.Sin(around * 3))); break;
            default: canvas.RotateDegrees(6 * MathF.Sin(around)); break;
        }
        Subject.DrawCreature(canvas, card.Person);
        canvas.Restore();
    }
}
