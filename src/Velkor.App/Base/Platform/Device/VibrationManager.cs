using System.Globalization;
using Velkor.Settings;

namespace Velkor.Device;

/// <summary>
/// Lets the device vibrate for those who want that. Computers cannot: each time is counted and has a line in the log, so that a show can be
/// checked without a phone.
/// </summary>
public sealed class VibrationManager : StartupSingleton<VibrationManager>, IStartupSystemAsync
{
    /// <summary>How often the device was asked to vibrate in this run.</summary>
    public int Count { get; private set; }

    public Task<bool> StartupAsync() => Task.FromResult(true);

    /// <param name="intensity">From 0 to 1. Phones have one strength only.</param>
    public void Vibrate(float intensity)
    {
        if (!AppSettings.GetValueForSetting<bool>(AppSettings.VIBRATION_EFFECT_ENABLED)) return;
        Count++;
        GELog.Log(string.Create(CultureInfo.InvariantCulture, $"The device vibrates with an intensity of {intensity:0.##}."));
    }
}
