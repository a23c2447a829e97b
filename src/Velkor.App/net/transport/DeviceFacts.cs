using System.Runtime.InteropServices;

namespace Velkor;

/// <summary>What the backend is told of the device. The texts are signed and go into headers, so they hold plain letters only.</summary>
public sealed record DeviceFacts(string Id, string Model, string System)
{
    /// <summary>The family of clients that the backend counts this one to.</summary>
    public const string Platform = "android";

    static readonly RunSlot<DeviceFacts> current = new();

    /// <summary>Chosen at the first start, and with nothing in it that would tell who or where the person is.</summary>
    static readonly PlayerPrefRecord<string> storedId = new("DEVICE_ID", "");

    public static DeviceFacts Current => current.Get(static () => new DeviceFacts(
        ReadId(), Plain($"{RuntimeInformation.OSArchitecture} computer"), Plain(RuntimeInformation.OSDescription)));

    /// <summary>The device's language, of those that the older backends know.</summary>
    public static string Language =>
        Localization.Current.DeviceCulture.TwoLetterISOLanguageName is ("de" or "es") and var known ? known : "en";

    static string ReadId()
    {
        if (storedId.p_Value == "") storedId.p_Value = AppRun.Current.NextId().ToString();
        return storedId.p_Value;
    }

    static string Plain(string text) => string.Concat(text.Where(letter => letter is >= ' ' and <= '~')).Trim();
}
