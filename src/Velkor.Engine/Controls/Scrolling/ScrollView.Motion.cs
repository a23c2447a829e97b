using System.Numerics;

namespace Velkor.Engine;

public partial class ScrollView
{
    /// <summary>How quickly a rolling content slows down: by seven eighths in a second.</summary>
    const float Friction = 2;

    /// <summary>How stiff the spring is that brings a pulled content back: it takes about a third of a second.</summary>
    const float Stiffness = 18;

    /// <summary>How quickly the wheel and the keys reach their goal.</summary>
    const float GlideRate = 16;

    /// <summary>How much a pulled content gives way at first.</summary>
    const float Give = 0.55f;

    const float SlowestSpeed = 8;

    Vector2 velocity, glide, measuredLow;

    /// <summary>People have set the content in motion, and it has not come to rest yet.</summary>
    bool isLoose;

    /// <summary>Canvas units in a second, to the right and upwards. It is kept until the content comes to rest.</summary>
    public Vector2 Velocity { get => velocity; set => velocity = value; }

    /// <summary>Whether the content moves by itself or is being dragged.</summary>
    public bool IsMoving => isDragging || velocity != Vector2.Zero || glide != Vector2.Zero;

    public void StopMovement() => velocity = glide = Vector2.Zero;

    /// <summary>Moves the content smoothly, never past its ends.</summary>
    public virtual void Glide(Vector2 way)
    {
        if (!HasContent) return;
        velocity = Vector2.Zero;
        glide = new Vector2(GlideAlong(Axis.Horizontal, glide.X, way.X), GlideAlong(Axis.Vertical, glide.Y, way.Y));
    }

    /// <summary>More comes behind an end: whoever is on their way there goes on to where it was.</summary>
    internal void KeepGoal() => glide = new Vector2(Allowed(Axis.Horizontal, glide.X), Allowed(Axis.Vertical, glide.Y));

    void FinishGlide()
    {
        KeepGoal();
        var way = glide;
        glide = Vector2.Zero;
        if (way.X != 0) MoveBy(Axis.Horizontal, way.X);
        if (way.Y != 0) MoveBy(Axis.Vertical, way.Y);
    }

    float GlideAlong(Axis axis, float left, float more)
    {
        if (!Scrolls(axis)) return 0;
        // the way to an end grows while it is gone when rows turn out to be higher there
        return float.IsInfinity(more) ? more : Allowed(axis, Allowed(axis, left) + more);
    }

    /// <summary>How much of a way the content can go.</summary>
    float Allowed(Axis axis, float way)
    {
        if (way == 0 || Movement == ScrollMovement.Unrestricted && float.IsFinite(way)) return way;
        var low = Low(axis);
        return Nearest(axis, low + way) - low;
    }

    /// <summary>How far the content is past its ends.</summary>
    float Pull(Axis axis)
    {
        var low = Low(axis);
        return low - Nearest(axis, low);
    }

    public virtual void Animate(float scaledSeconds)
    {
        // people scroll also while the app's time stands still
        var seconds = Stage.Time.UnscaledDelta;
        if (seconds <= 0 || !HasContent) return;
        if (isDragging)
        {
            MeasureVelocity(seconds);
            return;
        }
        isLoose |= IsMoving;
        KeepWithinEnds();
        if (!isLoose) return;
        if (Horizontal) Animate(Axis.Horizontal, ref velocity.X, ref glide.X, seconds);
        if (Vertical) Animate(Axis.Vertical, ref velocity.Y, ref glide.Y, seconds);
        isLoose = IsMoving || IsPulled(Axis.Horizontal) || IsPulled(Axis.Vertical);
    }

    bool IsPulled(Axis axis) => Movement != ScrollMovement.Unrestricted && Scrolls(axis) && MathF.Abs(Pull(axis)) > 0.01f;

    /// <summary>A content at rest is past its ends only when a size has changed: it goes back at once, without swinging.</summary>
    void KeepWithinEnds()
    {
        if (isDragging || isLoose || IsMoving) return;
        if (IsPulled(Axis.Horizontal)) MoveBy(Axis.Horizontal, -Pull(Axis.Horizontal));
        if (IsPulled(Axis.Vertical)) MoveBy(Axis.Vertical, -Pull(Axis.Vertical));
    }

    void Animate(Axis axis, ref float speed, ref float left, float seconds)
    {
        if (left != 0) GlideOn(axis, ref left, seconds);
        else if (Movement == ScrollMovement.Elastic && IsPulled(axis)) SwingBack(axis, Pull(axis), ref speed, seconds);
        else RollOn(axis, ref speed, seconds);
    }

    void GlideOn(Axis axis, ref float left, float seconds)
    {
        var whole = Allowed(axis, left);
        var way = MathF.Abs(whole) < 0.5f ? whole : whole * (1 - MathF.Exp(-GlideRate * seconds));
        MoveBy(axis, way);
        left = way == whole ? 0 : left - way;
    }

    // A spring that just does not overshoot, solved exactly, so that slow frames end in the same place.
    void SwingBack(Axis axis, float pull, ref float speed, float seconds)
    {
        var rate = speed + Stiffness * pull;
        var fading = MathF.Exp(-Stiffness * seconds);
        var next = (pull + rate * seconds) * fading;
        speed = (speed - Stiffness * rate * seconds) * fading;
        if (MathF.Abs(next) < 0.5f && MathF.Abs(speed) < Stiffness) (next, speed) = (0, 0);
        MoveBy(axis, next - pull);
    }

    void RollOn(Axis axis, ref float speed, float seconds)
    {
        if (!Inertia || MathF.Abs(speed) < SlowestSpeed) speed = 0;
        var kept = MathF.Exp(-Friction * seconds);
        MoveBy(axis, speed * (1 - kept) / Friction);
        speed *= kept;
        if (Movement != ScrollMovement.Clamped || Pull(axis) is not (var beyond and not 0)) return;
        MoveBy(axis, -beyond);
        speed = 0;
    }

    void MeasureVelocity(float seconds)
    {
        var low = new Vector2(Low(Axis.Horizontal), Low(Axis.Vertical));
        velocity = Vector2.Lerp(velocity, (low - measuredLow) / seconds, Math.Min(1, seconds * 20));
        measuredLow = low;
    }

    /// <summary>Where a content is seen that is dragged past its end: the further, the less it follows.</summary>
    float Stretch(Axis axis, float low)
    {
        var nearest = Nearest(axis, low);
        var pull = low - nearest;
        if (pull == 0 || Movement == ScrollMovement.Unrestricted) return low;
        if (Movement == ScrollMovement.Clamped) return nearest;
        var room = Math.Max(1, Viewport.Transform.Length(axis));
        return nearest + MathF.CopySign(room * (1 - 1 / (MathF.Abs(pull) * Give / room + 1)), pull);
    }

    /// <summary>How far it must have been dragged to be seen where it is: a pulled content can be taken hold of again.</summary>
    float Unstretch(Axis axis, float low)
    {
        var nearest = Nearest(axis, low);
        var pull = low - nearest;
        if (pull == 0 || Movement != ScrollMovement.Elastic) return low;
        var room = Math.Max(1, Viewport.Transform.Length(axis));
        var share = Math.Min(0.95f, MathF.Abs(pull) / room);
        return nearest + MathF.CopySign(room / Give * (1 / (1 - share) - 1), pull);
    }
}
