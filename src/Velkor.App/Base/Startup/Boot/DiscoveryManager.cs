using Velkor.Authorization;
using Velkor.Profile;

namespace Velkor;

/// <summary>
/// The person has come back to the app: what changes with the day is asked for anew. The token ends when they leave and return again.
/// </summary>
public sealed record AppRefocusedEvent(CancellationToken Token) : IEvent;

/// <summary>
/// Tells the backend when the app is opened, looked at and left, and every few minutes that the person is still there. The answers set the
/// app's clock.
/// </summary>
public sealed class DiscoveryManager : StartupSingleton<DiscoveryManager>, IStartupSystemAsync
{
    const float ONLINE_STATUS_REFRESH_TIME_SEC = 300;

    /// <summary>Windows change quickly when people look for one: only where they end up counts.</summary>
    const float SettlingSeconds = 0.5f;

    bool launched;
    Routine? onlineStatusRoutine;
    CancellationTokenSource activeReport = new(), focusPing = new();

    public DiscoveryManager() => ComponentEventSender.Existing.ApplicationFocus += HandleFocusChange;

    public async Task<bool> StartupAsync()
    {
        launched = true;
        SetProfileStatusAsActive(0);
        onlineStatusRoutine ??= RoutineManager.Start(SetActiveAgainAndAgain);
        var opened = await DiscoveryService.Instance.DoOnAppOpenedAsync();
        DateTimeUtility.SetServerSyncDateTime(opened.Data?.CurrentDateTime);
        return opened.HasData;
    }

    /// <summary>While it is off, for somebody who has to sign in again, the backend is told nothing.</summary>
    public void SetDiscoveryManagerStatus(bool enabled) => launched = enabled;

    void HandleFocusChange(bool focused)
    {
        if (!launched) return;
        AppRun.Current.Log.Info($"{nameof(DiscoveryManager)} focus={focused}");
        RoutineManager.Stop(onlineStatusRoutine);
        SetProfileStatusAsActive(SettlingSeconds);
        if (!focused) return;
        TellFocus();
        onlineStatusRoutine = RoutineManager.Start(SetActiveAgainAndAgain);
    }

    void SetProfileStatusAsActive(float delay) => RunLatest(ref activeReport, async token =>
    {
        if (delay > 0) await Wait.RealSeconds(delay, token);
        if (AuthorizationManager.IsLoggedIn) await ProfileService.Instance.SetProfileStatusAsActive(token);
    });

    void TellFocus() => RunLatest(ref focusPing, async token =>
    {
        await Wait.RealSeconds(SettlingSeconds, token);
        var focus = await DiscoveryService.Instance.DoOnAppFocusAsync(token);
        GlobalEventDispatcher.Existing.dispatcher.Dispatch(new AppRefocusedEvent(token));
        if (!token.IsCancellationRequested) DateTimeUtility.SetServerSyncDateTime(focus.Data?.CurrentDateTime);
    });

    async Task SetActiveAgainAndAgain(CancellationToken token)
    {
        while (true)
        {
            await Wait.Seconds(ONLINE_STATUS_REFRESH_TIME_SEC, token);
            SetProfileStatusAsActive(SettlingSeconds);
        }
    }

    // Each begins by ending the one before.
    static void RunLatest(ref CancellationTokenSource latest, Func<CancellationToken, Task> routine)
    {
        latest.Cancel();
        var mine = latest = new CancellationTokenSource();
        RoutineManager.Start(async ended =>
        {
            using var stop = ended.Register(mine.Cancel);
            try
            {
                await routine(mine.Token);
            }
            catch (OperationCanceledException)
            {
                // a later one has taken over
            }
        });
    }
}
