using System.Text.Json;
using Velkor.App.Tests.Shell;
using Velkor.Authorization;
using Velkor.Backend.Controls;
using Velkor.Backend.Worlds;
using Velkor.Collectibles;
using Velkor.CollectorTimeline;
using Velkor.Engine;
using Velkor.Settings;
using Velkor.SortFilter;
using Velkor.Testing;
using Velkor.Testing.Living;
using Velkor.UI;

namespace Velkor.App.Tests;

public sealed class CollectorTimelineTests() : ShellTest("Zenquo", isMember: true)
{
    static readonly WindowShape Phone = new(750, 1334);

    [Fact]
    public void Posts_whose_cards_cannot_be_had_come_with_them_once_the_line_is_good_again()
    {
        App.Wait(60);
        App.Backend.Controls.Fail("collectibles://collectible_binder/find", new RouteFailure { Status = 500 });
        App.ExpectError("500");
        Open(LayoutDefinitions.GetCollectorTimelinePostsScreen(null));
        App.Until(() => App.Sees(Role.Button, "Try again"));
        App.Backend.Controls.RestoreRoutes();
        App.Until(() => App.Stage.Root.GetAllBelow<CollectorTimelinePostView>().Exists(static post => post.Owner.GetAllBelow<CardPlace>().Exists(static place => place.Card is not null)), seconds: 31);
    }

    [Fact]
    public void Cards_are_shown_to_everybody_and_taken_back()
    {
        AuthorizationManager.HasWarnedCommentRules.p_Value = true;
        App.Wait(60);
        Open(LayoutDefinitions.GetCollectorTimelinePostsScreen(null));
        App.Until(() => App.Sees(Role.Button, "Trade"));
        App.Wait(3);
        App.Screenshot("timeline", Phone);
        App.Find(Role.Button, "New post").Press();
        App.Until(() => App.Sees(Role.Button, "Cards and words"));
        App.Wait(2);
        App.Screenshot("timeline-menu", Phone);
        App.Find(Role.Button, "Cards and words").Press();
        App.Until(() => App.Sees(Role.Button, "Choose cards"));
        App.Find(Role.TextField).Object.Get<TextField>()!.Text = "Three lanterns!";
        App.Step(2);
        App.Wait(1);
        App.Screenshot("timeline-editor", Phone);

        App.Backend.Controls.Fail("social://collector_timelines", new RouteFailure { Status = 500 });
        App.ExpectError("500");
        App.Find(Role.Button, "Post").Press();
        App.Wait(4);
        App.Screenshot("timeline-failed", Phone);
        App.Backend.Controls.RestoreRoutes();
        App.Press(Key.Escape);
        App.Wait(1);
        App.Find(Role.Button, "Post").Press();
        App.Until(() => App.SeesText("Three lanterns!") && !App.Sees(Role.Button, "Post"));
        App.Wait(2);
        App.Screenshot("timeline-mine", Phone);
        var mine = App.Await(() => CollectorTimelineService.Instance.GetPostsInfo(new(IsPersonal: true), 1, default)).Data!;
        Assert.Equal("Three lanterns!", Assert.Single(mine.Things).Text);

        App.Find(Role.Button, "More").Press();
        App.Until(() => App.Sees(Role.Button, "Delete"));
        App.Find(Role.Button, "Delete").Press();
        App.Until(() => App.SeesText("Delete this post?"));
        App.FindAll(Role.Button).Last(static found => found.Label == "Delete").Press();
        App.Until(() => App.SeesText("Show what you have drawn."));
        App.Screenshot("timeline-empty", Phone);
    }

    [Fact]
    public void Who_likes_a_post_is_read_beside_the_way_to_trade_and_not_on_the_cards()
    {
        App.Resize(Phone);
        App.Wait(60);
        using var friend = App.NewClient();
        friend.App = "zenquo";
        App.Meanwhile(() => friend.BecomeMember(Regular.Friend));
        var post = App.Await(() => CollectorTimelineService.Instance.GetPostsInfo(new(), 1, default)).Data!.Things[0];
        App.Meanwhile(() => friend.Post("social://collector_timelines/like", $$"""{"preferences": {"{{post.Id}}": true} }"""));
        Open(LayoutDefinitions.GetCollectorTimelinePostsScreen(null));
        App.Until(() => App.SeesText(Regular.Friend));
        App.Wait(1);
        App.Screenshot("timeline-liked");
        var (words, like) = (App.FindText(Regular.Friend).Object, App.FindText(Regular.Friend).Object.GetAbove<LikeButton>()!.Owner);
        Assert.InRange(words.Transform.Width, 1, like.Transform.Width);
        Assert.InRange(words.Get<Label>()!.Measure(Axis.Vertical).Preferred, 1, like.Parent!.Transform.Height);
    }

