namespace Velkor;

public interface IDateTimeProvider
{
    event Action? Changed;
    DateTime UtcNow { get; }
}

/// <summary>The shared clock. It tells its listeners whenever a new reading of the server's time is accepted.</summary>
public sealed class DateTimeProvider : IDateTimeProvider
{
    const double MaxServerUtcDelay = 20;

    DateTime serverUtc;
    double serverUtcUpdateTime;
    bool isServerUtcInitialized;

    public DateTimeProvider()
    {
        serverUtc = UtcNow;
        serverUtcUpdateTime = ExtendedTime.realtimeSinceStartup;
    }

    public event Action? Changed;

    public DateTime UtcNow => AppRun.Current.Clock.GetUtcNow().UtcDateTime;

    /// <summary>Offers a reading taken at a moment. Once one was taken, earlier ones count only when they lag by more than twenty seconds.</summary>
    public void UpdateServerUtc(DateTime utc, double realtimeSinceStartup)
    {
        var expected = serverUtc.AddSeconds(realtimeSinceStartup - serverUtcUpdateTime);
        if (isServerUtcInitialized && utc <= expected && (expected - utc).TotalSeconds <= MaxServerUtcDelay) return;
        serverUtc = utc;
        serverUtcUpdateTime = realtimeSinceStartup;
        isServerUtcInitialized = true;
        Changed?.Invoke();
    }
}
