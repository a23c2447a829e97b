using Velkor.Notifications;
using Velkor.Settings;
using Velkor.UI;

namespace Velkor.Trade;

/// <summary>
/// Whoever is new gets no notices in their first run. That somebody has accepted their offer is told all the same, by a banner: it waits until no guide leads them.
/// </summary>
static class AcceptedOffers
{
    public static void Watch()
    {
        var (since, told) = (DateTimeUtility.UtcNow, new HashSet<string?>());
        GlobalEventDispatcher.Existing.dispatcher.AddListener<ActivityChangedEvent>(changed =>
        {
            if (changed.Type == ActivityType.Trade && PushNotificationsManager.Instance is null) RoutineManager.Start(token => TellNew(since, told, token));
        });
    }

    static async Task TellNew(DateTime since, HashSet<string?> told, CancellationToken token)
    {
        var accepted = new TradeFilter(Pending: false, Accepted: true, Inactive: false, Sent: true, Received: false);
        var found = await TradeService.Instance.Find(accepted, DateTimeUtility.UtcNow, 1, token);
        foreach (var trade in found.Data?.Things ?? [])
        {
            if (trade.ModifiedAt < since || !told.Add(trade.Id) || !AppSettings.IsAllowed(AppSettings.ALLOW_TRADE_ACCEPTED_NOTIFICATIONS)) continue;
            var notice = new Notice("", I2Loc.Get("Trades/NEWS_ACCEPTED", trade.Other.Username), I2Loc.Get("Trades/NEWS_ACCEPTED_TEXT"), "trade");
            ToasterManager.Instance?.Show(new NoticeToaster(notice, static pressed => _ = DeepLinkManager.Existing.Navigate(pressed.DeepLink, DeepLinkSource.TOASTER)));
        }
    }
}
