using System.Buffers.Binary;

namespace Velkor.Engine.Tests;

public sealed class SoundTests : EngineTest
{
    readonly SilentOutput output = new();
    readonly SoundClip steady = SoundClip.Make("steady", 1, _ => 0.5);

    public SoundTests() => SoundMixer.Current.Connect(output);

    SoundSource Source() => Stage.Root.New("source").Add<SoundSource>();

    /// <summary>The loudest left and right samples of the next tenth of a second, after the glide that a change begins with.</summary>
    (float Left, float Right) Heard()
    {
        output.Listen(0.05);
        var heard = output.Listen(0.1);
        float Loudest(int side) => MathF.Round(heard.Where((_, i) => i % 2 == side).Max(), 3);
        return (Loudest(0), Loudest(1));
    }

    [Fact]
    public void A_source_is_steered_while_it_plays()
    {
        var source = Source();
        source.Clip = steady;
        Assert.Equal((0, 0), Heard());
        source.Play();
        Assert.Equal((0.5f, 0.5f), Heard());
        source.Volume = 0.5f;
        source.Pan = 1;
        Assert.Equal((0, 0.25f), Heard());
        source.IsMuted = true;
        Assert.Equal((0, 0), Heard());
        source.IsMuted = false;
        source.Pause();
        Assert.Equal((0, 0), Heard());
        source.Play();
        Assert.Equal((0, 0.25f), Heard());
        source.Owner.SetActive(false);
        Assert.Equal((0, 0), Heard());
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void Short_sounds_lie_over_each_other_and_never_beyond_the_limit()
    {
        var source = Source();
        source.PlayOnce(steady, 0.5f);
        Assert.Equal((0.25f, 0.25f), Heard());
        source.PlayOnce(steady, 0.5f);
        Assert.Equal((0.5f, 0.5f), Heard());
        for (var i = 0; i < 100; i++) SoundMixer.Current.PlayOnce(steady);
        Assert.InRange(Heard().Left, 0.95f, 1);
        output.Listen(1.2);
        Assert.Equal((0, 0), Heard());
    }

    [Fact]
    public void Going_on_with_a_sound_and_stopping_it_make_no_click()
    {
        var source = Source();
        source.Clip = steady;
        source.Play();
        source.Position = 0.5;
        var heard = output.Listen(0.1);
        Assert.Equal((0, 0.5f), (MathF.Round(heard[0], 2), heard[^1]));
        source.Stop();
        heard = [.. heard, .. output.Listen(0.1)];
        Assert.Equal(0, heard[^1]);
        Assert.All(heard.Zip(heard.Skip(2)), pair => Assert.InRange(Math.Abs(pair.First - pair.Second), 0, 0.01f));
    }

    [Fact]
    public void The_clock_tells_where_a_sound_is_even_when_no_device_plays_it()
    {
        var source = Source();
        source.Clip = steady;
        source.PlaysWhenEnabled = true;
        source.Owner.SetActive(false);
        source.Owner.SetActive(true);
        Step(1, 0.25);
        Assert.Equal((true, 0.25), (source.IsPlaying, Math.Round(source.Position, 6)));
        source.Pause();
        Step(1, 5);
        Assert.Equal((false, 0.25), (source.IsPlaying, Math.Round(source.Position, 6)));
        source.Resume();
        source.Position = 0.5;
        Step(1, 0.25);
        Assert.Equal(0.75, source.Position, 6);
        source.IsLooping = true;
        Step(1, 0.5);
        Assert.Equal((true, 0.25), (source.IsPlaying, Math.Round(source.Position, 6)));
        source.IsLooping = false;
        Step(1, 0.8);
        Assert.Equal((false, 0), (source.IsPlaying, source.Position));
    }

    [Fact]
    public void A_looping_sound_goes_on_without_a_gap()
    {
        var source = Source();
        source.Clip = SoundClip.Make("short", 0.01, _ => 0.5);
        source.IsLooping = true;
        source.Play();
        Assert.All(output.Listen(0.5), sample => Assert.Equal(0.5f, sample));
    }

    [Fact]
    public void The_output_rests_after_a_minute_of_silence_until_the_next_sound()
    {
        output.Listen(61);
        Source().PlayOnce(steady);
        Step();
        Assert.False(output.IsResting);
        output.Listen(59);
        Step();
        Assert.False(output.IsResting);
        output.Listen(3);
        Step();
        Assert.True(output.IsResting);
        Source().PlayOnce(steady);
        Assert.False(output.IsResting);
    }

    static byte[] Wave(short format, short channels, int rate, short bits, byte[] data)
    {
        var head = new byte[24];
        "fmt "u8.CopyTo(head);
        BinaryPrimitives.WriteInt32LittleEndian(head.AsSpan(4), 16);
        BinaryPrimitives.WriteInt16LittleEndian(head.AsSpan(8), format);
        BinaryPrimitives.WriteInt16LittleEndian(head.AsSpan(10), channels);
        BinaryPrimitives.WriteInt32LittleEndian(head.AsSpan(12), rate);
        BinaryPrimitives.WriteInt16LittleEndian(head.AsSpan(22), bits);
        return [.. "RIFF\0\0\0\0WAVE"u8, .. "odd \u0001\0\0\0xx"u8, .. head, .. "data"u8, .. BitConverter.GetBytes(data.Length), .. data];
    }

    [Theory]
    [InlineData(1, 8, new byte[] { 192, 64 })]
    [InlineData(1, 16, new byte[] { 0, 64, 0, 192 })]
    [InlineData(1, 24, new byte[] { 0, 0, 64, 0, 0, 192 })]
    [InlineData(1, 32, new byte[] { 0, 0, 0, 64, 0, 0, 0, 192 })]
    [InlineData(3, 32, new byte[] { 0, 0, 0, 63, 0, 0, 0, 191 })]
    public void Wave_files_of_every_usual_kind_are_read(short format, short bits, byte[] oneFrame)
    {
        var data = Enumerable.Repeat(oneFrame, 2400).SelectMany(frame => frame).ToArray();
        var clip = Await(SoundClip.Load("test", Wave(format, 2, 24_000, bits, data)));
        Assert.Equal(0.1, clip.Length, 6);
        SoundMixer.Current.PlayOnce(clip);
        Assert.All(output.Listen(0.05).Chunk(2), frame => Assert.Equal([0.5f, -0.5f], frame));
    }

    [Fact]
    public void Ogg_files_are_read()
    {
        var clip = Await(SoundClip.Load("tone", File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "Sound", "tone.ogg"))));
        Assert.Equal(0.1, clip.Length, 3);
        SoundMixer.Current.PlayOnce(clip);
        var heard = output.Listen(0.1);
        Assert.InRange(heard.Where((_, i) => i % 2 == 0).Max(), 0.45f, 0.55f);
        Assert.InRange(heard.Where((_, i) => i % 2 == 1).Max(), 0, 0.02f);
    }

    [Fact]
    public void What_is_no_sound_fails()
    {
        var good = Wave(1, 2, 24_000, 16, new byte[100]);
        byte[][] bad = [[], "<html>"u8.ToArray(), good[..30], "OggS and then nothing"u8.ToArray(), Wave(1, 0, 24_000, 16, new byte[100]), Wave(1, 1, 1, 16, new byte[100]), Wave(85, 2, 24_000, 0, new byte[100])];
        foreach (var content in bad) Assert.Throws<InvalidDataException>(() => Await(SoundClip.Load("bad", content)));
        Assert.Equal(0, Await(SoundClip.Load("empty", Wave(1, 2, 24_000, 16, []))).Length);
    }
}
