namespace Velkor;

/// <summary>The only way to the system's own programs for the web and for mail.</summary>
public static class Addresses
{
    /// <summary>
    /// Opens a web or mail address and says whether it did. Addresses come from translations, configuration and other people's texts: one that
    /// names a file or a program is refused.
    /// </summary>
    public static bool Open(string? address)
    {
        if (Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Scheme is ("http" or "https" or "ftp" or "mailto"))
        {
            AppRun.Current.Stage.Host.OpenAddress(uri);
            return true;
        }
        GELog.LogWarning($"The address '{address}' is not opened: it leads neither to the web nor to a mail program.");
        return false;
    }
}
