using Velkor.Collectibles;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>What somebody sees who has had enough of opening: all cards at once, the best first.</summary>
sealed class AllCardsStep : CelebrationStep
{
    const int MostShown = 48;

    public required IReadOnlyList<CollectibleModel> Cards { get; init; }

    public override async Task Play(CancellationToken token)
    {
        var best = Cards.OrderByDescending(static card => Rarity.Of(card).Step).Take(MostShown).ToList();
        AddEnd(Show(Owner, Room, CardHand.Make(Owner, best), Cards, null, 0));
        await Press(token);
    }

    /// <summary>Lets the cards arrive and says how many they are. The page it gives lies over them.</summary>
    public static SceneObject Show(SceneObject place, CelebrationRoom room, CardHand hand, IReadOnlyList<CollectibleModel> cards, string? packName, int points)
    {
        var best = Rarity.BestOf(cards);
        room.Shine(best.Light.WithAlpha(0.5f));
        Sounds.Play(Sound.Breath, best.Step);
        hand.Arrive();
        var page = place.New("All").Fill();
        page.Add<Group>().Alpha = 0;
        page.FadeTo(1, 0.3f, Easing.CubicIn);
        page.AddTitle(I2Loc.Get("Rewards/ALL_YOURS"), 92, TextAlign.Centre).Owner.Top(96, 170);
        var count = I2Loc.GetPlural("Store/CARD_COUNT_PER_PACK", cards.Count);
        page.AddText(string.IsNullOrEmpty(packName) ? count : $"{count} · {packName}", align: TextAlign.Centre).OneLine().Owner.Top(44, 276);
        if (points <= 0) return page;
        var earned = page.AddText($"+{UIUtility.FormatAmount(points)} {I2Loc.Get("Rewards/XP_SHORT")}", TypeSize.Title, AmountHeap.Gold, TextAlign.Centre, Kit.Bold);
        earned.Owner.At(Point.Centre, 400, 56, 0, -352);
        return page;
    }
}
