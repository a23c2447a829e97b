using System.Globalization;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Velkor.Engine;

/// <summary>
/// A compiled shader in SkSL, made once. Its <c>main(float2 p)</c> gets points from the graphic's upper left corner; <c>uniform float2 _Size</c>
/// holds the graphic's size, <c>uniform shader _MainTex</c> its own look, <c>uniform float2 _Lamp</c> how far to the right and upwards the lamp stands
/// that lights the stage, from -1 to 1 as seen from the graphic: it wanders when that turns or moves.
/// </summary>
public sealed partial class Shader : IDisposable
{
    readonly Dictionary<string, int> values = [];
    readonly HashSet<string> pictures;

    public Shader(string name, string source)
    {
        Name = name;
        Effect = SKRuntimeEffect.CreateShader(source, out var errors) ?? throw new FormatException($"The shader '{name}' does not compile: {errors}");
        pictures = [.. Effect.Children];
        foreach (Match declared in Declaration().Matches(source))
            foreach (var value in declared.Groups[2].Value.Split(','))
                values[value.Trim()] = declared.Groups[1].Value is { Length: > 0 } length ? int.Parse(length, CultureInfo.InvariantCulture) : 1;
        if (Effect.Uniforms.FirstOrDefault(value => !values.ContainsKey(value)) is { } odd)
            throw new FormatException($"The value '{odd}' of the shader '{name}' is neither a float nor a float2, float3 or float4.");
    }

    public string Name { get; }
    internal SKRuntimeEffect Effect { get; }

    /// <summary>The shader's values, and how many numbers each consists of.</summary>
    internal Dictionary<string, int> Values => values;

    internal bool HasValue(string property) => values.ContainsKey(property);
    internal bool HasPicture(string property) => pictures.Contains(property);

    [GeneratedRegex(@"^\s*uniform\s+(?:float|half)([234]?)\s+([\w\s,]+);", RegexOptions.Multiline)]
    private static partial Regex Declaration();

    public void Dispose() => Effect.Dispose();
}
