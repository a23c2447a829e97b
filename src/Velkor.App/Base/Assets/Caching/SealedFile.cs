using System.Security.Cryptography;

namespace Velkor.Caching;

/// <summary>
/// A picture file that knows whether it is still whole. Behind the picture, where no reader of pictures looks, stands a checksum of it. Files
/// without one, from whatever source, are taken as they are.
/// </summary>
static class SealedFile
{
    const int SealLength = SHA256.HashSizeInBytes + 8;

    static ReadOnlySpan<byte> Mark => "\0vksum1\n"u8;

    /// <summary>Under its own name a file stands only once it is complete: the app may end at any moment.</summary>
    public static void Write(string path, byte[] content)
    {
        var unfinished = path + ".part";
        try
        {
            using (var file = File.Create(unfinished))
            {
                file.Write(content);
                file.Write(SHA256.HashData(content));
                file.Write(Mark);
            }
            File.Move(unfinished, path, overwrite: true);
        }
        catch
        {
            File.Delete(unfinished);
            throw;
        }
    }

    /// <summary>How large a file of some content becomes.</summary>
    public static long SizeOf(byte[] content) => content.Length + SealLength;

    /// <summary>The content; fails with <see cref="InvalidDataException"/> when it was altered.</summary>
    public static byte[] Read(string path)
    {
        var file = File.ReadAllBytes(path);
        if (!file.AsSpan().EndsWith(Mark)) return file;
        if (file.Length < SealLength) throw new InvalidDataException("The file is too short.");
        var content = file.AsSpan(0, file.Length - SealLength);
        if (!SHA256.HashData(content).AsSpan().SequenceEqual(file.AsSpan(content.Length, SHA256.HashSizeInBytes)))
            throw new InvalidDataException("The file was altered.");
        return content.ToArray();
    }
}
