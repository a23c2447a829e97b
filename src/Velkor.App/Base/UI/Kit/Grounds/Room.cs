using System.Numerics;
using SkiaSharp;
using Velkor.Textures;

namespace Velkor.UI;

/// <summary>
/// Where something is opened or celebrated: a dark room with the lights of a set far behind, out of focus, and a lamp. It is drawn once, so what
/// moves before it stays cheap.
/// </summary>
public sealed class Room : Component
{
    const int Across = 12, Down = 17;
    static readonly Color night = Color.Parse("#0E0818");

    Image lights = null!;
    Lamp lamp = null!;

    /// <summary>The picture whose colours the lights take; without one they are those of the edition.</summary>
    public string? ColorsOf { get; init; }

    /// <summary>The colour of the lamp, when it is not that of the lights.</summary>
    public Color? LampColor { get; init; }

    /// <summary>How high the lamp shines, from 0 above to 1 below.</summary>
    public float LampY { get; init; } = 0.42f;

    protected override void OnCreate()
    {
        lights = Owner.New("Lights").Fill().Add(new Image { Mode = ImageMode.Cover, Color = night });
        lamp = Owner.New("Lamp").Fill().Add(new Lamp { Color = night, Light = LampColor ?? Theme.Current.Raised, Y = LampY });
    }

    protected override void OnStart() => Run(async token =>
    {
        var colors = await FindColors(token);
        var picture = await AppRun.Current.Outside.Run(() => Draw(colors));
        lights.Color = Color.White;
        lights.Picture = picture;
        lamp.Light = LampColor ?? colors[0];
    });

    async Task<Color[]> FindColors(CancellationToken token)
    {
        if (ColorsOf is null) return Theirs();
        var result = await TextureManager.Existing.FetchTextureAsync(ColorsOf, token, size: new PictureSize(Across * 4, Down * 4));
        // what went wrong is in the log
        if (result.Texture is not { } picture) return Theirs();
        var colors = picture.Sample(Across, Down);
        TextureManager.Existing.FreeTexture(ColorsOf, picture);
        // the best of each hue, the warmest first: or the largest area would colour everything
        var strongest = colors.Select(Hsl).Where(static color => Strength(color) > 0.08f).GroupBy(static color => (int)(color.X / 30)).Select(static hue => hue.MaxBy(Strength))
            .OrderBy(static color => Math.Min(MathF.Abs(color.X - 8), 360 - MathF.Abs(color.X - 8))).Select(Vivid).ToArray();
        return strongest.Length > 0 ? strongest : Theirs();
    }

    static Color[] Theirs() => [Theme.Current.Line, Theme.Current.Accent];

    static Vector3 Hsl(Color color)
    {
        new SKColor((byte)(color.R * 255), (byte)(color.G * 255), (byte)(color.B * 255)).ToHsl(out var hue, out var saturation, out var lightness);
        return new Vector3(hue, saturation / 100, lightness / 100);
    }

    static float Strength(Vector3 color) => color.Y * (1 - MathF.Abs(color.Z * 2 - 1));

    static Color Vivid(Vector3 color) => Color.FromBytes(SKColor.FromHsl(color.X, Math.Clamp(color.Y * 150, 55, 88), Math.Clamp(color.Z * 100, 42, 60)));

    static Picture Draw(Color[] colors) => Picture.Draw(400, 712, canvas =>
    {
        using (var dusk = SKShader.CreateRadialGradient(new(200, 300), 430, [Color.Lerp(night, colors[0], 0.3f).ToSkia(), Color.Lerp(night, colors[0], 0.13f).ToSkia(), night.ToSkia()],
            SKColorSpace.CreateSrgb(), [0, 0.5f, 1], SKShaderTileMode.Clamp))
        using (var paint = new SKPaint { Shader = dusk, IsDither = true }) canvas.DrawPaint(paint);
        var chance = new Chance(11);
        using var disc = new SKPaint { IsAntialias = true, BlendMode = SKBlendMode.Screen };
        for (var i = 0; i < 46; i++)
        {
            var size = 10 + chance.Next() * chance.Next() * 74;
            disc.ColorF = colors[(int)(chance.Next() * colors.Length)].ToSkia(0.12f + chance.Next() * 0.24f);
            using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 0.8f + size * 0.035f);
            disc.MaskFilter = blur;
            canvas.DrawCircle(chance.Next() * 400, chance.Next() * 712, size, disc);
        }
    });
}

/// <summary>Darkness with a pool of light in it, through which one sees what lies below.</summary>
sealed class Lamp : Graphic
{
    Color light;

    public Color Light { get => light; set => Set(ref light, value); }
    public required float Y { get; init; }

    protected override void Draw(DrawPen pen)
    {
        Shine(pen, 0.62f, SKBlendMode.SrcOver, Color, [0, 0.42f, 0.93f]);
        Shine(pen, 0.53f, SKBlendMode.Screen, light, [0.4f, 0.16f, 0]);
    }

    void Shine(DrawPen pen, float reach, SKBlendMode blend, Color color, float[] strengths) =>
        pen.Pour(pen.Box, SKShader.CreateRadialGradient(new(pen.Box.MidX, pen.Box.Height * Y), pen.Box.Height * reach, [.. strengths.Select(strength => color.ToSkia(strength))],
            SKColorSpace.CreateSrgb(), [0, 0.5f, 1], SKShaderTileMode.Clamp), blend);
}
