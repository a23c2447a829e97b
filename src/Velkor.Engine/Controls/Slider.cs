namespace Velkor.Engine;

/// <summary>A number that is chosen by moving a handle.</summary>
public class Slider : SlidingControl, IDragBegun
{
    float minimum, maximum = 1, current, untouched;
    bool wholeNumbers;

    public float Minimum
    {
        get => minimum;
        set
        {
            minimum = value;
            Value = current;
            PlaceParts();
        }
    }

    public float Maximum
    {
        get => maximum;
        set
        {
            maximum = value;
            Value = current;
            PlaceParts();
        }
    }

    public bool WholeNumbers
    {
        get => wholeNumbers;
        set
        {
            wholeNumbers = value;
            Value = current;
        }
    }

    public float Value { get => current; set => Set(value, notify: true); }

    public Signal<float> Changed { get; } = new();

    /// <summary>Covers the line from its beginning up to the value, by its anchors.</summary>
    public SceneObject? Fill
    {
        get;
        set
        {
            field = value;
            PlaceParts();
        }
    }

    public override Role Role => Role.Slider;
    protected override string SpokenValue => current.ToString("0.##", Stage.Run.Culture);
    protected override float Place => maximum > minimum ? (current - minimum) / (maximum - minimum) : 0;
    protected override float KeyStep => wholeNumbers && maximum > minimum ? 1 / (maximum - minimum) : 0.1f;

    public void SetWithoutNotify(float value) => Set(value, notify: false);

    protected override void MoveTo(float place) => Value = minimum + (maximum - minimum) * place;

    public override void OnPressed(PointerEvent e)
    {
        untouched = current;
        base.OnPressed(e);
    }

    /// <summary>A finger that scrolls the page and only happens to begin here does not mean the number.</summary>
    public void OnDragBegun(PointerEvent e)
    {
        if (e.Way == Direction || Owner.Parent?.GetAbove<ScrollView>() is not { } page || !page.CanMove(e.Way)) return;
        Value = untouched;
        page.TakeOver(e);
    }

    void Set(float value, bool notify)
    {
        if (wholeNumbers) value = MathF.Round(value);
        value = Math.Clamp(value, minimum, Math.Max(minimum, maximum));
        if (current == value || float.IsNaN(value)) return;
        current = value;
        PlaceParts();
        if (notify) Changed.Invoke(value);
    }

    protected override void PlaceParts()
    {
        base.PlaceParts();
        Fill.Live()?.Transform.CoverPart(Direction, Reversed, 0, Place);
    }
}
