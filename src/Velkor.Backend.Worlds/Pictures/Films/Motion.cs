/*
 * Describes an athlete's movement as poses at given times and computes what lies between. Of picks
 * one of three shared motions by position; CardFilm then asks PoseAt and BallAt for the time of
 * each picture. Steps must stand in rising order of time, and begin and end with the same pose so
 * that the film can loop. Hit is also read by the sound and the flash, which keeps them together
 * with the ball.
 */
using SkiaSharp;
using Velkor.Backend.Pictures.Athletes;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures.Films;

/// <summary>What an athlete does in a film: a few poses, each held at its time, and a ball that is hit or thrown.</summary>
internal sealed record Motion(IReadOnlyList<(double At, Pose Pose)> Steps, SKPoint BallFrom, SKPoint BallTo)
{
    /// <summary>When the ball leaves the hand or the bat.</summary>
    public const double Hit = 1.05;

    const double Flight = 0.45;

    /// <summary>
    /// Must stay above the motion that uses it, because static fields are initialised in the order
    /// of the text.
    /// </summary>
    static readonly Pose released = Pose.Pitch with { NearArm = new(new(236, -196), new(330, -96), Hold.Nothing), Head = new(182, -270) };
    /// <summary>
    /// A pose listed twice in a row is held between its two times, as Kick is until 0.65.
    /// </summary>
    static readonly Motion pitch = new([(0, Pose.Kick), (0.65, Pose.Kick), (0.95, Pose.Pitch), (Hit + 0.08, released), (2.2, released), (2.6, Pose.Kick)], new(330, -150), new(1100, -190));
    static readonly Motion bat = new([(0, Pose.Stance), (0.75, Pose.Stance), (Hit, Pose.Swing), (1.5, Pose.Swing), (1.75, Pose.Flip), (2.2, Pose.Flip), (2.6, Pose.Stance)], new(470, -300), new(1150, -900));

    /// <summary>An official decides, and has no ball.</summary>
    static readonly Pose waiting = Pose.Cheer with { NearArm = new(new(-66, -120), new(-60, -6), Hold.Nothing), FarArm = new(new(84, -124), new(96, -10), Hold.Nothing), Gaze = 0 };
    /// <summary>
    /// Equal ends tell BallAt that there is no ball; the point still places the flash in CardFilm.
    /// </summary>
    static readonly Motion call = new([(0, waiting), (0.85, waiting), (Hit, Pose.Cheer), (2, Pose.Cheer), (2.5, waiting)], new(136, -480), new(136, -480));

    /// <summary>
    /// An empty group marks an official. Of the players, orders up to 2 pitch and the others bat.
    /// </summary>
    public static Motion Of(Person person) => person.Position.Group.Length == 0 ? call : person.Position.Order <= 2 ? pitch : bat;

    public Pose PoseAt(double time)
    {
        // Finds the first step that is not yet past. After the last one, its pose stays.
        for (int next = 1; next < Steps.Count; next++)
        {
            if (time > Steps[next].At)
                continue;
            // Eases in and out, so limbs don't start or stop with a jerk: a quarter of the time
            // gives 0.16 of the way, half gives 0.5. Neighbouring steps need different times, as
            // their distance is the divisor.
            double share = (time - Steps[next - 1].At) / (Steps[next].At - Steps[next - 1].At);
            return Between(Steps[next - 1].Pose, Steps[next].Pose, (float)(share * share * (3 - (2 * share))));
        }
        return Steps[^1].Pose;
    }

    /// <summary>The way that the ball is on, from its beginning to where it is; nothing while it doesn't fly.</summary>
    public (SKPoint From, SKPoint To)? BallAt(double time)
    {
        // The ball flies from 1.05 to 1.5 seconds. Its trail starts a quarter of the way behind:
        // at 1.275 it runs from 0.25 to 0.5.
        double share = (time - Hit) / Flight;
        return share is > 0 and < 1 && BallFrom != BallTo ? (Between(BallFrom, BallTo, (float)Math.Max(0, share - 0.25)), Between(BallFrom, BallTo, (float)share)) : null;
    }

    static Pose Between(Pose a, Pose b, float share)
    {
        if (a == b)
            return a;
        Leg Move(Leg from, Leg to) => new(Between(from.Knee, to.Knee, share), Between(from.Ankle, to.Ankle, share), from.Foot + ((to.Foot - from.Foot) * share));
        // What a hand holds can't be blended, so it changes halfway.
        Arm Swing(Arm from, Arm to) => new(Between(from.Elbow, to.Elbow, share), Between(from.Hand, to.Hand, share), share < 0.5f ? from.Hold : to.Hold);
        // The end of the bat moves only if both poses have one; otherwise the one that exists is
        // used throughout.
        return new Pose(a.Name, Between(a.Neck, b.Neck, share), Between(a.Head, b.Head, share), a.Gaze + ((b.Gaze - a.Gaze) * share),
            Move(a.NearLeg, b.NearLeg), Move(a.FarLeg, b.FarLeg), Swing(a.NearArm, b.NearArm), Swing(a.FarArm, b.FarArm),
            a.BatEnd is SKPoint from && b.BatEnd is SKPoint to ? Between(from, to, share) : a.BatEnd ?? b.BatEnd);
    }

    static SKPoint Between(SKPoint a, SKPoint b, float share) => new(a.X + ((b.X - a.X) * share), a.Y + ((b.Y - a.Y) * share));
}
