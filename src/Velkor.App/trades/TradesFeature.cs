using Velkor.UI;

namespace Velkor.Trade;

/// <summary>Cards for cards, with other people and with collectors.</summary>
public sealed class TradesFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.Screen(Navigator.TradeMain, TradesScreen.Build);
        book.Screen<TradeStartData>(Navigator.TradeDetail, TradeOfferScreen.Build);
        book.Count(ActivityType.Trade, static token => TradeService.Instance.CountPending(token));
    }
}
