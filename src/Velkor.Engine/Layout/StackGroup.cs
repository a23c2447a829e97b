/*
 * Lines children up along one direction and fits each into the room across it. Asked gives what a
 * child wants under the current settings, and Measure sums it along the direction but takes the
 * largest across it. Arrange then goes by axis: ArrangeAlong shares the length out among the
 * children, ArrangeAcross sizes each child by itself. Both leave out children that are not
 * arranged.
 */
namespace Velkor.Engine;

/// <summary>Places children one after another, from left to right or from top to bottom.</summary>
public sealed class StackGroup : LayoutGroup
{
    Axis direction = Axis.Vertical;
    float spacing;
    bool controlWidth = true, controlHeight = true, expandWidth, expandHeight, reverse, skipsEmpty;

    public Axis Direction
    {
        get => direction;
        set
        {
            // Compared here because the inherited Set needs an IEquatable type, which an enum is
            // not.
            if (direction == value) return;
            direction = value;
            Owner?.Transform.MarkLayout();
        }
    }

    public float Spacing { get => spacing; set => Set(ref spacing, value); }

    /// <summary>Children get the width they ask for; otherwise they keep theirs.</summary>
    public bool ControlWidth { get => controlWidth; set => Set(ref controlWidth, value); }
    public bool ControlHeight { get => controlHeight; set => Set(ref controlHeight, value); }

    /// <summary>Children share the room that is left over, also those that do not ask for it.</summary>
    public bool ExpandWidth { get => expandWidth; set => Set(ref expandWidth, value); }
    public bool ExpandHeight { get => expandHeight; set => Set(ref expandHeight, value); }

    /// <summary>The last child comes first.</summary>
    public bool Reverse { get => reverse; set => Set(ref reverse, value); }

    /// <summary>Children that ask for no room keep no distance from the others either.</summary>
    public bool SkipsEmpty { get => skipsEmpty; set => Set(ref skipsEmpty, value); }

    bool Controls(Axis axis) => axis == Axis.Horizontal ? controlWidth : controlHeight;
    bool Expands(Axis axis) => axis == Axis.Horizontal ? expandWidth : expandHeight;

    public override LayoutSize Measure(Axis axis)
    {
        float minimum = 0, preferred = 0, flexible = 0;
        var count = 0;
        foreach (var child in Owner.ChildList)
        {
            if (!child.Transform.IsArranged) continue;
            var asked = Asked(child.Transform, axis);
            // Only counted children bring a gap, but a skipped one still adds its minimum and
            // flexible share below.
            if (!IsSkipped(asked.Preferred)) count++;
            if (axis == direction)
            {
                minimum += asked.Minimum;
                preferred += asked.Preferred;
                flexible += asked.Flexible;
                continue;
            }
            minimum = Math.Max(minimum, asked.Minimum);
            preferred = Math.Max(preferred, asked.Preferred);
            flexible = Math.Max(flexible, asked.Flexible);
        }
        // Gaps lie between children and only along the direction: three children with spacing 5
        // add 10 to the padding.
        var around = Padding.Sum(axis) + (axis == direction ? spacing * Math.Max(0, count - 1) : 0);
        return new LayoutSize(minimum + around, preferred + around, flexible);
    }

    LayoutSize Asked(Transform child, Axis axis)
    {
        // A child whose size is not controlled asks for exactly the length it has, with no
        // flexible share, so it neither shrinks nor grows, even when the axis expands.
        if (!Controls(axis)) return new LayoutSize(child.Length(axis), child.Length(axis));
        var asked = child.Measure(axis);
        // A share of at least 1 lets children that ask for none take part in the room left over;
        // larger shares stay.
        return Expands(axis) ? asked with { Flexible = Math.Max(1, asked.Flexible) } : asked;
    }

    public override void Arrange(Axis axis)
    {
        if (axis == direction) ArrangeAlong(axis);
        else ArrangeAcross(axis);
    }

    void ArrangeAcross(Axis axis)
    {
        var room = Transform.Length(axis) - Padding.Sum(axis);
        foreach (var child in Owner.ChildList)
        {
            if (!child.Transform.IsArranged) continue;
            var asked = Asked(child.Transform, axis);
            // A child asking for 20 to 60 gets 60 in a room of 100, or the full 100 if it is
            // flexible. In a room of 10 it keeps its minimum of 20 and sticks out.
            var length = asked.Flexible > 0 ? Math.Max(room, asked.Minimum) : Math.Clamp(room, asked.Minimum, asked.Preferred);
            child.Transform.SetInset(axis, StartOf(axis, length), length);
        }
    }

    void ArrangeAlong(Axis axis)
    {
        var whole = Measure(axis);
        var around = Padding.Sum(axis);
        var room = Transform.Length(axis) - around;
        // Only the padding is taken off, so these sums still hold the gaps, and so does the room
        // they are compared with. Two children of 20 to 60 with spacing 10 make 50 and 130; a room
        // of 90 is halfway, so each gets 40.
        float minimum = whole.Minimum - around, preferred = whole.Preferred - around;
        // between least and preferred size all children give way alike; what is left over goes to those that can use it
        var towardsPreferred = preferred > minimum ? Math.Clamp((room - minimum) / (preferred - minimum), 0, 1) : 1;
        // Room beyond the preferred size for each unit of flexibility. With 40 left over and
        // shares of 1 and 3, a unit is 10 and the children gain 10 and 30.
        var share = whole.Flexible > 0 ? Math.Max(0, room - preferred) / whole.Flexible : 0;
        // Flexible children fill the room, which leaves nothing for Align to distribute; otherwise
        // the children stop at their preferred size and StartOf places the block.
        var used = whole.Flexible > 0 ? Math.Max(room, minimum) : Math.Clamp(room, minimum, preferred);
        var at = StartOf(axis, used);
        var children = Owner.ChildList;
        for (var i = 0; i < children.Count; i++)
        {
            // Reversing changes only the order of placing; the sums from Measure are the same
            // either way.
            var child = children[reverse ? children.Count - 1 - i : i].Transform;
            if (!child.IsArranged) continue;
            var asked = Asked(child, axis);
            var length = asked.Minimum + (asked.Preferred - asked.Minimum) * towardsPreferred + asked.Flexible * share;
            child.SetInset(axis, at, length);
            // A skipped child is still placed, but the next one starts at the same point.
            at += IsSkipped(length) ? 0 : length + spacing;
        }
    }

    bool IsSkipped(float length) => skipsEmpty && length <= 0;
}
