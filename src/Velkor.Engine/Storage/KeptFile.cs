namespace Velkor.Engine;

/// <summary>
/// A small file that is whole at every moment. New content goes into a file of its own, which takes the old one's place only when it lies on
/// the disk; the content before it stays as a copy, for the day on which the file cannot be read.
/// </summary>
sealed class KeptFile(string path, RunLog log, bool isPrivate = false)
{
    string Fresh => path + ".new";
    string Former => path + ".old";

    /// <summary>Gives what the reader makes of the newest content that it accepts, or null when there is none. The reader throws at damaged content.</summary>
    public T? Read<T>(Func<byte[], T> reader) where T : class
    {
        if (Try(path, reader) is { } current) return current;
        // A file that was put aside for a finished successor: the process ended between the two steps.
        if (Try(Fresh, reader) is { } fresh)
        {
            Move(Fresh, path);
            return fresh;
        }
        if (Try(Former, reader) is not { } former) return null;
        log.Warning($"{Path.GetFileName(path)} is read from its last good copy.");
        return former;
    }

    public void Write(ReadOnlySpan<byte> content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.Delete(Fresh);
        using (var file = isPrivate ? PrivateFile.Create(Fresh) : File.Create(Fresh))
        {
            file.Write(content);
            file.Flush(flushToDisk: true);
        }
        if (File.Exists(path)) File.Move(path, Former, overwrite: true);
        File.Move(Fresh, path);
    }

    T? Try<T>(string candidate, Func<byte[], T> reader) where T : class
    {
        if (!File.Exists(candidate)) return null;
        try
        {
            return reader(File.ReadAllBytes(candidate));
        }
        catch (Exception exception)
        {
            log.Error($"{Path.GetFileName(candidate)} is damaged and is put aside: {exception.Message}");
        }
        // Put aside, so that the next write does not take it for the last good copy.
        Move(candidate, candidate + ".damaged");
        return null;
    }

    void Move(string from, string to)
    {
        try
        {
            File.Move(from, to, overwrite: true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            log.Exception(exception, $"{from} could not be moved.");
        }
    }
}