    [Fact]
    public void A_post_stays_unfolded_for_whoever_looks_at_one_of_its_cards_while_somebody_else_posts()
    {
        App.Resize(Phone);
        using var frieda = App.NewClient();
        using var ottilie = App.NewClient();
        frieda.App = ottilie.App = GameConfig.AppStringLower;
        App.Meanwhile(() => frieda.BecomeMember("FRIEDA"));
        App.Meanwhile(() => ottilie.BecomeMember("OTTILIE"));
        var cards = WorldCatalogue.Of("zenquo").Cards.Where(static card => !card.IsAward && card.Set.Availability != Availability.ComingSoon).Take(20).Select(static card => card.Id).ToList();
        App.Meanwhile(() => App.Backend.Controls.Grant(frieda.Profile!, JsonSerializer.Serialize(new { collectibles = cards.ToDictionary(static card => card, static _ => 1) })));
        var items = JsonSerializer.Serialize(cards.Select(static card => new Dictionary<string, string> { [card] = "collectible" }));
        App.Meanwhile(() => frieda.Post("social://collector_timelines", $$"""{"post_text": "All my lanterns!", "items": {{items}} }"""));
        Open(LayoutDefinitions.GetCollectorTimelinePostsScreen(null));
        App.Until(() => App.Sees(Role.Button, "+13"));
        App.Find(Role.Button, "+13").Press();
        App.Find(Role.List).Scroll(-7);
        App.Until(() => App.Sees(Role.Button, "Fewer"));
        App.Wait(1);
        App.FindAll(Role.Button).First(static found => found.Object.Get<CardPlace>() is not null).Press();
        App.Until(() => !App.Sees(Role.Button, "Fewer"));
        Settle();
        App.Meanwhile(() => ottilie.Post("social://collector_timelines", """{"post_text": "And I have none"}"""));
        App.Press(Key.Escape);
        Settle();
        App.Wait(2);
        Assert.True(App.Sees(Role.Button, "Fewer"));
    }

    [Fact]
    public void Whoever_shows_one_thing_right_after_another_reads_that_they_wait_and_keeps_their_words()
    {
        AuthorizationManager.HasWarnedCommentRules.p_Value = true;
        Open(LayoutDefinitions.GetCollectorTimelinePostCreationScreen(new(TimelinePostInfoType.Regular)));
        App.Find(Role.TextField).Type("Three lanterns!");
        Assert.True(App.Await(() => CollectorTimelineService.Instance.AddPost(new TimelineDraft(TimelinePostInfoType.Regular, "Two lanterns!", [], 0), "press")).IsSuccess);
        App.ExpectError("People wait a little");
        App.Find(Role.Button, "Post").Press();
        App.Until(() => App.SeesText("A little patience: you have just written something."));
        App.Find(Role.Button, "OK").Press();
        App.Wait(5);
        Assert.Equal("Three lanterns!", App.Find(Role.TextField).Value);
        App.Find(Role.Button, "Post").Press();
        App.Until(() => App.SeesText("Three lanterns!") && !App.Sees(Role.Button, "Post"));
    }

    [Fact]
    public void A_link_that_is_pressed_twice_takes_no_words_without_an_answer()
    {
        AuthorizationManager.HasWarnedCommentRules.p_Value = true;
        Open(LayoutDefinitions.GetCollectorTimelinePostCreationScreen(new(TimelinePostInfoType.Regular)));
        App.Find(Role.TextField).Type("Three lanterns!");
        for (var press = 0; press < 2; press++)
        {
            DeepLinkManager.TakeAddress("velkor://missions");
            App.Wait(0.5);
        }
        Assert.True(App.SeesText("What lies on this leaf will be lost."));
        App.Press(Key.Escape);
        Settle();
        Assert.Equal("Three lanterns!", App.Find(Role.TextField).Value);
    }

