namespace Velkor.Backend;

/// <summary>Says who owns a folder. It ends with the process that holds it, however that ends.</summary>
public sealed class FolderLock : IDisposable
{
    // the file stays: whoever deleted it could delete the one that somebody else has just taken
    readonly FileStream file;

    FolderLock(FileStream file) => this.file = file;

    /// <summary>Takes a folder, which is made when it is missing. Nothing when somebody has it already.</summary>
    public static FolderLock? TryTake(string folder)
    {
        BackendKeys.MakeFolder(folder);
        // On Windows a second writer is refused as well, and people who copy their folder meet no file that cannot be read.
        var share = OperatingSystem.IsWindows() ? FileShare.Read : FileShare.None;
        try
        {
            return new FolderLock(new FileStream(Path.Combine(folder, "lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, share));
        }
        catch (IOException exception) when (IsHeld(exception))
        {
            return null;
        }
    }

    public void Dispose() => file.Dispose();

    /// <summary>Whether an error means that somebody else uses a file.</summary>
    public static bool IsHeld(IOException exception)
    {
        const int SharingViolationOfWindows = unchecked((int)0x80070020);
        const int WouldBlockOnLinux = 11, WouldBlockOnMac = 35;
        return exception.HResult is SharingViolationOfWindows or WouldBlockOnLinux or WouldBlockOnMac;
    }
}
