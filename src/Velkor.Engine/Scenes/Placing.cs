using System.Numerics;

namespace Velkor.Engine;

/// <summary>Short forms for builders, all measured in canvas units from the parent's edges.</summary>
public static class Placing
{
    /// <summary>Fills the parent, leaving margins.</summary>
    public static SceneObject Fill(this SceneObject item, float left = 0, float top = 0, float right = 0, float bottom = 0)
    {
        item.Transform.AnchorMin = Vector2.Zero;
        item.Transform.AnchorMax = Vector2.One;
        item.Transform.SetOffsets(new Vector2(left, bottom), new Vector2(-right, -top));
        return item;
    }

    /// <summary>
    /// Hangs a rectangle of a fixed size on a point of the parent, given as fractions from its lower left; the same point of the rectangle goes
    /// there, moved by x to the right and y upwards.
    /// </summary>
    public static SceneObject At(this SceneObject item, Vector2 point, float width, float height, float x = 0, float y = 0)
    {
        item.Transform.AnchorMin = item.Transform.AnchorMax = item.Transform.Pivot = point;
        item.Transform.SizeDelta = new Vector2(width, height);
        item.Transform.AnchoredPosition = new Vector2(x, y);
        return item;
    }

    /// <summary>A strip of full width along the parent's upper edge.</summary>
    public static SceneObject Top(this SceneObject item, float height, float from = 0, float left = 0, float right = 0) =>
        Strip(item, 1, height, -from, left, right);

    /// <summary>A strip of full width along the parent's lower edge.</summary>
    public static SceneObject Bottom(this SceneObject item, float height, float from = 0, float left = 0, float right = 0) =>
        Strip(item, 0, height, from, left, right);

    static SceneObject Strip(SceneObject item, float edge, float height, float y, float left, float right)
    {
        item.Transform.AnchorMin = new Vector2(0, edge);
        item.Transform.AnchorMax = new Vector2(1, edge);
        item.Transform.Pivot = new Vector2(0.5f, edge);
        item.Transform.SizeDelta = new Vector2(-left - right, height);
        item.Transform.AnchoredPosition = new Vector2((left - right) / 2, y);
        return item;
    }

    /// <summary>Sets the size; a layout group above decides the place.</summary>
    public static SceneObject Sized(this SceneObject item, float width, float height)
    {
        item.Transform.SetSize(width, height);
        return item;
    }
}

/// <summary>Points of a rectangle as fractions from its lower left corner.</summary>
public static class Point
{
    public static readonly Vector2 TopLeft = new(0, 1), Top = new(0.5f, 1), TopRight = new(1, 1);
    public static readonly Vector2 Left = new(0, 0.5f), Centre = new(0.5f, 0.5f), Right = new(1, 0.5f);
    public static readonly Vector2 BottomLeft = new(0, 0), Bottom = new(0.5f, 0), BottomRight = new(1, 0);
}
