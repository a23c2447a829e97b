using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Velkor.Authorization;

namespace Velkor;

public static partial class NetworkUtility
{
    /// <summary>Carries the access token.</summary>
    internal const string TokenHeader = "X-QUREL-AUTH";

    /// <summary>Tells the person's devices apart.</summary>
    internal const string DeviceHeader = "X-QUREL-UID";

    static readonly RunSlot<string> signingKey = new();

    /// <summary>
    /// The key that the app and the backend share. It comes with the server that was chosen at the start, or from the settings of the
    /// build.
    /// </summary>
    public static string SigningKey
    {
        private get => signingKey.Value ?? ConfigManager.Get(ConfigSection.API, "SigningKey", "");
        set => signingKey.Value = value;
    }

    /// <summary>The headers for one sending. They are made anew for each, since the backend takes a signature only once.</summary>
    public static IEnumerable<KeyValuePair<string, string>> CreateHeaders(Server server) =>
        (server == Server.Vorsane ? CurrentHeaders() : OlderHeaders())
        .Where(header => header.Value is not null).Select(header => KeyValuePair.Create(header.Name, header.Value!));

    static List<(string Name, string? Value)> CurrentHeaders()
    {
        var (id, model, system) = (SystemUtils.s_DeviceId, SystemUtils.s_DeviceModelVersion, SystemUtils.s_OsVersion);
        var nonce = NewId();
        // the step of 128 seconds that a number of this size has is part of the agreement with the backend
        var time = DateTimeUtility.GetSecondsSinceEpoch().ToString("F0", CultureInfo.InvariantCulture);
        return
        [
            ("Content-Type", "application/json"),
            ("X-QUREL-SENDER", "velkor"),
            ("X-QUREL-APP", GameConfig.AppStringLower),
            ("X-QUREL-REQUEST", NewId().ToUpperInvariant()),
            (TokenHeader, Token),
            ("X-QUREL-NONCE", nonce),
            ("X-QUREL-TS", time),
            ("X-QUREL-VER", GameConfig.ApplicationVersion),
            (DeviceHeader, id),
            ("X-QUREL-DMV", model),
            ("X-QUREL-SIG", GenerateSignature(nonce, time, id, model, system)),
            ("X-QUREL-OS", SystemUtils.s_OS),
            ("X-QUREL-OSV", system),
        ];
    }

    // These are not signed, so whoever changes an account there proves it by the token.
    static List<(string Name, string? Value)> OlderHeaders()
    {
        var language = SystemUtils.GetDeviceLanguage();
        return
        [
            (TokenHeader, Token),
            ("X-ZEV-SENDER", NoneIfEmpty(Uri.EscapeDataString(QurelPlayerPrefs.p_Name.p_Value))),
            ("X-ZEV-SIG", ""),
            ("X-ZEV-TS", SystemUtils.s_UnixTimeStamp.ToString(CultureInfo.InvariantCulture)),
            ("X-ZEV-NONCE", NewId().ToUpperInvariant()),
            ("X-ZEV-VER", GameConfig.ApplicationVersion),
            ("X-ZEV-UID", SystemUtils.s_DeviceId),
            ("X-ZEV-DMV", SystemUtils.s_DeviceModelVersion),
            ("X-ZEV-OSV", SystemUtils.s_OsVersion),
            ("X-ZEV-OS", SystemUtils.s_OS),
            ("profile_id", NoneIfEmpty(QurelPlayerPrefs.p_ProfileId.p_Value)),
            ("X-ZEV-LANG", language),
            ("X-ZEV-DEVICE_LANG", language),
            ("X-ZEV-APP-NAME", GameConfig.AppStringUpper),
            ("QRX-APP-NAME", GameConfig.AppStringLower),
        ];
    }

    /// <summary>Proves that a request comes from the app: HMAC-SHA256 over the inputs, one right after the other, in Base64.</summary>
    public static string GenerateSignature(params string[] inputs) =>
        Convert.ToBase64String(HMACSHA256.HashData(Encoding.ASCII.GetBytes(SigningKey), Encoding.UTF8.GetBytes(string.Concat(inputs))));

    static string? Token => NoneIfEmpty(AuthorizationManager.Jwt);

    static string? NoneIfEmpty(string? text) => string.IsNullOrEmpty(text) ? null : text;

    // Not from the run's own source of numbers: a test that starts the app twice with one seed would repeat them, which the backend refuses.
    internal static string NewId() => new Guid(RandomNumberGenerator.GetBytes(16)).ToString();
}
