using Microsoft.Data.Sqlite;
using Velkor.Backend.Hosting;

namespace Velkor.Backend.Storage;

/// <summary>
/// Copies of the database, for the day on which it cannot be opened: of the last hour, of the days before, and of the moment before its form
/// changed. Making one reads everything, so that a damaged database never takes the place of a good copy.
/// </summary>
internal sealed class Copies(string path, TimeProvider clock, Action<string> log)
{
    const int Days = 3;
    static readonly TimeSpan day = TimeSpan.FromDays(1), hour = TimeSpan.FromHours(1), afterStart = TimeSpan.FromMinutes(1);

    DateTimeOffset next = clock.GetUtcNow() + afterStart;
    Task making = Task.CompletedTask;
    bool isMadeForUpdate;

    string Folder => Path.Combine(Path.GetDirectoryName(path)!, "copies");

    string Latest => Path.Combine(Folder, "latest.db");

    string Unfinished => Path.Combine(Folder, "unfinished.db");

    /// <summary>A copy could not be made to its end, which may be the database's own fault.</summary>
    public bool IsSuspect => File.Exists(Unfinished);

    /// <summary>The newest copy, or nothing when there is none.</summary>
    public FileInfo? Newest => Directory.Exists(Folder)
        ? new DirectoryInfo(Folder).GetFiles("*.db").Where(file => file.FullName != Unfinished).MaxBy(static file => file.LastWriteTimeUtc)
        : null;

    /// <summary>
    /// Told of each change of the database, one after another. Begins a copy, and waits for none, when the last one is an hour old; one of each
    /// of the last days is kept.
    /// </summary>
    public void Follow()
    {
        var now = clock.GetUtcNow();
        // a clock that was ahead must not put the next copy off for years
        if (!making.IsCompleted || (now < next && next < now + day)) return;
        var left = hour - AgeOf(Latest);
        next = now + (left > TimeSpan.Zero ? left : hour);
        if (left <= TimeSpan.Zero) making = Background.Run(() => Task.FromResult(TryMakeLatest()));
    }

    /// <summary>Ends when no copy is being made any more.</summary>
    public Task Finish() => making;

    /// <summary>Makes one before the first change of the database's form in this start.</summary>
    public void MakeForUpdate()
    {
        if (!isMadeForUpdate) Make(Path.Combine(Folder, "before-update.db"));
        isMadeForUpdate = true;
    }

    /// <summary>The newest copy, to be put in the place of the database.</summary>
    public StateCopy? Offer() => Newest is { } newest ? new StateCopy(newest.LastWriteTimeUtc, () => PutBack(newest)) : null;

    void PutBack(FileInfo copy)
    {
        var aside = path + ".damaged";
        for (var number = 2; File.Exists(aside); number++) aside = $"{path}.damaged-{number}";
        // what was written last lies in a file of its own, and would spoil the copy
        foreach (var part in (string[])["", "-wal"])
            if (File.Exists(path + part)) File.Move(path + part, aside + part);
        File.Delete(path + "-shm");
        File.Delete(Unfinished);
        var fresh = path + ".new";
        copy.CopyTo(fresh, overwrite: true);
        Flush(fresh);
        File.Move(fresh, path);
    }

    bool TryMakeLatest()
    {
        try
        {
            if (AgeOf(OfDay(1)) >= day) KeepLatest();
            Make(Latest);
            return true;
        }
        catch (Exception exception) when (exception is SqliteException or IOException or UnauthorizedAccessException)
        {
            log($"The database could not be copied: {exception.Message}");
            return false;
        }
    }

    string OfDay(int number) => Path.Combine(Folder, $"day-{number}.db");

    void KeepLatest()
    {
        for (var number = Days; number > 1; number--) Move(OfDay(number - 1), OfDay(number));
        Move(Latest, OfDay(1));

        static void Move(string from, string to)
        {
            if (File.Exists(from)) File.Move(from, to, overwrite: true);
        }
    }

    TimeSpan AgeOf(string copy)
    {
        var age = clock.GetUtcNow() - File.GetLastWriteTimeUtc(copy);
        // what does not exist is very old, and so is what a wrong clock has made in a later year
        return age < TimeSpan.Zero ? TimeSpan.MaxValue : age;
    }

    void Make(string target)
    {
        BackendKeys.MakeFolder(Folder);
        File.Delete(Unfinished);
        BackendKeys.MakeFile(Unfinished).Dispose();
        try
        {
            using var store = new Store(path, readOnly: false);
            store.Run("VACUUM INTO ?1", Unfinished);
        }
        catch (SqliteException)
        {
            // stays as a sign for the next start, but takes no room on a full disk
            File.WriteAllBytes(Unfinished, []);
            throw;
        }
        Flush(Unfinished);
        File.SetLastWriteTimeUtc(Unfinished, clock.GetUtcNow().UtcDateTime);
        File.Move(Unfinished, target, overwrite: true);
    }

    static void Flush(string file)
    {
        using var stream = new FileStream(file, FileMode.Open, FileAccess.ReadWrite);
        stream.Flush(flushToDisk: true);
    }
}
