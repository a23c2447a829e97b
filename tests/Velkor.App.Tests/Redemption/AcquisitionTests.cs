using System.Text.Json;
using Velkor.Backend.Controls;
using Velkor.Backend.Worlds;
using Velkor.Collectibles;
using Velkor.Redemption;
using Velkor.Testing;

namespace Velkor.App.Tests.Redemption;

public sealed class AcquisitionTests : AppTest
{
    const string Open = "packs://pack_instances/open";

    readonly List<RedemptionAcquiredEvent> heard = [];

    public AcquisitionTests()
    {
        App.PrepareApp().StartAsGuest();
        GlobalEventDispatcher.Existing.dispatcher.AddListener<RedemptionAcquiredEvent>(heard.Add);
    }

    RedemptionResponseData Grant(string bundle) =>
        JsonMapper.Read<RedemptionResponseData>(App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, bundle)))!;

    AcquisitionOutcome Acquire(RedemptionResponseData granted) => App.Await(() => RedemptionAcquisitionHelper.Acquire(granted));

    [Fact]
    public void Packs_are_opened_and_their_cards_are_the_persons()
    {
        var granted = Grant("""{"coins": 300, "packs": {"pack-pellan-daily": 2}}""");
        Assert.Equal(2, granted.PackInstanceIds!.Count);
        Assert.Equal(AcquisitionOutcome.Completed, Acquire(granted));
        var told = Assert.Single(heard);
        Assert.Equal((6, 300), (told.Collectibles!.Count, told.Coins));
        var owned = App.Await(() => CollectibleManager.Existing.GetGroupedCollectiblesByIdAsync([.. told.Collectibles.Select(card => card.Id).Distinct()], null))!;
        Assert.All(owned.Values, card => Assert.True(card.MyOwnedCount > 0));

        // a lost answer, or a second press: the same cards, and no more of them
        Acquire(granted);
        Assert.Equal(told.Collectibles.Select(card => card.Id), heard[1].Collectibles!.Select(card => card.Id));
        Assert.Equal(owned.Values.Sum(card => card.MyOwnedCount),
            App.Await(() => CollectibleManager.Existing.GetGroupedCollectiblesByIdAsync([.. owned.Keys], null))!.Values.Sum(card => card.MyOwnedCount));
    }

    [Fact]
    public void Every_grant_is_told_and_the_purse_is_right_after_it()
    {
        var before = ProfileManager.Existing.Current!.Coins;
        Assert.Equal(AcquisitionOutcome.Completed, Acquire(Grant("""{"tickets": 2}""")));
        Acquire(Grant("""{"coins": 500, "xp": 40}"""));
        Assert.Equal([(2, 0), (0, 40)], heard.Select(static told => (told.Tickets, told.XP)));
        Assert.Equal(before + 500, ProfileManager.Existing.Current!.Coins);
    }

    [Fact]
    public void A_trophy_that_the_cards_of_a_pack_earn_is_celebrated_with_them()
    {
        var cards = WorldCatalogue.Of("pellan").Cards.Where(static card => !card.IsAward && card.Set.Year == 2023).Take(490).ToDictionary(static card => card.Id, static _ => 1);
        Grant(JsonSerializer.Serialize(new { collectibles = cards }));
        App.Wait(1);
        Acquire(Grant("""{"packs": {"pack-pellan-starter": 1}}"""));
        var told = Assert.Single(heard);
        Assert.Equal("Collector's Cup", Assert.Single(told.TrophyModels).Name);
        Assert.Equal(6, told.Collectibles!.Count);
    }

    [Fact]
    public void Packs_that_cannot_be_opened_now_wait_and_the_rest_is_celebrated()
    {
        App.ExpectError("pack_instances/open");
        App.ExpectError("HTTP 500");
        App.Backend.Controls.Fail(Open, new RouteFailure { Status = 500 });
        Assert.Equal(AcquisitionOutcome.Completed, Acquire(Grant("""{"gems": 20, "packs": {"pack-pellan-daily": 1}}""")));
        Assert.Equal((0, 20), (heard[0].Collectibles!.Count, heard[0].Gems));
        App.Backend.Controls.RestoreRoutes();
        Assert.True(App.Await(() => Services.Packs.PacksService.Instance.FindLimboPackCountOnly()) >= 1);
    }

    [Fact]
    public void What_a_sealed_pack_has_cost_is_gone_though_it_cannot_be_opened_yet()
    {
        App.ExpectError("pack_instances/open");
        App.ExpectError("HTTP 500");
        Grant("""{"coins": 500}""");
        var granted = Grant("""{"packs": {"pack-pellan-daily": 1}}""");
        App.Backend.Controls.Fail(Open, new RouteFailure { Status = 500 });
        Assert.Equal(AcquisitionOutcome.Failed, Acquire(granted));
        // whoever has paid for it must not try again
        Assert.True(App.SeesText("Your new pack can't be opened right now. You'll find it at home"));
        Assert.Equal(granted.UserProfile!.Coins, ProfileManager.Existing.Current!.Coins);
        // home looks for the pack that waits now
        Assert.Empty(Assert.Single(heard).Collectibles!);
    }

    [Fact]
    public void A_card_that_cannot_be_shown_is_the_persons_all_the_same()
    {
        App.ExpectError("collectible_binder/find");
        var card = WorldCatalogue.Of("pellan").Cards[0].Id;
        int Owned() => App.Await(() => CollectibleManager.Existing.GetGroupedCollectiblesByIdAsync([card], "a screen"))![card].MyOwnedCount;
        var before = Owned();
        var granted = Grant($$"""{"collectibles": {"{{card}}": 1} }""");
        App.Backend.Controls.Fail("collectibles://collectible_binder/find", new RouteFailure { Status = 500 });
        Assert.Equal(AcquisitionOutcome.Nothing, Acquire(granted));
        Assert.True(App.SeesText("Your new card can't be shown right now. You'll find it in your collection."));
        App.Backend.Controls.RestoreRoutes();
        Assert.Equal(before + 1, Owned());
    }

    [Fact]
    public void A_server_that_never_answers_holds_nobody_for_long()
    {
        App.ExpectError("can't connect");
        App.Backend.Controls.Delay(Open, TimeSpan.FromSeconds(60));
        Assert.Equal(AcquisitionOutcome.Failed, App.Await(() => RedemptionAcquisitionHelper.Acquire(Grant("""{"packs": {"pack-pellan-daily": 1}}""")), seconds: 20));
    }

    [Fact]
    public void The_lists_say_how_far_the_new_cards_have_brought_them()
    {
        var cards = App.Await(() => CollectibleManager.Existing.GetCollectiblesAsync(new CollectibleFindRequest { Mode = "all", PageCount = 2, ProfileId = ProfileManager.Existing.ProfileId }))!;
        var before = cards[0].OwnedCount;
        App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, $$"""{"collectibles": {"{{cards[0].Id}}": 1} }"""));
        var now = App.Await(() => CollectibleManager.Existing.GetCollectiblesByIdAndProfileAsync([cards[0].Id], ProfileManager.Existing.ProfileId))!;
        var tracker = new SetCollection.SetProgressTracker();
        foreach (var card in now) tracker.AddInputElement(card);
        var progress = Assert.Single(Assert.Single(App.Await(tracker.Execute)).VariantData);
        Assert.Equal((cards[0].Set!.VariantId, before == 0 ? 1 : 0), (progress.VariantId, progress.ProgressChange));
    }

    [Fact]
    public void An_award_does_not_complete_its_list_again()
    {
        var award = App.Await(() => CollectibleManager.Existing.GetCollectiblesAsync(
            new CollectibleFindRequest { Mode = "all", PageCount = 1, ProfileId = ProfileManager.Existing.ProfileId }.Where([new("is_award", true)])))![0];
        var tracker = new SetCollection.SetProgressTracker();
        tracker.AddInputElement(award);
        Assert.Empty(App.Await(tracker.Execute));
    }
}
