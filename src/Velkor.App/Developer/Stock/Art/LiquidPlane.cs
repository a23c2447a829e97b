using System.Numerics;

namespace Velkor.Art;

/// <summary>
/// Tells the shader of a liquid where that ends: at a plane through this object, which looks where the object's upper side does. Kept upright, the liquid
/// stays level however its glass is turned.
/// </summary>
public sealed class LiquidPlane : Component, ILateUpdated
{
    ShaderMaterial? material;

    /// <summary>Wears the liquid's shader, of which it gets a copy of its own.</summary>
    public required Graphic Renderer { get; init; }

    protected override void OnCreate() => Renderer.Material = material = Renderer.Material?.Copy();

    public void OnLateUpdate()
    {
        if (Renderer.IsDestroyed) return;
        var up = Transform.Up;
        var plane = new Vector4(up, -Vector3.Dot(up, Transform.Position));
        // a shader knows its surface alone, from the upper left corner down
        var surface = Renderer.Transform;
        var fromCorner = new Matrix4x4(1, 0, 0, 0, 0, -1, 0, 0, 0, 0, 1, 0, surface.LowerLeft.X, surface.LowerLeft.Y + surface.Height, 0, 1);
        material?.SetVector("_Plane", Vector4.Transform(plane, Matrix4x4.Transpose(fromCorner * surface.WorldMatrix)));
    }

    protected override void OnDestroy() => material?.Dispose();
}
