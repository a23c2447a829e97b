using System.Numerics;
using Velkor.App.Tests.Collection;
using Velkor.Backend.Controls;
using Velkor.Backend.Worlds;
using Velkor.Caching;
using Velkor.CollectibleDetail;
using Velkor.Collectibles;
using Velkor.Collection;
using Velkor.Engine;
using Velkor.InspectMode;
using Velkor.Social;
using Velkor.Testing;
using Velkor.UI;

namespace Velkor.App.Tests;

public sealed class CollectibleDetailTests : CollectionTest
{
    CollectibleDetailController Detail => App.Stage.Root.GetBelow<CollectibleDetailController>()!;

    void OpenFirstCard()
    {
        Give(OneIn(9), copies: 2);
        Open(LayoutDefinitions.GetLocalUserCollectionScreen(), clearStack: true);
        UntilCardsAreSeen(least: 2);
        Cards[1].Owner.GetBelow<Button>()!.Click();
        Settle();
        App.Until(() => Detail is { Active: not null } && Cards.All(card => card.LoadedSuccessfully), seconds: 60);
    }

    void Picture(string name)
    {
        App.Wait(0.6);
        App.Screenshot(name, new WindowShape(750, 1334), new WindowShape(1600, 900));
    }

    /// <summary>Two fingers move apart.</summary>
    void Spread()
    {
        var (one, other) = (new Vector2(300, 600), new Vector2(450, 750));
        App.Stage.Input.Press(0, one);
        App.Stage.Input.Press(1, other);
        for (var i = 0; i < 10; i++)
        {
            App.Step();
            App.Stage.Input.Move(0, one -= new Vector2(10));
            App.Stage.Input.Move(1, other += new Vector2(10));
        }
        App.Stage.Input.Release(0, one);
        App.Stage.Input.Release(1, other);
        App.Wait(1);
    }

    [Fact]
    public void A_card_is_looked_at_marked_held_and_put_back()
    {
        OpenFirstCard();
        var card = Detail.Active!;
        Picture("detail");
        // the answer is lost, and the card is marked all the same
        App.ExpectError("can't connect");
        App.Backend.Controls.Fail("collectibles://collectible_binder/favorite", new RouteFailure { Times = 1, LosesAnswer = true });
        App.Find(Role.Button, "Favourite").Press();
        App.Until(() => card.Favorited);
        App.Find(Role.Button, "Add to").Press();
        App.Find(Role.Toggle, "Trade list").Press();
        App.Find(Role.Button, "OK").Press();
        App.Until(() => card.TradeListed);
        // whoever presses everything twice means it once
        App.Find(Role.Button, "Lock").Press(2);
        App.Until(() => App.SeesText("Card locked"));
        Assert.True(card is { Locked: true, TradeListed: false });
        App.Wait(3);
        Picture("detail-marked");
        App.Find(Role.Button, "Info").Press(2);
        Picture("detail-info");
        App.Find(Role.Button, "Next card").Press();
        App.Until(() => Detail.Active is { } next && !next.Equals(card) && App.SeesText(next.FullName));
        App.Find(Role.Button, "Card before").Press();
        App.Until(() => Detail.Active is { } next && next.Equals(card) && App.SeesText(card.FullName));
        App.Screenshot("detail-info", new WindowShape(1600, 1000));
        App.Find(Role.Button, "Close").Press();
        App.Find(Role.Button, "Look closely").Press();
        App.Wait(1);
        Picture("inspect");
        var eye = App.Stage.Root.GetBelow<InspectModeManager>()!.Owner.GetBelow<Eye>()!;
        var pose = eye.Pose;
        Spread();
        Assert.NotEqual(pose, eye.Pose);
        pose = eye.Pose;
        App.Press(Key.PageDown);
        App.Wait(0.5);
        Assert.NotEqual(pose, eye.Pose);
        // only the games on its back react to a touch
        Assert.False(App.Sees(Role.Button, I2Loc.Get("Cards/TOUCH")));
        for (var i = 0; i < 13; i++) App.Press(Key.Right);
        App.Until(() => App.Sees(Role.Button, I2Loc.Get("Cards/TOUCH")));
        Picture("inspect-back");
        App.Find(Role.Button, I2Loc.Get("Cards/TOUCH")).Press(2);
        App.Wait(0.5);
        App.Find(Role.Button, I2Loc.Get("Cards/HOLD")).Press();
        App.Find(Role.Button, I2Loc.Get("Cards/RESET")).Press();
        App.Until(() => !App.Sees(Role.Button, I2Loc.Get("Cards/TOUCH")));
        App.Find(Role.Button, "Rotate").Press();
        Picture("inspect-across");
        App.Find(Role.Button, "Close").Press();
        App.Until(() => App.Stage.Root.GetBelow<InspectModeManager>() is null);
        App.Find(Role.Button, "Back").Press();
        Settle();
        App.Until(() => App.Stage.Root.GetBelow<CollectibleDetailController>() is null);
        App.Find(Role.Button, "My cards");
        Picture("back");
    }

