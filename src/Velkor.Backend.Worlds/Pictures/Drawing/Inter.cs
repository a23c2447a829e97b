using SkiaSharp;
using Velkor.Engine.Text;

namespace Velkor.Backend.Pictures.Drawing;

/// <summary>The typeface of all pictures, in the weights that the designs use.</summary>
internal static class Inter
{
    static readonly Lazy<Dictionary<int, SKTypeface>> weights = new(() => InterFontFile.ReadTypefaces().ToDictionary(typeface => typeface.FontStyle.Weight));

    public static SKTypeface Bold => weights.Value[700];
    public static SKTypeface SemiBold => weights.Value[600];
    public static SKTypeface Medium => weights.Value[500];
    public static SKTypeface Light => weights.Value[300];
}
