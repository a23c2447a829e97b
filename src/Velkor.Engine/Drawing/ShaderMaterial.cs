using System.Numerics;
using SkiaSharp;

namespace Velkor.Engine;

/// <summary>
/// A shader with its values by name, for flat pictures and card surfaces alike. Setting a name that the shader lacks keeps the value and is
/// otherwise harmless; keywords reach the shader as 0 or 1.
/// </summary>
public sealed partial class ShaderMaterial(Shader shader) : IDisposable
{
    static readonly float[] zero = [0];
    readonly Dictionary<string, float[]> values = [];
    readonly Dictionary<string, Picture> pictures = [];

    public Shader Shader => shader;

    public float GetFloat(string name) => values.TryGetValue(name, out var held) ? held[0] : 0;
    public Color GetColor(string name) => values.TryGetValue(name, out var held) && held.Length == 4 ? new Color(held[0], held[1], held[2], held[3]) : Color.White;

    /// <summary>Four numbers; zero for what was never set.</summary>
    public Vector4 GetVector(string name) => values.TryGetValue(name, out var held) && held.Length == 4 ? new Vector4(held) : Vector4.Zero;

    /// <summary>The material's own handle.</summary>
    public Picture? GetPicture(string name) => pictures.GetValueOrDefault(name);

    public void SetFloat(string name, float value) => Set(name, [value]);
    public void SetVector(string name, Vector2 value) => Set(name, [value.X, value.Y]);
    public void SetVector(string name, Vector4 value) => Set(name, [value.X, value.Y, value.Z, value.W]);
    public void SetColor(string name, Color value) => SetVector(name, value.ToVector());
    public void SetKeyword(string name, bool on) => SetFloat(name, on ? 1 : 0);

    /// <summary>Sets a picture; the material keeps a handle of its own.</summary>
    public void SetPicture(string name, Picture? value)
    {
        // shared before the old one goes: it may be the same
        var shared = value?.Share();
        if (pictures.Remove(name, out var held)) held.Dispose();
        if (shared is not null) pictures[name] = shared;
        MarkUsers();
    }

    /// <summary>
    /// The blend that the values "_SrcBlend" and "_DstBlend" choose: what the upper and what the lower colour is multiplied by. 0 stands for
    /// nothing, 1 for all, 2 for the lower colour, 3 for the upper one, 5 and 10 for the upper one's opacity and what it leaves. None for other pairs.
    /// </summary>
    internal Blend? Blend => ((int)GetFloat("_SrcBlend"), (int)GetFloat("_DstBlend")) switch
    {
        (5, 10) => Engine.Blend.Normal,
        (1, 1) => Engine.Blend.Add,
        (2, 0) => Engine.Blend.Multiply,
        (2, 3) => Engine.Blend.MultiplyTwice,
        _ => null,
    };

    /// <summary>The same shader with the same values, to be changed apart.</summary>
    public ShaderMaterial Copy()
    {
        var copy = new ShaderMaterial(shader);
        foreach (var (name, value) in values) copy.values[name] = [.. value];
        foreach (var (name, picture) in pictures) copy.pictures[name] = picture.Share();
        foreach (var (name, sheet) in sheets) copy.SetSheet(name, sheet);
        return copy;
    }

    void Set(string name, ReadOnlySpan<float> value)
    {
        if (values.TryGetValue(name, out var held) && held.Length == value.Length)
        {
            if (value.SequenceEqual(held)) return;
            value.CopyTo(held);
        }
        else values[name] = value.ToArray();
        MarkUsers();
    }

    internal void Draw(DrawPen pen, Graphic graphic)
    {
        using var uniforms = new SKRuntimeEffectUniforms(shader.Effect);
        // what nobody has set must be said too: it would be whatever lay in memory
        foreach (var (name, length) in shader.Values) Write(uniforms, name, length, values.GetValueOrDefault(name, zero));
        if (shader.HasValue("_Size")) uniforms["_Size"] = new[] { pen.Box.Width, pen.Box.Height };
        if (shader.HasValue("_Color")) uniforms["_Color"] = Tint(graphic);
        if (shader.HasValue("_Lamp")) uniforms["_Lamp"] = LampFrom(graphic.Transform);
        using var children = new SKRuntimeEffectChildren(shader.Effect);
        if (shader.HasPicture("_MainTex")) children["_MainTex"] = graphic.GetPlainLook(pen);
        var made = new List<SKShader>();
        foreach (var (name, picture) in pictures)
        {
            if (!shader.HasPicture(name) || picture.Image is not { } image) continue;
            var fill = SKMatrix.CreateScale(pen.Box.Width / image.Width, pen.Box.Height / image.Height);
            var texture = image.ToShader(Tile(picture.WrapX), Tile(picture.WrapY), new SKSamplingOptions(SKFilterMode.Linear), fill);
            made.Add(texture);
            children[name] = texture;
        }
        foreach (var (name, sheet) in sheets)
        {
            if (!shader.HasPicture(name) || pen.Sheets.Find(sheet)?.Texture(pen.Box) is not { } texture) continue;
            made.Add(texture);
            children[name] = texture;
        }
        using var look = shader.Effect.ToShader(uniforms, children);
        var paint = pen.Fill(Color.White);
        paint.Shader = look;
        pen.Canvas.DrawRect(pen.Box, paint);
        paint.Shader = null;
        foreach (var texture in made) texture.Dispose();
    }

    static SKShaderTileMode Tile(Wrap wrap) => wrap switch
    {
        Wrap.Repeat => SKShaderTileMode.Repeat,
        Wrap.Mirror => SKShaderTileMode.Mirror,
        _ => SKShaderTileMode.Clamp,
    };

    // Skia refuses a value of another length than the declared one: a colour may go into three numbers, a float into four.
    static void Write(SKRuntimeEffectUniforms uniforms, string name, int length, float[] value)
    {
        if (length == 1) uniforms[name] = value[0];
        else if (length == value.Length) uniforms[name] = value;
        else
        {
            Span<float> fitted = stackalloc float[4];
            value.AsSpan(0, Math.Min(value.Length, length)).CopyTo(fitted);
            uniforms[name] = fitted[..length];
        }
    }

    // The lamp hangs before the stage, above the middle. Whatever turns or wanders is lit otherwise, and drawn anew in any case.
    static float[] LampFrom(Transform place)
    {
        var stage = place.Owner.Stage.Size;
        var from = place.ToWorld(new Vector3(place.LowerLeft + place.Size / 2, 0));
        var way = Vector3.Normalize(new Vector3(stage.X / 2 - from.X, stage.Y * 0.7f - from.Y, -1.5f * stage.Y));
        return [Vector3.Dot(place.Right, way), Vector3.Dot(place.Up, way)];
    }

    float[] Tint(Graphic graphic)
    {
        var tint = values.TryGetValue("_Color", out var held) && held.Length == 4 ? new Color(held[0], held[1], held[2], held[3]) : Color.White;
        tint *= graphic.Color;
        return [tint.R, tint.G, tint.B, tint.A];
    }

    public void Dispose()
    {
        foreach (var picture in pictures.Values) picture.Dispose();
        pictures.Clear();
    }
}
