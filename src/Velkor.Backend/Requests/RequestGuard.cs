using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Microsoft.AspNetCore.Http;

namespace Velkor.Backend.Requests;

/// <summary>Lets only those requests through that the app signed a short time ago, and each of them once.</summary>
internal sealed class RequestGuard(string signingKey)
{
    /// <summary>
    /// How far a request's time may be off. Clients send it in steps of 128 seconds, so 64 of these are spent before the
    /// journey begins.
    /// </summary>
    public const long Window = 364;

    const int LongestHeader = 1024;

    readonly byte[] key = Encoding.ASCII.GetBytes(signingKey);
    readonly NonceMemory seen = new();

    /// <summary>Takes up the marks that were stored before a restart.</summary>
    public void Remember(Guid nonce, long signedAt) => seen.Add(nonce, signedAt, oldest: 0);

    /// <summary>Says why the request is refused, or nothing when it is the app's own.</summary>
    public Refusal? Check(IHeaderDictionary headers, DateTimeOffset now, out Guid nonce, out long signedAt)
    {
        signedAt = 0;
        var nonceText = headers["X-QUREL-NONCE"].ToString();
        var time = headers["X-QUREL-TS"].ToString();
        if (!Guid.TryParseExact(nonceText, "D", out nonce)
            || !long.TryParse(time, NumberStyles.None, CultureInfo.InvariantCulture, out signedAt)
            || !IsSigned(headers, nonceText + time))
            return new Refusal(ErrorCode.Forbidden, "This request is not signed", "signature");
        var present = now.ToUnixTimeSeconds();
        if (Math.Abs(present - signedAt) > Window) return new Refusal(ErrorCode.BadRequest, Refusal.TooOld, "time");
        return seen.Add(nonce, signedAt, present - Window) ? null : new Refusal(ErrorCode.Forbidden, "This request was already received", "nonce");
    }

    bool IsSigned(IHeaderDictionary headers, string start)
    {
        var message = string.Concat(
            start, headers[Call.DeviceHeader].ToString(), headers["X-QUREL-DMV"].ToString(), headers["X-QUREL-OSV"].ToString());
        if (message.Length > LongestHeader) return false;
        Span<byte> bytes = stackalloc byte[LongestHeader * 3];
        Span<byte> expected = stackalloc byte[HMACSHA256.HashSizeInBytes];
        HMACSHA256.HashData(key, bytes[..Encoding.UTF8.GetBytes(message, bytes)], expected);
        Span<byte> given = stackalloc byte[HMACSHA256.HashSizeInBytes];
        return Convert.TryFromBase64String(headers["X-QUREL-SIG"].ToString(), given, out var length)
            && length == given.Length
            && CryptographicOperations.FixedTimeEquals(expected, given);
    }
}
