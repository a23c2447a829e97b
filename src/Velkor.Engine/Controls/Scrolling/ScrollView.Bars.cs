namespace Velkor.Engine;

public partial class ScrollView
{
    Scrollbar? horizontalBar, verticalBar;

    public Scrollbar? HorizontalBar { get => horizontalBar; set => Connect(ref horizontalBar, value, ScrollByHorizontalBar); }

    /// <summary>Runs upwards: 1 is the top.</summary>
    public Scrollbar? VerticalBar { get => verticalBar; set => Connect(ref verticalBar, value, ScrollByVerticalBar); }

    /// <summary>Bars are seen only when there is something to scroll.</summary>
    public bool HidesBars { get; set; } = true;

    void Connect(ref Scrollbar? field, Scrollbar? bar, Action<float> scroll)
    {
        field?.Changed.Remove(scroll);
        field = bar;
        bar?.Changed.Add(scroll);
        if (Owner is not null) ShowBars();
    }

    void ScrollByHorizontalBar(float position)
    {
        StopMovement();
        HorizontalPosition = position;
    }

    void ScrollByVerticalBar(float position)
    {
        StopMovement();
        VerticalPosition = position;
    }

    void ShowBars()
    {
        Show(horizontalBar, Axis.Horizontal);
        Show(verticalBar, Axis.Vertical);
    }

    void Show(Scrollbar? bar, Axis axis)
    {
        if (bar is null or { IsDestroyed: true } || !HasContent) return;
        var room = Viewport.Transform.Length(axis);
        var length = room + Math.Max(0, Hidden(axis));
        // a pulled content seems longer, so that the handle shrinks against the end
        bar.SetWithoutNotify(Normalized(axis), length <= 0 ? 1 : room / (length + MathF.Abs(Pull(axis))));
        if (HidesBars) bar.Owner.SetActive(Hidden(axis) > 0.5f);
    }
}
