using System.Numerics;

namespace Velkor.UI;

/// <summary>
/// Lays what is made in it side by side, each with the shape of a card: large while there are few, and each a little over the one before it when there
/// are too many.
/// </summary>
public sealed class HandOfCards : LayoutGroup
{
    const float Gap = 14;

    /// <summary>How wide a card is: less where there are many, down to the smallest.</summary>
    public required float Largest { get; init; }
    public required float Smallest { get; init; }

    /// <summary>Degrees between the first and the last one. Without it every other one leans a little.</summary>
    public float Spread { get; init; }

    int Count => Owner.Children.Count(static child => child.Transform.IsArranged);

    float FindWidth(int count) => Math.Clamp((Transform.Width - Padding.Sum(Axis.Horizontal) - (count - 1) * Gap) / Math.Max(1, count), Smallest, Largest);

    public override LayoutSize Measure(Axis axis)
    {
        if (axis == Axis.Horizontal) return new(Smallest + Padding.Sum(axis), Math.Max(1, Count) * (Largest + Gap) - Gap + Padding.Sum(axis));
        var height = FindWidth(Count) * CardPlace.Shape + Padding.Sum(axis);
        return new(height, height);
    }

    public override void Arrange(Axis axis)
    {
        var count = Count;
        var width = FindWidth(count);
        var room = Transform.Width - Padding.Sum(Axis.Horizontal);
        var step = count < 2 ? 0 : Math.Min(width + Gap, (room - width) / (count - 1));
        var start = axis == Axis.Horizontal ? StartOf(axis, width + (count - 1) * step) : StartOf(axis, width * CardPlace.Shape);
        var index = 0;
        foreach (var child in Owner.Children)
        {
            if (!child.Transform.IsArranged) continue;
            if (axis == Axis.Horizontal) child.Transform.SetInset(axis, start + index * step, width);
            else
            {
                var side = count < 2 ? 0 : index / (count - 1f) - 0.5f;
                child.Transform.SetInset(axis, start + MathF.Abs(side) * Spread * 1.2f, width * CardPlace.Shape);
                child.Transform.EulerDegrees = new Vector3(0, 0, Spread > 0 ? -side * Spread : index % 2 == 0 ? 1 : -1);
            }
            index++;
        }
    }
}

public static partial class Kit
{
    /// <summary>A hand of cards in a row or column: make any number of cards or places in it.</summary>
    /// <param name="smallest">So narrow they get before they lie over each other.</param>
    /// <param name="spread">Degrees between the first and the last one, for cards that are held.</param>
    public static SceneObject AddHand(this SceneObject parent, float largest, float smallest, float spread = 0)
    {
        var hand = parent.New("Hand");
        hand.Add(new HandOfCards { Largest = largest, Smallest = smallest, Spread = spread });
        return hand;
    }
}
