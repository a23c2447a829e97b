namespace Velkor.UI;

/// <summary>Bars that grow up and down from a common line, one for each value. One of them can be selected.</summary>
public sealed class DynamicGraph : Component
{
    const float LineHeight = 4;

    readonly List<Panel> bars = [];

    /// <summary>Told with the index of the value whose bar is pressed.</summary>
    public Signal<int> OnBarClick { get; } = new();

    public static DynamicGraph Make(SceneObject parent, float height) => parent.New("Graph").Asks(height: height).Add<DynamicGraph>();

    public void Generate(IReadOnlyList<float> values)
    {
        Reset();
        var lowest = Math.Min(0, values.DefaultIfEmpty().Min());
        var range = Math.Max(0, values.DefaultIfEmpty().Max()) - lowest;
        var zero = range > 0 ? -lowest / range : 0.5f;
        var line = Owner.AddPanel("Zero", Theme.Of(Owner).Line, 0);
        Cover(line, 0, 1, zero, zero);
        for (var i = 0; i < values.Count; i++) AddBar(i, values.Count, zero, range > 0 ? (values[i] - lowest) / range : zero);
        SelectBar(-1);
    }

    public void Reset()
    {
        Owner.Clear();
        bars.Clear();
    }

    public void SelectBar(int index)
    {
        for (var i = 0; i < bars.Count; i++) bars[i].Color = i == index ? Theme.Of(Owner).AccentLine : Theme.Of(Owner).Line;
    }

    void AddBar(int index, int count, float zero, float end)
    {
        const float gap = 0.2f;
        var bar = Owner.AddPanel($"Bar {index + 1}", corner: 4);
        Cover(bar, (index + gap / 2) / count, (index + 1 - gap / 2) / count, Math.Min(zero, end), Math.Max(zero, end));
        bars.Add(bar.Get<Panel>()!);
        bar.Pressable(() => OnBarClick.Invoke(index)).Label = $"{index + 1}";
    }

    // in fractions, so that a graph of another size needs no work; as thick as the line at least, so that a zero is seen
    static void Cover(SceneObject item, float left, float right, float low, float high)
    {
        item.Transform.AnchorMin = new(left, low);
        item.Transform.AnchorMax = new(right, high);
        item.Transform.SizeDelta = new(0, LineHeight);
    }
}
