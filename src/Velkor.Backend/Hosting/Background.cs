namespace Velkor.Backend.Hosting;

internal static class Background
{
    /// <summary>
    /// Runs work on another thread. It takes nothing along from the caller's flow, neither its synchronisation context nor the
    /// app run that goes with it.
    /// </summary>
    public static Task<T> Run<T>(Func<Task<T>> work)
    {
        var done = new TaskCompletionSource<T>(TaskCreationOptions.RunContinuationsAsynchronously);
        ThreadPool.UnsafeQueueUserWorkItem(_ => Finish(work, done), null);
        return done.Task;
    }

    /// <summary>Runs work that nobody waits for.</summary>
    public static void Run(Action work, Action<string> log) => ThreadPool.UnsafeQueueUserWorkItem(_ =>
    {
        try
        {
            work();
        }
        catch (Exception exception)
        {
            log($"Work in the background failed: {exception}");
        }
    }, null);

    static async void Finish<T>(Func<Task<T>> work, TaskCompletionSource<T> done)
    {
        try
        {
            done.SetResult(await work());
        }
        catch (Exception exception)
        {
            done.SetException(exception);
        }
    }
}
