using System.Text.Json;

namespace Velkor;

/// <summary>
/// Keeps one object in a file of its own, stamped with a time and with the version of its form. A file of another version, or a damaged one,
/// counts as absent.
/// </summary>
public class StorageShadow<T>(string storagePath, int storageVersion) where T : class
{
    sealed record Dock<TObj>(long Timestamp, int Version, TObj? Obj);

    public string FilePath { get; } = Path.Join(AppRun.Current.DataFolder, storagePath);

    /// <param name="timestamp">In seconds since 1970; zero stands for now.</param>
    public virtual void Put(T obj, long timestamp = 0)
    {
        var dock = new Dock<T>(timestamp == 0 ? SystemUtils.s_UnixTimeStamp : timestamp, storageVersion, obj);
        // written beside the old content, so that an end half way leaves that
        var fresh = FilePath + ".new";
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(FilePath)!);
            File.WriteAllBytes(fresh, JsonMapper.Write(dock));
            File.Move(fresh, FilePath, overwrite: true);
        }
        catch (Exception exception) when (IsOfStorage(exception))
        {
            GELog.LogWarning($"Failed writing {FilePath}. {exception.Message}");
            CrashlyticsManager.Instance?.LogException(exception);
            // what was there before is out of date
            Delete();
        }
    }

    /// <summary>The object and when it was stored, or none and zero.</summary>
    public virtual T? Get(out long timestamp)
    {
        timestamp = 0;
        if (!File.Exists(FilePath)) return null;
        try
        {
            // the object itself is only read in a form that is known
            var dock = JsonMapper.Read<Dock<JsonElement>>(File.ReadAllBytes(FilePath)) ?? throw new JsonException("It is empty.");
            if (dock.Version != storageVersion) return null;
            var obj = JsonMapper.Read<T>(dock.Obj);
            timestamp = dock.Timestamp;
            return obj;
        }
        catch (Exception exception) when (IsOfStorage(exception))
        {
            GELog.LogWarning($"Failed reading shadow from {FilePath}. {exception.Message}");
            CrashlyticsManager.Instance?.LogException(exception);
            return null;
        }
    }

    public virtual bool Delete()
    {
        try
        {
            if (File.Exists(FilePath)) File.Delete(FilePath);
            return true;
        }
        catch (Exception exception) when (IsOfStorage(exception))
        {
            GELog.LogError($"Error deleting shadow storage. {exception.Message}");
            CrashlyticsManager.Instance?.LogException(exception);
            return false;
        }
    }

    static bool IsOfStorage(Exception exception) =>
        exception is IOException or UnauthorizedAccessException or JsonException or NotSupportedException or InvalidOperationException;
}
