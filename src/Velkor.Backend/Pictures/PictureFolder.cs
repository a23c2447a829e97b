namespace Velkor.Backend.Pictures;

/// <summary>
/// The drawn pictures of one world on disk. They are a convenience: one that is missing is drawn again, so the oldest make room when the folder
/// is full, and a disk that fails only costs time.
/// </summary>
internal sealed class PictureFolder
{
    const string buildPrefix = "drawn-";
    const string unfinishedEnding = ".part";

    readonly string folder;
    readonly long mostBytes;
    readonly Action<string> log;
    readonly Lock counting = new();

    /// <summary>What lies in the folder; nothing until the first picture is added, since counting takes time.</summary>
    long? bytesKept;

    public PictureFolder(string cacheFolder, string edition, long mostBytes, Action<string> log)
    {
        (this.mostBytes, this.log) = (mostBytes, log);
        // Another build may draw the same picture differently.
        string build = $"{buildPrefix}{typeof(PictureFolder).Module.ModuleVersionId:N}";
        folder = Path.Combine(cacheFolder, build, edition);
        RemoveOtherBuilds(cacheFolder, build);
    }

    public byte[]? Read(string name)
    {
        string file = Path.Combine(folder, name);
        try
        {
            // A power cut can leave an empty file.
            return File.Exists(file) && File.ReadAllBytes(file) is { Length: > 0 } found ? found : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            log($"The picture {name} could not be read and is drawn again: {error.Message}");
            return null;
        }
    }

    public void Keep(string name, byte[] bytes)
    {
        string file = Path.Combine(folder, name);
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            // Under its own name only once it is complete: the program may end at any moment.
            string unfinished = $"{file}.{Environment.ProcessId}{unfinishedEnding}";
            File.WriteAllBytes(unfinished, bytes);
            File.Move(unfinished, file, true);
            MakeRoom(bytes.Length);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            log($"The picture {file} could not be kept on disk: {error.Message}");
        }
    }

    void MakeRoom(int added)
    {
        lock (counting)
        {
            bytesKept = bytesKept + added ?? Files().Sum(file => file.Length);
            if (bytesKept <= mostBytes)
                return;
            // A quarter at once, so that this happens seldom.
            foreach (FileInfo file in Files().OrderBy(file => file.LastWriteTimeUtc).TakeWhile(_ => bytesKept > mostBytes * 3 / 4))
            {
                bytesKept -= file.Length;
                file.Delete();
            }
        }
    }

    // Unfinished ones get their own names at any moment, on other threads.
    IEnumerable<FileInfo> Files() => new DirectoryInfo(folder).GetFiles("*", SearchOption.AllDirectories)
        .Where(file => !file.Name.EndsWith(unfinishedEnding, StringComparison.Ordinal));

    void RemoveOtherBuilds(string cacheFolder, string build)
    {
        try
        {
            if (!Directory.Exists(cacheFolder))
                return;
            foreach (string old in Directory.EnumerateDirectories(cacheFolder, buildPrefix + "*").Where(old => Path.GetFileName(old) != build))
                Directory.Delete(old, true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            log($"Old pictures in {cacheFolder} could not be removed: {error.Message}");
        }
    }
}
