using System.Diagnostics.CodeAnalysis;
using System.Numerics;

namespace Velkor.Engine;

public enum ScrollMovement
{
    /// <summary>Can be pulled past its ends and swings back.</summary>
    Elastic,
    Clamped,
    Unrestricted,
}

/// <summary>
/// Moves its content behind a window, by pointer, wheel and keys. The content is a child of the viewport, which needs a mask and a graphic that
/// catches the pointer; <see cref="Make"/> puts the usual parts together. Others derive from this class.
/// </summary>
public partial class ScrollView : Component, IAnimated, ILateUpdated, ISizeWatcher
{
    SceneObject? content, viewport;
    Vector2 toldLow = new(float.NaN), toldHidden;

    public SceneObject? Content
    {
        get => content;
        set
        {
            content = value;
            if (value is not null) value.GetOrAdd<ContentSize>().View = this;
        }
    }

    [MemberNotNullWhen(true, nameof(content))]
    bool HasContent => content.Live() is not null;

    /// <summary>The window that the content is seen through; by default this object itself.</summary>
    public SceneObject Viewport { get => viewport ?? Owner; set => viewport = value; }

    public bool Horizontal { get; set; }
    public bool Vertical { get; set; } = true;
    public ScrollMovement Movement { get; set; }

    /// <summary>Whether the content goes on moving when it is let go.</summary>
    public bool Inertia { get; set; } = true;

    /// <summary>Told once a frame with the normalised position, when the content has moved or something has changed its size.</summary>
    public Signal<Vector2> Changed { get; } = new();

    /// <summary>Makes an area scroll: a viewport that cuts and catches the pointer, and a content that hangs on its upper left corner.</summary>
    public static ScrollView Make(SceneObject area, Axis direction) => Make(area, direction, new ScrollView());

    /// <summary>The same for a class that derives from this one.</summary>
    public static T Make<T>(SceneObject area, Axis direction, T view) where T : ScrollView
    {
        var vertical = direction == Axis.Vertical;
        var window = area.New("Viewport").Fill();
        var ground = window.Add<Panel>();
        (ground.Color, ground.CatchesPointer) = (Color.Clear, true);
        window.Add<Mask>();
        var inner = window.New("Content");
        inner.Transform.AnchorMin = vertical ? Point.TopLeft : Point.BottomLeft;
        inner.Transform.AnchorMax = vertical ? Point.TopRight : Point.TopLeft;
        inner.Transform.Pivot = Point.TopLeft;
        (view.Viewport, view.Content, view.Horizontal, view.Vertical) = (window, inner, !vertical, vertical);
        return area.Add(view);
    }

    /// <summary>
    /// From (0, 0), the lower left end, to (1, 1), the upper right one. While the content is pulled past an end it reads beyond, also when the
    /// content is shorter than the viewport. Setting it takes effect at once.
    /// </summary>
    public Vector2 NormalizedPosition
    {
        get => new(Normalized(Axis.Horizontal), Normalized(Axis.Vertical));
        set
        {
            SetNormalized(Axis.Horizontal, value.X);
            SetNormalized(Axis.Vertical, value.Y);
        }
    }

    /// <inheritdoc cref="NormalizedPosition"/>
    public float HorizontalPosition { get => Normalized(Axis.Horizontal); set => SetNormalized(Axis.Horizontal, value); }

    /// <inheritdoc cref="NormalizedPosition"/>
    public float VerticalPosition { get => Normalized(Axis.Vertical); set => SetNormalized(Axis.Vertical, value); }

    /// <summary>How much longer the content is than the window along an axis; negative when it is shorter.</summary>
    public float Hidden(Axis axis) => content is null ? 0 : content.Transform.Length(axis) * Scale(axis) - Viewport.Transform.Length(axis);

    /// <summary>How far the content's upper edge is above the window's.</summary>
    public float DistanceFromTop
    {
        get => HasContent ? Low(Axis.Vertical) + Hidden(Axis.Vertical) : 0;
        set
        {
            if (HasContent) MoveBy(Axis.Vertical, value - DistanceFromTop);
        }
    }

    float Scale(Axis axis) => axis == Axis.Horizontal ? content!.Transform.Scale.X : content!.Transform.Scale.Y;
    bool Scrolls(Axis axis) => axis == Axis.Horizontal ? Horizontal : Vertical;
    static float Along(Vector2 vector, Axis axis) => axis == Axis.Horizontal ? vector.X : vector.Y;

    /// <summary>The content's left or lower edge, measured from the window's.</summary>
    float Low(Axis axis)
    {
        var place = content!.Transform.LocalPosition;
        var corner = Along(content.Transform.LowerLeft, axis) * Scale(axis);
        return (axis == Axis.Horizontal ? place.X : place.Y) + corner - Along(Viewport.Transform.LowerLeft, axis);
    }

    void MoveBy(Axis axis, float way)
    {
        if (way == 0) return;
        content!.Transform.AnchoredPosition += axis == Axis.Horizontal ? new Vector2(way, 0) : new Vector2(0, way);
    }

    /// <summary>The place within the ends that is nearest to one. What is shorter than the window has one place only, which its pivot says.</summary>
    float Nearest(Axis axis, float low)
    {
        var hidden = Hidden(axis);
        return hidden > 0 ? Math.Clamp(low, -hidden, 0) : -hidden * Along(content!.Transform.Pivot, axis);
    }

    float Normalized(Axis axis)
    {
        var start = axis == Axis.Horizontal ? 0 : 1;
        if (!HasContent) return start;
        var (low, hidden) = (Low(axis), Hidden(axis));
        if (hidden > 0) return -low / hidden;
        var pulled = (low - Nearest(axis, low)) / Math.Max(1, Viewport.Transform.Length(axis));
        if (MathF.Abs(pulled) < 0.0001f) return start;
        return pulled < 0 ? 1 - pulled : -pulled;
    }

    void SetNormalized(Axis axis, float value)
    {
        if (!HasContent || float.IsNaN(value)) return;
        content.Transform.LayoutIfMarked();
        var (low, hidden) = (Low(axis), Hidden(axis));
        MoveBy(axis, (hidden > 0 ? -value * hidden : Nearest(axis, low)) - low);
    }

    /// <summary>Tells what has moved since the last frame, whoever moved it.</summary>
    public virtual void OnLateUpdate()
    {
        if (!HasContent) return;
        TakeHold();
        var low = new Vector2(Low(Axis.Horizontal), Low(Axis.Vertical));
        var hidden = new Vector2(Hidden(Axis.Horizontal), Hidden(Axis.Vertical));
        if (low == toldLow && hidden == toldHidden) return;
        (toldLow, toldHidden) = (low, hidden);
        ShowBars();
        Changed.Invoke(NormalizedPosition);
    }

    public virtual void OnSizeChanged()
    {
        if (!HasContent) return;
        KeepHold();
        KeepWithinEnds();
        ShowBars();
    }

    protected internal override void OnDisable()
    {
        isDragging = isLoose = false;
        StopMovement();
    }

    sealed class ContentSize : Component, ISizeWatcher
    {
        public ScrollView? View;
        public void OnSizeChanged() => View.Live()?.OnSizeChanged();
    }
}