    [Fact]
    public void Whoever_takes_a_card_before_its_effects_have_come_can_touch_them_then()
    {
        using (App.Run.Enter())
            CollectibleVfxFactory.Existing.ConfigAddAppTemplate(GameConfig.App, new CollectibleVfxTemplateGroup().Add("burst", static parent =>
                parent.New("Late").Fill().Add(new CollectibleVfx { HasInspectInteraction = true, AttributesSequence = [new LateAttribute()] }), VfxPlaces.MeshFront));
        var sparkling = World.Cards.First(static card => card is { IsAward: false, Parallel.Order: 3 });
        Give([sparkling]);
        var cards = App.Await(() => CollectibleManager.Existing.GetCollectiblesAsync(null, null, "all", "", ProfileManager.Existing.ProfileId, 1, 0));
        using (App.Run.Enter()) new CollectibleDetailInitializationData { CollectibleList = cards!.FindAll(card => card.Id == sparkling.Id) }.Open();
        Settle();
        App.Until(() => Detail is { Active: not null });
        App.Find(Role.Button, "Look closely").Press();
        App.Wait(2);
        Assert.False(App.Sees(Role.Button, I2Loc.Get("Cards/TOUCH")));
        App.Until(() => App.Sees(Role.Button, I2Loc.Get("Cards/TOUCH")));
    }

    sealed class LateAttribute : CollectibleVfxAttribute
    {
        public override async Task<(bool Success, string? Error)> EvaluateAttributeAsync(CollectibleVfxData groupData, CancellationToken token)
        {
            await Wait.Seconds(5, token);
            return (true, null);
        }
    }

    [Fact]
    public void A_card_is_shown_to_others_as_a_picture()
    {
        OpenFirstCard();
        App.Find(Role.Button, "Share").Press();
        App.Until(() => App.Find(Role.Button, "Copy picture").IsInteractable, seconds: 30);
        Picture("share");
        App.Find(Role.Button, "Copy picture").Press();
        App.Until(() => ((NoHost)App.Stage.Host).CopiedPicture is not null);
        // the first press takes away the notice that says so
        App.Press(Key.Escape);
        App.Press(Key.Escape);
        App.Until(() => !App.Sees(Role.Button, "Copy picture"));
        Assert.NotNull(Detail);
    }

    [Fact]
    public void A_card_that_changes_when_it_leans_is_shown_to_others_from_the_front()
    {
        const string TiltFront = "54";
        var card = App.Await(() => CollectibleManager.Existing.GetCollectiblesAsync(null, null, "all", "", ProfileManager.Existing.ProfileId, 1, 0))!.First(card => card.PrimaryTemplateId == TiltFront);
        PopupManager.Existing.Open<SharePopup>(PopupKind.Share, popup => popup.Show(card, ProfileManager.Existing.ProfileId));
        App.Until(() => App.Sees(Role.Button, "Copy picture") && App.Find(Role.Button, "Copy picture").IsInteractable, seconds: 30);
        Picture("share-leaning");
        Assert.Equal(1, App.Stage.Root.GetBelow<LenticularUICollectibleView>()!.Centre.Alpha, 2);
    }

    [Fact]
    public void Whoever_has_a_card_that_cannot_be_shared_here_reads_where_it_can()
    {
        OpenFirstCard();
        var card = Cards.Select(static seen => seen.Model!).First(static card => card is { MyOwnedCount: > 0, Vfx: not { HasVfx: true } });
        new CollectibleDetailInitializationData(CollectibleDetailModeData.DefaultTrade) { CollectibleList = [card] }.Open();
        Settle();
        App.Until(() => Detail is { Active: not null });
        App.Find(Role.Button, "Share").Press();
        App.Until(() => App.SeesText("from your own cards"));
    }

    [Fact]
    public void Whoever_comes_back_to_a_card_days_later_reads_of_the_latest_game()
    {
        OpenFirstCard();
        var before = LatestGame();
        Open(LayoutDefinitions.GetStoreScreen());
        App.Clock.Advance(TimeSpan.FromDays(3));
        App.Find(Role.Button, "Back").Press();
        Settle();
        App.Until(() => LatestGame() != before);

        string? LatestGame() => Detail.Owner.GetAllBelow<DetailCell>().Find(cell => Detail.Active!.Equals(cell.Card?.Model))?.Card!.Model!.Scores!.GameModels[0].Id;
    }

