using Velkor.Collectibles;
using Velkor.Notifications;
using Velkor.UI;

namespace Velkor.Crafting;

static class CraftStart
{
    const int LockedCards = 13008, CardsMissing = 13009, CardsHeld = 13010;

    static readonly IReadOnlyDictionary<int, string> refusals = new Dictionary<int, string>
    {
        [LockedCards] = "Crafting/CANNOT_CRAFT_LOCKED_CARDS",
        [CardsMissing] = "Crafting/Not Enough Cards",
        [CardsHeld] = "Crafting/CARDS_HELD",
    };

    /// <summary>Puts cards into a craft. False when they are still the person's, who then knows why.</summary>
    public static async Task<bool> Start(Craft craft, IReadOnlyDictionary<string, int> cards)
    {
        var result = await Busy.While(() => NetworkUtility.Press(
            $"begin craft {craft.Id} number {craft.NumCompleted} of {string.Join(' ', cards.OrderBy(static card => card.Key))}", press => CraftingService.Instance.Start(craft.Id, cards, press)));
        // they may have gone in even if nobody says so
        CollectibleManager.Instance?.RemoveCollectiblesFromCache(cards.Keys);
        GlobalEventDispatcher.Existing.dispatcher.Dispatch(new ActivityChangedEvent(ActivityType.Crafting));
        if (!result.HasData)
        {
            PopupManager.Instance?.DisplayServerErrorPopup(result, refusals);
            return false;
        }
        if (result.Data.Craft?.EndsAt is { } end) LocalNotificationManager.Instance?.Plan(NoticeKind.Fusion, craft.Id, end);
        AnalyticsManager.Instance?.TrackCraftingEvent("crafting.started_craft", craft.Id);
        RoutineManager.Start(static _ => ProfileManager.Existing.RefreshCurrentProfile(tellsFailure: false));
        return true;
    }
}
