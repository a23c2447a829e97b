/*
 * Holds the wing shapes as lists of points, chosen by family name, all at negative x because Moth
 * mirrors them for the right side. Each outline leaves the body at its upper root, runs round the
 * tip and comes back lower down, and that order has to be kept for the smoothing. Reach multiplies
 * the x of outer points. Droop is added to y, and only in front wings, often by a smaller part
 * near the body: a droop of 20 lowers the Hawkmoth's tip by 20 but its second point by 8.
 */
using SkiaSharp;

namespace Velkor.Backend.Pictures.Creatures;

/// <summary>The outlines of a moth's left wings, and where their eyes are.</summary>
/// <param name="EyeSize">1 for the usual ones.</param>
internal sealed record MothWings(SKPoint[] Front, SKPoint[] Hind, SKPoint FrontEye, SKPoint HindEye, float EyeSize = 1)
{
    /// <param name="reach">How far the tips stand out, around 1.</param>
    /// <param name="droop">How far they hang down.</param>
    public static MothWings Of(string family, float reach, float droop) => family switch
    {
        "Hawkmoth" => new(
            [new(-8, -64), new(-96, -112 + (droop * 0.4f)), new(-190 * reach, -166 + droop), new(-246 * reach, -196 + droop), new(-228 * reach, -134 + droop), new(-160, -56), new(-84, -4), new(-12, 10)],
            [new(-10, -20), new(-90, -18), new(-158 * reach, 12), new(-140, 54), new(-90, 86), new(-44, 84), new(-14, 60)],
            new(-128, -84 + (droop * 0.6f)), new(-92, 34), 0.7f),
        "Duskflier" => new(
            [new(-8, -72), new(-96, -104), new(-190 * reach, -76 + (droop * 0.5f)), new(-244 * reach, 14 + droop), new(-200, 52 + (droop * 0.6f)), new(-140, 44), new(-76, 40), new(-12, 22)],
            [new(-10, 0), new(-90, 34), new(-164, 84), new(-150, 146), new(-92, 190), new(-50, 160), new(-14, 84)],
            new(-142, -18 + (droop * 0.4f)), new(-98, 108)),
        "Plumewing" => new(
            [new(-8, -62), new(-100, -160), new(-172 * reach, -226), new(-182, -158), new(-238 * reach, -160), new(-206, -104), new(-248 * reach, -78), new(-176, -28), new(-96, 12), new(-12, 12)],
            [new(-10, -20), new(-120, -4), new(-214 * reach, 26), new(-160, 62), new(-196, 124), new(-128, 112), new(-116, 186), new(-76, 130), new(-14, 70)],
            new(-138, -92), new(-104, 58), 0.8f),
        "Owlet" => new(
            [new(-8, -60), new(-58, -136), new(-130, -166 + (droop * 0.5f)), new(-200 * reach, -134 + (droop * 0.5f)), new(-216 * reach, -66), new(-178, -10), new(-100, 14), new(-12, 12)],
            [new(-10, -16), new(-100, 0), new(-168 * reach, 40), new(-158, 100), new(-110, 136), new(-56, 124), new(-14, 70)],
            new(-130, -72 + (droop * 0.3f)), new(-100, 68), 1.3f),
        // The silkwings trail long tails.
        _ => Broad(reach, droop, tail: family == "Silkwing" ? 92 : 0),
    };

    /// <summary>
    /// The shape for every family without a case of its own. The tail pulls down just two
    /// neighbouring points of the hind wing, the second by 0.8 of it: 92 moves them from 160 and
    /// 150 to 252 and 223.6, while 0 leaves the edge round.
    /// </summary>
    static MothWings Broad(float reach, float droop, float tail) => new(
        [new(-8, -62), new(-70, -150 + (droop * 0.4f)), new(-168 * reach, -190 + droop), new(-230 * reach, -172 + droop), new(-222 * reach, -92 + droop), new(-190 * reach, -30), new(-110, 14), new(-12, 12)],
        [new(-10, -20), new(-110, -8), new(-186 * reach, 26), new(-180 * reach, 96), new(-128, 150), new(-96, 160 + tail), new(-66, 150 + (tail * 0.8f)), new(-52, 140), new(-14, 70)],
        new(-150, -92 + (droop * 0.7f)), new(-112, 82));
}
