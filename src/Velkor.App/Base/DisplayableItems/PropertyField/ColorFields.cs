
namespace Velkor.Core.PropertyField;

/// <summary>Colours graphics with a colour that the value names: "#RGB", "#RRGGBB", with or without a transparency, or a name.</summary>
public sealed class ColorSetterPropertyField : PropertyField
{
    public required IReadOnlyList<ColorPropertyFieldSetter> ColorSetters { get; init; }

    /// <summary>The colour of models that name none. Without it they leave the last one.</summary>
    public Color? DefaultColor { get; init; }

    public override Task<(bool Success, string? Error)> SetValue(object? value)
    {
        var text = TextOf(value);
        if (text == "") Apply(DefaultColor);
        else if (ColorUtil.TryParseHtmlString(text, out var color)) Apply(color);
        else return Warned($"could not parse color [{value}]");
        return Done;
    }

    void Apply(Color? color)
    {
        if (color is not { } given) return;
        foreach (var setter in ColorSetters) setter.ApplyColor(given);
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
