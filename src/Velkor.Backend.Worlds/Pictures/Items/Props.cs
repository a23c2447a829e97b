using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;

namespace Velkor.Backend.Pictures.Items;

/// <summary>The things that stand for places and rewards: where they are, no symbol is needed. Each fits a square of 480.</summary>
internal static class Props
{
    static readonly SKColor gold = new(0xFFF2B431), violet = new(0xFF6C45E6), coral = new(0xFFE5533D), steel = new(0xFF5C6B86);

    public static IReadOnlyList<string> Names { get; } =
        ["box.png", "wheel.png", "stamps.png", "forge.png", "coin.png", "gem.png", "mail.png",
         "place-home.png", "place-collection.png", "place-store.png", "place-trades.png", "place-menu.png"];

    public static Sketch? Find(string name) => name switch
    {
        "box.png" => Thing(DrawBox),
        "wheel.png" => Thing(DrawWheel),
        "stamps.png" => Thing(DrawStamps),
        "forge.png" => Thing(DrawForge),
        "coin.png" => Thing(canvas => Treasure.DrawCoin(canvas, 240, 234, 200, 1, -14)),
        "gem.png" => Thing(canvas => Treasure.DrawGem(canvas, 240, 222, 214, -8, 0)),
        "mail.png" => Thing(DrawMail),
        "letter.png" => Thing(PostProps.DrawLetter),
        "parcel.png" => Thing(PostProps.DrawParcel),
        "plate.png" => Thing(PostProps.DrawPlate),
        "cup.png" => Thing(ActivityProps.DrawCup),
        "medal.png" => Thing(ActivityProps.DrawMedal),
        "pennant.png" => Thing(ActivityProps.DrawPennant),
        "photo.png" => Thing(ActivityProps.DrawPhoto),
        "map.png" => Thing(ActivityProps.DrawMap),
        "pass.png" => Thing(ActivityProps.DrawPass),
        "news.png" => Thing(ActivityProps.DrawNews),
        "lock.png" => Thing(ActivityProps.DrawLock),
        "ticket.png" => Thing(PlayProps.DrawTicket),
        "place-home.png" => Thing(PlaceProps.DrawHome),
        "place-collection.png" => Thing(PlaceProps.DrawCards),
        "place-store.png" => Thing(PlaceProps.DrawKiosk),
        "place-trades.png" => Thing(PlaceProps.DrawSwap),
        "place-menu.png" => Thing(PlaceProps.DrawTiles),
        _ => null,
    };

    static Sketch Thing(Action<SKCanvas> draw) => new(480, 480, SKEncodedImageFormat.Png, draw);

    /// <summary>A chest of lacquer, a finger wide open: whatever is in it shines already.</summary>
    static void DrawBox(SKCanvas canvas)
    {
        canvas.Glow(240, 205, 215, gold.Fade(0.85f), SKBlendMode.SrcOver);
        canvas.Fill(Patterns.Rays(240, 215, 14, 215, 0.4f), SKShader.CreateRadialGradient(new(240, 215), 215, [gold.Lighter(0.5f).Fade(0.85f), gold.WithAlpha(0)], SKShaderTileMode.Clamp));

        // the inside, then the lid that leans back, then the front
        canvas.Fill(Shapes.Svg("M74 214 L406 214 L386 262 L94 262 Z"), SKShader.CreateLinearGradient(new(0, 208), new(0, 262), [new(0xFFFFFBE0), gold], SKShaderTileMode.Clamp));
        using SKPath lid = Shapes.Svg("M60 190 L78 104 Q82 88 100 88 L380 88 Q398 88 402 104 L420 190 Q422 204 408 204 L72 204 Q58 204 60 190 Z");
        canvas.Fill(lid, SKShader.CreateLinearGradient(new(0, 88), new(0, 204), [violet.Lighter(0.22f), violet.Darker(0.25f)], SKShaderTileMode.Clamp));
        canvas.Within(lid, () => canvas.Fill(Shapes.Svg("M100 88 L178 88 L140 204 L58 204 Z"), SKColors.White.Fade(0.14f)));
        using SKPath front = Shapes.Svg("M76 240 L404 240 Q416 240 414 254 L396 408 Q394 424 378 424 L102 424 Q86 424 84 408 L66 254 Q64 240 76 240 Z");
        canvas.Fill(front.Moved(0, 10), SKColors.Black.Fade(0.28f));
        canvas.Fill(front, SKShader.CreateLinearGradient(new(0, 240), new(0, 424), [violet, violet.Darker(0.45f)], SKShaderTileMode.Clamp));
        canvas.Within(front, () =>
        {
            canvas.Fill(Patterns.Rays(240, 330, 24, 320, 0.5f), SKColors.White.Fade(0.06f));
            canvas.Fill(Shapes.Svg("M60 240 L168 240 L124 424 L60 424 Z"), SKColors.White.Fade(0.1f));
        });
        canvas.Stroke(lid, Foil.Metal(lid.Bounds, gold), 9);
        canvas.Stroke(front, Foil.Metal(front.Bounds, gold), 9);
        foreach (float x in (ReadOnlySpan<float>)[128, 352])
        {
            canvas.Fill(Shapes.Svg($"M{x - 15} 92 L{x + 15} 92 L{x + 15} 202 L{x - 15} 202 Z"), Foil.Metal(new(x - 15, 60, x + 15, 240), gold));
            canvas.Fill(Shapes.Svg($"M{x - 15} 242 L{x + 15} 242 L{x + 14} 422 L{x - 14} 422 Z"), Foil.Metal(new(x - 15, 220, x + 15, 440), gold));
        }
        canvas.Disc(240, 326, 62, violet.Darker(0.6f));
        canvas.Fill(Shapes.Oval(240, 322, 118, 118), Foil.Metal(new(181, 263, 299, 381), gold));
        using SKPath mark = Lettering.Line("?", new(Inter.Bold, 106, 1, 0, 0, true)).Placed(240, 361, Align.Centre);
        canvas.Fill(mark, violet.Darker(0.6f));
    }

