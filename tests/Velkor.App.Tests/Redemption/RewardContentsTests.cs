using Velkor.App.Tests.Shell;
using Velkor.Backend.Worlds;
using Velkor.Collectibles;
using Velkor.Engine;
using Velkor.Packs;
using Velkor.Redemption;
using Velkor.Testing;
using Velkor.UI;
using Kind = Velkor.Redemption.RedeemableItemData.Type;

namespace Velkor.App.Tests.Redemption;

public sealed class RewardContentsTests : ShellTest
{
    static readonly World world = WorldCatalogue.Of("pellan");

    static Redeemable Mixed => new(new RedeemableData
    {
        Coins = 1500, Xp = 300, Packs = new() { ["pack-pellan-daily"] = 2 }, Collectibles = world.Cards.Where(static card => !card.IsAward).Take(4).ToDictionary(static card => card.Id, static _ => 1),
        TrophyDefinitionIDs = [world.Trophies[0].Id],
    }, null);

    [Theory]
    [InlineData(5, new[] { Kind.Trophy, Kind.Pack, Kind.Collectible, Kind.Coin, Kind.XP })]
    [InlineData(7, new[] { Kind.Trophy, Kind.Pack, Kind.Collectible, Kind.Collectible, Kind.Collectible, Kind.Coin, Kind.XP })]
    [InlineData(0, new[] { Kind.Trophy, Kind.Pack, Kind.Collectible, Kind.Collectible, Kind.Collectible, Kind.Collectible, Kind.Coin, Kind.XP })]
    public void Each_kind_has_its_turn(int most, Kind[] shown) =>
        Assert.Equal(shown, RewardContents.Choose(RewardContents.Of(Mixed, RewardContents.DisplayOrder), RewardContents.DisplayOrder, most).Select(static item => item.ItemType));

    [Fact]
    public void A_single_pack_is_told_by_what_may_be_in_it()
    {
        var pack = new PackDefinitionModel { id = "pack", OddsBuckets = [new OddsBucketModel { name = "Tide" }, new OddsBucketModel { name = "Ember" }] };
        var known = new Dictionary<string, PackDefinitionModel> { ["pack"] = pack };
        List<RedeemableItemData> Of(int count) => RewardContents.Of(new Redeemable(new RedeemableData { Packs = new() { ["pack"] = count } }, known), RewardContents.DisplayOrder);
        Assert.Equal([Kind.OddsBucket, Kind.OddsBucket], Of(1).Select(static item => item.ItemType));
        Assert.Equal([Kind.Pack], Of(2).Select(static item => item.ItemType));
    }

    [Fact]
    public void A_reward_lies_there_and_its_cards_open()
    {
        RedeemableItemPanel panel = null!;
        App.Open(root =>
        {
            var page = root.AddScrollingPage();
            panel = page.AddReward(200);
            panel.Show(Mixed);
            page.AddReward(200, 0).Show([.. world.Cards.Where(static card => !card.IsAward).Skip(20).Chunk(3).Take(2).Select(static (cards, index) => new RedeemableItemData(Kind.OddsBucket, "pack")
            {
                OddsBucket = new OddsBucketModel { bucketEntryOdds = index == 0 ? 0.25f : 1, cardsToChooseCount = 2, cards = [.. cards.Select(static card => new OddsCard { id = card.Id })] },
            })]);
        });
        App.Until(() => App.SeesText(world.Trophies[0].Name) && App.SeesText("1 in 4") && App.SeesText("+3"));
        panel.RemoveItemSelected.Add(gone => panel.Show([.. RewardContents.Of(Mixed, panel.DisplayOrder).Where(item => item != gone)]));
        panel.SetRemoveButtonVisible(true);
        App.Wait(1);
        App.FindAll(Role.Button).First(static button => button.Label == "Take away").Press();
        App.Until(() => !App.SeesText(world.Trophies[0].Name));
        panel.SetRemoveButtonVisible(false);
        App.Screenshot("reward", new WindowShape(750, 1334));
        var first = App.Stage.Root.GetAllBelow<CardCyclerWidget>()[0].Owner.GetAllBelow<CollectibleController>().Select(static card => card.Model).ToList();
        App.Wait(2.2);
        Assert.NotEqual(first, App.Stage.Root.GetAllBelow<CardCyclerWidget>()[0].Owner.GetAllBelow<CollectibleController>().Select(static card => card.Model));
    }
}
