using SkiaSharp;
using Velkor.Backend.Pictures.Crests;
using Velkor.Backend.Pictures.Drawing;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures.Items;

/// <summary>An avatar: a face or a crest in a round frame. Fits a square of 256.</summary>
internal static class Medallion
{
    public static void Draw(SKCanvas canvas, Avatar avatar)
    {
        SKColor primary = Colours.Of(avatar.Club.Primary), secondary = Colours.Of(avatar.Club.Secondary);
        SKColor ground = avatar.Person == null ? primary.Darker(0.35f) : primary.Toned(0.5f, 0.72f);
        using SKPath disc = Shapes.Oval(128, 128, 248, 248);
        canvas.Fill(disc, SKShader.CreateLinearGradient(new(0, 0), new(256, 256), [ground.Lighter(0.3f), ground, ground.Darker(0.2f)], SKShaderTileMode.Clamp));
        canvas.Within(disc, () =>
        {
            canvas.Fill(Patterns.Rays(128, 128, 16, 200), SKColors.White.Fade(0.1f));
            if (avatar.Person == null)
                Crest.Draw(canvas, avatar.Club, 128, 130, 172);
            else
                Subject.DrawPortrait(canvas, avatar.Person, 128, 122, 0.62f);
        });
        canvas.Ring(128, 128, 121, secondary, 7);
        canvas.Ring(128, 128, 125, primary.Darker(0.5f), 3);
    }
}
