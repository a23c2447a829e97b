using SkiaSharp;

namespace Velkor.Engine;

/// <summary>
/// A compiled shader in SkSL, made once. Its <c>main(float2 p)</c> gets points from the graphic's upper left corner; <c>uniform float2 _Size</c>
/// holds the graphic's size, <c>uniform shader _MainTex</c> its own look.
/// </summary>
public sealed class Shader : IDisposable
{
    readonly HashSet<string> values, pictures;

    public Shader(string name, string source)
    {
        Name = name;
        Effect = SKRuntimeEffect.CreateShader(source, out var errors) ?? throw new FormatException($"The shader '{name}' does not compile: {errors}");
        values = [.. Effect.Uniforms];
        pictures = [.. Effect.Children];
    }

    public string Name { get; }
    internal SKRuntimeEffect Effect { get; }

    public bool Has(string property) => values.Contains(property) || pictures.Contains(property);
    internal bool HasValue(string property) => values.Contains(property);
    internal bool HasPicture(string property) => pictures.Contains(property);

    public void Dispose() => Effect.Dispose();
}
