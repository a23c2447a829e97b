using System.Numerics;

namespace Velkor.Engine;

/// <summary>
/// Many small pictures that fly about for a short while, such as sparks, all drawn in one stroke. They belong to the plane of their object and stay
/// where they are when <see cref="Emitter"/> goes on. Nothing has to be sized: they are seen wherever they fly. While none lives, they cost nothing.
/// </summary>
public sealed partial class Particles : Graphic, IAnimated
{
    Particle[] all = new Particle[32];
    float owed, emittedFor;
    bool isPaused, isEmitting = true;

    /// <summary>What each of them looks like; a soft dot of light without one. The particles take the handle over.</summary>
    public Picture? Picture
    {
        get => picture;
        set
        {
            if (picture == value) return;
            picture?.Dispose();
            picture = value;
            MarkLook();
        }
    }

    /// <summary>How many come into being each second, for <see cref="Duration"/> seconds from <see cref="Play"/> on, or for ever when that is zero.</summary>
    public float Rate { get; set; }
    public float Duration { get; set; }

    /// <summary>More than this are never alive together; those that would come are left out.</summary>
    public int Most { get; set; } = 1000;

    /// <summary>They begin at the middle of this object, wherever that is seen at the moment; without one, at the middle of their own.</summary>
    public SceneObject? Emitter { get; set; }

    /// <summary>They begin anywhere within a rectangle of this size around the emitter's middle, measured in its units.</summary>
    public Vector2 Area { get; set; }

    /// <summary>They begin at one of these points, seen from the emitter's middle, such as those where a mask is white.</summary>
    public IReadOnlyList<Vector2>? Points { get; set; }

    /// <summary>Seconds.</summary>
    public Spread Life { get; set; } = 1;
    public Spread Size { get; set; } = 16;

    /// <summary>Units a second.</summary>
    public Spread Speed { get; set; } = 100;

    /// <summary>Degrees, counter-clockwise from the right.</summary>
    public Spread Direction { get; set; } = new(0, 360);

    /// <summary>How they are turned at first, and how many degrees they turn in a second.</summary>
    public Spread Turn { get; set; } = new(0, 360);
    public Spread Spin { get; set; }

    /// <summary>What draws them along, such as their weight: units a second, more each second.</summary>
    public Vector2 Pull { get; set; }

    /// <summary>How strongly the air holds them back: after 1/Drag seconds about a third of their speed is left.</summary>
    public float Drag { get; set; }

    /// <summary>Colour and size over each one's life, from 0 to 1. They multiply <see cref="Graphic.Color"/> and <see cref="Size"/>.</summary>
    public Curve<Color> Colors { get; set; } = new Curve<Color>(Color.White).Hold(0.5f).To(Color.Clear, 1);
    public Curve<float> Sizes { get; set; } = new(1);

    /// <summary>How many live now.</summary>
    public int Count { get; private set; }

    /// <summary>Whether any fly or are still to come.</summary>
    public bool IsPlaying => !isPaused && (Count > 0 || (isEmitting && Rate > 0));

    /// <summary>Goes on after a pause, or begins anew after the end. Those that fly already go on.</summary>
    public void Play()
    {
        if (!isPaused || !isEmitting) emittedFor = owed = 0;
        isPaused = false;
        isEmitting = true;
    }

    /// <summary>All stand still until <see cref="Play"/>.</summary>
    public void Pause() => isPaused = true;

    /// <summary>No more come into being by themselves; the others fly on to their end.</summary>
    public void Stop() => isEmitting = false;

    /// <summary>None are left.</summary>
    public void Clear()
    {
        Count = 0;
        Measure();
    }

    /// <summary>Begins anew and lets some seconds pass at once.</summary>
    public void Simulate(float seconds)
    {
        const float Step = 1f / 60;
        Count = 0;
        emittedFor = owed = 0;
        for (; seconds > 0; seconds -= Step) Move(Math.Min(Step, seconds));
        Measure();
    }

    /// <summary>Some come into being at once.</summary>
    public void Emit(int count)
    {
        for (; count > 0; count--) Add(Begin());
        Measure();
    }

    /// <summary>Some come into being at a place, seen from the middle of their own object.</summary>
    public void Emit(int count, Vector2 at)
    {
        for (; count > 0; count--) Add(at + Anywhere(Area));
        Measure();
    }

    public void Animate(float seconds)
    {
        if (isPaused || (Count == 0 && !(isEmitting && Rate > 0))) return;
        Move(seconds);
        Measure();
    }

    void Move(float seconds)
    {
        var kept = 0;
        var slowed = MathF.Exp(-Drag * seconds);
        for (var i = 0; i < Count; i++)
        {
            var one = all[i];
            one.Age += seconds;
            if (one.Age >= one.Life) continue;
            one.Speed = one.Speed * slowed + Pull * seconds;
            one.Place += one.Speed * seconds;
            one.Angle += one.Spin * seconds;
            all[kept++] = one;
        }
        Count = kept;
        if (!isEmitting || Rate <= 0) return;
        owed += Rate * (Duration > 0 ? Math.Min(seconds, Duration - emittedFor) : seconds);
        emittedFor += seconds;
        if (Duration > 0 && emittedFor >= Duration) isEmitting = false;
        for (; owed >= 1; owed--) Add(Begin());
    }

    Vector2? Begin()
    {
        var from = Points is { Count: > 0 } points ? points[Stage.Run.NextRandom(0, points.Count)] : Vector2.Zero;
        from += Anywhere(Area);
        if (Emitter is null || Emitter == Owner) return from;
        if (Emitter.IsDestroyed) return null;
        var emitter = Emitter.Transform;
        var seen = emitter.ToWorld(new Vector3(emitter.LowerLeft + emitter.Size / 2 + from, 0));
        return Transform.PlanePoint(new Vector2(seen.X, seen.Y)) - Transform.LowerLeft - Transform.Size / 2;
    }

    Vector2 Anywhere(Vector2 area) =>
        area == Vector2.Zero ? area : area * new Vector2((float)Stage.Run.NextRandom() - 0.5f, (float)Stage.Run.NextRandom() - 0.5f);

    void Add(Vector2? place)
    {
        if (place is not { } at || Count >= Most) return;
        if (Count == all.Length) Array.Resize(ref all, Count * 2);
        var run = Stage.Run;
        var direction = Direction.Draw(run) * (MathF.PI / 180);
        all[Count++] = new Particle
        {
            Place = at, Speed = new Vector2(MathF.Cos(direction), MathF.Sin(direction)) * Speed.Draw(run),
            Life = Life.Draw(run), Size = Size.Draw(run), Angle = Turn.Draw(run) * (MathF.PI / 180), Spin = Spin.Draw(run) * (MathF.PI / 180),
        };
    }

    struct Particle
    {
        public Vector2 Place, Speed;
        public float Age, Life, Size, Angle, Spin;
    }
}
