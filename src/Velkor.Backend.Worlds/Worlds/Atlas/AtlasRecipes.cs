namespace Velkor.Backend.Worlds.Atlas;

internal static class AtlasRecipes
{
    static readonly Realm[] zenquo =
    [
        new("Mirrormere", "MIR", Emblem.Wave, 0x155E75, 0x7FE7E0, 0xF1FFFD),
        new("Hollowmoor", "HOL", Emblem.Moth, 0x4A2A6A, 0xE6B3FF, 0xFFF3D6),
        new("Emberfen", "EMB", Emblem.Flame, 0x9A2F1E, 0xFFB35C, 0xFFF0DC),
        new("Pale Orchard", "PAL", Emblem.Blossom, 0x9B3F6B, 0xFFC7D9, 0xFFF7FA),
        new("Undertide", "UND", Emblem.Shell, 0x16315F, 0x8CB4FF, 0xF3F7FF),
        new("Mossgate", "MOS", Emblem.Leaf, 0x28593A, 0xC6E88A, 0xF8FFE9),
        new("Lampblack Hills", "LAM", Emblem.Lantern, 0x2B2A33, 0xF5C95B, 0xFFF6DE),
        new("Farmoon", "FAR", Emblem.Moon, 0x39418F, 0xF2E6A6, 0xFDFBEF),
    ];

    public static readonly AtlasRecipe Zenquo = new("zenquo", "ze", "The Lamplight Atlas", zenquo,
        "Amber Ashen Bronze Candle Cinder Cobalt Copper Coral Crescent Dappled Dusky Eider Feathered Fernlit Frosted Gilded Glass Hollow Indigo Ivory Jade Lantern Lilac Marbled Mist Mourning Northern Opal Painted Pearl Quiet Rime Rose Russet Sable Saffron Silver Sleeping Smoke Sorrel Starry Thistle Tidal Twilight Umber Veiled Violet Wandering Widow Willow",
        180);

    /// <summary>For editions without a world of their own: realms with invented names, in colours that lie evenly around the wheel.</summary>
    public static AtlasRecipe Invent(string edition)
    {
        string[] starts = ["Al", "Bre", "Cor", "Dun", "El", "Fal", "Gor", "Hes", "Il", "Ka", "Lor", "Mer", "Nol", "Or", "Pel", "Quin", "Ros", "Sel", "Tor", "Ul", "Ves"];
        string[] ends = ["avel", "brook", "dane", "enfell", "garth", "holm", "imere", "lund", "mond", "nova", "ost", "ridge", "stead", "thal", "venna", "wick"];
        Emblem[] emblems = Enum.GetValues<Emblem>();
        var dice = new Dice("realms of " + edition);
        var realms = new Dictionary<string, Realm>();
        double hue = dice.Next();
        while (realms.Count < 6)
        {
            string name = dice.Pick(starts) + dice.Pick(ends);
            string initials = name[..3].ToUpperInvariant();
            hue = (hue + (1.0 / 6)) % 1;
            realms.TryAdd(initials, new Realm(name, initials, dice.Pick(emblems), Colour(hue, 0.55, 0.30), Colour(hue + 0.45, 0.75, 0.72), 0xFFF8EE));
        }
        return new AtlasRecipe(edition, edition[..2], $"The {char.ToUpperInvariant(edition[0])}{edition[1..]} Atlas", [.. realms.Values], Zenquo.Epithets, 90);
    }

    static uint Colour(double hue, double saturation, double lightness)
    {
        uint Channel(double shift)
        {
            double place = (shift + (hue * 12)) % 12;
            double level = lightness - (saturation * Math.Min(lightness, 1 - lightness) * Math.Max(-1, Math.Min(Math.Min(place - 3, 9 - place), 1)));
            return (uint)(level * 255);
        }
        return (Channel(0) << 16) | (Channel(8) << 8) | Channel(4);
    }
}
