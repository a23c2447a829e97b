namespace Velkor.Engine;

public enum ControlState { Normal, Hovered, Pressed, Selected, Disabled }

/// <summary>How the states of a control tint its look. The tints multiply the colours that the look has by itself.</summary>
public sealed record StateColors
{
    public static readonly StateColors Default = new();

    public Color Normal { get; init; } = Color.White;
    public Color Hovered { get; init; } = new(0.96f, 0.96f, 0.96f);
    public Color Pressed { get; init; } = new(0.78f, 0.78f, 0.78f);
    public Color Selected { get; init; } = new(0.96f, 0.96f, 0.96f);
    public Color Disabled { get; init; } = new(0.78f, 0.78f, 0.78f, 0.5f);

    /// <summary>Brightens or darkens all of them.</summary>
    public float Multiplier { get; init; } = 1;
    public float FadeSeconds { get; init; } = 0.1f;

    public Color Of(ControlState state)
    {
        var color = state switch
        {
            ControlState.Hovered => Hovered,
            ControlState.Pressed => Pressed,
            ControlState.Selected => Selected,
            ControlState.Disabled => Disabled,
            _ => Normal,
        };
        return new Color(color.R * Multiplier, color.G * Multiplier, color.B * Multiplier, color.A);
    }
}
