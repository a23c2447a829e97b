using System.Text;
using System.Text.Json.Nodes;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Shop;

/// <summary>What was answered to a purchase, so that the same purchase asked for again gets the same answer and costs nothing.</summary>
internal static class KeptAnswer
{
    static readonly TimeSpan kept = TimeSpan.FromDays(30);

    public static string Write(object answer) => Encoding.UTF8.GetString(Wire.Write(answer));
    public static object Read(string answer) => JsonNode.Parse(answer)!;

    /// <param name="operation">What the client calls the press that began the purchase; without one every request is a purchase of its own.</param>
    public static object Of(Store store, string profile, string? operation, DateTimeOffset now, Func<object> answer)
    {
        if (operation is null) return answer();
        if (store.First("SELECT answer FROM shop_operations WHERE profile_id = ?1 AND id = ?2", static row => row.Text(0), profile, operation) is { } before) return Read(before);
        var made = answer();
        store.Run("DELETE FROM shop_operations WHERE at < ?1", now - kept);
        store.Run("INSERT INTO shop_operations VALUES (?1, ?2, ?3, ?4)", profile, operation, Write(made), now);
        return made;
    }
}
