using System.IO.Compression;
using System.Security.Cryptography;
using Velkor.Backend.Pictures.Items;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures;

/// <summary>
/// Serves pictures one by one, and those that every screen shows also in one file, which the app takes along at its first start:
/// "packs/things-pellan.zip". Can be used from any thread.
/// </summary>
public sealed class PicturePack(IPictureSource pictures) : IPictureSource
{
    const string Start = "packs/things-", End = ".zip", Folder = "images/props/";

    // the same pictures must give the same file, or apps would fetch it again at every start
    static readonly DateTimeOffset madeAt = new(2026, 1, 1, 0, 0, 0, TimeSpan.Zero);

    readonly Dictionary<string, PictureFile> packs = [];

    public bool TryGet(string path, out PictureFile file)
    {
        string name = path.TrimStart('/');
        if (!name.StartsWith(Start, StringComparison.Ordinal) || !name.EndsWith(End, StringComparison.Ordinal))
            return pictures.TryGet(path, out file);
        string edition = name[Start.Length..^End.Length];
        lock (packs)
        {
            if (packs.TryGetValue(edition, out file))
                return true;
            if (!WorldCatalogue.Editions.Contains(edition))
                return false;
            file = packs[edition] = Pack([.. Props.Names, $"back-{edition}.png", $"back-{edition}_s.png"]);
            return true;
        }
    }

    PictureFile Pack(IReadOnlyList<string> names)
    {
        using MemoryStream whole = new();
        using (ZipArchive archive = new(whole, ZipArchiveMode.Create, leaveOpen: true))
        {
            byte[]?[] drawn = [.. names.AsParallel().AsOrdered().Select(name => pictures.TryGet(Folder + name, out PictureFile picture) ? picture.Bytes.ToArray() : null)];
            for (int i = 0; i < names.Count; i++)
            {
                if (drawn[i] is not byte[] bytes)
                    continue;
                // pictures are compressed already
                ZipArchiveEntry entry = archive.CreateEntry(Folder + names[i], CompressionLevel.NoCompression);
                entry.LastWriteTime = madeAt;
                using Stream content = entry.Open();
                content.Write(bytes);
            }
        }
        byte[] file = whole.ToArray();
        return new PictureFile(file, "application/zip", $"\"{Convert.ToHexStringLower(SHA256.HashData(file).AsSpan(0, 12))}\"");
    }
}