    [Fact]
    public void Whoever_wants_to_trade_after_a_post_or_for_a_card_reads_that_the_other_one_is_there()
    {
        using var frieda = App.NewClient();
        frieda.App = GameConfig.AppStringLower;
        App.Meanwhile(() => frieda.BecomeMember("FRIEDA"));
        App.Meanwhile(() => frieda.Post("social://collector_timelines", """{"post_text": "Three lanterns!"}"""));
        Open(LayoutDefinitions.GetCollectorTimelinePostsScreen(null));
        App.Until(() => App.SeesText("Three lanterns!"));
        App.FindAll(Role.Button).First(static found => found.Label == "Trade").Press();
        App.Until(() => App.SeesText("Online"));

        var card = App.Await(() => CollectibleManager.Existing.GetCollectiblesWithCount(new() { ProfileId = frieda.Profile!, Mode = CollectionMode.MY_CARDS, PageCount = 1 })).Data!.Things[0];
        using (App.Run.Enter()) new CollectibleDetail.CollectibleDetailInitializationData(CollectibleDetail.CollectibleDetailModeData.SomeoneElsesCard) { CollectibleList = [card], OwnerProfileId = frieda.Profile }.Open();
        App.Until(() => App.FindAll(Role.Button).Exists(static found => found.Label == "Trade" && found.IsInteractable));
        App.Wait(1);
        App.Find(Role.Button, "Trade").Press();
        App.Until(() => App.SeesText("Online"));
    }

    [Fact]
    public void Whoever_comes_home_finds_there_what_they_have_just_shown()
    {
        App.Resize(new WindowShape(750, 4000));
        App.Wait(60);
        Open(LayoutDefinitions.GetCollectorTimelinePostsScreen(null));
        Assert.True(App.Await(() => CollectorTimelineService.Instance.AddPost(new TimelineDraft(TimelinePostInfoType.Regular, "Three lanterns!", [], 0), "press")).IsSuccess);
        Open(LayoutDefinitions.GetHomeScreen(), clearStack: true);
        App.Until(() => App.SeesText("Three lanterns!"));
        // from there one comes to it, also when what is oldest stands first
        new KeptOrder(0, []).Keep(AppSettings.PublicAllCollectorTimelineSortFilter);
        App.FindAll(Role.Button).First(found => found.Label == ProfileManager.Existing.Current!.Username && found.Object.Name == "Post").Press();
        App.Until(() => App.Sees(Role.Button, "New post"));
        App.Wait(1);
        App.Until(() => App.SeesText("Three lanterns!"));
    }

    [Fact]
    public void What_somebody_has_muted_and_reported_is_not_at_home_either()
    {
        App.Resize(new WindowShape(750, 4000));
        App.Wait(60);
        // home asks anew only after some minutes
        App.Clock.Advance(TimeSpan.FromMinutes(6));
        Open(LayoutDefinitions.GetHomeScreen(), clearStack: true);
        var gone = Newest();
        App.Until(() => gone.All(App.SeesText));
        Open(LayoutDefinitions.GetCollectorTimelinePostsScreen(null));
        foreach (var (word, yes) in new[] { ("Mute", "Yes"), ("Report", "Report") })
        {
            App.Until(() => App.Sees(Role.Button, "Trade"));
            App.Wait(1);
            App.FindAll(Role.Button).First(static found => found.Label == "More").Press();
            App.Until(() => App.Sees(Role.Button, word));
            App.Wait(0.5);
            App.Find(Role.Button, word).Press();
            App.Until(() => App.FindAll(Role.Dialog).Count == 1 && App.Sees(Role.Button, yes));
            App.Wait(0.5);
            App.Find(Role.Button, yes).Press();
            App.Wait(2);
        }
        Open(LayoutDefinitions.GetHomeScreen(), clearStack: true);
        App.Until(() => Newest().All(App.SeesText));
        Assert.DoesNotContain(gone, App.SeesText);

        // the words of those that home has room for
        List<string> Newest() => App.Await(() => CollectorTimelineService.Instance.GetPostsInfo(new(), 1, default, pageCount: 2)).Data!.Things.ToList().ConvertAll(static post => post.Text);
    }

    [Fact]
    public void Whoever_reads_further_down_stays_there_when_others_show_something_and_when_they_mute_somebody()
    {
        App.Resize(new WindowShape(750, 2400));
        App.Wait(60);
        using var other = App.NewClient();
        other.App = "zenquo";
        App.Meanwhile(() => other.BecomeMember("FRIEDA"));
        var read = App.Await(() => CollectorTimelineService.Instance.GetPostsInfo(new(), 1, default)).Data!.Things[8];
        Open(LayoutDefinitions.GetCollectorTimelinePostsScreen(null, read.Id));
        App.Until(() => App.SeesText(read.Text));
        Open(LayoutDefinitions.GetTradeScreen());
        for (var number = 1; number <= 4; number++)
        {
            App.Clock.Advance(TimeSpan.FromSeconds(6));
            App.Meanwhile(() => other.Post("social://collector_timelines", $$"""{"post_text": "Lantern number {{number}}"}"""));
        }
        App.Press(Key.Escape);
        App.Until(() => App.Sees(Role.Button, "New post"));
        App.Wait(2);
        Assert.True(App.SeesText(read.Text));

        App.FindAll(Role.Button).Last(static found => found.Label == "More").Press();
        App.Until(() => App.Sees(Role.Button, "Mute"));
        App.Wait(0.5);
        App.Find(Role.Button, "Mute").Press();
        App.Until(() => App.Sees(Role.Button, "Yes"));
        App.Wait(0.5);
        App.Find(Role.Button, "Yes").Press();
        App.Wait(3);
        Assert.True(App.SeesText(read.Text));
    }

