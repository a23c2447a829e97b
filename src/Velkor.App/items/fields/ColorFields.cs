using Velkor.Engine.Text;

namespace Velkor.Core.PropertyField;

/// <summary>Colours graphics with a colour that the value names: "#RGB", "#RRGGBB", with or without a transparency, or a name.</summary>
public sealed class ColorSetterPropertyField : PropertyField
{
    public required IReadOnlyList<ColorPropertyFieldSetter> ColorSetters { get; init; }

    public override Task<(bool Success, string? Error)> SetValue(object? value)
    {
        var text = TextOf(value);
        if (text == "") return Done;
        if (!HtmlColor.TryParse(text, out var color)) return Warned($"could not parse color [{value}]");
        foreach (var setter in ColorSetters) setter.ApplyColor(new Color(color.Red / 255f, color.Green / 255f, color.Blue / 255f, color.Alpha / 255f));
        return Done;
    }
}

/// <param name="Alpha">How opaque the graphics are, whatever the colour says.</param>
public sealed record ColorPropertyFieldSetter(IReadOnlyList<Graphic> Graphics, float? Alpha = null)
{
    public void ApplyColor(Color color)
    {
        foreach (var graphic in Graphics) graphic.Color = Alpha is { } alpha ? color.WithAlpha(alpha) : color;
    }
}

/// <summary>Colours graphics by a table.</summary>
public sealed class GraphicColorMapPropertyField : PropertyField
{
    public required IReadOnlyList<Graphic> Graphics { get; init; }
    public Color DefaultColor { get; init; } = Color.White;
    public KeyTable<Color> Lookup { get; init; } = new();

    public override Task<(bool Success, string? Error)> SetValue(object? value)
    {
        var key = TextOf(value);
        foreach (var graphic in Graphics) graphic.Color = Lookup.Has(key) ? Lookup[key] : DefaultColor;
        return Done;
    }
}