    [Fact]
    public void An_award_of_no_set_says_that_it_came_with_a_trophy()
    {
        var card = App.Await(() => CollectibleManager.Existing.GetCollectiblesAsync(null, null, "all", "", ProfileManager.Existing.ProfileId, 1, 0))!.First(static card => card is { IsAward: true, Set: null });
        new CollectibleDetailInitializationData { CollectibleList = [card] }.Open();
        App.Until(() => Detail is { Active: not null });
        App.Find(Role.Button, "Info").Press();
        App.Until(() => App.SeesText("It came with a trophy"));
    }

    [Fact]
    public void Light_lies_on_a_card_only_once_it_is_known_where()
    {
        const int Golden = 7;
        App.ExpectError("goes without the picture");
        App.ExpectError("cannot be set up");
        App.ExpectError("failed loading");
        var golden = World.Cards.Where(static card => card is { IsAward: false, Film: null, Parallel.Order: Golden }).Take(2).ToList();
        App.Backend.Controls.Fail(MaskOf(golden[0]), new RouteFailure { Status = 404 });
        // the first one is sent again by the platform
        App.Backend.Controls.Fail(MaskOf(golden[1]), new RouteFailure { LosesAnswer = true, Times = 2 });
        var models = App.Await(() => CollectibleManager.Existing.GetCollectiblesByIdAndProfileAsync([.. golden.Select(static card => card.Id)], ProfileManager.Existing.ProfileId))!;
        using (App.Run.Enter()) new CollectibleDetailInitializationData { CollectibleList = [.. golden.Select(card => models.Single(model => model.Id == card.Id))] }.Open();
        Settle();
        App.Until(() => Detail is { Active: not null });
        App.Until(() => Cards.TrueForAll(static card => card.FinishedLoading));
        Assert.False(Shines(0));
        Assert.True(Shines(1));
        App.Backend.Controls.RestoreRoutes();
        App.Press(Key.Right);
        App.Until(() => Shines(0));

        static string MaskOf(Card card) => $"content://images/collectibles/vfx/mask/ground-{card.Image}.jpg";
        bool Shines(int index) => Detail.Owner.GetAllBelow<DetailCell>().Find(cell => cell.Index == index)!.Owner.GetAllBelow<CollectibleVfx>()
            .Exists(static effect => effect is { Channel: VfxViewData.Front, Owner.Name: "Foil" });
    }

    [Fact]
    public void A_card_whose_film_alone_was_lost_comes_by_itself()
    {
        App.ExpectError("failed loading");
        var card = World.Cards.First(static card => card is { IsAward: false, Film: not null });
        App.Backend.Controls.Fail($"content://videos/players/{card.Film}_sd.mp4", new RouteFailure { LosesAnswer = true });
        new CollectibleDetailInitializationData { CollectibleList = App.Await(() => CollectibleManager.Existing.GetCollectiblesByIdAndProfileAsync([card.Id], ProfileManager.Existing.ProfileId))! }.Open();
        Settle();
        App.Until(() => Detail is { Active: not null } && Cards.Exists(static shown => shown is { FinishedLoading: true, SuccessLoading: false }), seconds: 60);
        App.Wait(1);
        App.Backend.Controls.RestoreRoutes();
        App.Until(() => Cards.Exists(static shown => shown.LoadedSuccessfully), seconds: 30);
    }

    [Fact]
    public void Whoever_goes_elsewhere_with_a_card_in_their_hand_sees_where_they_are()
    {
        OpenFirstCard();
        App.Find(Role.Button, "Look closely").Press();
        App.Wait(1);
        Open(LayoutDefinitions.GetStoreScreen());
        Assert.Null(App.Stage.Root.GetBelow<InspectModeManager>());
    }

    [Fact]
    public void The_binder_stays_as_it_is_while_a_card_is_taken_out()
    {
        OpenFirstCard();
        var binder = App.Stage.Root.GetBelow<UserCollectionController>(withInactive: true)!;
        Assert.False(binder.Owner.GetAllBelow<Button>(withInactive: true).Find(static button => button.Label == "Back")!.Owner.ActiveSelf);
    }

