using SkiaSharp;
using Velkor.Engine;
using Velkor.Testing;
using Velkor.UI;

namespace Velkor.App.Tests;

public sealed class GroundTests : AppTest
{
    /// <summary>Names and times lie on the table itself, wherever a page puts them.</summary>
    [Theory]
    [InlineData(750, 1334, 0.7f)]
    [InlineData(1600, 1000, 0.4f)]
    public void Quiet_words_can_be_read_everywhere_on_the_table(int width, int height, float lamp)
    {
        App.PrepareApp();
        App.Resize(new WindowShape(width, height));
        App.Stage.Root.New("Table").Fill().AddWood(new(lamp, 0.2f));
        App.Step();
        using var picture = App.Look();
        using var pixels = SKBitmap.FromImage(picture);
        var words = Theme.Current.QuietText;
        var least = float.MaxValue;
        for (var x = 5; x < width; x += 10)
            for (var y = 5; y < height; y += 10)
            {
                var at = pixels.GetPixel(x, y);
                least = Math.Min(least, words.ContrastWith(new Color(at.Red / 255f, at.Green / 255f, at.Blue / 255f)));
            }
        Assert.True(least >= 4.5f, $"{least:0.00}");
    }
}
