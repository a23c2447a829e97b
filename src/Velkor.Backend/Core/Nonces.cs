using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Core;

/// <summary>
/// The marks of signed changes on disk. They are only ever appended, which costs next to nothing; whether one is known is
/// asked of the <see cref="RequestGuard"/>, which takes them up at start-up.
/// </summary>
internal static class Nonces
{
    public static void Add(Store store, Guid nonce, long signedAt) =>
        store.Run("INSERT INTO core_nonces VALUES (?1, ?2)", signedAt, nonce.ToByteArray());

    public static void Forget(Store store, long before) => store.Run("DELETE FROM core_nonces WHERE signed_at < ?1", before);

    public static int Recall(Store store, RequestGuard guard)
    {
        var marks = store.All("SELECT nonce, signed_at FROM core_nonces", static row => (Nonce: new Guid(row.Bytes(0)), SignedAt: row.Number(1)));
        foreach (var (nonce, signedAt) in marks) guard.Remember(nonce, signedAt);
        return marks.Count;
    }
}
