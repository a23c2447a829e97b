using System.Reflection;
using System.Text.Json;

namespace Velkor.UI;

/// <summary>
/// The look of an edition as roles of colours. Screens name a role, never a colour, so that every edition and a change of mind cost one line.
/// What lies on paper or gold has a theme of its own: ask with <see cref="Of"/>.
/// </summary>
public sealed record Theme
{
    static readonly RunSlot<Theme> current = new(), paper = new(), gold = new(), painted = new();

    /// <summary>The theme of this run's edition.</summary>
    public static Theme Current => current.Get(static () => For(GameConfig.BundleString));

    /// <summary>Cream paper, on which words are ink.</summary>
    public static Theme Paper => paper.Get(static () => Current.On("Paper"));

    /// <summary>Behind awards.</summary>
    public static Theme Gold => gold.Get(static () => Current.On("Gold"));

    /// <summary>Coloured cloth, steel and painted boards. Quiet words on them are lighter than elsewhere.</summary>
    public static Theme Painted => painted.Get(static () => Current.On("Painted"));

    /// <summary>The theme of a place: that of the paper it lies on, or the edition's.</summary>
    public static Theme Of(SceneObject place) => place.GetAbove<ThemeArea>()?.Theme ?? Current;

    /// <summary>Behind everything.</summary>
    public Color Background { get; init; }
    /// <summary>Panels and rows on the background.</summary>
    public Color Surface { get; init; }
    /// <summary>What lies on a panel or floats above it.</summary>
    public Color Raised { get; init; }
    public Color Line { get; init; }
    public Color Text { get; init; }
    public Color QuietText { get; init; }
    /// <summary>Press this, chosen, or won: the ground of a button or a mark.</summary>
    public Color Accent { get; init; }
    public Color OnAccent { get; init; }
    /// <summary>The accent where it is only a line or a sign. On paper it could not be seen, so it is ink there.</summary>
    public Color AccentLine { get; init; }
    /// <summary>Drawn around buttons whose ground would not stand out; clear where it does.</summary>
    public Color Rim { get; init; } = Color.Clear;
    /// <summary>The lacquer on the back that all cards of the edition share.</summary>
    public Color CardBack { get; init; }
    public Color Good { get; init; }
    public Color Warning { get; init; }
    public Color Bad { get; init; }
    public Color OnBad { get; init; }

    /// <summary>The wall behind the first thing that somebody new sees. The accent stands out on it.</summary>
    public Color Welcome { get; init; } = Color.Parse("#C2493A");

    /// <summary>Dims what lies behind a popup.</summary>
    public Color Shade => Background.WithAlpha(0.78f);

    /// <summary>The lighter or the darker of the edition's two extremes, whichever is read more easily on a ground.</summary>
    public Color ReadableOn(Color ground) => Text.ContrastWith(ground) > Background.ContrastWith(ground) ? Text : Background;

    /// <summary>The palette of an edition, or the common one.</summary>
    public static Theme For(string edition)
    {
        var theme = new Theme().With(edition);
        return theme with { AccentLine = theme.Accent };
    }

    /// <summary>The same theme for what lies on a material that all editions share.</summary>
    internal Theme On(string material) => With(material);

    Theme With(string name)
    {
        using var stream = typeof(Theme).Assembly.GetManifestResourceStream("Palettes.json")!;
        using var palettes = JsonDocument.Parse(stream);
        if (!palettes.RootElement.TryGetProperty(name, out var palette)) palette = palettes.RootElement.GetProperty("Default");
        var theme = this with { };
        foreach (var color in palette.EnumerateObject())
        {
            var property = typeof(Theme).GetProperty(color.Name, BindingFlags.IgnoreCase | BindingFlags.Public | BindingFlags.Instance)
                ?? throw new InvalidDataException($"The palette of {name} has a colour for '{color.Name}', which is no role.");
            property.SetValue(theme, Color.Parse(color.Value.GetString()!));
        }
        return theme;
    }
}

/// <summary>Gives everything below its object a theme.</summary>
sealed class ThemeArea : Component
{
    public required Theme Theme { get; init; }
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

    /// <summary>Things spread over more of a window than words do.</summary>
    public const float Table = 1800;

    public const float Corner = 20, SmallCorner = 12;
}
