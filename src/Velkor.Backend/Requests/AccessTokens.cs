using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Velkor.Backend.Requests;

/// <summary>
/// Makes and checks access tokens (JWT, HS256). They say who signed in and when; how long that counts is decided at the
/// check, so a changed lifetime holds for tokens that are already out.
/// </summary>
internal sealed class AccessTokens(byte[] secret, TokenLifetimes lifetimes)
{
    /// <summary>The header that clients send theirs in.</summary>
    public const string HeaderName = "X-QUREL-AUTH";

    static readonly string Header = Base64Url.EncodeToString("{\"alg\":\"HS256\",\"typ\":\"JWT\"}"u8) + ".";

    int round;

    /// <summary>Ends every token that is out. Needed beside the lifetime because a test's clock may stand still.</summary>
    public void ExpireAll() => Interlocked.Increment(ref round);

    public string Issue(string profile, DateTimeOffset now)
    {
        var claims = JsonSerializer.SerializeToUtf8Bytes(new Claims(profile, now.ToUnixTimeMilliseconds(), round), ClaimsJson.Default.Claims);
        var signed = Header + Base64Url.EncodeToString(claims);
        return $"{signed}.{Base64Url.EncodeToString(Sign(signed))}";
    }

    /// <summary>The profile that the token was issued to, or nothing when it is forged, damaged or expired.</summary>
    public string? Check(string token, DateTimeOffset now)
    {
        var end = token.LastIndexOf('.');
        if (end <= Header.Length || !token.StartsWith(Header, StringComparison.Ordinal)) return null;
        Span<byte> signature = stackalloc byte[HMACSHA256.HashSizeInBytes];
        if (!Base64Url.IsValid(token.AsSpan(end + 1), out var length) || length != signature.Length) return null;
        Base64Url.DecodeFromChars(token.AsSpan(end + 1), signature);
        if (!CryptographicOperations.FixedTimeEquals(signature, Sign(token.AsSpan(0, end)))) return null;
        var claims = JsonSerializer.Deserialize(Base64Url.DecodeFromChars(token.AsSpan(Header.Length, end - Header.Length)), ClaimsJson.Default.Claims)!;
        var age = now.ToUnixTimeMilliseconds() - claims.Issued;
        return claims.Round == round && age < lifetimes.Access.TotalMilliseconds ? claims.Profile : null;
    }

    byte[] Sign(ReadOnlySpan<char> text)
    {
        Span<byte> bytes = text.Length <= 1024 ? stackalloc byte[text.Length * 3] : new byte[text.Length * 3];
        return HMACSHA256.HashData(secret, bytes[..Encoding.UTF8.GetBytes(text, bytes)]);
    }
}
