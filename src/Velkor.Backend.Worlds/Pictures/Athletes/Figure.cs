using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures.Athletes;

/// <summary>A whole athlete in the middle of a play, put together from limbs.</summary>
internal sealed class Figure
{
    readonly SKCanvas canvas;
    readonly Pose pose;
    readonly Lighting lighting;
    readonly Look look;
    readonly Club club;
    readonly SKColor cloth, trim, trousers, leather = new(0xFF9A5B2B), wood = new(0xFFD8A563);
    readonly float build;
    readonly bool mirrored;

    Figure(SKCanvas canvas, Person person, Pose pose, Lighting lighting, bool mirrored)
    {
        this.mirrored = mirrored;
        (this.canvas, this.pose, this.lighting) = (canvas, pose, lighting);
        look = Look.Of(person);
        club = person.Club;
        cloth = Colours.Of(club.Primary);
        trim = Colours.Of(club.Secondary);
        trousers = cloth.Luminance() > 0.5f ? cloth.Darker(0.75f) : new SKColor(0xFFEDEBE6);
        build = look.Build;
    }

    public static Pose PoseOf(Person person, string salt)
    {
        var dice = new Dice($"pose {person.Id} {salt}");
        return person.Position.Group.Length == 0 ? Pose.Cheer : dice.Pick(person.Position.Order <= 2 ? Pose.Pitching : person.Position.Order <= 7 ? Pose.Batting : Pose.Fielding);
    }

    /// <param name="mirrored">The canvas is turned to face left, so that the number on the shirt has to be turned back.</param>
    public static void Draw(SKCanvas canvas, Person person, Pose pose, Lighting lighting, bool mirrored = false) =>
        new Figure(canvas, person, pose, lighting, mirrored).Draw(person.Number);

    void Draw(int number)
    {
        SKPoint nearShoulder = new(pose.Neck.X - 26, pose.Neck.Y + 34), farShoulder = new(pose.Neck.X + 34, pose.Neck.Y + 30);
        DrawArm(pose.FarArm, farShoulder, true);
        DrawLeg(pose.FarLeg, new(14, 0), true);
        DrawLeg(pose.NearLeg, new(-12, 4), false);
        DrawTorso(number);
        DrawHead();
        DrawArm(pose.NearArm, nearShoulder, false);
    }

    SKColor Far(SKColor colour, bool far) => far ? colour.Darker(0.32f) : colour;

    void DrawLeg(Leg leg, SKPoint hip, bool far)
    {
        SKColor cloth = Far(trousers, far);
        DrawShoe(leg, far);
        SKPoint shin = Between(leg.Knee, leg.Ankle, 0.42f);
        using SKPath sock = Part.Limb(shin, 31 * build, leg.Ankle, 19, 0.2f);
        canvas.Shaded(sock, Far(this.cloth, far), lighting);
        using SKPath calf = Part.Limb(leg.Knee, 40 * build, Between(leg.Knee, leg.Ankle, 0.58f), 31 * build, 0.08f);
        canvas.Shaded(calf, cloth, lighting);
        using SKPath thigh = Part.Limb(hip, 66 * build, leg.Knee, 41 * build, 0.1f);
        canvas.Shaded(thigh, cloth, lighting, 1.5f);
        canvas.Within(thigh, () => canvas.Line(hip.X, hip.Y, leg.Knee.X, leg.Knee.Y, Far(trim, far), 7));
    }

    void DrawShoe(Leg leg, bool far)
    {
        canvas.Save();
        canvas.Translate(leg.Ankle.X, leg.Ankle.Y);
        canvas.RotateDegrees(leg.Foot);
        using SKPath shoe = Shapes.Svg("M-24 -20 Q-32 10 -28 34 L74 34 Q80 16 54 8 Q34 2 24 -20 Z");
        canvas.Shaded(shoe, Far(new SKColor(lighting.IsOnBlack ? 0xFFD8D2C8 : 0xFF23232B), far), lighting with { Reach = new(-4, -5) });
        canvas.Fill(Shapes.Svg("M-29 30 L76 30 L76 39 L-29 39 Z"), Far(trim, far));
        canvas.Restore();
    }

    void DrawTorso(int number)
    {
        SKPoint neck = pose.Neck;
        SKPoint along = new(-neck.X / neck.Length, -neck.Y / neck.Length), across = new(along.Y, -along.X);
        SKPoint At(float down, float side) => new(neck.X + (along.X * down) + (across.X * side * build), neck.Y + (along.Y * down) + (across.Y * side * build));
        float waist = neck.Length;
        using SKPath throat = Part.Limb(pose.Head, 30 * build, At(20, 0), 36 * build);
        canvas.Shaded(throat, look.Skin.Darker(0.2f), lighting);
        using SKPath shirt = Shapes.Smooth(At(-6, 0), At(8, 52), At(34, 86), At(100, 82), At(waist * 0.72f, 64), At(waist + 14, 64), At(waist + 24, 0), At(waist + 14, -64), At(waist * 0.72f, -62), At(100, -80), At(34, -84), At(8, -50));
        canvas.Shaded(shirt, cloth, lighting, 2);
        canvas.Within(shirt, () =>
        {
            using SKPath belt = Shapes.Polygon(At(waist + 2, 90), At(waist + 2, -90), At(waist + 22, -90), At(waist + 22, 90));
            canvas.Fill(belt, Colours.Ink);
            canvas.Save();
            canvas.Translate(At(waist * 0.52f, 0).X, At(waist * 0.52f, 0).Y);
            canvas.RotateDegrees(MathF.Atan2(along.Y, along.X) * 180 / MathF.PI - 90);
            canvas.Scale(mirrored ? -1 : 1, 1);
            Lettering.Draw(canvas, $"{number}", 0, 44, new Lettertype(Inter.Bold, 112, 0.8f, Heavy: true), trim.Contrast(cloth) > 1.8f ? trim : Colours.Of(club.Accent), Align.Centre);
            canvas.Restore();
        });
    }

