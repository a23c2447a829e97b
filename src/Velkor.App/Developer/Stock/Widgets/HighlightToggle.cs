namespace Velkor.UI;

/// <summary>Marks something as active, such as the button of a filter that hides a part of a list.</summary>
public sealed class HighlightToggle : Component
{
    public List<Graphic> HighlightGraphics { get; } = [];
    public List<SceneObject> HighlightObjectsOn { get; } = [];
    public List<SceneObject> HighlightObjectsOff { get; } = [];

    /// <summary>The colours of the graphics; without them the graphics are seen only while highlighted.</summary>
    public (Color On, Color Off)? Colors { get; set; }

    public void SetHighlightState(bool highlight)
    {
        foreach (var graphic in HighlightGraphics)
            graphic.Color = Colors is { } colors ? highlight ? colors.On : colors.Off : graphic.Color.WithAlpha(highlight ? 1 : 0);
        foreach (var item in HighlightObjectsOn) item.SetActive(highlight);
        foreach (var item in HighlightObjectsOff) item.SetActive(!highlight);
    }
}
