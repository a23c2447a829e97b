namespace Velkor;

/// <summary>Runs a function on another thread and hands its result to a callback on the scene thread.</summary>
public sealed class AsyncOperationManager : StartupSingleton<AsyncOperationManager>, IStartupSystemAsync
{
    public Task<bool> StartupAsync() => Task.FromResult(true);

    /// <summary>A function that fails is logged, and the callback gets the default value.</summary>
    public void AsyncRun<TResponse>(Func<TResponse> function, Action<TResponse?>? callback) => RoutineManager.Start(async token =>
    {
        TResponse? payload = default;
        try
        {
            payload = await AppRun.Current.Outside.Run(function, token);
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            GELog.LogException(exception);
        }
        callback?.Invoke(payload);
    });
}
