using System.Collections.Concurrent;
using System.Security.Cryptography;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures;

/// <summary>
/// The pictures of one world. Each is drawn when it is first asked for, by one thread while others wait for it, and then
/// kept on disk. Can be used from any thread.
/// </summary>
public sealed class PictureStore : IPictureSource
{
    readonly PictureCatalogue catalogue;
    readonly PictureFolder folder;
    readonly ConcurrentDictionary<string, Lazy<byte[]>> underWay = new();

    /// <param name="cacheFolder">May be shared by the stores of several worlds. Pictures of older builds in it are removed.</param>
    /// <param name="log">Takes a line when the disk fails; pictures are served all the same.</param>
    /// <param name="mostBytes">How much the pictures of this world may take up on disk.</param>
    public PictureStore(World world, string cacheFolder, Action<string>? log = null, long mostBytes = 400L << 20)
    {
        catalogue = new PictureCatalogue(world);
        folder = new PictureFolder(cacheFolder, world.Edition, mostBytes, log ?? Console.Error.WriteLine);
    }

    public bool TryGet(string path, out PictureFile file)
    {
        string name = path.TrimStart('/');
        if (catalogue.Find(name) is not IDrawing drawing)
        {
            file = default;
            return false;
        }
        byte[] bytes;
        try
        {
            bytes = underWay.GetOrAdd(name, _ => new Lazy<byte[]>(() => ReadOrDraw(name, drawing))).Value;
        }
        finally
        {
            // A failure, too, is shared only by those who wait for it now.
            underWay.TryRemove(name, out _);
        }
        file = new PictureFile(bytes, drawing.ContentType, $"\"{Convert.ToHexStringLower(SHA256.HashData(bytes).AsSpan(0, 12))}\"");
        return true;
    }

    byte[] ReadOrDraw(string name, IDrawing drawing)
    {
        // The catalogue knows the name, so it cannot lead out of the folder.
        if (folder.Read(name) is byte[] kept)
            return kept;
        byte[] bytes = drawing.Encode();
        folder.Keep(name, bytes);
        return bytes;
    }
}
