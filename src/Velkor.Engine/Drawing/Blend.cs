using SkiaSharp;

namespace Velkor.Engine;

/// <summary>How something goes together with what lies below it.</summary>
public enum Blend
{
    /// <summary>Covers it.</summary>
    Normal,
    /// <summary>Adds its light, as sparks and glows do.</summary>
    Add,
    /// <summary>Adds light without ever becoming more than white.</summary>
    Screen,
    /// <summary>Darkens: white changes nothing, black makes black.</summary>
    Multiply,
    /// <summary>Darkens and lightens: middle grey changes nothing.</summary>
    MultiplyTwice,
}

/// <summary>What Skia needs for each blend. One set belongs to each pen.</summary>
sealed class Blenders : IDisposable
{
    // Skia's own would colour what is transparent below, such as the corners around a rounded card.
    readonly SKBlender multiply = Compile(1), multiplyTwice = Compile(2);

    static SKBlender Compile(int times)
    {
        using var effect = SKRuntimeEffect.CreateBlender($"half4 main(half4 above, half4 below) {{ return half4(below.rgb * (1 - above.a + {times} * above.rgb), below.a); }}", out _);
        return effect.ToBlender();
    }

    public void Set(SKPaint paint, Blend blend)
    {
        if (blend == Blend.Add) paint.BlendMode = SKBlendMode.Plus;
        else if (blend == Blend.Screen) paint.BlendMode = SKBlendMode.Screen;
        else if (blend == Blend.Multiply) paint.Blender = multiply;
        else if (blend == Blend.MultiplyTwice) paint.Blender = multiplyTwice;
    }

    public void Dispose()
    {
        multiply.Dispose();
        multiplyTwice.Dispose();
    }
}
