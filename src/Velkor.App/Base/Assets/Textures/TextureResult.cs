namespace Velkor.Textures;

/// <summary>
/// How the fetch of a picture ended: with a picture, which its receiver gives back, with an error, or, when it was given up before its turn
/// came, with neither.
/// </summary>
/// <param name="IsUnreachable">There was no answer at all: another attempt may succeed as soon as there is a connection.</param>
public readonly record struct TextureResult(Picture? Texture, string? Error, bool IsUnreachable = false)
{
    public static TextureResult Cancelled => new(null, "Cancelled");
}
