using Velkor.UI;

namespace Velkor.Stores;

/// <summary>An offer above its shelf, or beside it where there is room.</summary>
sealed class OfferFront : Component, ISizeWatcher
{
    const float SideBySideFrom = 1200;

    StackGroup group = null!;

    public Shelves? Shelf { get; set; }

    public static OfferFront Make(SceneObject page)
    {
        var item = page.New("Front");
        var group = item.Stacked(Axis.Vertical, Space.OneAndHalf);
        return item.Add(new OfferFront { group = group });
    }

    public void OnSizeChanged()
    {
        var isBeside = Transform.Width >= SideBySideFrom;
        (group.Direction, group.Spacing) = isBeside ? (Axis.Horizontal, Space.Three) : (Axis.Vertical, Space.OneAndHalf);
        Shelf?.Reach(isBeside ? Space.One : Space.Table);
    }
}
