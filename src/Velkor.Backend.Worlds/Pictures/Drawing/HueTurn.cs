using SkiaSharp;

namespace Velkor.Backend.Pictures.Drawing;

/// <summary>Turns all colours round the wheel and leaves each as bright as it was, so that what could be read before can be read after.</summary>
internal sealed class HueTurn
{
    /// <summary>How bright red, green and blue are to the eye.</summary>
    const float red = 0.213f, green = 0.715f, blue = 0.072f;

    readonly float[] matrix;

    public HueTurn(float degrees)
    {
        (float sine, float cosine) = MathF.SinCos(degrees * MathF.PI / 180);
        float rest = 1 - cosine;
        matrix =
        [
            cosine + (rest * red) - (sine * red), (rest * green) - (sine * green), (rest * blue) + (sine * (1 - blue)), 0, 0,
            (rest * red) + (sine * 0.143f), cosine + (rest * green) + (sine * 0.140f), (rest * blue) - (sine * 0.283f), 0, 0,
            (rest * red) - (sine * (1 - red)), (rest * green) + (sine * green), cosine + (rest * blue) + (sine * blue), 0, 0,
            0, 0, 0, 1, 0,
        ];
    }

    /// <summary>For whole drawings. Made anew at each call; whoever draws with it disposes of it.</summary>
    public SKColorFilter MakeFilter() => SKColorFilter.CreateColorMatrix(matrix);

    public SKColor Of(SKColor colour)
    {
        byte Channel(int row) => (byte)Math.Clamp((matrix[row] * colour.Red) + (matrix[row + 1] * colour.Green) + (matrix[row + 2] * colour.Blue), 0, 255);
        return new(Channel(0), Channel(5), Channel(10), colour.Alpha);
    }
}
