namespace Velkor.Backend.Requests;

/// <summary>
/// The marks of all requests that were signed within the accepted time. They are kept by that time: once it is refused as
/// too old, nobody needs its marks any more. Many threads ask at once, so each time has several parts with a lock of its own.
/// </summary>
internal sealed class NonceMemory
{
    private const int Parts = 64;

    private readonly Lock _changing = new();
    private volatile Dictionary<long, HashSet<Guid>[]> _times = [];

    /// <summary>False when the mark is known already.</summary>
    public bool Add(Guid nonce, long signedAt, long oldest)
    {
        if (!_times.TryGetValue(signedAt, out var parts)) parts = AddTime(signedAt, oldest);
        var part = parts[(uint)nonce.GetHashCode() % Parts];
        lock (part) return part.Add(nonce);
    }

    // Times come every two minutes, so the table is copied instead of locked by its readers.
    private HashSet<Guid>[] AddTime(long signedAt, long oldest)
    {
        lock (_changing)
        {
            if (_times.TryGetValue(signedAt, out var parts)) return parts;
            parts = new HashSet<Guid>[Parts];
            for (var index = 0; index < Parts; index++) parts[index] = [];
            _times = new Dictionary<long, HashSet<Guid>[]>(_times.Where(time => time.Key >= oldest)) { [signedAt] = parts };
            return parts;
        }
    }
}
