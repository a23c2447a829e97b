using System.Numerics;

namespace Velkor.UI;

/// <summary>Shows marks at the sides of something that scrolls, wherever there is more of it than is seen.</summary>
public sealed class ScrollIndicator : Component
{
    const float Padding = 2;

    public required ScrollView ScrollView { get; init; }

    /// <summary>Where the content is seen, when that is not the whole window of the view: something may lie over its foot.</summary>
    public SceneObject? ViewportOverride { get; init; }
    public IReadOnlyList<SceneObject> Up { get; init; } = [];
    public IReadOnlyList<SceneObject> Down { get; init; } = [];
    public IReadOnlyList<SceneObject> Left { get; init; } = [];
    public IReadOnlyList<SceneObject> Right { get; init; } = [];

    protected override void OnEnable()
    {
        ScrollView.Changed.Add(Show);
        Show(default);
    }

    protected override void OnDisable() => ScrollView.Changed.Remove(Show);

    void Show(Vector2 _)
    {
        if (ScrollView.Live()?.Content.Live() is not { } content) return;
        var window = (ViewportOverride ?? ScrollView.Viewport).Transform;
        Span<Vector2> corners = stackalloc Vector2[4];
        content.Transform.GetCorners(corners);
        if (window.PlanePoint(corners[0]) is not { } from || window.PlanePoint(corners[2]) is not { } to) return;
        var (before, beyond) = (window.LowerLeft - from, to - window.LowerLeft - window.Size);
        Switch(Left, ScrollView.Horizontal && before.X > Padding);
        Switch(Right, ScrollView.Horizontal && beyond.X > Padding);
        Switch(Down, ScrollView.Vertical && before.Y > Padding);
        Switch(Up, ScrollView.Vertical && beyond.Y > Padding);
    }

    static void Switch(IReadOnlyList<SceneObject> marks, bool on)
    {
        foreach (var mark in marks) mark.SetActive(on);
    }
}
