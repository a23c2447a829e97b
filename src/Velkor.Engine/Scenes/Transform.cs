using System.Numerics;

namespace Velkor.Engine;

/// <summary>
/// Where an object stands. Every object has a rectangle that hangs on its parent's by anchors; an object of the third dimension is simply one
/// without size. X goes right, y goes up, z goes away from the viewer; angles turn in the order z, x, y. What is read is always up to date.
/// </summary>
public sealed partial class Transform(SceneObject owner)
{
    Vector2 anchorMin = new(0.5f), anchorMax = new(0.5f), pivot = new(0.5f);
    Vector2 anchoredPosition, sizeDelta;
    float z, perspective;
    Quaternion rotation = Quaternion.Identity;
    Vector3 scale = Vector3.One;

    Vector2 size;
    Matrix4x4 world;
    bool sizeKnown, worldKnown;

    public SceneObject Owner => owner;
    Transform? Parent => owner.Parent?.Transform;

    /// <summary>Becomes true with every change of place or size, and stays so until the reader clears it.</summary>
    public bool HasChanged { get; set; } = true;

    /// <summary>The corner of the parent's rectangle, as fractions from its lower left, that the own lower left corner hangs on.</summary>
    public Vector2 AnchorMin { get => anchorMin; set => SetRect(ref anchorMin, value); }
    public Vector2 AnchorMax { get => anchorMax; set => SetRect(ref anchorMax, value); }

    /// <summary>The point of the own rectangle, as fractions, that is placed, turned and scaled about.</summary>
    public Vector2 Pivot { get => pivot; set => SetRect(ref pivot, value); }

    /// <summary>How much larger the rectangle is than the part of the parent between the anchors.</summary>
    public Vector2 SizeDelta { get => sizeDelta; set => SetRect(ref sizeDelta, value); }

    /// <summary>The pivot's place as seen from the anchors.</summary>
    public Vector2 AnchoredPosition
    {
        get => anchoredPosition;
        set
        {
            if (anchoredPosition == value) return;
            anchoredPosition = value;
            InvalidatePlace();
        }
    }

    public float Z { get => z; set => SetPlace(ref z, value); }
    public Quaternion Rotation { get => rotation; set => SetPlace(ref rotation, value); }
    public Vector3 Scale { get => scale; set => SetPlace(ref scale, value); }

    /// <summary>Distance of an eye before the middle of this rectangle; what lies below is seen in perspective. Zero is flat.</summary>
    public float Perspective
    {
        get => perspective;
        set
        {
            SetPlace(ref perspective, value);
            owner.Sheet?.Content.MarkPlaces();
        }
    }

    public Vector2 Size
    {
        get
        {
            if (!sizeKnown)
            {
                size = (Parent is { } parent ? parent.Size * (anchorMax - anchorMin) : Vector2.Zero) + sizeDelta;
                sizeKnown = true;
            }
            return size;
        }
    }

    public float Width => Size.X;
    public float Height => Size.Y;

    /// <summary>The lower left corner as seen from the pivot.</summary>
    public Vector2 LowerLeft => -pivot * Size;

    public Vector2 OffsetMin
    {
        get => anchoredPosition - sizeDelta * pivot;
        set => SetOffsets(value, OffsetMax);
    }

    public Vector2 OffsetMax
    {
        get => anchoredPosition + sizeDelta * (Vector2.One - pivot);
        set => SetOffsets(OffsetMin, value);
    }

    /// <summary>Places the rectangle's corners at distances from its anchors.</summary>
    public void SetOffsets(Vector2 min, Vector2 max)
    {
        SizeDelta = max - min;
        AnchoredPosition = min + (max - min) * pivot;
    }

    /// <summary>Sets the resulting width and height; the anchors stay.</summary>
    public void SetSize(float width, float height)
    {
        var parentSize = Parent?.Size ?? Vector2.Zero;
        SizeDelta = new Vector2(width, height) - parentSize * (anchorMax - anchorMin);
    }

    public void SetWidth(float width) => SizeDelta = SizeDelta with { X = width - (Parent?.Width ?? 0) * (anchorMax.X - anchorMin.X) };
    public void SetHeight(float height) => SizeDelta = SizeDelta with { Y = height - (Parent?.Height ?? 0) * (anchorMax.Y - anchorMin.Y) };

    /// <summary>Where the anchors put the pivot, as seen from the parent's pivot.</summary>
    Vector2 AnchorPoint
    {
        get
        {
            if (Parent is not { } parent) return Vector2.Zero;
            return parent.LowerLeft + parent.Size * (anchorMin + (anchorMax - anchorMin) * pivot);
        }
    }

    /// <summary>The pivot as seen from the parent's pivot.</summary>
    public Vector3 LocalPosition
    {
        get => new(AnchorPoint + anchoredPosition, z);
        set
        {
            AnchoredPosition = new Vector2(value.X, value.Y) - AnchorPoint;
            Z = value.Z;
        }
    }

    public Vector3 EulerDegrees
    {
        get => Angles.ToDegrees(rotation);
        set => Rotation = Angles.FromDegrees(value);
    }

    void SetRect(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        InvalidateSize();
    }

    void SetPlace<T>(ref T field, T value) where T : IEquatable<T>
    {
        if (field.Equals(value)) return;
        field = value;
        InvalidatePlace();
    }

    // A child's value is known only while its parent's is: so an unknown one ends the walk.
    internal void InvalidateSize()
    {
        InvalidatePlace();
        ForgetSize();
    }

    void ForgetSize()
    {
        if (!sizeKnown) return;
        sizeKnown = false;
        HasChanged = true;
        if (watchesSize) owner.Stage.Layout.WatchSize(this);
        foreach (var child in owner.ChildList) child.Transform.ForgetSize();
    }

    internal void InvalidatePlace()
    {
        HasChanged = true;
        owner.Drawing.MarkPlaces();
        ForgetWorld();
    }

    void ForgetWorld()
    {
        if (!worldKnown) return;
        worldKnown = false;
        HasChanged = true;
        foreach (var child in owner.ChildList) child.Transform.ForgetWorld();
    }
}
