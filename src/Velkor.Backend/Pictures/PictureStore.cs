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
    private const string folderPrefix = "drawn-";

    private readonly PictureCatalogue catalogue;
    private readonly string folder;
    private readonly Action<string> log;
    private readonly ConcurrentDictionary<string, Lazy<byte[]>> underWay = new();

    /// <param name="cacheFolder">May be shared by the stores of several worlds. Pictures of older builds in it are removed.</param>
    /// <param name="log">Takes a line when the disk fails; pictures are served all the same.</param>
    public PictureStore(World world, string cacheFolder, Action<string>? log = null)
    {
        this.log = log ?? Console.Error.WriteLine;
        catalogue = new PictureCatalogue(world);
        // Another build may draw the same picture differently.
        string build = $"{folderPrefix}{typeof(PictureStore).Module.ModuleVersionId:N}";
        folder = Path.Combine(cacheFolder, build, world.Edition);
        RemoveOtherBuilds(cacheFolder, build);
    }

    public bool TryGet(string path, out PictureFile file)
    {
        string name = path.TrimStart('/');
        if (catalogue.Find(name) is not Sketch sketch)
        {
            file = default;
            return false;
        }
        byte[] bytes;
        try
        {
            bytes = underWay.GetOrAdd(name, _ => new Lazy<byte[]>(() => ReadOrDraw(name, sketch))).Value;
        }
        finally
        {
            // A failure, too, is shared only by those who wait for it now.
            underWay.TryRemove(name, out _);
        }
        file = new PictureFile(bytes, sketch.ContentType, $"\"{Convert.ToHexStringLower(SHA256.HashData(bytes).AsSpan(0, 12))}\"");
        return true;
    }

    private byte[] ReadOrDraw(string name, Sketch sketch)
    {
        // The catalogue knows the name, so it cannot lead out of the folder.
        string kept = Path.Combine(folder, name);
        try
        {
            // A power cut can leave an empty file.
            if (File.Exists(kept) && File.ReadAllBytes(kept) is { Length: > 0 } found)
                return found;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            log($"The picture {name} could not be read and is drawn again: {error.Message}");
        }
        byte[] bytes = sketch.Encode();
        Keep(kept, bytes);
        return bytes;
    }

    private void Keep(string file, byte[] bytes)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            // Under its own name only once it is complete: the program may end at any moment.
            string unfinished = $"{file}.{Environment.ProcessId}.part";
            File.WriteAllBytes(unfinished, bytes);
            File.Move(unfinished, file, true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            log($"The picture {file} could not be kept on disk: {error.Message}");
        }
    }

    private void RemoveOtherBuilds(string cacheFolder, string build)
    {
        try
        {
            if (!Directory.Exists(cacheFolder))
                return;
            foreach (string old in Directory.EnumerateDirectories(cacheFolder, folderPrefix + "*").Where(old => Path.GetFileName(old) != build))
                Directory.Delete(old, true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            log($"Old pictures in {cacheFolder} could not be removed: {error.Message}");
        }
    }
}
