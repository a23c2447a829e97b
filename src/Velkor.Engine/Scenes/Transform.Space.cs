using System.Numerics;

namespace Velkor.Engine;

public sealed partial class Transform
{
    /// <summary>Leads from this object's space, with its origin at the pivot, to that of the stage. Beyond a perspective it is not affine.</summary>
    public Matrix4x4 WorldMatrix
    {
        get
        {
            if (worldKnown) return world;
            world = LocalMatrix;
            if (Parent is { } parent)
            {
                if (parent.perspective > 0) world *= parent.PerspectiveMatrix;
                // what lies on a sheet is drawn flat; a trace of depth keeps the way back open
                if (parent.Owner.Sheet is not null) world *= Matrix4x4.CreateScale(1, 1, 1e-4f);
                world *= parent.WorldMatrix;
            }
            worldKnown = true;
            return world;
        }
    }

    /// <summary>Leads from this object's space to that of one above it, with its origin at that one's pivot.</summary>
    public Matrix4x4 MatrixIn(SceneObject above)
    {
        var matrix = Matrix4x4.Identity;
        for (var at = this; at.Owner != above; at = at.Parent ?? throw new ArgumentException($"'{owner.Path}' does not lie below '{above.Path}'."))
        {
            if (at != this && at.perspective > 0) matrix *= at.PerspectiveMatrix;
            matrix *= at.LocalMatrix;
        }
        return above != owner && above.Transform.perspective > 0 ? matrix * above.Transform.PerspectiveMatrix : matrix;
    }

    Matrix4x4 LocalMatrix
    {
        get
        {
            var place = LocalPosition;
            if (rotation.IsIdentity && scale == Vector3.One) return Matrix4x4.CreateTranslation(place);
            var matrix = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateFromQuaternion(rotation);
            matrix.Translation = place;
            return matrix;
        }
    }

    // The eye looks at the middle of the rectangle: what lies at depth z shrinks by distance / (distance + z).
    Matrix4x4 PerspectiveMatrix
    {
        get
        {
            var middle = new Vector3(LowerLeft + Size / 2, 0);
            var shrink = Matrix4x4.Identity;
            shrink.M34 = 1 / perspective;
            return Matrix4x4.CreateTranslation(-middle) * shrink * Matrix4x4.CreateTranslation(middle);
        }
    }

    /// <summary>The pivot's place on the stage.</summary>
    public Vector3 Position
    {
        get => ToWorld(Vector3.Zero);
        set => LocalPosition = Parent is { } parent ? parent.ToLocal(value) : value;
    }

    public Vector3 Right => Vector3.Normalize(Direction(Vector3.UnitX));
    public Vector3 Up => Vector3.Normalize(Direction(Vector3.UnitY));
    public Vector3 Forward => Vector3.Normalize(Direction(Vector3.UnitZ));

    Vector3 Direction(Vector3 local) => Vector3.TransformNormal(local, WorldMatrix);

    public Vector3 ToWorld(Vector3 local)
    {
        var point = Vector4.Transform(new Vector4(local, 1), WorldMatrix);
        return new Vector3(point.X, point.Y, point.Z) / point.W;
    }

    public Vector3 ToLocal(Vector3 stagePoint)
    {
        if (!Matrix4x4.Invert(WorldMatrix, out var inverse)) return Vector3.Zero;
        var point = Vector4.Transform(new Vector4(stagePoint, 1), inverse);
        return new Vector3(point.X, point.Y, point.Z) / point.W;
    }

    /// <summary>
    /// The point of this object's plane that is seen at a point of the stage, also when the object is tilted. None when the plane is seen from
    /// its edge or the point lies behind the eye.
    /// </summary>
    public Vector2? PlanePoint(Vector2 stagePoint) => PlanePoint(WorldMatrix, stagePoint);

    internal static Vector2? PlanePoint(in Matrix4x4 m, Vector2 at)
    {
        // Solve (x, y, 0, 1) · m = w · (at, ·, 1) for x and y.
        float a = m.M11 - at.X * m.M14, b = m.M21 - at.X * m.M24, c = at.X * m.M44 - m.M41;
        float d = m.M12 - at.Y * m.M14, e = m.M22 - at.Y * m.M24, f = at.Y * m.M44 - m.M42;
        var determinant = a * e - b * d;
        if (MathF.Abs(determinant) < 1e-9f) return null;
        var x = (c * e - b * f) / determinant;
        var y = (a * f - c * d) / determinant;
        var w = x * m.M14 + y * m.M24 + m.M44;
        return w > 0 ? new Vector2(x, y) : null;
    }

    /// <summary>Whether this object's rectangle, drawn through a matrix, shows its back: its corners then run the other way round.</summary>
    internal bool IsTurnedAway(in Matrix4x4 matrix)
    {
        var corner = LowerLeft;
        var from = Vector4.Transform(new Vector4(corner, 0, 1), matrix);
        var right = Vector4.Transform(new Vector4(corner + new Vector2(Width, 0), 0, 1), matrix);
        var up = Vector4.Transform(new Vector4(corner + new Vector2(0, Height), 0, 1), matrix);
        // partly behind the eye
        if (from.W <= 0.001f || right.W <= 0.001f || up.W <= 0.001f) return false;
        var (a, b) = (right / right.W - from / from.W, up / up.W - from / from.W);
        return a.X * b.Y - a.Y * b.X <= 0;
    }

    /// <summary>Whether a point of the stage is seen within this rectangle.</summary>
    public bool Contains(Vector2 stagePoint) => PlanePoint(stagePoint) is { } point && HoldsLocal(point);

    internal bool HoldsLocal(Vector2 point)
    {
        var from = LowerLeft;
        var to = from + Size;
        return point.X >= from.X && point.X < to.X && point.Y >= from.Y && point.Y < to.Y;
    }

    /// <summary>The corners on the stage: lower left, upper left, upper right, lower right.</summary>
    public void GetCorners(Span<Vector2> corners)
    {
        var from = LowerLeft;
        var to = from + Size;
        corners[0] = Flat(ToWorld(new Vector3(from, 0)));
        corners[1] = Flat(ToWorld(new Vector3(from.X, to.Y, 0)));
        corners[2] = Flat(ToWorld(new Vector3(to, 0)));
        corners[3] = Flat(ToWorld(new Vector3(to.X, from.Y, 0)));
    }

    static Vector2 Flat(Vector3 point) => new(point.X, point.Y);

    internal void SetWorldMatrix(Matrix4x4 matrix)
    {
        var local = matrix;
        if (Parent is { } parent && Matrix4x4.Invert(parent.WorldMatrix, out var inverse)) local = matrix * inverse;
        if (!Matrix4x4.Decompose(local, out var newScale, out var newRotation, out var place)) return;
        Scale = newScale;
        Rotation = newRotation;
        LocalPosition = place;
    }
}