    [Fact]
    public void A_film_is_heard_where_the_card_is()
    {
        const string FilmFront = "202";
        var card = App.Await(() => CollectibleManager.Existing.GetCollectiblesAsync(null, null, "all", "", ProfileManager.Existing.ProfileId, 1, 0))!.First(card => card.PrimaryTemplateId == FilmFront);
        new CollectibleDetailInitializationData { CollectibleList = [card] }.Open();
        List<Film> Films() => App.Stage.Root.GetAllBelow<Film>();
        App.Until(() => Films() is [{ IsPlaying: true, IsMuted: false }], seconds: 60);
        var turning = App.Stage.Root.GetBelow<BasicCardMeshCollectibleView>()!.Trigger!;
        turning.Click();
        App.Until(() => Films() is [{ IsMuted: true }]);
        turning.Click();
        App.Until(() => Films() is [{ IsPlaying: true, IsMuted: false }]);
        // the window is put away, and comes back
        App.Stage.Notices.SetPaused(true);
        App.Until(() => Films() is [{ IsMuted: true }]);
        App.Stage.Notices.SetPaused(false);
        App.Until(() => Films() is [{ IsPlaying: true, IsMuted: false }]);
        App.Find(Role.Button, "Look closely").Press();
        App.Until(() => Films() is [{ IsMuted: true }, { IsPlaying: true, IsMuted: false }], seconds: 60);
        App.Find(Role.Button, "Close").Press();
        App.Until(() => Films() is [{ IsPlaying: true, IsMuted: false }], seconds: 60);
        // whoever lets it go before it has come sees nothing of it
        App.Find(Role.Button, "Look closely").Press();
        var inspected = App.Stage.Root.GetBelow<InspectModeManager>()!;
        App.Press(Key.Escape);
        App.Until(() =>
        {
            Assert.True(inspected.IsDestroyed || inspected.Owner.GetBelow<Group>()!.Alpha == 0);
            return inspected.IsDestroyed;
        });
    }

    [Fact]
    public void A_card_that_cannot_be_had_says_so_and_can_be_tried_again()
    {
        const string Find = "collectibles://collectible_binder/find";
        var request = new CollectibleFindRequest { Mode = "all", ProfileId = ProfileManager.Existing.ProfileId, PageCount = 3 };
        new CollectibleDetailInitializationData { Filter = request, StartIndex = 1 }.Open();
        App.Until(() => Detail is { Active: not null }, seconds: 60);
        App.ExpectError(Find);
        App.Backend.Controls.Fail(Find, new RouteFailure { Status = 500 });
        var carousel = Detail.Owner.GetBelow<SnapScrollView>()!;
        carousel.TurnBy(1);
        App.Until(() => carousel.CurrentIndex == 2 && carousel.IsAtRest);
        carousel.TurnBy(1);
        App.Until(() => App.SeesText("Something went wrong"), seconds: 60);
        Assert.False(App.Find(Role.Button, "Add to").IsInteractable);
        App.Backend.Controls.RestoreRoutes();
        App.Find(Role.Button, "Try again").Press();
        App.Until(() => Detail.Active is { } card && Cards.Exists(shown => shown.Model == card), seconds: 60);
        Assert.False(App.SeesText("Something went wrong"));
        Assert.True(App.Find(Role.Button, "Add to").IsInteractable);
    }

    [Fact]
    public void Whoever_looks_at_a_card_while_the_line_is_broken_sees_it_whole_once_it_is_back()
    {
        OpenFirstCard();
        GoBack();
        App.ExpectError("An error occurred while sending the request");
        App.Await(DiskCacheManager.Existing.Clear);
        MemoryCacheManager.Existing.Clear(1);
        App.Backend.Controls.LosesContent = true;
        Cards[4].Owner.GetBelow<Button>()!.Click();
        Settle();
        App.Until(() => Detail is { Active: not null } && Cards.Exists(static card => card is { FinishedLoading: true, SuccessLoading: false }));
        App.Backend.Controls.LosesContent = false;
        App.Until(() => Cards.TrueForAll(static card => card.LoadedSuccessfully), seconds: 30);
    }

    CollectibleModel OpenMissing()
    {
        var card = App.Await(() => CollectibleManager.Existing.GetCollectiblesAsync(null, null, "all", "", ProfileManager.Existing.ProfileId, 1, 0))!
            .First(static card => card is { MyOwnedCount: 0, Availability: AvailabilityState.ForSale, IsAward: false });
        new CollectibleDetailInitializationData { CollectibleList = [card] }.Open();
        Settle();
        App.Until(() => Detail is { Active: not null }, seconds: 60);
        return card;
    }

