namespace Velkor;

/// <summary>
/// Hosts routines of code that is no component itself: managers, services, plain objects. They end with the app; what must be finished in any
/// case, such as a file that is being written, is a plain <see cref="Routine"/>.
/// </summary>
public sealed class RoutineManager : ComponentSingleton<RoutineManager>, IStartupSystemAsync
{
    public Task<bool> StartupAsync() => Task.FromResult(true);

    /// <summary>Starts a routine; it runs at once up to its first wait. Without a host nothing is started.</summary>
    public static Routine? Start(Func<CancellationToken, Task>? routine) =>
        routine is null || Instance is not { } host ? null : host.Run(routine);

    public static void Stop(Routine? routine) => routine?.Stop();

    protected override void OnDestroy()
    {
        if (!DebugManager.ApplicationQuitting) AppRun.Current.Log.Error("The host of routines was destroyed while the app runs; its routines end with it.");
    }
}
