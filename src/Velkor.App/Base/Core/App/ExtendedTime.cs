namespace Velkor;

public static class ExtendedTime
{
    /// <summary>Real seconds since the app started.</summary>
    public static double realtimeSinceStartup => AppRun.Current.Stage.Time.RealSeconds;
}
