using System.Numerics;

namespace Velkor.UI;

public sealed partial class PrizeWheel
{
    const float GathersIn = 0.45f, LosesSpeed = 4, RunsFor = 4.55f, FullSpeed = 1000, Hangs = 0.857f, Falls = 0.923f, SlowsDown = 2.4f, OverThePeg = 2.5f, CalmSeconds = 0.6f, Dims = 0.3f;
    static readonly MotionProperty<PrizeWheel, float> turning = new(static wheel => wheel.angle, static (wheel, angle) => wheel.Angle = angle);

    enum Course { Rests, Rolls, Slows, RunsOut }

    WheelNight night = null!;
    Course course;
    TaskCompletionSource? ended;
    float rolled, ran, from, way;

    void AddNight()
    {
        // the dark covers all of the window, and yet lies below the tongue
        var dark = whole.New("Night").At(Point.Centre, 6000, 6000);
        dark.Add<Canvas>();
        night = dark.Add(new WheelNight { Reach = FaceSide / 2, Color = Color.Parse("#0B0514").WithAlpha(0.8f) });
        dark.Add<Group>().Alpha = 0;
        dark.SetActive(false);
    }

    /// <summary>
    /// Lets go of it: it gathers speed and turns evenly, for as long as nobody knows yet what was won. Then comes <see cref="SpinTo"/>, or <see cref="Stop"/>.
    /// </summary>
    public void Roll()
    {
        if (Kit.WantsCalm) return;
        if (course == Course.Rests) rolled = 0;
        if (course != Course.RunsOut) course = Course.Rolls;
    }

    /// <summary>Nothing was won, or nobody could say what: it comes to rest wherever it is.</summary>
    public void Stop()
    {
        if (course == Course.Rolls) course = Course.Slows;
    }

    /// <summary>The wheel runs out, hangs on the last peg as if it had stopped, and falls into the field behind it. Ends when it rests there.</summary>
    public async Task SpinTo(int field, CancellationToken token)
    {
        if (Kit.WantsCalm)
        {
            (course, Speed, Lamps) = (Course.Rests, 0, 1);
            var near = field * FieldWidth + MathF.Floor(angle / 360) * 360 - 360;
            Owner.GetOrAdd<Motions>().Start(this, turning, near, CalmSeconds);
            await Wait.Seconds(CalmSeconds, token);
            return;
        }
        Roll();
        await Wait.Until(() => rolled >= GathersIn || course != Course.Rolls, token);
        // nobody looks any more
        if (course != Course.Rolls) return;
        // as far as it would go from this speed, and then on to the field
        way = FullSpeed * Hangs * RunsFor / SlowsDown;
        way += MathF.IEEERemainder(angle - field * FieldWidth - way, 360);
        (course, from, ran, ended) = (Course.RunsOut, angle, 0, new TaskCompletionSource());
        await ended.Task.WaitAsync(token);
    }

    /// <summary>How much of its way is behind it when a share of the time has passed.</summary>
    float WayAt(float time)
    {
        var left = (FieldWidth / 2 + OverThePeg) / way;
        if (time >= Falls) return 1 - left * (1 - Easing.QuadraticInOut((time - Falls) / (1 - Falls)));
        return time >= Hangs ? 1 - left : (1 - left) * (1 - MathF.Pow(1 - time / Hangs, SlowsDown));
    }

    public void Animate(float seconds)
    {
        if (course == Course.Rests || seconds <= 0) return;
        if (course != Course.RunsOut)
        {
            rolled = course == Course.Rolls ? rolled + seconds : Math.Min(rolled, GathersIn) - seconds / LosesSpeed;
            Speed = -FullSpeed * Math.Clamp(rolled / GathersIn, 0, 1);
            Angle += Speed * seconds;
            (course, Lamps) = rolled > 0 ? (course, 0) : (Course.Rests, 1);
            return;
        }
        ran = Math.Min(1, ran + seconds / RunsFor);
        var next = from - way * WayAt(ran);
        Speed = (next - angle) / seconds;
        Angle = next;
        Lamps = Math.Min(1, ran / Hangs);
        if (ran >= Hangs && !night.Owner.ActiveSelf) Darken();
        // two fields are left, then one
        if (ran >= Falls) night.Width = FieldWidth * (2 - Easing.QuadraticInOut((ran - Falls) / (1 - Falls)));
        if (ran < 1) return;
        (course, Speed) = (Course.Rests, 0);
        night.Owner.FadeTo(0, Dims, ended: Brighten);
        ended!.TrySetResult();
    }

    void Darken()
    {
        night.Width = 2 * FieldWidth;
        night.Owner.SetActive(true);
        night.Owner.Get<Canvas>()!.Order = 1;
        tongue.Get<Canvas>()!.Order = 2;
        night.Owner.FadeTo(1, Dims);
    }

    void Brighten()
    {
        night.Owner.SetActive(false);
        night.Owner.Get<Canvas>()!.Order = tongue.Get<Canvas>()!.Order = null;
    }

    /// <summary>Draws ahead how it stands, turns and ends in the dark. It makes no sound.</summary>
    public async Task Rehearse(CancellationToken token)
    {
        await Wait.DrawnAhead(token);
        Speed = FullSpeed;
        foreach (var part in new[] { face, tongue }) part.Transform.EulerDegrees = new Vector3(0, 0, FieldWidth / 2);
        await Wait.DrawnAhead(token);
        Darken();
        night.Owner.FadeTo(1, 0);
        await Wait.DrawnAhead(token);
    }

    protected override void OnDisable()
    {
        // whoever comes back finds it at rest, where it would have ended
        if (course == Course.RunsOut) Angle = from - way;
        (course, Speed) = (Course.Rests, 0);
        Brighten();
        ended?.TrySetResult();
    }
}
