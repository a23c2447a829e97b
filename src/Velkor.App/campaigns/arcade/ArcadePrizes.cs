using Velkor.Engine.Text;
using Velkor.CollectibleDetail;
using Velkor.Collectibles;
using Velkor.Redemption;
using Velkor.UI;

namespace Velkor.Arcade;

/// <summary>Lays prizes out as the things that they are.</summary>
static class ArcadePrizes
{
    const float Number = 44;

    public static void Lay(IArcadeView view, ArcadeState state, int prize)
    {
        var place = view.GetAttachPoint(prize);
        var things = RewardContents.Of(state.RewardOf(prize), RewardContents.DisplayOrder);
        if (things.Count == 1) LayOne(place, things[0], view.IsLight(prize));
        else LayMany(place, things);
    }

    static void LayOne(SceneObject place, RedeemableItemData thing, bool isLight)
    {
        switch (thing.ItemType)
        {
            case RedeemableItemData.Type.Coin or RedeemableItemData.Type.Gem or RedeemableItemData.Type.Ticket:
                place.AddThing(PictureOf(thing), 132, 112, Point.Top, above: 6);
                place.AddHeadline(UIUtility.FormatAmount(thing.Count), Number, isLight ? Theme.Paper.Text : null, TextAlign.Centre).Owner.At(Point.Bottom, PrizeWheel.PlaceSide, 50);
                break;
            case RedeemableItemData.Type.Collectible:
                var card = CollectibleSlotView.Make(place.New("Card").At(Point.Centre, PrizeWheel.PlaceSide / CardPlace.Shape, PrizeWheel.PlaceSide));
                card.Show(thing.Id, RedeemableItemPanel.CacheTag);
                card.CollectibleClicked.Add(Open);
                break;
            default:
                Show(place, thing, PrizeWheel.PlaceSide, 0);
                break;
        }
    }

    /// <summary>One beside the other, the best in front.</summary>
    static void LayMany(SceneObject place, List<RedeemableItemData> things)
    {
        var shown = things.Take(2).Reverse().ToList();
        for (var i = 0; i < shown.Count; i++) Show(place, shown[i], 118, (i * 2 - 1) * 36);
    }

    static void Show(SceneObject place, RedeemableItemData thing, float side, float x)
    {
        var item = place.New("Prize").At(Point.Centre, side, side, x);
        if (thing.ItemType is RedeemableItemData.Type.Coin or RedeemableItemData.Type.Gem) item.AddThing(PictureOf(thing), side, side, Point.Centre, above: 6);
        else RedeemableItemView.Make(item, side, hasCaption: false).Show(thing, RedeemableItemPanel.CacheTag, [], null);
    }

    static string? PictureOf(RedeemableItemData thing) => thing.ItemType switch
    {
        RedeemableItemData.Type.Coin => URLs.GetStoreProductImageUrl(thing.Count > 200 ? "coins-3" : "coins-2"),
        RedeemableItemData.Type.Gem => URLs.GetStoreProductImageUrl("gems-2"),
        _ => URLs.GetPropImageUrl("ticket"),
    };

    static void Open(CollectibleModel card)
    {
        AnalyticsManager.Instance?.Track("prize_wheel.clicked_prize", "prize_id", card.Id, "prize_type", "collectible");
        new CollectibleDetailInitializationData { CollectibleList = [card], StartIndex = 0 }.Open();
    }
}
