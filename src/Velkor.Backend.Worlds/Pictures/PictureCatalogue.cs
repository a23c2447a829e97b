using System.Collections.Frozen;
using SkiaSharp;
using Velkor.Backend.Pictures.Cards;
using Velkor.Backend.Pictures.Crests;
using Velkor.Backend.Pictures.Drawing;
using Velkor.Backend.Pictures.Films;
using Velkor.Backend.Pictures.Items;
using Velkor.Backend.Pictures.Packs;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures;

/// <summary>Knows which pictures there are, by the paths that the app builds from the names it is given.</summary>
internal sealed class PictureCatalogue(World world)
{
    readonly FrozenDictionary<string, Club> clubs = world.Clubs.ToFrozenDictionary(club => club.Image);
    readonly FrozenDictionary<string, League> leagues = world.Leagues.ToFrozenDictionary(league => league.ShortName);
    readonly FrozenDictionary<string, Position> positions = world.Positions.ToFrozenDictionary(position => position.Image);
    readonly FrozenDictionary<string, Position> outlinedPositions = world.Positions.ToFrozenDictionary(position => position.SecondaryImage);
    readonly FrozenDictionary<string, CardSet> sets = world.Sets.ToFrozenDictionary(set => set.Image);
    readonly FrozenDictionary<string, Pack> packs = world.Packs.ToFrozenDictionary(pack => pack.Image);
    readonly FrozenDictionary<string, Avatar> avatars = world.Avatars.ToFrozenDictionary(avatar => avatar.Image);
    readonly FrozenDictionary<string, Trophy> trophies = world.Trophies.ToFrozenDictionary(trophy => trophy.Image);

    const string headerStart = "header-", german = "_de.";

    /// <summary>Whether it takes long to draw, as films do, or exists under any name that somebody makes up.</summary>
    public static bool IsDear(string path) =>
        path.Contains("videos/", StringComparison.Ordinal) || path.AsSpan(path.LastIndexOf('/') + 1).StartsWith(headerStart, StringComparison.Ordinal);

    /// <summary>None when there is no such picture.</summary>
    public IDrawing? Find(string path)
    {
        int slash = path.LastIndexOf('/');
        if (slash < 0)
            return null;
        string name = path[(slash + 1)..];
        return path[..slash] switch
        {
            "images/players" => FindCard(name),
            "videos/players" or "videos/news" => FindFilm(name),
            "images/team" => FindClub(name),
            "images/league" => FindLeague(name),
            "images/designations/primary" => FindPosition(positions, name, true),
            "images/designations/secondary" => FindPosition(outlinedPositions, name, false),
            "images/packs" => FindPack(name),
            "images/store/products" => FindPack(name) ?? FindTreasure(name) ?? FindPoster(name),
            "images/props" => FindBack(name) ?? Props.Find(name),
            "images/sets" => FindPoster(name),
            "images/avatars" => FindAvatar(name),
            "images/awards" => FindTrophy(name),
            "images/news" or "images/campaigns" or "images/progressions" => FindHeader(name),
            "images/collectibles/vfx/mask" when FindGround(name) is Sketch ground => ground,
            "images/collectibles/vfx/mask" or "images/vfx/image_sampler" or "images/vfx/options" or "images/vfx/options/override" => EffectTextures.Find(name),
            _ => null,
        };
    }

    static T? Known<T>(FrozenDictionary<string, T> known, string name, string ending) where T : class =>
        name.EndsWith(ending, StringComparison.Ordinal) ? known.GetValueOrDefault(name[..^ending.Length]) : null;

    static Sketch Png(int width, int height, float designWidth, Action<SKCanvas> draw) => Scaled(width, height, SKEncodedImageFormat.Png, designWidth, draw);

    static Sketch Scaled(int width, int height, SKEncodedImageFormat format, float designWidth, Action<SKCanvas> draw) => new(width, height, format, canvas =>
    {
        canvas.Scale(width / designWidth);
        draw(canvas);
    });

    Sketch? FindPoster(string name) => Known(sets, name, ".png") is CardSet set ? Png(960, 600, 960, canvas => SetPoster.Draw(canvas, set)) : null;

