namespace Velkor.Backend.Requests;

/// <summary>
/// The marks of all requests that were signed within the accepted time. They are kept by that time: once it is refused as
/// too old, nobody needs its marks any more. Many threads ask at once, so each time has several parts with a lock of its own.
/// </summary>
internal sealed class NonceMemory
{
    const int Parts = 64;

    readonly Lock changing = new();
    volatile Dictionary<long, HashSet<Guid>[]> times = [];

    /// <summary>False when the mark is known already.</summary>
    public bool Add(Guid nonce, long signedAt, long oldest)
    {
        if (!times.TryGetValue(signedAt, out var parts)) parts = AddTime(signedAt, oldest);
        var part = parts[(uint)nonce.GetHashCode() % Parts];
        lock (part) return part.Add(nonce);
    }

    // Times come every two minutes, so the table is copied instead of locked by its readers.
    HashSet<Guid>[] AddTime(long signedAt, long oldest)
    {
        lock (changing)
        {
            if (times.TryGetValue(signedAt, out var parts)) return parts;
            parts = new HashSet<Guid>[Parts];
            for (var index = 0; index < Parts; index++) parts[index] = [];
            times = new Dictionary<long, HashSet<Guid>[]>(times.Where(time => time.Key >= oldest)) { [signedAt] = parts };
            return parts;
        }
    }
}
