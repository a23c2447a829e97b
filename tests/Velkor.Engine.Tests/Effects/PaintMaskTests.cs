/*
 * Tests painting on a PaintMask through its pictures: strokes, slow fading and stamps, and whether
 * a picture taken with Share stays as it was while the mask is painted on.
 */
using System.Numerics;

namespace Velkor.Engine.Tests;

public sealed class PaintMaskTests : EngineTest
{
    [Fact]
    public void Paint_stays_without_gaps_and_fades_until_nothing_is_left()
    {
        var mask = Stage.Root.Add<PaintMask>();
        mask.Fill(Color.Black);
        mask.Stroke(new Vector2(0.1f, 0.9f), new Vector2(0.9f, 0.9f), 0.1f, Color.White);
        using var early = mask.Picture.Share();
        // Places count from the bottom while pixel rows count from the top, so a stroke at height
        // 0.9 is looked for in row 51.
        for (var x = 40; x < 330; x++) Assert.True(early.ReadPixel(x, 51).R > 0.9f, $"There is a gap at {x}.");
        Assert.Equal(0, early.ReadPixel(180, 460).R);
        // 0.99 to the power of 700 is about 0.0009, below one step of 1/255. Rounded to whole
        // steps of 255 the fade would stick just below 50, where a hundredth is less than half a
        // step.
        for (var frame = 0; frame < 700; frame++) mask.Fill(Color.Black, 0.01f);
        Assert.InRange(mask.Picture.ReadPixel(180, 51).R, 0, 0.004f);
        Assert.True(early.ReadPixel(180, 51).R > 0.9f);

        using var brush = Picture.Draw(10, 20, static canvas => canvas.Clear(SkiaSharp.SKColors.White));
        // The brush is twice as tall as wide and must keep that shape: row 100 is painted far
        // above the middle, while x 80 beside it is not.
        mask.Stamp(new Vector2(0.5f), 0.5f, new Color(0, 1, 0), brush);
        Assert.Equal(new Color(0, 1, 0), mask.Picture.ReadPixel(184, 100));
        Assert.Equal(0, mask.Picture.ReadPixel(80, 256).G, 0.01f);
    }

    [Fact]
    public void What_is_too_faint_to_change_anything_takes_no_picture_from_those_who_hold_it()
    {
        var mask = Stage.Root.Add<PaintMask>();
        mask.Fill(Color.White);
        var before = mask.Picture.Share();
        // A share of 0.0001 is far less than half a step of 1/255. The picture shared afterwards
        // must still be readable once the earlier share is disposed.
        mask.Fill(Color.Black, 0.0001f);
        using var after = mask.Picture.Share();
        before.Dispose();
        Assert.Equal(1, after.ReadPixel(180, 256).R);
    }
}
