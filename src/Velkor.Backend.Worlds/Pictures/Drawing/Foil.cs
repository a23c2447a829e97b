/*
 * Turns a finish into a shader laid from the top left to the bottom right corner of an area; each
 * call makes a new one, which the canvas helpers dispose of after drawing.
 */
using SkiaSharp;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures.Drawing;

/// <summary>The material of frames, names and seals: it tells at a glance how rare a card is.</summary>
internal static class Foil
{
    static readonly SKColor[] rainbow = [new(0xFFFF8FB1), new(0xFFFFD98A), new(0xFFB8F5A0), new(0xFF8AE9F5), new(0xFFA3A8FF), new(0xFFF29BFF), new(0xFFFF8FB1)];

    /// <summary>
    /// Paper uses only the paper colour, while Prism and Ink ignore the colour given. Any finish
    /// not named here becomes metal in that colour.
    /// </summary>
    public static SKShader Shader(Finish finish, SKColor colour, SKRect area, SKColor paper) => finish switch
    {
        Finish.Paper => SKShader.CreateColor(paper),
        Finish.Tint => Gradient(area, [colour.Lighter(0.3f), colour, colour.Darker(0.3f), colour.Lighter(0.15f)], [0, 0.4f, 0.7f, 1]),
        Finish.Prism => Gradient(area, rainbow, null),
        Finish.Ink => Metal(area, new(0xFF9C9CAB)),
        _ => Metal(area, colour),
    };

    /// <summary>Bands of light and dark, as on polished metal.</summary>
    public static SKShader Metal(SKRect area, SKColor colour)
    {
        SKColor light = colour.Lighter(0.72f), dark = colour.Darker(0.5f);
        // Colours and places go in pairs, ten of each; add or remove them together.
        return Gradient(area, [colour, light, colour, dark, colour, light, colour.Darker(0.2f), colour, light.Fade(1), dark], [0, 0.14f, 0.24f, 0.36f, 0.48f, 0.58f, 0.66f, 0.78f, 0.88f, 1]);
    }

    static SKShader Gradient(SKRect area, SKColor[] colours, float[]? places) =>
        SKShader.CreateLinearGradient(new(area.Left, area.Top), new(area.Right, area.Bottom), colours, places, SKShaderTileMode.Clamp);

    /// <summary>
    /// The rainbow begins and ends in the same pink, so its two runs join without a jump.
    /// </summary>
    public static SKShader Rainbow(SKRect area) => Gradient(area, [.. rainbow, .. rainbow], null);
}
