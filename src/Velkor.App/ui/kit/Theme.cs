using System.Reflection;
using System.Text.Json;

namespace Velkor.UI;

/// <summary>
/// The look of an edition as roles of colours. Screens name a role, never a colour, so that every edition and a change of mind cost one line.
/// </summary>
public sealed record Theme
{
    static readonly RunSlot<Theme> current = new();

    /// <summary>The theme of this run's edition.</summary>
    public static Theme Current
    {
        get => current.Get(static () => For(GameConfig.BundleString));
        set => current.Value = value;
    }

    /// <summary>Behind everything.</summary>
    public Color Background { get; init; }
    /// <summary>Panels and rows on the background.</summary>
    public Color Surface { get; init; }
    /// <summary>What lies on a panel or floats above it.</summary>
    public Color Raised { get; init; }
    public Color Line { get; init; }
    public Color Text { get; init; }
    public Color QuietText { get; init; }
    /// <summary>The one thing on a screen that matters most.</summary>
    public Color Accent { get; init; }
    public Color OnAccent { get; init; }
    public Color Good { get; init; }
    public Color Warning { get; init; }
    public Color Bad { get; init; }
    public Color OnBad { get; init; }

    /// <summary>Dims what lies behind a popup.</summary>
    public Color Shade => new(0, 0, 0, 0.6f);

    /// <summary>The palette of an edition, or the common one.</summary>
    public static Theme For(string edition)
    {
        using var stream = typeof(Theme).Assembly.GetManifestResourceStream("Palettes.json")!;
        var palettes = JsonSerializer.Deserialize<Dictionary<string, Dictionary<string, string>>>(stream)!;
        var palette = palettes.GetValueOrDefault(edition) ?? palettes["Default"];
        var theme = new Theme();
        foreach (var (role, color) in palette)
        {
            var property = typeof(Theme).GetProperty(role, BindingFlags.IgnoreCase | BindingFlags.Public | BindingFlags.Instance)
                ?? throw new InvalidDataException($"The palette of {edition} has a colour for '{role}', which is no role.");
            property.SetValue(theme, Color.Parse(color));
        }
        return theme;
    }
}

/// <summary>The five sizes of type, in canvas units.</summary>
public static class TypeSize
{
    public const float Small = 24, Body = 30, Title = 38, Headline = 52, Display = 84;
}

/// <summary>Distances, in steps of eight.</summary>
public static class Space
{
    public const float Half = 8, One = 16, OneAndHalf = 24, Two = 32, Three = 48, Four = 64, Six = 96;

    /// <summary>The least side of anything to be pressed.</summary>
    public const float Touch = 88;

    /// <summary>
    /// How far the sign of an icon button stands inside it. A row that begins or ends with one reaches out by as much: then the sign stands in
    /// line with what is above and below.
    /// </summary>
    public const float IconInset = 20;

    /// <summary>The same for an arrow, which is smaller than other signs.</summary>
    public const float ArrowInset = IconInset + Half;

    /// <summary>The widest column of text and controls.</summary>
    public const float Column = 900;

    public const float Corner = 20, SmallCorner = 12;
}
