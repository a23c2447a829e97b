namespace Velkor.Backend.Pictures;

/// <summary>
/// The drawn pictures of one world on disk. They are a convenience: one that is missing is drawn again, so the oldest make room when the folder
/// is full, and a disk that fails only costs time.
/// </summary>
internal sealed class PictureFolder
{
    const string buildPrefix = "drawn-";
    const string unfinishedEnding = ".part";
    static readonly TimeSpan unusedFor = TimeSpan.FromDays(7);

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

    /// <summary>Removes what other builds drew, unless one of them was there in the last days: two builds may run side by side.</summary>
    void RemoveOtherBuilds(string cacheFolder, string build)
    {
        try
        {
            string own = Path.Combine(cacheFolder, build);
            Directory.CreateDirectory(own);
            // Coming and going of a file gives the folder the file system's own time, also when the app runs with another clock.
            string visit = Path.Combine(own, Path.GetRandomFileName());
            File.WriteAllText(visit, "");
            File.Delete(visit);
            DateTime oldest = Directory.GetLastWriteTimeUtc(own) - unusedFor;
            foreach (string old in Directory.EnumerateDirectories(cacheFolder, buildPrefix + "*").Where(old => Path.GetFileName(old) != build))
            {
                if (Directory.GetLastWriteTimeUtc(old) < oldest)
                    Directory.Delete(old, true);
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            log($"Old pictures in {cacheFolder} could not be removed: {error.Message}");
        }
    }
}
