/*
 * Tests how a Film keeps picture and sound in step with the run's clock, and how loading,
 * unloading and being out of sight behave. The constructor hangs a film on the stage and connects
 * a silent output whose samples can be read. Colors and Rising build the input in memory so that
 * time can be read back from it: the colour tells which half second is shown, the loudness tells
 * the position in the sound. Pass moves the clock once and then waits in real time for the colour
 * that Seen reads.
 */
using SkiaSharp;

namespace Velkor.Engine.Tests;

public sealed class FilmTests : EngineTest
{
    readonly SilentOutput output = new();
    readonly Film film;

    /// <summary>
    /// Runs after the base constructor, which has made and entered the run that Stage reads; a
    /// field initializer would come too early for that.
    /// </summary>
    public FilmTests()
    {
        SoundMixer.Current.Connect(output);
        film = Stage.Root.New("film").At(Point.Centre, 160, 160).Add<Film>();
    }

    /// <summary>Four frames of half a second each: red, green, blue, white.</summary>
    static byte[] Colors()
    {
        var frames = new[] { SKColors.Red, SKColors.Lime, SKColors.Blue, SKColors.White }.Select(static color =>
        {
            var frame = new SKBitmap(16, 16);
            frame.Erase(color);
            return new SKWebpEncoderFrame(frame, TimeSpan.FromSeconds(0.5));
        }).ToArray();
        using var data = SKWebpEncoder.EncodeAnimated(frames, new SKWebpEncoderOptions(SKWebpEncoderCompression.Lossless, 100))!;
        return data.ToArray();
    }

    /// <summary>A wave file that is as loud as its age: silent at first, fully loud after two seconds.</summary>
    static byte[] Rising()
    {
        using var memory = new MemoryStream();
        using var writer = new BinaryWriter(memory);
        const int Rate = 8000, Count = Rate * 2;
        // The RIFF size is left at zero. Span writes put down the bare bytes, where writing a
        // string would put its length in front.
        writer.Write("RIFF\0\0\0\0WAVEfmt "u8);
        writer.Write(16);
        // Format 1 is plain PCM, with one channel. The lines after it give 8000 samples and 16000
        // bytes a second, 2 bytes for a sample, 16 bits.
        foreach (var value in new short[] { 1, 1 }) writer.Write(value);
        foreach (var value in new[] { Rate, Rate * 2 }) writer.Write(value);
        foreach (var value in new short[] { 2, 16 }) writer.Write(value);
        writer.Write("data"u8);
        writer.Write(Count * 2);
        // Sample i has the value 32000 * i / 16000, so at 0.7 seconds it is 11200, about 0.34 of
        // full scale.
        for (var i = 0; i < Count; i++) writer.Write((short)(32000L * i / Count));
        return memory.ToArray();
    }

    /// <summary>
    /// White has to be asked for first, because its red is above 0.9 too. Whatever is neither
    /// white, red nor green counts as 'b'.
    /// </summary>
    char Seen()
    {
        var color = film.Screen.Picture!.ReadPixel(8, 8);
        return color == Color.White ? 'w' : color.R > 0.9f ? 'r' : color.G > 0.9f ? 'g' : 'b';
    }

    /// <summary>Lets the clock go on, and then stand until the film shows a colour.</summary>
    void Pass(double seconds, char until)
    {
        // The whole time passes in one frame. The steps in the loop add no time, so they only give
        // the film the chance to take up a picture that is ready later. If the colour is right
        // already, there is no waiting at all.
        Step(1, seconds);
        var patience = System.Diagnostics.Stopwatch.StartNew();
        while (Seen() != until)
        {
            Assert.True(patience.Elapsed.TotalSeconds < 100, $"The film shows '{Seen()}' in place of '{until}'.");
            Thread.Sleep(1);
            Step(1, 0);
        }
    }

