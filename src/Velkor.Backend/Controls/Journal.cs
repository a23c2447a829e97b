using System.Text;
using Microsoft.AspNetCore.Http;
using Velkor.Backend.Requests;

namespace Velkor.Backend.Controls;

/// <summary>The last requests, kept in memory only.</summary>
internal sealed class Journal
{
    const int Capacity = 1000;
    const int LongestBody = 16 * 1024;

    readonly Record[] records = new Record[Capacity];
    long count;

    public void Add(HttpRequest request, Call call, Route? route, byte[] body)
    {
        var number = Interlocked.Increment(ref count);
        var headers = new KeyValuePair<string, string>[request.Headers.Count];
        var index = 0;
        foreach (var header in request.Headers) headers[index++] = new(header.Key, header.Value.ToString());
        records[number % Capacity] = new Record(
            number, call.Now, call.Route, request.Method, headers, IsShown(route, body) ? body : [], call.ProfileOrNone, call.Status,
            (int?)call.Error ?? 0, call.Message);
    }

    public IReadOnlyList<JournalEntry> Read() =>
        [.. records.Where(record => record is not null).OrderBy(record => record.Number).Select(record => record.ToEntry())];

    public void Clear() => Array.Clear(records);

    static bool IsShown(Route? route, byte[] body) => route is { Secret: false } && body.Length <= LongestBody;

    // Only copied while requests run; texts are made when somebody reads.
    sealed record Record(
        long Number, DateTimeOffset At, string Route, string Method, KeyValuePair<string, string>[] Headers, byte[] Body,
        string? Profile, int Status, int Code, string Message)
    {
        public JournalEntry ToEntry() => new(
            Number, At, Route, Method, Headers.ToDictionary(header => header.Key, Shown, StringComparer.OrdinalIgnoreCase),
            Encoding.UTF8.GetString(Body), Profile, Status, Code, Message);

        // A test can tell tokens apart by their ends, but nobody can use them.
        static string Shown(KeyValuePair<string, string> header) =>
            header.Key.Equals(AccessTokens.HeaderName, StringComparison.OrdinalIgnoreCase) && header.Value.Length > 8 ? "…" + header.Value[^8..] : header.Value;
    }
}
