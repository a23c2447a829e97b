/*
 * Produces a WAV file in memory, as long as the film. Encode writes the header first and then the
 * samples that Game yields for athletes, or Night for others. The header states the data's size in
 * advance, so both must yield exactly count samples. Their dice start from the card's id, and Fade
 * silences both ends for the loop.
 */
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures.Films;

/// <summary>What is heard with a film: a crowd that roars at the hit, or a night with a few bells.</summary>
internal sealed class FilmSound(Card card) : IDrawing
{
    const int rate = 22_050, count = (int)(CardFilm.Length * rate);

    public string ContentType => "audio/wav";

    public byte[] Encode()
    {
        using var memory = new MemoryStream();
        using var writer = new BinaryWriter(memory);
        writer.Write("RIFF"u8);
        // The size of all that follows this field: 36 bytes of header and two for each sample.
        writer.Write(36 + (count * 2));
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        // One channel of whole numbers.
        writer.Write((1 << 16) | 1);
        writer.Write(rate);
        writer.Write(rate * 2);
        // Two 16-bit fields in one number, low half first: 2 bytes per sample, 16 bits each.
        writer.Write((16 << 16) | 2);
        writer.Write("data"u8);
        writer.Write(count * 2);
        // Samples are clamped before the cast, so loud moments flatten instead of wrapping round.
        foreach (double sample in Subject.IsAthlete(card.Person) ? Game() : Night())
            writer.Write((short)(Math.Clamp(sample, -1, 1) * 20_000));
        return memory.ToArray();
    }

    IEnumerable<double> Game()
    {
        var dice = new Dice("crowd of " + card.Id);
        double murmur = 0, deep = 0;
        for (int i = 0; i < count; i++)
        {
            double time = i / (double)rate, since = time - Motion.Hit;
            double noise = (dice.Next() * 2) - 1;
            // Each sample moves 12% towards the noise, which dulls its hiss. The slower follower
            // below holds the rumble, and subtracting it leaves the middle of the sound.
            murmur += (noise - murmur) * 0.12;
            deep += (murmur - deep) * 0.02;
            // A quarter before the hit, then a quick rise and slow decay: about 0.79 a quarter of
            // a second later.
            double roar = since < 0 ? 0.25 : 0.25 + (0.75 * (1 - Math.Exp(-since * 9)) * Math.Exp(-since * 0.9));
            // A burst of noise and a 900 Hz tone that falls to 5% within 0.05 seconds.
            double crack = since < 0 ? 0 : Math.Exp(-since * 60) * (noise + Math.Sin(since * Math.Tau * 900));
            yield return Fade(time) * (((murmur - deep) * roar * 1.1) + (crack * 0.5));
        }
    }

    IEnumerable<double> Night()
    {
        var dice = new Dice("bells of " + card.Id);
        // Pitches in Hz. Six bells pick from them and start 0.4 seconds apart, each delayed by a
        // small random time.
        double[] scale = [392, 440, 523.25, 587.33, 659.26, 783.99];
        (double At, double Pitch)[] bells = [.. Enumerable.Range(0, 6).Select(bell => ((bell * 0.4) + dice.Between(0, 0.1), dice.Pick(scale)))];
        double air = 0;
        for (int i = 0; i < count; i++)
        {
            double time = i / (double)rate;
            air += ((dice.Next() * 2) - 1 - air) * 0.03;
            double ringing = 0;
            foreach ((double at, double pitch) in bells)
            {
                // Silent before its start; afterwards a bell keeps about 2% of its loudness after
                // one second.
                double since = time - at;
                if (since > 0)
                    ringing += Math.Exp(-since * 4) * (Math.Sin(since * Math.Tau * pitch) + (0.3 * Math.Sin(since * Math.Tau * pitch * 2.76)));
            }
            yield return Fade(time) * ((air * 0.5) + (ringing * 0.14));
        }
    }

    /// <summary>How loud the film is at a time: quiet at both ends, since it is played over and over, without a click between.</summary>
    static double Fade(double time) => Math.Clamp(Math.Min(time, CardFilm.Length - time) * 20, 0, 1);
}