    /// <summary>The wheel of the arcade, with its lamps lit.</summary>
    static void DrawWheel(SKCanvas canvas)
    {
        SKColor[] fields = [coral, Colours.Cream, new(0xFF1E9E8F), gold, violet, Colours.Cream];
        canvas.Fill(Shapes.Svg("M170 400 L310 400 L342 460 L138 460 Z"), SKShader.CreateLinearGradient(new(0, 400), new(0, 460), [steel, steel.Darker(0.6f)], SKShaderTileMode.Clamp));
        canvas.Disc(240, 240, 212, new SKColor(0xFF4A1238));
        canvas.Fill(Shapes.Oval(240, 234, 420, 420), Foil.Metal(new(30, 24, 450, 444), gold));
        canvas.Disc(240, 234, 178, new SKColor(0xFF4A1238));
        for (int i = 0; i < 12; i++)
        {
            using var wedge = new SKPathBuilder();
            wedge.MoveTo(240, 234);
            wedge.ArcTo(SKRect.Create(68, 62, 344, 344), (i * 30) - 105, 30, false);
            wedge.Close();
            using SKPath field = wedge.Detach();
            canvas.Fill(field, fields[i % fields.Length]);
            canvas.Stroke(field, new SKColor(0xFF4A1238), 4);
            canvas.Save();
            canvas.RotateDegrees(i * 30, 240, 234);
            canvas.Fill(Shapes.Star(240, 98, 17, 7.5f, 5), fields[i % fields.Length] == Colours.Cream ? coral : Colours.Cream);
            canvas.Restore();
            float angle = (i + 0.5f) * MathF.Tau / 12;
            canvas.Disc(240 + (194 * MathF.Cos(angle)), 234 + (194 * MathF.Sin(angle)), 11, new SKColor(0xFFFFF6CF));
        }
        canvas.Disc(240, 238, 52, new SKColor(0xFF4A1238));
        canvas.Fill(Shapes.Oval(240, 234, 92, 92), Foil.Metal(new(194, 188, 286, 280), gold));
        canvas.Fill(Shapes.Star(240, 234, 28, 12, 5), new SKColor(0xFF7A4A06));
        using SKPath pin = Shapes.Svg("M206 2 H274 Q280 2 278 10 L248 84 Q240 98 232 84 L202 10 Q200 2 206 2 Z");
        canvas.Fill(pin.Moved(0, 6), SKColors.Black.Fade(0.35f));
        canvas.Fill(pin, coral);
        canvas.Stroke(pin, Colours.Cream, 6);
    }

