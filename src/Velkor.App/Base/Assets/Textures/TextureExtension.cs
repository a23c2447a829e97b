namespace Velkor;

/// <summary>Questions about the pixels of a picture.</summary>
public static class TextureExtension
{
    const float White = 0.99f;

    public static bool HasAlphaPixels(this Color[] colors) => colors.Any(color => color.A < 1);

    public static bool HasAlphaPixels(this Picture texture) => texture.ReadPixels().HasAlphaPixels();

    /// <summary>Whether a pixel is white, however transparent it may be.</summary>
    public static bool IsWhiteAtPoint(this Picture texture, int x, int y) => texture.ReadPixel(x, y) is { R: >= White, G: >= White, B: >= White };
}
