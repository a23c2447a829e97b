using System.Buffers.Binary;
using NVorbis;

namespace Velkor.Engine;

/// <summary>Reads sound files into stereo at the mixer's rate.</summary>
static class SoundDecoder
{
    const int SlowestRate = 4_000, FastestRate = 384_000;

    public static float[] Decode(ReadOnlySpan<byte> content)
    {
        try
        {
            if (content.StartsWith("OggS"u8)) return DecodeVorbis(content.ToArray());
            if (content.StartsWith("RIFF"u8) && content.Length > 12 && content[8..].StartsWith("WAVE"u8)) return DecodeWave(content[12..]);
        }
        catch (Exception exception) when (exception is not InvalidDataException)
        {
            throw new InvalidDataException("The sound is damaged.", exception);
        }
        throw new InvalidDataException("The content is no sound.");
    }

    static float[] DecodeVorbis(byte[] content)
    {
        using var reader = new VorbisReader(new MemoryStream(content), closeOnDispose: true);
        var samples = new List<float>();
        var piece = new float[4096 * reader.Channels];
        while (reader.ReadSamples(piece, 0, piece.Length) is var read and > 0) samples.AddRange(piece.AsSpan(0, read));
        return ToStereo([.. samples], reader.Channels, reader.SampleRate);
    }

    // A list of chunks, each with a name and a length; "fmt " tells how "data" is to be read.
    static float[] DecodeWave(ReadOnlySpan<byte> chunks)
    {
        var (format, channels, rate, bits) = (0, 0, 0, 0);
        while (chunks.Length >= 8)
        {
            var length = (int)Math.Min(BinaryPrimitives.ReadUInt32LittleEndian(chunks[4..]), (uint)chunks.Length - 8);
            var chunk = chunks.Slice(8, length);
            if (chunks.StartsWith("fmt "u8))
            {
                format = BinaryPrimitives.ReadUInt16LittleEndian(chunk);
                channels = BinaryPrimitives.ReadUInt16LittleEndian(chunk[2..]);
                rate = BinaryPrimitives.ReadInt32LittleEndian(chunk[4..]);
                bits = BinaryPrimitives.ReadUInt16LittleEndian(chunk[14..]);
                const int Extended = 0xFFFE;
                if (format == Extended) format = BinaryPrimitives.ReadUInt16LittleEndian(chunk[24..]);
            }
            else if (chunks.StartsWith("data"u8)) return ToStereo(ReadSamples(chunk, format, bits), channels, rate);
            chunks = chunks[Math.Min(chunks.Length, 8 + length + length % 2)..];
        }
        throw new InvalidDataException("The sound holds no samples.");
    }

    static float[] ReadSamples(ReadOnlySpan<byte> data, int format, int bits)
    {
        const int Whole = 1, Fraction = 3;
        var width = bits is 8 or 16 or 24 or 32 ? bits / 8 : throw new InvalidDataException($"Sounds with {bits} bits are unknown.");
        var samples = new float[data.Length / width];
        for (var i = 0; i < samples.Length; i++)
        {
            var sample = data.Slice(i * width, width);
            samples[i] = (format, bits) switch
            {
                (Whole, 8) => (sample[0] - 128) / 128f,
                (Whole, 16) => BinaryPrimitives.ReadInt16LittleEndian(sample) / 32768f,
                (Whole, 24) => ((sample[0] << 8) | (sample[1] << 16) | (sample[2] << 24)) / 2147483648f,
                (Whole, 32) => BinaryPrimitives.ReadInt32LittleEndian(sample) / 2147483648f,
                (Fraction, 32) => BinaryPrimitives.ReadSingleLittleEndian(sample),
                _ => throw new InvalidDataException($"Sounds of format {format} with {bits} bits are unknown."),
            };
        }
        return samples;
    }

    static float[] ToStereo(float[] samples, int channels, int rate)
    {
        if (channels < 1 || rate is < SlowestRate or > FastestRate) throw new InvalidDataException($"A sound of {channels} channels at {rate} Hz cannot be played.");
        var frames = samples.Length / channels;
        var stereo = new float[2 * (int)((long)frames * SoundClip.Rate / rate)];
        for (var i = 0; i < stereo.Length; i++)
        {
            var channel = channels == 1 ? 0 : i % 2;
            var at = (double)(i / 2) * rate / SoundClip.Rate;
            var from = (int)at;
            var next = Math.Min(from + 1, frames - 1);
            var (before, after) = (samples[from * channels + channel], samples[next * channels + channel]);
            stereo[i] = before + (after - before) * (float)(at - from);
        }
        return stereo;
    }
}