    [Fact]
    public void Whoever_comes_for_one_post_sees_it_below_all_others()
    {
        var posts = Enumerable.Range(1, 20).Select(number =>
        {
            App.Clock.Advance(TimeSpan.FromMinutes(10));
            return App.Await(() => CollectorTimelineService.Instance.AddPost(new TimelineDraft(TimelinePostInfoType.Regular, $"Lantern number {number}", [], 0), $"press {number}")).Data!.Id;
        }).ToList();
        App.Await(() => DeepLinkManager.Existing.Navigate($"timeline:personal:{posts[0]}", DeepLinkSource.MISSION));
        App.Until(() => App.SeesText("Lantern number 1"));
    }

    [Fact]
    public void Whoever_follows_a_link_to_posts_learns_when_they_are_switched_off_for_a_while()
    {
        AppRunTest.Settings("[Application]\nBundleName = Zenquo\n[FeatureStates]\nCollectorTimeline = TempOff");
        Assert.False(App.Await(() => DeepLinkManager.Existing.Navigate("timeline:public:5", DeepLinkSource.MISSION)));
        App.Until(() => App.SeesText("This is not available at the moment."));
    }

    [Fact]
    public void Whoever_chooses_another_language_behind_a_list_on_a_bad_line_is_told_of_no_error()
    {
        AuthorizationManager.HasWarnedCommentRules.p_Value = true;
        Open(LayoutDefinitions.GetCollectorTimelinePostCreationScreen(new(TimelinePostInfoType.WishList)));
        Open(LayoutDefinitions.GetSettingsScreen());
        App.Backend.Controls.Fail("collectibles://collectible_binder/find", new RouteFailure { Status = 500 });
        using (App.Run.Enter()) LocalizationManager.Instance.ChooseLanguage(Language.Named("German")!);
        App.Wait(5);
        Assert.False(PopupManager.Existing.IsShowing);
    }

    [Fact]
    public void A_list_is_shown_to_everybody_and_the_person_stays_where_they_are()
    {
        AuthorizationManager.HasWarnedCommentRules.p_Value = true;
        // whoever has nothing on it yet is led to it
        Open(LayoutDefinitions.GetCollectorTimelinePostCreationScreen(new(TimelinePostInfoType.WishList)));
        App.Find(Role.Button, "Post").Press();
        App.Until(() => App.SeesText("Your wish list is empty."));
        Settle();
        App.Find(Role.Button, "Open the list").Press();
        App.Until(() => App.SeesText("What you are looking for belongs here."));
        var card = App.Await(() => CollectibleManager.Existing.GetCollectiblesWithCount(new() { ProfileId = ProfileManager.Existing.ProfileId, Mode = CollectionMode.ALL_CARDS, PageCount = 1 })).Data!.Things[0];
        App.Await(() => CollectibleManager.Existing.SetWishListPreferences(new() { CollectibleIdsAndStatus = new() { [card.Id] = true } }));
        Open(LayoutDefinitions.GetTradeScreen());
        Open(LayoutDefinitions.GetOtherUserCardListScreen(OwnProfile.Current.Model!, ListSectionType.Wishlist));
        App.Until(() => App.Sees(Role.Button, "Share On Timeline"));
        App.Find(Role.Button, "Share On Timeline").Press();
        App.Until(() => App.Sees(Role.Button, "Open the list"));
        App.Wait(1);
        App.Find(Role.Button, "Open the list").Press();
        App.Until(() => !App.Sees(Role.Button, "Post"));
        App.Wait(1);
        App.Press(Key.Escape);
        App.Until(() => App.Sees(Role.Button, "Post"));
        App.Wait(1);
        App.Find(Role.Button, "Post").Press();
        App.Until(() => App.SeesText("Wish list added to your Timeline"));
        App.Until(() => App.Sees(Role.Button, "Share On Timeline"));
    }
}
