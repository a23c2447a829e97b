namespace Velkor;

/// <summary>The clock as the server has it, and moments counted in seconds since 1970.</summary>
public static class DateTimeUtility
{
    public static readonly DateTime Epoch = new(1970, 1, 1);

    /// <summary>Clocks that differ by less are taken as the same.</summary>
    static readonly TimeSpan tolerance = TimeSpan.FromSeconds(3);

    static readonly RunSlot<ServerClock> serverClock = new();

    sealed record ServerClock(TimeSpan Offset);

    /// <summary>Takes a reading of the server's clock. None leaves things as they are.</summary>
    public static void SetServerSyncDateTime(DateTime? serverTime)
    {
        if (serverTime is not { } time || time == DateTime.MinValue) return;
        var offset = time - DeviceUtcNow;
        serverClock.Value = offset.Duration() < tolerance ? null : new ServerClock(offset);
    }

    /// <summary>Now, as the server has it.</summary>
    public static DateTime UtcNow => DeviceUtcNow + (serverClock.Value?.Offset ?? TimeSpan.Zero);

    internal static DateTime DeviceUtcNow => AppRun.Current.Clock.GetUtcNow().UtcDateTime;

    public static DateTime GetUnixTimeFromSeconds(long seconds) => Epoch.AddSeconds(seconds);

    public static DateTime GetExpirationTime(long startDate, long duration) => Epoch.AddSeconds(startDate + duration);

    /// <summary>In steps of 128 seconds: a number of this size and precision holds no more. Signed requests rely on it.</summary>
    public static float GetSecondsSinceEpoch() => (float)(DeviceUtcNow - Epoch).TotalSeconds;
}
