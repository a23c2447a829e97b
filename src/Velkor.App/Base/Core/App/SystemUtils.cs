using System.Runtime.InteropServices;

namespace Velkor;

/// <summary>
/// Facts about the device, and time as the backend counts it: in whole seconds since 1970. What describes the device is signed and goes into
/// headers, so it holds plain letters only.
/// </summary>
public sealed class SystemUtils : Component, IStartupSystemAsync
{
    /// <summary>The family of clients that the backend counts this one to, whatever it runs on.</summary>
    public const string s_OS = "android";

    static readonly PlayerPrefRecord<string> deviceId = new("DEVICE_ID", "");

    /// <summary>Tells this installation from others. It is made at the first run and says nothing about the machine.</summary>
    public static string s_DeviceId
    {
        get
        {
            if (deviceId.p_Value == "") deviceId.p_Value = AppRun.Current.NextId().ToString();
            return deviceId.p_Value;
        }
    }

    public static long s_UnixTimeStamp => AppRun.Current.Clock.GetUtcNow().ToUnixTimeSeconds();
    public static string s_DeviceModelVersion => $"{RuntimeInformation.OSArchitecture} computer";
    public static string s_OsVersion => string.Concat(RuntimeInformation.OSDescription.Where(letter => letter is >= ' ' and <= '~')).Trim();

    public async Task<bool> StartupAsync()
    {
        await Wait.NextFrame(Alive);
        return true;
    }

    /// <summary>A time stamp as the device's local time.</summary>
    public static DateTime UnixTimeStampToDateTime(double unixTimeStamp) =>
        TimeZoneInfo.ConvertTimeFromUtc(DateTime.UnixEpoch.AddSeconds(unixTimeStamp), AppRun.Current.Clock.LocalTimeZone);

    /// <summary>A time that does not say what it is counts as local.</summary>
    public static long DateTimeToUnixTimestamp(DateTime dateTime)
    {
        // also for an hour that the clock leaves out in spring
        var utc = dateTime.Kind == DateTimeKind.Utc ? dateTime
            : dateTime - AppRun.Current.Clock.LocalTimeZone.GetUtcOffset(DateTime.SpecifyKind(dateTime, DateTimeKind.Unspecified));
        return (long)(utc - DateTime.UnixEpoch).TotalSeconds;
    }

    /// <summary>The device's own language, whatever was chosen in the app: "de", "es", or "en" for every other one.</summary>
    public static string GetDeviceLanguage() => Localization.Current.DeviceCulture.TwoLetterISOLanguageName is ("de" or "es") and var language ? language : "en";
}
