using System.Text.Json;

namespace Velkor;

static class StoredJson
{
    /// <summary>Reads what was stored as JSON. None when nothing was; what is damaged is none as well, and has a line in the log.</summary>
    /// <param name="complaint">Says in the log what is damaged; the reason follows it.</param>
    public static T? Read<T>(string? stored, string complaint, JsonSerializerOptions? format = null) where T : class
    {
        if (string.IsNullOrEmpty(stored)) return null;
        try
        {
            return JsonSerializer.Deserialize<T>(stored, format);
        }
        catch (JsonException exception)
        {
            GELog.LogError($"{complaint} {exception.Message}");
            return null;
        }
    }
}
