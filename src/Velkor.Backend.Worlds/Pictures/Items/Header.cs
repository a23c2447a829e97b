using SkiaSharp;
using Velkor.Backend.Pictures.Athletes;
using Velkor.Backend.Pictures.Cards;
using Velkor.Backend.Pictures.Drawing;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures.Items;

/// <summary>The picture over an article, a campaign or a season, without words: 1200 × 675.</summary>
internal static class Header
{
    static readonly SKRect area = new(0, 0, 1200, 675);

    public static void Draw(SKCanvas canvas, World world, string name)
    {
        var dice = new Dice(name);
        CardSet set = dice.Pick(world.Sets);
        Person hero = dice.Pick(world.People);
        SKColor primary = Colours.Of(hero.Club.Primary);
        CardDesigns.Find(set.Design).DrawOrnament(canvas, area, set);
        canvas.Fill(area, SKShader.CreateLinearGradient(new(0, 0), new(1200, 0), [primary.Darker(0.3f).Fade(0.1f), primary.Darker(0.3f).Fade(0.8f)], SKShaderTileMode.Clamp));
        canvas.Glow(840, 330, 430, Colours.Of(hero.Club.Secondary).Fade(0.7f));
        if (dice.Chance(0.5))
        {
            var box = new SKRect(520, 30, 1160, 650);
            Cutout.Draw(canvas, area, 9, SKColors.White, target => Subject.DrawAction(target, hero, name, box, new Lighting(new(-12, -9))));
            Subject.DrawAction(canvas, hero, name, box, new Lighting(new(-12, -9)));
        }
        else
            Subject.DrawPortrait(canvas, hero, 840, 290, 1.06f);
        Surfaces.Grain(canvas, area, 0.2f);
    }
}
