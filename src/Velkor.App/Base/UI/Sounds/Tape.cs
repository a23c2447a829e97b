using System.Runtime.Intrinsics;

namespace Velkor.UI;

/// <summary>What a recipe plays onto. Times are seconds, pitches hertz.</summary>
sealed class Tape(int step, ulong seed)
{
    public const int Rate = 48_000;
    /// <summary>LUFS: the measure that broadcasters use.</summary>
    public const double Loudest = -23;

    readonly float[] samples = new float[3 * Rate];
    int end;
    ulong chance = seed * 0x9E3779B97F4A7C15;

    public int Step => step;

    /// <summary>The scale that all tones of the app share, so that whatever follows fits: five tones an octave, from the D above middle C.</summary>
    public static double Note(int step) => 293.66 * Math.Pow(2, Math.Floor(step / 5.0) + new[] { 0, 2, 4, 7, 9 }[(step % 5 + 5) % 5] / 12.0);

    /// <summary>A factor near one.</summary>
    public double Vary(double by) => 1 + by * Next();

    // from −1 to 1
    double Next()
    {
        chance ^= chance << 13;
        chance ^= chance >> 7;
        chance ^= chance << 17;
        return (long)chance * (1.0 / long.MaxValue);
    }

    static double Square(double of) => of * of;

    /// <summary>Strikes something that rings by itself: wood, a coin, a bell. With a swell it is stroked rather than struck.</summary>
    public void Strike(double at, double pitch, double loud, Body body, double ring = 1, double swell = 0.0002)
    {
        // four pendulums, each losing a little with every swing
        double[] turn = new double[4], back = new double[4], start = new double[4];
        for (var i = 0; i < 4; i++)
        {
            var (ratio, share, seconds) = body.Parts[i];
            var keep = Math.Exp(-6.9 / (seconds * ring * Rate));
            var (sine, cosine) = Math.SinCos(2 * Math.PI * pitch * ratio / Rate);
            (turn[i], back[i]) = (2 * keep * cosine, -keep * keep);
            start[i] = loud * share * sine * Math.Exp(-Square(pitch * ratio * body.Contact));
        }
        var first = (int)(at * Rate);
        var last = Math.Min(samples.Length, first + (int)(body.Parts.Max(static part => part.Ring) * ring * Rate));
        end = Math.Max(end, last);
        Swing(samples.AsSpan(first, last - first), Vector256.Create(turn), Vector256.Create(back), Vector256.Create(start), swell);
    }

    static void Swing(Span<float> into, Vector256<double> turn, Vector256<double> back, Vector256<double> now, double swell)
    {
        var (before, missing, less) = (Vector256<double>.Zero, 1.0, Math.Exp(-1 / (swell * Rate)));
        foreach (ref var sample in into)
        {
            sample += (float)(Vector256.Sum(now) * (1 - missing));
            missing *= less;
            (before, now) = (now, Vector256.MultiplyAddEstimate(turn, now, back * before));
        }
    }

    /// <summary>Strikes several tones, the lowest first, as a hand would.</summary>
    public void Chord(double at, double loud, Body body, double ring, params IReadOnlyList<int> notes)
    {
        for (var i = 0; i < notes.Count; i++) Strike(at + i * 0.03, Note(notes[i]), loud * (0.6 + 0.4 * i / notes.Count), body, ring, 0.002);
    }

    /// <summary>Rubs something: the faster, the louder, higher and denser. It is fastest at <paramref name="top"/> of the time.</summary>
    /// <param name="climb">How much higher it is at the end.</param>
    /// <param name="ribs">How many ribs it passes in a second at its fastest. Each snaps.</param>
    public void Rub(double at, double seconds, double loud, Stuff stuff, double top, double pitch = 1, double climb = 1, double ribs = 0)
    {
        var (first, count) = ((int)(at * Rate), (int)(seconds * Rate));
        var density = stuff.Grains / Rate;
        var (drift, rib) = (0.0, 0.0);
        var (speed, level, bend, gain, low, band, dull) = (0.0, 0.0, 0.0, 0.0, 0.0, 0.0, 0.0);
        for (var i = 0; i < count; i++)
        {
            if (i % 16 == 0)
            {
                var done = (double)i / count;
                drift += 0.05 * (Next() - drift);
                speed = Square(Math.Sin(Math.PI / 2 * (done < top ? done / top : (1 - done) / (1 - top))));
                speed *= Math.Max(0.1, 1 + 5 * stuff.Uneven * drift);
                level = loud * Math.Sqrt(speed / density) / stuff.Narrow;
                bend = Math.Tan(Math.PI / Rate * (stuff.Slow + (stuff.Fast - stuff.Slow) * speed) * pitch * Math.Pow(climb, done));
                gain = 1 / (1 + bend * (bend + 1 / stuff.Narrow));
            }
            var grain = Math.Abs(Next()) < density * speed ? Next() : 0;
            if (ribs > 0)
            {
                rib = (rib + speed * ribs / Rate) % 1;
                grain *= 2 * Square(1 - rib);
            }
            // a filter that lets through what lies around the pitch, and less above it when the thing is soft
            var middle = gain * (band + bend * (grain - low));
            var bottom = low + bend * middle;
            (band, low) = (2 * middle - band, 2 * bottom - low);
            dull += Math.Min(1, 3 * bend) * (middle - dull);
            samples[first + i] += (float)(level * (middle + stuff.Soft * (dull - middle)));
        }
        end = Math.Max(end, first + count);
    }

