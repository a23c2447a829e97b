namespace Velkor.Developer;

static class Shaders
{
    /// <summary>Compiles a shader that lies beside the code as "Name.sksl".</summary>
    public static Shader Load(string name)
    {
        using var stream = typeof(Shaders).Assembly.GetManifestResourceStream($"{name}.sksl")!;
        using var reader = new StreamReader(stream);
        return new Shader(name, reader.ReadToEnd());
    }
}
