namespace Velkor.Engine;

/// <summary>
/// A small file that is whole at every moment. New content goes into a file of its own, which takes the old one's place only when it lies on
/// the disk; the content before it stays as a copy, for the day on which the file cannot be read. Nobody but the user can read either.
/// </summary>
sealed class KeptFile(string path, RunLog log)
{
    /// <summary>Scanners and backups hold a file for a moment; nobody does for three seconds.</summary>
    const int Attempts = 30;

    string Fresh => path + ".new";
    string Former => path + ".old";

    /// <summary>Whether there is a copy beside the file.</summary>
    public bool IsDouble => File.Exists(path) && File.Exists(Former);

    /// <summary>
    /// Gives what the reader makes of the newest content that it accepts, or null when there is none. The reader throws at damaged content.
    /// A file that the system does not give out is another matter: it throws here, since whoever went on without it would soon replace it.
    /// </summary>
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
        using (var file = PrivateFile.Create(Fresh))
        {
            file.Write(content);
            file.Flush(flushToDisk: true);
        }
        if (File.Exists(path)) Patiently(() => File.Move(path, Former, overwrite: true));
        Patiently(() => File.Move(Fresh, path));
    }

    T? Try<T>(string candidate, Func<byte[], T> reader) where T : class
    {
        if (!File.Exists(candidate)) return null;
        byte[] content = [];
        Patiently(() => content = File.ReadAllBytes(candidate));
        try
        {
            return reader(content);
        }
        catch (Exception exception)
        {
            log.Error($"{Path.GetFileName(candidate)} is damaged and is put aside: {exception.Message}");
        }
        // Put aside, so that the next write does not take it for the last good copy.
        Move(candidate, candidate + ".damaged");
        return null;
    }

    static void Patiently(Action step)
    {
        for (var attempt = 1; ; attempt++)
        {
            try
            {
                step();
                return;
            }
            catch (Exception exception) when (attempt < Attempts && exception is IOException or UnauthorizedAccessException)
            {
                Thread.Sleep(100);
            }
        }
    }

    void Move(string from, string to)
    {
        try
        {
            Patiently(() => File.Move(from, to, overwrite: true));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            log.Exception(exception, $"{from} could not be moved.");
        }
    }
}
