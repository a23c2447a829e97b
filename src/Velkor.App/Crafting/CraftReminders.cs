using Velkor.Notifications;
using Velkor.UI;

namespace Velkor.Crafting;

/// <summary>Tells people when something is ready: by a notice that is taken back once it isn't true, and by the badges while the app is open.</summary>
sealed class CraftReminders
{
    static readonly RunSlot<CraftReminders> current = new();

    Routine? watching;
    IReadOnlyList<DateTime> awaited = [];

    public static void Follow(CraftingHub hub)
    {
        var crafts = hub.Sets.SelectMany(static set => set.Crafts).ToList();
        foreach (var craft in crafts)
            if (craft.IsCrafting) LocalNotificationManager.Instance?.Plan(NoticeKind.Fusion, craft.Id, craft.EndsAt!.Value);
            else LocalNotificationManager.Instance?.Cancel(NoticeKind.Fusion, craft.Id);
        current.Get(static () => new()).Watch([.. crafts.Where(static craft => craft.IsCrafting).Select(static craft => craft.EndsAt!.Value).Distinct().Order()]);
    }

    void Watch(IReadOnlyList<DateTime> ends)
    {
        RoutineManager.Stop(watching);
        // gems may have ended one early, and an open screen asks again before the wait is over
        if (awaited.Except(ends).Any()) Tell();
        awaited = ends;
        watching = RoutineManager.Start(async token =>
        {
            foreach (var end in ends)
            {
                await Wait.ClockSeconds((end - AppRun.Current.Clock.GetUtcNow().UtcDateTime).TotalSeconds + 0.1, token);
                Tell();
            }
        });
    }

    static void Tell() => GlobalEventDispatcher.Existing.dispatcher.Dispatch(new ActivityChangedEvent(ActivityType.Crafting));
}