    Sketch? FindCard(string name)
    {
        int end = name.IndexOf('_');
        if (end < 0 || world.FindCard(name[..end]) is not Card card)
            return null;
        // backs have words on them
        bool isGerman = name.Contains(german, StringComparison.Ordinal);
        return (isGerman && name.Contains("_b", StringComparison.Ordinal) ? name.Replace(german, ".", StringComparison.Ordinal) : name)[end..] switch
        {
            "_lg.jpg" => Face(1, CardFace.Draw),
            "_head.jpg" => Face(2, CardFace.Draw),
            "_lg_b.jpg" => Face(1, DrawBack),
            "_head_b.jpg" => Face(2, DrawBack),
            "_mbg.jpg" => Face(1, CardFace.DrawGround),
            "_fdc.png" => CutOut(1, CardFace.Draw),
            "_fdc_s.png" => CutOut(2, CardFace.Draw),
            "_bdc.png" => CutOut(1, DrawBack),
            "_bdc_s.png" => CutOut(2, DrawBack),
            "_mbg.png" => CutOut(1, CardFace.DrawGround),
            "_mfg.png" => CutOut(1, CardFace.DrawSubject),
            "_mf.png" => CutOut(1, CardFace.DrawFrame),
            "_figure.png" => Png((int)CardArt.Width, (int)CardArt.Height, CardArt.Width, canvas => Subject.DrawAction(canvas, card.Person, card.Set.Id, new(30, 20, 706, 1004), new Athletes.Lighting(new(-12, -9)))),
            _ => null,
        };

        void DrawBack(SKCanvas canvas, CardArt art) => CardBack.Draw(canvas, art, world, isGerman);
        Sketch Face(int part, Action<SKCanvas, CardArt> draw) =>
            Scaled((int)CardArt.Width / part, (int)CardArt.Height / part, SKEncodedImageFormat.Jpeg, CardArt.Width, canvas => draw(canvas, new CardArt(card)));
        Sketch CutOut(int part, Action<SKCanvas, CardArt> draw) =>
            Scaled((int)CardArt.Width / part, (int)CardArt.Height / part, SKEncodedImageFormat.Png, CardArt.Width, canvas =>
            {
                canvas.ClipRoundRect(new SKRoundRect(CardArt.Area, CardArt.Corner), SKClipOperation.Intersect, true);
                draw(canvas, new CardArt(card));
            });
    }

    /// <summary>A film, and its sound beside it under the same name.</summary>
    IDrawing? FindFilm(string name)
    {
        int end = name.IndexOf('_');
        if (end < 0 || world.FindCard(name[..end]) is not { Film: not null } card)
            return null;
        return name[end..] switch
        {
            "_sd.mp4" => new CardFilm(card),
            "_sd.wav" => new FilmSound(card),
            _ => null,
        };
    }

    /// <summary>Where foil lies on a card, as a mask: everywhere but on the figure, and the more the brighter the print is. "ground-pe0111001.jpg".</summary>
    Sketch? FindGround(string name)
    {
        const string start = "ground-", ending = ".jpg";
        if (!name.StartsWith(start, StringComparison.Ordinal) || !name.EndsWith(ending, StringComparison.Ordinal) || world.FindCard(name[start.Length..^ending.Length]) is not Card card)
            return null;
        return Scaled((int)CardArt.Width / 2, (int)CardArt.Height / 2, SKEncodedImageFormat.Jpeg, CardArt.Width, canvas =>
        {
            var art = new CardArt(card);
            canvas.Filtered(Brightness(1), () => CardFace.DrawGround(canvas, art));
            canvas.Filtered(SKColorFilter.CreateBlendMode(SKColors.Black, SKBlendMode.SrcIn), () => CardFace.DrawSubject(canvas, art));
            // names are to be read
            canvas.Filtered(Brightness(0.4f), () => CardFace.DrawFrame(canvas, art));
        });

        // the darkest places still shine a little
        static SKColorFilter Brightness(float share)
        {
            float[] row = [0.24f * share, 0.48f * share, 0.08f * share, 0, 0.2f * share];
            return SKColorFilter.CreateColorMatrix([.. row, .. row, .. row, 0, 0, 0, 1, 0]);
        }
    }

    /// <summary>The neutral back of all cards of this edition: "back-pellan.png".</summary>
    Sketch? FindBack(string name)
    {
        int part = name == $"back-{world.Edition}.png" ? 1 : name == $"back-{world.Edition}_s.png" ? 4 : 0;
        return part == 0 ? null : Png((int)CardArt.Width / part, (int)CardArt.Height / part, CardArt.Width, canvas => PlainBack.Draw(canvas, world));
    }

    Sketch? FindClub(string name)
    {
        const string start = "logo-color-";
        if (!name.StartsWith(start, StringComparison.Ordinal))
            return null;
        string rest = name[start.Length..];
        bool overLight = Take(ref rest, "lightbg-");
        int size = Take(ref rest, "small-") ? 128 : 480;
        return Known(clubs, rest, ".png") is Club club ? Png(size, size, 240, canvas => Crest.DrawLogo(canvas, club, overLight)) : null;

        static bool Take(ref string text, string start)
        {
            if (!text.StartsWith(start, StringComparison.Ordinal))
                return false;
            text = text[start.Length..];
            return true;
        }
    }