    /// <summary>
    /// A frame of 1000 by 1000 pixels takes 4 MB, so 200 frames that were kept would show as 800
    /// MB. Half of that is the limit, and there is no lower one since the working set may also
    /// shrink.
    /// </summary>
    [Fact]
    public void Frames_that_were_seen_leave_no_memory_behind()
    {
        using var still = new SKBitmap(1000, 1000);
        still.Erase(SKColors.Red);
        using var data = still.Encode(SKEncodedImageFormat.Webp, 80);
        using var frames = new AnimatedPicture(data.ToArray());
        var before = Environment.WorkingSet;
        // 800 MB
        for (var i = 0; i < 200; i++) frames.Frame(0).Dispose();
        Assert.InRange(Environment.WorkingSet - before, long.MinValue, 400_000_000);
    }

    [Fact]
    public void Picture_and_sound_follow_the_clock_together()
    {
        Await(film.Load(Colors(), Rising()));
        Assert.Equal(('r', 2, 16, false), (Seen(), film.Length, film.Width, film.IsPlaying));
        // Not yet played, so 0.7 seconds leave it on red, the first half second.
        Pass(0.7, 'r');
        film.Play();
        Stage.Time.Scale = 0; // slow motion is for the scene
        Pass(0.7, 'g');
        // The first 0.05 seconds are thrown away, and only then is one sample judged. At 0.7 of 2
        // seconds the sound should be at 0.35.
        output.Listen(0.05);
        Assert.Equal(0.35f, output.Listen(0.001)[0], 0.06f);
        film.Pause();
        Pass(0.7, 'g');
        output.Listen(0.05);
        Assert.Equal(0, output.Listen(0.001)[0]);
        // A jump shows its picture without playing and without time going on: 1.1 lies in the blue
        // part, from 1 to 1.5.
        film.Position = 1.1;
        Pass(0, 'b');

        var ends = 0;
        film.Ended.Add(() => ends++);
        film.Play();
        film.Owner.SetActive(false);
        // Five seconds on an inactive object do not count. Afterwards the film goes on from 1.1,
        // so half a second leads to 1.6, which is white and not yet the end.
        Pass(5, 'b');
        film.Owner.SetActive(true);
        Pass(0.5, 'w');
        Assert.Equal((true, 0), (film.IsPlaying, ends));
        // 2.1 is past the end: the film stops, tells it once, and its position is held at the
        // length of 2.
        Pass(0.5, 'w');
        Assert.Equal((false, 1, 2), (film.IsPlaying, ends, film.Position));
        film.IsLooping = true;
        film.Play();
        // Played from its end it begins again, so 0.6 is green. Another 1.5 seconds lead to 2.1,
        // which wraps to 0.1 and red, and passing the end in a loop does not count as ended.
        Pass(0.6, 'g');
        Pass(1.5, 'r');
        Assert.Equal((true, 1), (film.IsPlaying, ends));
    }

    [Fact]
    public void Nobody_sees_a_film_on_a_card_beside_the_window()
    {
        var card = Stage.Root.New("card").At(Point.Centre, 200, 200).Add<Sheet>();
        var shown = card.Owner.New("film").Fill().Add<Film>();
        Await(shown.Load(Colors()));
        Step();
        Assert.True(shown.Screen.IsInSight);
        card.Transform.AnchoredPosition = new(5000, 0);
        Step();
        Assert.False(shown.Screen.IsInSight);
    }

    [Fact]
    public void A_film_that_cannot_be_read_leaves_nothing_behind_and_the_last_one_wins()
    {
        Assert.Throws<InvalidDataException>(() => Await(film.Load([1, 2, 3])));
        // Here the picture is good and only the sound is broken; the load must fail as a whole and
        // leave no picture.
        Assert.Throws<InvalidDataException>(() => Await(film.Load(Colors(), [1, 2, 3])));
        Assert.Equal((false, null), (film.IsLoaded, film.Screen.Picture));
        film.Play();
        Assert.False(film.IsPlaying);

        // The second load begins while the first is still out, which cancels the first. Its task
        // is awaited last, so the cancellation cannot have harmed the newer film.
        var early = film.Load(Colors());
        Await(film.Load(Colors(), Rising()));
        Assert.Throws<OperationCanceledException>(() => Await(early));
        Assert.True(film.IsLoaded);
        film.Unload();
        Step();
        Assert.Equal((false, 0, null, null), (film.IsLoaded, film.Length, film.Screen.Picture, film.Owner.Get<SoundSource>()));
    }
}
