using System.Security.Cryptography;
using System.Text;
using Velkor.Backend.Requests;

namespace Velkor.Backend.Accounts;

/// <summary>
/// Checks what another service says about a person. The app's stand-in for these services signs the provider's name and the
/// person's id there, joined by a colon, with the signing key: Base64(HMAC-SHA256(key, "google:1234")).
/// </summary>
internal sealed class ProviderProof(string signingKey)
{
    readonly byte[] key = Encoding.ASCII.GetBytes(signingKey);

    public void Check(string provider, string identity, string? token)
    {
        var expected = Convert.ToBase64String(HMACSHA256.HashData(key, Encoding.UTF8.GetBytes($"{provider}:{identity}")));
        if (!CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(token ?? ""), Encoding.UTF8.GetBytes(expected)))
            throw new Refusal(ErrorCode.ExternalAuthError, $"The {provider} sign-in could not be confirmed");
    }
}
