using Velkor.Collectibles;
using Velkor.CollectorTimeline;
using Velkor.Social;
using Velkor.Stores;
using Velkor.Trade;

namespace Velkor.CollectibleDetail;

/// <summary>Where one can go with a card: to other people, to a trade, to the store.</summary>
public sealed partial class CollectibleDetailController
{
    void ShowWays(CollectibleModel card)
    {
        var (trade, store, share) = (StateOf(FeatureStateSettings.FEATURE_KEY_TRADE), StateOf(FeatureStateSettings.FEATURE_KEY_STORE), StateOf(FeatureStateSettings.FEATURE_KEY_SHARE));
        view.Actions.SetShown(Trade, trade != FeatureState.Off);
        view.Actions.Set(Trade, trade == FeatureState.On && mode.CanTrade(card));
        var isForSale = card.Availability == AvailabilityState.ForSale;
        view.Actions.SetShown(Store, store != FeatureState.Off || !isForSale);
        view.Actions.Set(Store, store == FeatureState.On && isForSale && mode.CanSearchInStore);
        // an award was never sold
        view.Actions.SetReason(Store, card.IsAward ? null : card.Availability switch { AvailabilityState.SoldOut => "Common/Sold Out", AvailabilityState.ComingSoon => "Common/Coming Soon", _ => null });
        var canShare = mode.CanShare(card);
        view.Share.Owner.SetActive(!canShare || share != FeatureState.Off);
        view.Share.Interactable = canShare && share == FeatureState.On;
        view.WhyNotShared.Message = canShare ? "Common/FEATURE_DISABLED_POPUP"
            : card.MyOwnedCount == 0 ? "Cards/NOT_SHARED_MISSING"
            : card.Vfx is not { HasVfx: true } ? "Cards/NOT_SHARED_HERE"
            : mode.CanShareToCollectorTimeline ? "Cards/NOT_SHARED_OUTSIDE" : "Cards/NOT_SHARED_EFFECTS";
    }

    static FeatureState StateOf(string feature) => FeatureStateSettings.GetFeatureState(feature);

    void OnShare()
    {
        if (Active is not { } card) return;
        if (!mode.CanShareToCollectorTimeline || ProfileManager.Existing.Current is not { RegisteredAndVerified: true }) ShareOutside(card);
        else PopupManager.Existing.InstantiateButtonListPopup([I2Loc.Get("CollectorTimeline/SHARE_ON_TIMELINE"), I2Loc.Get("CollectorTimeline/SHARE_OUTSIDE")], chosen =>
        {
            if (chosen == 0) ShareOnTimeline(card);
            else ShareOutside(card);
        });
    }

    void ShareOutside(CollectibleModel card)
    {
        AnalyticsManager.Instance?.Track("collectible.share.clicked", "collectible.definition.id", card.Identifier);
        PopupManager.Existing.Open<SharePopup>(PopupKind.Share, popup => popup.Show(card, OwnerId));
    }

    static void ShareOnTimeline(CollectibleModel card)
    {
        AnalyticsManager.Instance?.Track("card.add_to_new_timeline_post_clicked", "collection_id", card.Id);
        Navigator.Open(LayoutDefinitions.GetCollectorTimelinePostCreationScreen(new(TimelinePostInfoType.Regular)
        {
            Collectibles = [card], OnCreated = post =>
            {
                AnalyticsManager.Instance?.Track("collector_timeline.cdv.post_added", "collectibles_mode", "regular", "post_id", post.Id, "comment", post.Text);
                PopupManager.Existing.ShowPassive(I2Loc.Get("CollectorTimeline/MSG_COLLECTIBLE_ADDED_TO_TIMELINE_TEMPLATE", card.FullName), 2);
            },
        }));
    }

    void OnTrade()
    {
        if (Active is not { } card || TradeStart.IsClosed("card_detail_view_trade_button_clicked", OnTrade)) return;
        AnalyticsManager.Instance?.Track("card.clicked_trade_menu", "card_id", card.Id);
        var isGiven = !mode.CanTradeFor(card) || (IsMine && card.MyOwnedCount > 0);
        if (isGiven && card.Locked)
        {
            PopupManager.Existing.ShowPassive(I2Loc.Get("Cards/Card Locked"), 1);
            return;
        }
        if (IsMine) TradeStart.With(card);
        else Run(async _ =>
        {
            var found = await Busy.While(() => NetworkUtility.Insist(() => ProfileManager.Existing.FetchProfileWithStatus(OwnerId)));
            if (found.Data is not { } owner)
            {
                PopupManager.Existing.DisplayServerErrorPopup(found);
                return;
            }
            // on somebody else's list the card tells how many they have
            var given = isGiven ? (await Busy.While(() => CollectibleManager.Existing.GetCollectiblesByIdAsync([card.Id], ProfileManager.Existing.ProfileId, null)))?.GetValueOrDefault(card.Id) ?? card : null;
            if (given is { RestrictedCount: > 0 and var kept } && given.OwnedCount <= kept) PopupManager.Existing.ShowPassive(I2Loc.GetPlural("Cards/KEPT", kept), 2);
            else TradeStart.With(new ProfileViewModel(owner), isGiven ? null : card, given);
        });
    }

    void OnFindInStore()
    {
        if (Active is not { } card) return;
        AnalyticsManager.Instance?.Track("card.clicked_dynamic_store", "is_owned_card", card.MyOwnedCount > 0 ? "True" : "False", "card_id", card.Id);
        Run(_ => StoreManager.Existing.OpenDynamicStore([card.Id]));
    }
}
