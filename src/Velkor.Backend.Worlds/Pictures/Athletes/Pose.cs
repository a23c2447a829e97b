using SkiaSharp;

namespace Velkor.Backend.Pictures.Athletes;

/// <summary>
/// Where the joints are. The hips are the origin, the athlete faces right and is some 800 units tall. "Near" limbs are
/// drawn over the body, "far" ones behind it.
/// </summary>
internal sealed record Pose(string Name, SKPoint Neck, SKPoint Head, float Gaze, Leg NearLeg, Leg FarLeg, Arm NearArm, Arm FarArm, SKPoint? BatEnd = null, SKPoint? Ball = null)
{
    /// <summary>The bones, from joint to joint.</summary>
    public IEnumerable<(SKPoint From, SKPoint To)> Bones
    {
        get
        {
            var hips = new SKPoint(0, 0);
            yield return (hips, Neck);
            yield return (Neck, Head);
            foreach (Leg leg in (Leg[])[NearLeg, FarLeg])
            {
                yield return (hips, leg.Knee);
                yield return (leg.Knee, leg.Ankle);
            }
            foreach (Arm arm in (Arm[])[NearArm, FarArm])
            {
                yield return (Neck, arm.Elbow);
                yield return (arm.Elbow, arm.Hand);
            }
            if (BatEnd is SKPoint end)
                yield return (NearArm.Hand, end);
        }
    }

    /// <summary>What the body takes up, from cap to soles; a bat may reach out of it.</summary>
    public SKRect Bounds
    {
        get
        {
            SKPoint[] ends = [NearLeg.Ankle, FarLeg.Ankle, NearLeg.Knee, FarLeg.Knee, NearArm.Hand, FarArm.Hand, new(Head.X - 40, Head.Y - 95), new(Head.X + 70, Head.Y)];
            return new(ends.Min(end => end.X) - 30, ends.Min(end => end.Y) - 10, ends.Max(end => end.X) + 40, ends.Max(end => end.Y) + 40);
        }
    }

    public static readonly Pose Kick = new("kick", new(-22, -238), new(-2, -322), 0,
        new(new(148, -92), new(136, 116), 62), new(new(-2, 206), new(-26, 420), 4),
        new(new(58, -118), new(112, -212), Hold.Glove), new(new(62, -112), new(120, -196), Hold.Nothing));

    public static readonly Pose Pitch = new("pitch", new(112, -212), new(168, -282), 8,
        new(new(204, 84), new(236, 300), 4), new(new(-146, 120), new(-330, 214), 48),
        new(new(-24, -286), new(-104, -404), Hold.Ball), new(new(262, -196), new(366, -252), Hold.Glove));

    public static readonly Pose Swing = new("swing", new(-34, -240), new(6, -322), 6,
        new(new(112, 178), new(196, 388), -14), new(new(-78, 192), new(-168, 372), 40),
        new(new(96, -176), new(222, -206), Hold.Bat), new(new(104, -150), new(206, -182), Hold.Nothing), BatEnd: new(566, -340));

    public static readonly Pose Stance = new("stance", new(-14, -236), new(30, -316), 4,
        new(new(122, 172), new(150, 388), 6), new(new(-122, 172), new(-166, 386), 8),
        new(new(-6, -118), new(-96, -258), Hold.Bat), new(new(20, -150), new(-78, -236), Hold.Nothing), BatEnd: new(-212, -598));

    public static readonly Pose Leap = new("leap", new(42, -240), new(74, -322), -28,
        new(new(-78, 186), new(-232, 326), 64), new(new(126, 148), new(60, 344), 52),
        new(new(-104, -172), new(-218, -96), Hold.Nothing), new(new(146, -372), new(214, -502), Hold.Glove), Ball: new(262, -580));

    public static readonly Pose Sprint = new("sprint", new(74, -226), new(120, -304), 4,
        new(new(-44, 208), new(-250, 246), 66), new(new(196, 66), new(188, 284), 18),
        new(new(176, -104), new(282, -196), Hold.Nothing), new(new(-64, -124), new(-128, -8), Hold.Nothing));

    public static readonly Pose Throw = new("throw", new(-42, -234), new(-4, -316), 0,
        new(new(150, 132), new(232, 328), -16), new(new(-84, 196), new(-132, 408), 6),
        new(new(-186, -262), new(-214, -400), Hold.Ball), new(new(96, -226), new(222, -262), Hold.Glove));

    public static readonly Pose Flip = new("flip", new(-16, -240), new(20, -322), -10,
        new(new(98, 186), new(150, 400), 0), new(new(-54, 204), new(-150, 388), 44),
        new(new(-134, -150), new(-236, -212), Hold.Bat), new(new(96, -112), new(168, -206), Hold.Nothing), BatEnd: new(-420, 96));

    public static readonly Pose Dive = new("dive", new(232, -64), new(312, -104), -6,
        new(new(-206, 36), new(-408, -34), 84), new(new(-196, 92), new(-366, 156), 76),
        new(new(176, 72), new(64, 132), Hold.Nothing), new(new(374, -66), new(500, -136), Hold.Glove), Ball: new(574, -196));

    public static readonly Pose Slide = new("slide", new(-168, -178), new(-166, -264), -4,
        new(new(196, 26), new(404, -4), -52), new(new(140, -96), new(60, 84), 26),
        new(new(-286, -66), new(-262, 66), Hold.Nothing), new(new(-66, -268), new(14, -388), Hold.Nothing));

    public static readonly Pose Cheer = new("cheer", new(4, -244), new(34, -326), -14,
        new(new(76, 198), new(52, 414), 4), new(new(-64, 200), new(-122, 402), 10),
        new(new(-128, -172), new(-66, -62), Hold.Nothing), new(new(128, -334), new(136, -480), Hold.Nothing));

    public static readonly Pose Scoop = new("scoop", new(150, -170), new(222, -230), 20,
        new(new(128, 116), new(-20, 286), 20), new(new(196, 84), new(240, 298), 0),
        new(new(182, 2), new(262, 108), Hold.Nothing), new(new(250, -20), new(322, 110), Hold.Glove), Ball: new(398, 150));

    public static readonly Pose[] Pitching = [Kick, Pitch, Throw, Cheer, Pitch, Kick];
    public static readonly Pose[] Batting = [Swing, Stance, Flip, Slide, Throw, Scoop, Sprint, Cheer];
    public static readonly Pose[] Fielding = [Leap, Dive, Throw, Sprint, Swing, Flip, Slide, Leap];
}

/// <param name="Foot">How far the toes point down, in degrees.</param>
internal sealed record Leg(SKPoint Knee, SKPoint Ankle, float Foot);

internal sealed record Arm(SKPoint Elbow, SKPoint Hand, Hold Hold);

internal enum Hold
{
    Nothing, Ball, Glove, Bat,
}
