using Velkor.Home;
using Velkor.UI;
using static Velkor.FeatureStateSettings;

namespace Velkor.Gifts;

/// <summary>On the table at home: the mystery box, and the one gift of time that can be taken now, or comes next.</summary>
sealed class FreeRewards : Component
{
    readonly List<ClaimItemView> tiles = [];

    public static void Build(SceneObject shelf)
    {
        var (boxState, giftState) = (GetFeatureState(FEATURE_KEY_HM_REWARDS, FEATURE_KEY_MYSTERY_BOX_REWARD), GetFeatureState(FEATURE_KEY_HM_REWARDS, FEATURE_KEY_COINS_REWARD));
        if (boxState == FeatureState.Off && giftState == FeatureState.Off) return;
        shelf.AddShelfTitle("").Localized("Home/FREE_REWARDS");
        var row = shelf.AddRow(Space.One, name: "Free rewards").Asks(height: ClaimItemView.Height);
        var made = shelf.Add<FreeRewards>();
        if (boxState != FeatureState.Off) made.Add(BoxTile.Make(row), boxState);
        if (giftState != FeatureState.Off) made.Add(GiftTile.Make(row), giftState);
    }

    void Add(ClaimItemView tile, FeatureState state)
    {
        tile.IsOff = state == FeatureState.TempOff;
        tile.Changed.Add(Call);
        tiles.Add(tile);
    }

    void Call()
    {
        var first = tiles.Find(static tile => tile.IsClaimable);
        foreach (var tile in tiles) tile.SetLook(ButtonLook.Paper);
        HomeTable.Call(Owner, HomePlace.Rewards, first is null ? null : first.SetLook);
    }
}
