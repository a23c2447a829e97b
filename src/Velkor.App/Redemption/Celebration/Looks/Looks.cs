namespace Velkor.Redemption;

// the package of icons has a namespace of this name

/// <summary>Materials of the shaders that lie beside this file. Each is compiled once in a run.</summary>
static class Looks
{
    static readonly RunSlot<Dictionary<string, Shader>> made = new();

    public static ShaderMaterial New(string name)
    {
        var known = made.Get(static () => []);
        if (!known.TryGetValue(name, out var shader))
        {
            using var reader = new StreamReader(typeof(Looks).Assembly.GetManifestResourceStream($"{name}.sksl")!);
            known[name] = shader = new Shader(name, reader.ReadToEnd());
        }
        return new ShaderMaterial(shader);
    }
}
