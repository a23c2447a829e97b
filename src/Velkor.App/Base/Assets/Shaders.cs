namespace Velkor.UI;

/// <summary>The shaders that lie beside the code as "Name.sksl". Each is compiled when it is first asked for.</summary>
public static class Shaders
{
    static readonly RunSlot<Dictionary<string, Shader>> compiled = new();

    public static Shader Get(string name)
    {
        var known = compiled.Get(static () => []);
        if (known.TryGetValue(name, out var held)) return held;
        using var stream = typeof(Shaders).Assembly.GetManifestResourceStream($"{name}.sksl") ?? throw new FileNotFoundException($"There is no shader '{name}'.");
        using var reader = new StreamReader(stream);
        return known[name] = new Shader(name, reader.ReadToEnd());
    }
}
