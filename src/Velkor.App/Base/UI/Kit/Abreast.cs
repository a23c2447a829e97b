namespace Velkor.UI;

/// <summary>Places things of any height under one another, or by turns in several columns where a window has room for them.</summary>
sealed class Abreast : LayoutGroup
{
    float narrowest, spacing;

    /// <summary>Columns are no narrower, unless not even one fits.</summary>
    public float Narrowest { get => narrowest; set => Set(ref narrowest, value); }
    public float Spacing { get => spacing; set => Set(ref spacing, value); }

    int Columns => Math.Max(1, (int)((Transform.Width + spacing) / (narrowest + spacing)));

    public override LayoutSize Measure(Axis axis)
    {
        if (axis == Axis.Horizontal) return new LayoutSize(0, narrowest, 1);
        var height = Place(static (_, _, _) => { });
        return new LayoutSize(height, height);
    }

    public override void Arrange(Axis axis)
    {
        if (axis == Axis.Vertical)
        {
            Place(static (child, top, height) => child.SetInset(Axis.Vertical, top, height));
            return;
        }
        var (index, columns) = (0, Columns);
        var width = (Transform.Width - (columns - 1) * spacing) / columns;
        foreach (var child in Owner.Children)
            if (child.Transform.IsArranged) child.Transform.SetInset(axis, index++ % columns * (width + spacing), width);
    }

    /// <summary>Tells how high the highest column is.</summary>
    float Place(Action<Transform, float, float> set)
    {
        Span<float> ends = stackalloc float[Columns];
        var (index, highest) = (0, 0f);
        foreach (var child in Owner.Children)
        {
            if (!child.Transform.IsArranged) continue;
            ref var end = ref ends[index++ % ends.Length];
            var height = child.Transform.Measure(Axis.Vertical).Preferred;
            set(child.Transform, end, height);
            highest = Math.Max(highest, end + height);
            end += height + spacing;
        }
        return highest;
    }
}

public static partial class Kit
{
    /// <summary>For things of different heights: one below the other, and side by side where there is room.</summary>
    public static SceneObject AddAbreast(this SceneObject parent, string name, float narrowest, float spacing = Space.OneAndHalf)
    {
        var item = parent.New(name);
        item.Add(new Abreast { Narrowest = narrowest, Spacing = spacing });
        return item;
    }
}