    /// <summary>A card that is stamped for each thing done.</summary>
    static void DrawStamps(SKCanvas canvas)
    {
        canvas.Save();
        canvas.RotateDegrees(-8, 240, 240);
        using SKPath card = Shapes.Rounded(new(36, 92, 444, 388), 26);
        canvas.Fill(card.Moved(0, 12), SKColors.Black.Fade(0.3f));
        canvas.Fill(card, Colours.Cream);
        canvas.Within(card, () =>
        {
            canvas.Fill(new SKRect(36, 92, 444, 160), new SKColor(0xFF17725E));
            canvas.Fill(Patterns.Stripes(new(36, 92, 444, 160), 44, 20, 34), Colours.Cream.Fade(0.22f));
            canvas.Fill(Shapes.Svg("M36 92 L170 92 L60 388 L36 388 Z"), SKColors.White.Fade(0.25f));
        });
        for (int i = 0; i < 8; i++)
        {
            float x = 94 + (i % 4 * 97.5f), y = 220 + (i / 4 * 102);
            using SKPath ring = Shapes.Oval(x, y, 80, 80);
            canvas.Stroke(ring, new SKColor(0xFFCDBFA4), 4);
            if (i > 4)
                continue;
            canvas.Save();
            canvas.RotateDegrees((i * 37 % 40) - 20, x, y);
            canvas.Ring(x, y, 36, coral, 6);
            canvas.Fill(Shapes.Star(x, y, 27, 11.5f, 5), coral);
            canvas.Restore();
        }
        canvas.Restore();
    }

    static void DrawMail(SKCanvas canvas)
    {
        using SKPath letter = Shapes.Rounded(new(34, 96, 446, 390), 30);
        canvas.Fill(letter.Moved(0, 12), SKColors.Black.Fade(0.28f));
        canvas.Fill(letter, Colours.Cream);
        canvas.Within(letter, () =>
        {
            canvas.Fill(Shapes.Svg("M34 390 L190 232 L290 232 L446 390 Z"), new SKColor(0xFFE6D9BF));
            canvas.Fill(Shapes.Svg("M20 90 L460 90 L262 270 Q240 288 218 270 Z").Moved(0, 8), new SKColor(0xFFB8A88B));
            canvas.Fill(Shapes.Svg("M20 90 L460 90 L262 262 Q240 280 218 262 Z"), new SKColor(0xFFFFFAEE));
        });
        canvas.Disc(240, 262, 62, coral.Darker(0.4f));
        canvas.Disc(240, 256, 58, coral);
        canvas.Fill(Shapes.Star(240, 256, 38, 16, 5), Colours.Cream);
    }

    /// <summary>An anvil with a card that still glows.</summary>
    static void DrawForge(SKCanvas canvas)
    {
        canvas.Glow(250, 160, 200, new SKColor(0xFFFF8A2B).Fade(0.8f), SKBlendMode.SrcOver);
        using SKPath anvil = Shapes.Svg("M28 226 Q60 214 108 214 L436 214 Q450 214 448 230 Q440 282 372 290 L330 294 Q318 346 356 376 L392 392 L396 440 L124 440 L128 392 L164 376 Q202 342 190 294 Q92 300 28 226 Z");
        canvas.Fill(anvil.Moved(0, 10), SKColors.Black.Fade(0.3f));
        canvas.Fill(anvil, SKShader.CreateLinearGradient(new(0, 214), new(0, 440), [new(0xFF8A9BB8), new(0xFF4B5974), new(0xFF2A3348)], [0, 0.3f, 1], SKShaderTileMode.Clamp));
        canvas.Within(anvil, () =>
        {
            canvas.Fill(new SKRect(0, 214, 480, 226), new SKColor(0xFFFFC37A));
            canvas.Glow(250, 214, 190, new SKColor(0xFFFF8A2B).Fade(0.8f));
        });
        canvas.Save();
        canvas.RotateDegrees(-11, 250, 130);
        using SKPath card = Shapes.Rounded(new(186, 26, 314, 204), 16);
        canvas.Fill(card, SKShader.CreateLinearGradient(new(0, 26), new(0, 204), [new(0xFFFFF8D8), new(0xFFFFD057), new(0xFFFF7A1F)], SKShaderTileMode.Clamp));
        canvas.Stroke(card, SKColors.White, 7);
        canvas.Fill(Shapes.Star(250, 112, 40, 17, 5), new SKColor(0xFFC24A0B));
        canvas.Restore();
        foreach ((float x, float y, float size) in ((float, float, float)[])[(112, 120, 15), (388, 86, 19), (140, 48, 10), (360, 160, 11), (72, 176, 9), (420, 150, 8)])
            canvas.Fill(Shapes.Star(x, y, size, size * 0.3f, 4), new SKColor(0xFFFFF0B8));
    }
}