    void GoBack()
    {
        using (App.Run.Enter()) Navigator.NavigateBack();
        Settle();
    }

    [Fact]
    public void A_card_that_was_won_elsewhere_is_there_when_the_person_comes_back()
    {
        var card = OpenMissing();
        Assert.False(App.Find(Role.Button, "Favourite").IsInteractable);
        Open(LayoutDefinitions.GetStoreScreen());
        Give(World.Cards.Where(other => other.Id == card.Id));
        GoBack();
        App.Until(() => App.Find(Role.Button, "Favourite").IsInteractable, seconds: 30);
        Assert.False(App.SeesText("Not yours"));
    }

    [Fact]
    public void A_card_of_an_old_list_shows_the_marks_that_it_got_elsewhere()
    {
        Give(OneIn(9));
        var old = App.Await(() => CollectibleManager.Existing.FetchRecentlyCollected()).Data!;
        var marked = App.Await(() => CollectibleManager.Existing.SetFavoritePreferences(new() { CollectibleIdsAndStatus = { [old[0].Id] = true } }));
        Assert.Equal((1, false), (marked.CountChanged, old[0].Favorited));
        new CollectibleDetailInitializationData { CollectibleList = old }.Open();
        App.Until(() => Detail is { Active.Favorited: true }, seconds: 60);
        App.Find(Role.Button, "Favourite").Press();
        App.Until(() => !Detail.Active!.Favorited);
    }

    [Fact]
    public void What_was_switched_before_a_look_at_the_collections_is_not_lost()
    {
        BecomeMember();
        OpenMissing();
        App.Find(Role.Button, "Add to").Press();
        App.Find(Role.Toggle, "Wish list").Press();
        App.Find(Role.Button, "Into a collection").Press();
        Settle();
        Assert.False(App.SeesText("Wish list"));
        GoBack();
        App.Until(() => App.Sees(Role.Toggle, "Wish list"));
        App.Backend.Controls.Delay("collectibles://collectible_binder/wishlist", TimeSpan.FromSeconds(1.5));
        App.Find(Role.Button, "OK").Press();
        App.Wait(0.5);
        Picture("detail-waits");
        App.Until(() => Detail.Active!.WishListed);
    }

    [Fact]
    public void Whoever_puts_a_card_on_several_full_lists_reads_of_one_after_the_other()
    {
        BecomeMember();
        Give(OneIn(3));
        OpenFirstCard();
        var others = OneIn(3).Where(card => card.Id != Detail.Active!.Id).Select(static card => card.Id).ToList();
        App.Await(() => CollectibleManager.Existing.SetWishListPreferences(Full(50)));
        App.Await(() => CollectibleManager.Existing.SetFlaggedPreferences(Full(100)));
        App.Find(Role.Button, "Add to").Press();
        App.Find(Role.Toggle, "Wish list").Press();
        App.Find(Role.Toggle, "Bookmarked").Press();
        App.Find(Role.Button, "OK").Press();
        App.Until(() => App.SeesText("The wish list is full"));
        App.Wait(2);
        Assert.False(App.SeesText("No more bookmarks"));
        App.Find(Role.Button, "OK").Press();
        App.Until(() => App.SeesText("No more bookmarks"));

        CollectiblePreferenceRequestData Full(int places) => new() { CollectibleIdsAndStatus = others.Take(places).ToDictionary(static id => id, static _ => true) };
    }

    [Fact]
    public void A_mark_whose_answers_were_lost_is_seen_all_the_same()
    {
        OpenFirstCard();
        App.ExpectError("can't connect");
        App.Backend.Controls.Fail("collectibles://collectible_binder/lock", new RouteFailure { LosesAnswer = true });
        App.Find(Role.Button, "Lock").Press();
        App.Until(() => App.SeesText("No connection"), seconds: 60);
        App.Backend.Controls.RestoreRoutes();
        App.Find(Role.Button, "OK").Press();
        App.Until(() => App.Find(Role.Button, "Lock").Value == "on");
    }

    [Fact]
    public void A_mark_belongs_to_the_card_that_it_was_given_to()
    {
        OpenFirstCard();
        var marked = Detail.Active!;
        App.Backend.Controls.Delay("collectibles://collectible_binder/favorite", TimeSpan.FromSeconds(1));
        App.Find(Role.Button, "Favourite").Press();
        Detail.Owner.GetBelow<SnapScrollView>()!.TurnBy(1);
        App.Until(() => Detail.Active is { } next && !next.Equals(marked));
        App.Until(() => marked.Favorited, seconds: 20);
        Assert.False(Detail.Active!.Favorited);
    }
}
