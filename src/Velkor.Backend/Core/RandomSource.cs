using System.Security.Cryptography;

namespace Velkor.Backend.Core;

/// <summary>Where all ids, tokens and chances come from: the system's strong source, or a seeded one for tests.</summary>
internal sealed class RandomSource(int? seed)
{
    readonly Random? seeded = seed is { } value ? new Random(value) : null;

    public byte[] Bytes(int count)
    {
        var bytes = new byte[count];
        if (seeded is null)
        {
            RandomNumberGenerator.Fill(bytes);
        }
        else
        {
            lock (seeded) seeded.NextBytes(bytes);
        }
        return bytes;
    }

    /// <summary>A new id in the form that all records use.</summary>
    public string Id() => new Guid(Bytes(16)).ToString();
}
