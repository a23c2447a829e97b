using Velkor.UI;

namespace Velkor.Core.Art;

/// <summary>A colour for each corner of a heading, which run into each other: <c>title.Material = gold.ToMaterial()</c>. They multiply its own colour.</summary>
public sealed record GradientColor(Color UpperLeft, Color UpperRight, Color LowerLeft, Color LowerRight)
{
    public ShaderMaterial ToMaterial()
    {
        var material = new ShaderMaterial(Shaders.Get("Gradient"));
        material.SetColor("_UpperLeft", UpperLeft);
        material.SetColor("_UpperRight", UpperRight);
        material.SetColor("_LowerLeft", LowerLeft);
        material.SetColor("_LowerRight", LowerRight);
        return material;
    }
}
