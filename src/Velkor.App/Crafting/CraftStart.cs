using Velkor.Collectibles;
using Velkor.Notifications;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Crafting;

static class CraftStart
{
    /// <summary>It is crafted already, or offered no longer.</summary>
    public const int NotNow = 13000;

    const int LockedCards = 13008, CardsMissing = 13009, CardsHeld = 13010;

    public static readonly IReadOnlyDictionary<int, string> Refusals = new Dictionary<int, string>
    {
        [NotNow] = "Crafting/DONE_ALREADY",
        [LockedCards] = "Crafting/CANNOT_CRAFT_LOCKED_CARDS",
        [CardsMissing] = "Crafting/Not Enough Cards",
        [CardsHeld] = "Crafting/CARDS_HELD",
    };

    /// <summary>Puts cards into a craft. When that fails they are still the person's, who then knows why.</summary>
    public static async Task<ServiceResult<CraftResponse>> Start(Craft craft, IReadOnlyDictionary<string, int> cards)
    {
        var result = await Busy.While(() => NetworkUtility.Press(
            $"begin craft {craft.Id} number {craft.NumCompleted} of {string.Join(' ', cards.OrderBy(static card => card.Key))}", press => CraftingService.Instance.Start(craft.Id, cards, press)));
        // they may have gone in even if nobody says so
        CollectibleManager.Instance?.RemoveCollectiblesFromCache(cards.Keys);
        GlobalEventDispatcher.Existing.dispatcher.Dispatch(new ActivityChangedEvent(ActivityType.Crafting));
        if (!result.HasData)
        {
            PopupManager.Instance?.DisplayServerErrorPopup(result, Refusals);
            return result;
        }
        if (result.Data.Craft?.EndsAt is { } end) LocalNotificationManager.Instance?.Plan(NoticeKind.Fusion, craft.Id, end);
        AnalyticsManager.Instance?.TrackCraftingEvent("crafting.started_craft", craft.Id);
        RoutineManager.Start(static _ => ProfileManager.Existing.RefreshCurrentProfile(tellsFailure: false));
        return result;
    }
}