    /// <summary>Lets something heavy fall: a soft low tone that sinks at once.</summary>
    public void Thump(double at, double seconds, double from, double to, double loud)
    {
        var (first, count) = ((int)(at * Rate), (int)(seconds * Rate));
        var angle = 0.0;
        for (var i = 0; i < count; i++)
        {
            var done = (double)i / count;
            angle += 2 * Math.PI / Rate * (to + (from - to) * Math.Exp(-9 * done));
            samples[first + i] += (float)(loud * Math.Min(done / 0.03, Square(1 - done)) * Math.Sin(angle));
        }
        end = Math.Max(end, first + count);
    }

    /// <summary>Puts it into a room, rounds what would hurt, and makes it as loud as it should be.</summary>
    public float[] Finish(double echo, double loudness)
    {
        var length = Math.Min(samples.Length, end + (int)(echo * 0.6 * Rate));
        var size = echo > 0.5 ? 3 : 1;
        var (north, east) = (new EchoWall(337 * size, echo), new EchoWall(487 * size, echo));
        var (south, west) = (new EchoWall(653 * size, echo), new EchoWall(907 * size, echo));
        var (round, rounder, slow, loudest, last) = (0f, 0f, 0f, 0f, 0);
        var share = (float)(0.02 + 0.2 * echo);
        var stereo = new float[2 * length];
        for (var i = 0; i < length; i++)
        {
            // little is left above 8 kHz, and nothing below what can be heard
            round += 0.63f * (samples[i] - round);
            rounder += 0.63f * (round - rounder);
            slow += 0.004f * (rounder - slow);
            var dry = rounder - slow;
            var (a, b, c, d) = (north.Hear(), east.Hear(), south.Hear(), west.Hear());
            var half = (a + b + c + d) / 2;
            north.Throw(dry + a - half);
            east.Throw(dry + b - half);
            south.Throw(dry + c - half);
            west.Throw(dry + d - half);
            stereo[2 * i] = dry + share * (a - c);
            stereo[2 * i + 1] = dry + share * (b - d);
            var loud = Math.Abs(dry) + share * Math.Abs(a - c);
            if (loud > loudest) loudest = loud;
            if (loud > loudest * 0.0007f) last = i;
        }
        var done = stereo[..(2 * last)];
        var gain = (float)Math.Pow(10, (loudness - Measure(done)) / 20);
        foreach (ref var sample in done.AsSpan()) sample *= gain;
        // no sound begins or ends with a step
        Fade(done, Rate / 4000, static at => at);
        Fade(done, Math.Min(last / 3, Rate / 40), static at => ^(at + 1));
        return done;
    }

    static void Fade(float[] stereo, int frames, Func<int, Index> place)
    {
        for (var i = 0; i < 2 * frames; i++) stereo[place(i)] *= (float)Square(Math.Sin(Math.PI / 2 * (i / 2) / frames));
    }

    /// <summary>Integrated loudness as in ITU-R BS.1770, the sound standing in silence.</summary>
    public static double Measure(float[] stereo)
    {
        const int Tenth = Rate / 10;
        var energy = new double[stereo.Length / 2 / Tenth + 7];
        var (p, q, r, s) = (Vector128<double>.Zero, Vector128<double>.Zero, Vector128<double>.Zero, Vector128<double>.Zero);
        for (var i = 0; i < stereo.Length; i += 2)
        {
            // the head in the way of the sound, then the ear's deafness for the low
            var x = Vector128.Create(stereo[i], (double)stereo[i + 1]);
            var y = 1.53512485958697 * x + p;
            p = -2.69169618940638 * x + 1.69065929318241 * y + q;
            q = 1.19839281085285 * x - 0.73248077421585 * y;
            var z = y + r;
            r = -2 * y + 1.99004745483398 * z + s;
            s = y - 0.99007225036621 * z;
            energy[i / 2 / Tenth + 3] += Vector128.Dot(z, z);
        }
        // blocks of four tenths; those that are nearly silent do not count
        var blocks = Enumerable.Range(0, energy.Length - 3).Select(i => energy.Skip(i).Take(4).Sum() / (4 * Tenth)).ToArray();
        var silence = blocks.Max() / 20_000;
        var quiet = blocks.Where(block => block > silence).Average() / 10;
        return -0.691 + 10 * Math.Log10(blocks.Where(block => block > quiet).Average());
    }
}

/// <summary>What is thrown at it comes back later, weaker and duller.</summary>
sealed class EchoWall(int away, double echo)
{
    readonly float[] path = new float[away];
    readonly float keep = (float)Math.Pow(10, -3.0 * away / Tape.Rate / echo);
    float heard;
    int at;

    public float Hear() => heard += 0.6f * (path[at] - heard);

    public void Throw(float sound)
    {
        path[at] = sound * keep;
        if (++at == path.Length) at = 0;
    }
}
