using Material.Icons;
using Velkor.Profile;
using Velkor.UI;

namespace Velkor.Trade;

/// <summary>Cards for cards, with other people and with collectors.</summary>
public sealed class TradeFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.Screen(Navigator.TradeMain, TradesScreen.Build);
        book.Screen(Navigator.TradesMenu, TradesMenuScreen.Build);
        book.Screen<NewTradeData>(Navigator.BlindTrade, NewTradeScreen.Build, static () => new(TradeMode.Open));
        book.Screen<TradeDetailInitializationData>(Navigator.TradeDetail, TradeDetailController.Build);
        book.Screen<TradeWishListInitializerData>(Navigator.TradeWishlistMain, TradeWishListController.Build, static () => new(null, null));
        book.Popup(PopupKind.RateTrade, RateTradePopup.Build);
        book.Popup(PopupKind.CommentHistory, CommentHistoryPopup.Build);
        book.At(StartupMoment.FeaturesStarted, 21, "accepted offers", AcceptedOffers.Watch);
        book.Count(ActivityType.Trade, static token => TradeService.Instance.CountPending(token));
        book.Profile(ProfilePlace.Trade, AddTrade);
    }

    static void AddTrade(SceneObject place, ProfilePage page)
    {
        var trade = place.AddAction("Trades/NEW_TRADE", () =>
        {
            AnalyticsManager.Instance?.TrackEvent("opp.trade");
            TradeStart.With(page.Person);
        }, ButtonLook.Main, MaterialIconKind.SwapHorizontal);
        place.Asks(0, flexibleWidth: 1);
        trade.Owner.Asks(0, flexibleWidth: 1);
        page.Watch(person => trade.Owner.SetActive(!person.Ignored));
    }
}
