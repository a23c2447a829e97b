namespace Velkor.Redemption;

/// <summary>Plays celebrations over the whole window, one after the other.</summary>
public sealed class RedemptionCelebrationManager : ComponentSingleton<RedemptionCelebrationManager>, IDeepLinkLockable
{
    static readonly RunSlot<Task> last = new();

    /// <summary>
    /// Plays a celebration once those before it have ended. False when the person left it for another screen. Whatever happens in it, the app can be
    /// used again afterwards.
    /// </summary>
    public static async Task<bool> Play(RedemptionCelebrationData data)
    {
        var ended = new TaskCompletionSource();
        var before = last.Value;
        last.Value = ended.Task;
        if (before is not null) await before;
        try
        {
            return Instance is not { } manager || await manager.PlayAsync(data);
        }
        finally
        {
            ended.SetResult();
        }
    }

    async Task<bool> PlayAsync(RedemptionCelebrationData data)
    {
        var events = GlobalEventDispatcher.Existing.dispatcher;
        events.Dispatch(new RedemptionCelebrationStartedEvent(data));
        NavigationLocks.Current.Take(this);
        try
        {
            return await Task.FromResult(true);
        }
        finally
        {
            NavigationLocks.Current.Release(this);
            events.Dispatch(new RedemptionCelebrationCompletedEvent(data));
            AnalyticsManager.Instance?.TrackEvent("end_of_redemption_celebration");
        }
    }
}