    void DrawArm(Arm arm, SKPoint shoulder, bool far)
    {
        SKColor skin = Far(look.Skin, far), sleeve = Far(cloth, far);
        if (arm.Hold == Hold.Bat && pose.BatEnd is SKPoint end)
            DrawBat(arm.Hand, end);
        using SKPath forearm = Part.Limb(arm.Elbow, 27 * build, arm.Hand, 17 * build, 0.2f);
        canvas.Shaded(forearm, skin, lighting);
        using SKPath upper = Part.Limb(shoulder, 38 * build, arm.Elbow, 27 * build, 0.1f);
        canvas.Shaded(upper, skin, lighting);
        using SKPath cuff = Part.Limb(shoulder, 46 * build, Between(shoulder, arm.Elbow, 0.62f), 38 * build, 0.06f);
        canvas.Shaded(cuff, sleeve, lighting);
        canvas.Within(cuff, () => canvas.Stroke(Band(shoulder, arm.Elbow, 0.78f, 50), Far(trim, far), 12));
        DrawHand(arm, skin, far);
    }

    void DrawHand(Arm arm, SKColor skin, bool far)
    {
        (float x, float y) = (arm.Hand.X, arm.Hand.Y);
        if (arm.Hold == Hold.Glove)
        {
            canvas.Save();
            canvas.Translate(x, y);
            canvas.RotateDegrees((MathF.Atan2(y - arm.Elbow.Y, x - arm.Elbow.X) * 180 / MathF.PI) + 90);
            using SKPath glove = Shapes.Svg("M-26 22 Q-60 -4 -54 -40 Q-50 -66 -34 -62 Q-30 -88 -12 -86 Q0 -98 14 -84 Q32 -88 36 -62 Q56 -62 52 -34 Q52 6 24 22 Z");
            canvas.Shaded(glove, Far(leather, far), lighting);
            canvas.Stroke(Shapes.Svg("M-32 -58 L-24 -20 M-10 -80 L-6 -24 M14 -80 L12 -24 M34 -56 L26 -18"), leather.Darker(0.5f), 4);
            canvas.Restore();
            return;
        }
        if (arm.Hold == Hold.Ball)
            DrawBall(x - 8, y - 26);
        canvas.Shaded(Shapes.Oval(x, y, 46, 44), arm.Hold == Hold.Bat ? Far(trim, far) : skin, lighting with { Reach = new(-5, -5) });
        if (pose.Ball is SKPoint ball && !far)
            DrawBall(ball.X, ball.Y);
    }

    void DrawBall(float x, float y)
    {
        canvas.Shaded(Shapes.Oval(x, y, 44, 44), SKColors.White, lighting with { Reach = new(-7, -7) });
        canvas.Stroke(Shapes.Svg(FormattableString.Invariant($"M{x - 16} {y - 14} Q{x - 4} {y} {x - 16} {y + 14} M{x + 16} {y - 14} Q{x + 4} {y} {x + 16} {y + 14}")), new SKColor(0xFFD5303E), 3);
    }

    void DrawBat(SKPoint hand, SKPoint end)
    {
        SKPoint knob = Between(hand, end, -0.12f);
        using SKPath bat = Shapes.Taper(end, 25, knob, 9);
        canvas.Shaded(bat, wood, lighting with { Reach = new(-6, -7) });
        using SKPath grip = Shapes.Taper(Between(hand, end, 0.12f), 11, knob, 11);
        canvas.Fill(grip, Colours.Ink);
    }

    void DrawHead()
    {
        canvas.Save();
        canvas.Translate(pose.Head.X, pose.Head.Y);
        canvas.RotateDegrees(pose.Gaze);
        canvas.Scale(1.12f);
        Profile.Draw(canvas, look, club, lighting);
        canvas.Restore();
    }

    static SKPoint Between(SKPoint from, SKPoint to, float share) => new(from.X + ((to.X - from.X) * share), from.Y + ((to.Y - from.Y) * share));

    static SKPath Band(SKPoint from, SKPoint to, float share, float width)
    {
        SKPoint middle = Between(from, to, share * 0.8f);
        float length = SKPoint.Distance(from, to);
        SKPoint across = new((to.Y - from.Y) / length * width, (from.X - to.X) / length * width);
        using var builder = new SKPathBuilder();
        builder.MoveTo(middle.X - across.X, middle.Y - across.Y);
        builder.LineTo(middle.X + across.X, middle.Y + across.Y);
        return builder.Detach();
    }
}
