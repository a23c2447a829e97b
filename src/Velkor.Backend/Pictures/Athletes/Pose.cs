using SkiaSharp;

namespace Velkor.Backend.Pictures.Athletes;

/// <summary>
/// Where the joints are. The hips are the origin, the athlete faces right and is some 800 units tall. "Near" limbs are
/// drawn over the body, "far" ones behind it.
/// </summary>
internal sealed record Pose(string Name, SKPoint Neck, SKPoint Head, float Gaze, Leg NearLeg, Leg FarLeg, Arm NearArm, Arm FarArm, SKPoint? BatEnd = null, SKPoint? Ball = null)
{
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

    public static readonly Pose[] Pitching = [Kick, Pitch, Kick, Pitch];
    public static readonly Pose[] Batting = [Swing, Stance, Sprint, Throw, Swing];
    public static readonly Pose[] Fielding = [Leap, Throw, Sprint, Swing, Leap];
}

/// <param name="Foot">How far the toes point down, in degrees.</param>
internal sealed record Leg(SKPoint Knee, SKPoint Ankle, float Foot);

internal sealed record Arm(SKPoint Elbow, SKPoint Hand, Hold Hold);

internal enum Hold
{
    Nothing, Ball, Glove, Bat,
}
