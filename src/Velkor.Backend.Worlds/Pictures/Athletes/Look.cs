using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures.Athletes;

/// <summary>What an athlete looks like. It follows from who they are, so that each card shows the same face.</summary>
internal sealed record Look(
    SKColor Skin, SKColor Hair, HairStyle Style, Headwear Headwear, Beard Beard, Prop Prop, bool Shades, bool WarPaint, float Jaw, float Chin, float Cheeks, float Brow, float Nose, float Lips, float Build, float Aside, float Smile)
{
    static readonly uint[] skins = [0xF3CDB2, 0xEAB694, 0xDDA077, 0xC98757, 0xAD6A41, 0x8E5232, 0x6F3D26, 0x523020];
    static readonly uint[] hairs = [0x1A1514, 0x2F1F18, 0x54352A, 0x833F22, 0xA67B45, 0xD6AF68];

    public static Look Of(Person person)
    {
        var dice = new Dice("look " + person.Id);
        bool woman = person.Kind == Kind.Woman;
        (int lightest, int darkest, int fairest) = Range(person.Origin);
        int skin = lightest + dice.Next(darkest - lightest + 1);
        HairStyle[] styles = woman
            ? [HairStyle.Ponytail, HairStyle.Long, HairStyle.Bun, HairStyle.Braids, HairStyle.Bob, HairStyle.Curls]
            : [HairStyle.Short, HairStyle.Swept, HairStyle.Buzz, HairStyle.Curls, HairStyle.Long, HairStyle.Short];
        Beard[] beards = [Beard.None, Beard.None, Beard.Stubble, Beard.Full, Beard.Goatee];
        return new Look(
            Colours.Of(skins[skin]),
            Colours.Of(hairs[dice.Next(fairest + 1)]),
            dice.Pick(styles),
            dice.Pick([Headwear.Cap, Headwear.Cap, Headwear.Cap, Headwear.Helmet, Headwear.None, Headwear.None]),
            woman ? Beard.None : dice.Pick(beards),
            person.Position.Group.Length == 0 ? Prop.None : dice.Pick<Prop>(person.Position.Order <= 2 ? [Prop.Glove, Prop.Glove, Prop.None] : [Prop.Bat, Prop.Bat, Prop.None, Prop.Glove]),
            dice.Chance(0.2),
            dice.Chance(0.3),
            Jaw: woman ? dice.Between(0.84, 0.94) : dice.Between(0.95, 1.1),
            Chin: woman ? dice.Between(0.75, 0.95) : dice.Between(0.95, 1.2),
            Cheeks: dice.Between(0.95, 1.04),
            Brow: dice.Between(-1, 1),
            Nose: dice.Between(0.85, 1.2),
            Lips: woman ? dice.Between(1, 1.35) : dice.Between(0.8, 1.1),
            Build: woman ? dice.Between(0.82, 0.92) : dice.Between(0.96, 1.12),
            Aside: dice.Pick([-1, -0.8f, -0.6f, 0.2f, 0.7f, 0.9f]),
            Smile: dice.Pick([0, 0, 0.5f, 0.8f, 1, 1]));
    }

    /// <summary>How something of this width is turned when the head is.</summary>
    public Turn Turned(float reach, float part = 1) => new(Aside * 32 * part, reach);

    static (int Lightest, int Darkest, int Fairest) Range(Origin origin) => origin switch
    {
        Origin.Nordic => (0, 1, 5),
        Origin.Alpine or Origin.Celtic or Origin.Slavic => (0, 2, 5),
        Origin.Iberian or Origin.Levantine => (1, 4, 2),
        Origin.Japanese or Origin.Korean => (0, 2, 1),
        Origin.Andean or Origin.Polynesian => (3, 5, 1),
        Origin.Indian => (3, 6, 0),
        Origin.Caribbean => (3, 7, 1),
        _ => (5, 7, 0),
    };
}

internal enum HairStyle
{
    Short, Swept, Buzz, Curls, Long, Ponytail, Bun, Braids, Bob,
}

internal enum Headwear
{
    None, Cap, Helmet,
}

internal enum Beard
{
    None, Stubble, Goatee, Full,
}

/// <summary>What someone holds on a portrait.</summary>
internal enum Prop
{
    None, Bat, Glove,
}
