using Velkor.Engine.Text;
using Velkor.CollectibleDetail;
using Velkor.Collectibles;
using Velkor.Customization;
using Velkor.Redemption;
using Velkor.UI;

namespace Velkor.Arcade;

/// <summary>Lays prizes out as the things that they are.</summary>
static class ArcadePrizes
{
    const float Number = 44, Heap = 168;

    /// <summary>A pack lies there as itself, and not as what may be in it.</summary>
    static readonly RedeemableItemData.Type[] order =
        [.. RewardContents.DisplayOrder.Where(static type => type != RedeemableItemData.Type.OddsBucket)];

    public static void Lay(IArcadeView view, ArcadeState state, int prize)
    {
        var place = view.GetAttachPoint(prize);
        var things = RewardContents.Of(state.RewardOf(prize), order);
        if (things.Count == 1) LayOne(place, things[0], view.IsLight(prize));
        else LayMany(place, things);
    }

    static void LayOne(SceneObject place, RedeemableItemData thing, bool isLight)
    {
        switch (thing.ItemType)
        {
            case RedeemableItemData.Type.Coin or RedeemableItemData.Type.Gem or RedeemableItemData.Type.Ticket:
                var side = thing.ItemType == RedeemableItemData.Type.Ticket ? 128 : Heap;
                place.AddThing(PictureOf(thing), side, side, Point.Top, 0, side == Heap ? 52 : 24, above: 6);
                place.AddHeadline(UIUtility.FormatAmount(thing.Count), Number, isLight ? Theme.Paper.Text : null, TextAlign.Centre).Owner.At(Point.Bottom, PrizeWheel.PlaceSide, 50);
                break;
            case RedeemableItemData.Type.Collectible:
                var card = CollectibleSlotView.Make(place.New("Card").At(Point.Centre, PrizeWheel.PlaceSide / CardPlace.Shape, PrizeWheel.PlaceSide));
                card.Show(thing.Id, RedeemableItemPanel.CacheTag);
                card.CollectibleClicked.Add(Open);
                break;
            case RedeemableItemData.Type.Avatar:
                var face = place.New("Face").Fill();
                Show(face, thing, PrizeWheel.PlaceSide, 0);
                face.Pressable(() => OpenFace(thing.Id)).Label = I2Loc.Get("Rewards/AVATAR");
                break;
            default:
                Show(place, thing, PrizeWheel.PlaceSide, 0);
                break;
        }
    }

    /// <summary>The things lie one beside the other, the best in front.</summary>
    static void LayMany(SceneObject place, List<RedeemableItemData> things)
    {
        var shown = things.Take(2).Reverse().ToList();
        for (var i = 0; i < shown.Count; i++) Show(place, shown[i], 128, (i * 2 - 1) * 34);
    }

    static void Show(SceneObject place, RedeemableItemData thing, float side, float x) =>
        place.AddThing(PictureOf(thing), thing.ItemType == RedeemableItemData.Type.Pack ? side * 2 / 3 : side, side, Point.Centre, x, above: 7);

    static string? PictureOf(RedeemableItemData thing) => thing.ItemType switch
    {
        RedeemableItemData.Type.Coin => URLs.GetStoreProductImageUrl(thing.Count > 200 ? "coins-3" : "coins-2"),
        RedeemableItemData.Type.Gem => URLs.GetStoreProductImageUrl("gems-2"),
        RedeemableItemData.Type.Ticket => URLs.GetPropImageUrl("ticket"),
        RedeemableItemData.Type.Avatar => URLs.GetProfileAvatarImageUrl(thing.Id),
        RedeemableItemData.Type.UserTitle1 or RedeemableItemData.Type.UserTitle2 => URLs.GetPropImageUrl("plate"),
        RedeemableItemData.Type.Pack => URLs.GetThumbnailPackImageUrl(thing.Pack?.Image),
        _ => URLs.GetThumbnailTrophyImageUrl(thing.Id),
    };

    static void OpenFace(string id) => RoutineManager.Start(async token =>
    {
        var options = await CustomizationManager.Existing.FetchOptionsWith([id], token);
        if (options?.TryGet<AvatarCustomizationDefinition>(id, out var face) == true) AvatarDetailPopup.Open(new(face));
    });

    static void Open(CollectibleModel card)
    {
        AnalyticsManager.Instance?.Track("prize_wheel.clicked_prize", "prize_id", card.Id, "prize_type", "collectible");
        new CollectibleDetailInitializationData { CollectibleList = [card], StartIndex = 0 }.Open();
    }
}