    Sketch? FindLeague(string name)
    {
        // The app asks for one league's logo by the year of its last redesign.
        string plain = name.Replace("logo-color-", "", StringComparison.Ordinal).Replace("-2017", "", StringComparison.Ordinal);
        return name.StartsWith("logo-color-", StringComparison.Ordinal) && Known(leagues, plain, ".png") is League league
            ? Png(480, 480, 240, canvas => LeagueLogo.Draw(canvas, league)) : null;
    }

    static Sketch? FindPosition(FrozenDictionary<string, Position> known, string name, bool filled) =>
        Known(known, name, ".png") is Position position ? Png(192, 192, 96, canvas => PositionBadge.Draw(canvas, position, filled)) : null;

    Sketch? FindPack(string name)
    {
        if (name.StartsWith(world.MixedPackImage, StringComparison.Ordinal))
            return FindMixedPack(name[world.MixedPackImage.Length..]);
        if (KnownPack(name, "_s.png") is Pack small)
            return Png((int)PackArt.Width / 2, (int)PackArt.Height / 2, PackArt.Width, canvas => PackArt.Draw(canvas, small));
        if (KnownPack(name, ".png") is Pack pack)
            return Png((int)PackArt.Width, (int)PackArt.Height, PackArt.Width, canvas => PackArt.Draw(canvas, pack));
        return KnownPack(name, ".jpg") is Pack opened
            ? Scaled(736, 1024, SKEncodedImageFormat.Jpeg, 736, canvas => PackArt.DrawOpening(canvas, opened)) : null;
    }

    /// <summary>A name may end with another number of cards, as in "pack-pe311s-3": packs that are only given wear a set's wrapper. With 0 it tells none.</summary>
    /// <param name="name">What follows the name of the edition's wrapper, such as "-5_s.png".</param>
    Sketch? FindMixedPack(string name) => name is not ['-', >= '0' and <= '9' and var digit, .. var ending] ? null : ending switch
    {
        "_s.png" => Png((int)PackArt.Width / 2, (int)PackArt.Height / 2, PackArt.Width, canvas => PackArt.DrawMixed(canvas, world, digit - '0')),
        ".png" => Png((int)PackArt.Width, (int)PackArt.Height, PackArt.Width, canvas => PackArt.DrawMixed(canvas, world, digit - '0')),
        ".jpg" => Scaled(736, 1024, SKEncodedImageFormat.Jpeg, 736, canvas => PackArt.DrawMixedOpening(canvas, world)),
        _ => null,
    };

    Pack? KnownPack(string name, string ending)
    {
        if (Known(packs, name, ending) is Pack pack)
            return pack;
        int dash = name.Length - ending.Length - 2;
        return dash > 0 && name[dash] == '-' && name[dash + 1] is >= '0' and <= '9' && Known(packs, name.Remove(dash, 2), ending) is Pack wrapper
            ? wrapper with { CardCount = name[dash + 1] - '0' } : null;
    }

    static Sketch? FindTreasure(string name) => Treasure.Parse(name) is Treasure treasure ? Png(treasure.Small ? 240 : 480, treasure.Small ? 240 : 480, 480, treasure.Draw) : null;

    Sketch? FindAvatar(string name)
    {
        if (Known(avatars, name, "_lg.png") is Avatar large)
            return Png(512, 512, 256, canvas => Medallion.Draw(canvas, large));
        return Known(avatars, name, ".png") is Avatar avatar ? Png(256, 256, 256, canvas => Medallion.Draw(canvas, avatar)) : null;
    }

    Sketch? FindTrophy(string name)
    {
        if (Known(trophies, name, "-l@2x.png") is Trophy large)
            return Png(640, 640, 320, canvas => Cup.Draw(canvas, large));
        return Known(trophies, name, "-s@2x.png") is Trophy small ? Png(192, 192, 320, canvas => Cup.Draw(canvas, small)) : null;
    }

    /// <summary>
    /// Any header that a feature names in this form exists: its picture follows from the name. One that begins with an edition shows only that
    /// one's world.
    /// </summary>
    Sketch? FindHeader(string name)
    {
        bool named = name.StartsWith(headerStart, StringComparison.Ordinal) && name.EndsWith(".jpg", StringComparison.Ordinal) && name.Length <= 64
            && name[..^4].All(letter => letter is (>= 'a' and <= 'z') or (>= '0' and <= '9') or '-');
        string? edition = WorldCatalogue.Editions.FirstOrDefault(edition => name.StartsWith($"header-{edition}-", StringComparison.Ordinal));
        return named && (edition ?? world.Edition) == world.Edition ? Scaled(1200, 675, SKEncodedImageFormat.Jpeg, 1200, canvas => Header.Draw(canvas, world, name[..^4])) : null;
    }
}
