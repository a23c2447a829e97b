using System.IO.Compression;

namespace Velkor;

/// <summary>Knows the pictures of the content pack, so that they are there at once and without a connection.</summary>
public sealed class ContentPacksManager : StartupSingleton<ContentPacksManager>, IStartupSystemAsync
{
    /// <summary>Unpacked; all of it stays in memory.</summary>
    const long LargestPack = 64 << 20;

    Dictionary<string, byte[]> pictures = [];

    public bool? Enabled => ContentPacksDownloadManager.IsEnabled;

    /// <summary>A picture of the pack, as it came from the server.</summary>
    /// <param name="url">The address that it has on the content host.</param>
    public byte[]? Find(string url) => pictures.GetValueOrDefault(url);

    public async Task<bool> StartupAsync()
    {
        if (new ContentPackFile().Kept is not { } path) return true;
        var host = GameConfig.URLForS3WithEndPoint("images")![..^"images/".Length];
        try
        {
            pictures = await AppRun.Current.Outside.Run(() => Read(path, host));
            return true;
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            // without it the next start brings it anew; until then its pictures come one by one
            GELog.LogError($"[ContentPacks] The content pack is damaged: {exception.Message}");
            File.Delete(path);
            return false;
        }
    }

    static Dictionary<string, byte[]> Read(string path, string host)
    {
        using var archive = ZipFile.OpenRead(path);
        if (archive.Entries.Sum(static entry => entry.Length) is var length and (< 0 or > LargestPack)) throw new InvalidDataException($"It unpacks to {length} bytes");
        return archive.Entries.ToDictionary(entry => host + entry.FullName, static entry =>
        {
            using var content = entry.Open();
            var bytes = new byte[entry.Length];
            content.ReadExactly(bytes);
            return bytes;
        });
    }
}
