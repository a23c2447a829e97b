/*
 * Wraps children into lines of equal height. Places decides where lines break, and both the line
 * count in Measure and the positions in Arrange come from it, so they agree. Breaks depend on the
 * object's width, so that must be set before the height is measured.
 */
namespace Velkor.Engine;

/// <summary>Places children side by side, each as wide as it asks for, and begins a new line where one does not fit any more.</summary>
public sealed class FlowGroup : LayoutGroup
{
    float spacing;

    public float Spacing { get => spacing; set => Set(ref spacing, value); }

    public override LayoutSize Measure(Axis axis)
    {
        var around = Padding.Sum(axis);
        if (axis == Axis.Vertical)
        {
            var height = LineHeight * Lines + spacing * Math.Max(0, Lines - 1) + around;
            return new LayoutSize(height, height);
        }
        // The least width is that of the most demanding child, the preferred one has all children
        // in a single line.
        float widest = 0, all = 0;
        foreach (var child in Arranged)
        {
            var asked = child.Measure(axis);
            widest = Math.Max(widest, asked.Minimum);
            all += asked.Preferred + (all > 0 ? spacing : 0);
        }
        return new LayoutSize(widest + around, all + around);
    }

    public override void Arrange(Axis axis)
    {
        var height = axis == Axis.Vertical ? LineHeight : 0;
        foreach (var (child, line, from, width) in Places())
        {
            if (axis == Axis.Horizontal) child.SetInset(axis, Padding.Left + from, width);
            else child.SetInset(axis, Padding.Top + line * (height + spacing), height);
        }
    }

    IEnumerable<Transform> Arranged => Owner.ChildList.Select(static child => child.Transform).Where(static child => child.IsArranged);
    /// <summary>
    /// The tallest child sets the height of every line; without children it is 0.
    /// </summary>
    float LineHeight => Arranged.Select(static child => child.Measure(Axis.Vertical).Preferred).DefaultIfEmpty().Max();
    int Lines => Places().Select(static place => place.Line + 1).DefaultIfEmpty().Last();

    IEnumerable<(Transform Child, int Line, float From, float Width)> Places()
    {
        var room = Transform.Width - Padding.Sum(Axis.Horizontal);
        var (line, at) = (0, 0f);
        foreach (var child in Arranged)
        {
            var width = Math.Min(room, child.Measure(Axis.Horizontal).Preferred);
            // A child that begins a line never wraps, and the small tolerance keeps rounding from
            // breaking a line that just fits. With room 100, spacing 10 and children 40 wide, two
            // stand at 0 and 50, and the third would end at 140 and moves down.
            if (at > 0 && at + width > room + 0.01f) (line, at) = (line + 1, 0);
            yield return (child, line, at, width);
            at += width + spacing;
        }
    }
}
