using Velkor.App.Tests.Shell;
using Velkor.Articles;
using Velkor.Backend.Controls;
using Velkor.Engine;
using Velkor.Mail;
using Velkor.Profile;
using Velkor.Services.Mail;
using Velkor.Testing;
using Velkor.UI;

namespace Velkor.App.Tests;

/// <summary>The inbox and the newspaper.</summary>
public sealed class MailTests : ShellTest
{
    Inbox Inbox => App.Await(() => MailService.Instance.Find(default)).Data!;

    [Fact]
    public void A_letter_is_read_and_its_gift_taken()
    {
        App.Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(30);
        App.Await(() => ProfileService.Instance.SetProfileStatusAsActive());
        App.Clock.Advance(TimeSpan.FromDays(8));
        using (App.Run.Enter()) Navigation.NavigateToMail(LayoutDefinitions.MailTabs.Inbox);
        Settle();
        // it comes while they look
        App.Await(() => ProfileService.Instance.SetProfileStatusAsActive());
        App.Until(() => App.Sees(Role.Button, "Good to see you"));
        App.Wait(1);
        App.Screenshot("inbox", new WindowShape(750, 1334));
        App.Find(Role.Button, "Good to see you").Press();
        App.Wait(1);
        App.Screenshot("letter", new WindowShape(750, 1334));
        // also while the news of it are on their way
        App.Backend.Controls.Delay("mail://mail_instances/find_available", TimeSpan.FromSeconds(20));
        App.Backend.Controls.Delay("mail://mail_instances/claim", TimeSpan.FromSeconds(2));
        App.FindAll(Role.Button).First(static button => button.Label == "Claim").Press();
        // and for whoever has gone on before they had it, and comes back
        Open(LayoutDefinitions.GetSettingsScreen());
        App.Wait(5);
        using (App.Run.Enter()) Navigator.NavigateBack();
        Settle();
        Assert.False(App.Sees(Role.Button, "Good to see you"));
        App.Find(Role.Button, "Claim").Press();
        App.Until(() => !App.Sees(Role.Button, "Claim"));
        Assert.True(App.SeesText("No post today"));
        // home has heard as little of the packs
        App.Backend.Controls.Delay("packs://pack_instances/find", TimeSpan.FromSeconds(20));
        using (App.Run.Enter()) Navigator.NavigateBack();
        Settle();
        Assert.False(App.Sees(Role.Button, "Open all"));
        App.Backend.Controls.RestoreRoutes();
        Assert.Empty(Inbox.Letters);

        // whoever presses Enter has read a letter without a gift, and does not throw it away
        LetterPopup? letter = null;
        using (App.Run.Enter()) letter = PopupManager.Instance!.Open<LetterPopup>(PopupKind.Mail, static letter => letter.Show(new("letter", null, default, new("Three good places", "", null, null))));
        App.Wait(1);
        App.Press(Key.Enter);
        Assert.Equal(PopupEnd.Cancelled, App.Await(() => letter!.Ended));
    }

    [Fact]
    public void Pictures_in_articles_are_as_large_as_they_are_but_never_wider_than_the_paper()
    {
        SceneObject paper = null!;
        App.Open(root =>
        {
            paper = root.AddScrollingPage();
            ArticlePicture.Add(paper, URLs.GetNewsImageUrl("header-opening-day.jpg"));
            ArticlePicture.Add(paper, URLs.GetPropImageUrl("wheel"));
        });
        App.Until(() => paper.Children[1].Transform.Height == 480);
        var wide = paper.Children[0].Transform;
        App.Until(() => MathF.Abs(wide.Height - wide.Width * 675 / 1200) < 1);
    }

    [Fact]
    public void A_search_that_was_put_away_does_not_come_back()
    {
        Open(LayoutDefinitions.GetArticlesScreen());
        App.Until(() => App.SeesText("Your first list"));
        App.Find(Role.Button, "Search the news").Press();
        App.Type("zebra");
        App.Until(() => App.SeesText("No article fits."));
        App.Find(Role.Button, "Search the news").Press();
        App.Until(() => App.SeesText("Your first list"));
        App.Find(Role.Button, "Search the news").Press();
        App.Find(Role.Button, "Your first list").Press();
        Settle();
        App.Press(Key.Escape);
        Settle();
        App.Wait(1);
        Assert.True(App.SeesText("Your first list"));
    }

    [Fact]
    public void A_film_in_an_article_rests_under_a_message()
    {
        App.Resize(new WindowShape(750, 2600));
        Open(LayoutDefinitions.GetArticleDetailScreen(new("printings")));
        App.Until(Plays);
        PopupManager.Existing.Instantiate("The film cannot be followed meanwhile.", "Read this");
        App.Until(() => !Plays());
        PopupManager.Existing.ClearAllPopups();
        App.Until(Plays);

        bool Plays() => App.Stage.Root.GetBelow<VideoPanel>() is { IsPlaying: true };
    }

    [Fact]
    public void The_newspaper_is_read_liked_and_cut_out()
    {
        Open(LayoutDefinitions.GetArticlesScreen());
        App.Until(() => App.SeesText("Your first list"));
        App.Wait(1);
        App.Screenshot("news", new WindowShape(750, 1334));
        App.Find(Role.Button, "Your first list").Press();
        Settle();
        App.Resize(new WindowShape(750, 2600));
        App.Until(() => App.Sees(Role.Button, "Claim"));
        App.Wait(1);
        App.Screenshot("article");
        App.Find(Role.Button, "I like it").Press();
        App.Until(() => App.Sees(Role.Button, "I don't like it any more"));
        var coins = ProfileManager.Existing.Current!.Coins;
        App.Find(Role.Button, "Claim").Press();
        App.Until(() => !App.Sees(Role.Button, "Claim"));
        Assert.Equal(coins + 100, ProfileManager.Existing.Current!.Coins);
        var article = App.Await(() => ArticleService.Instance.Find("first-list", default)).Data!;
        Assert.Equal((true, false), (article.Liked, article.IsNew));
    }

    [Fact]
    public void A_gift_whose_answer_was_lost_can_be_cut_out_until_it_was_seen()
    {
        Open(LayoutDefinitions.GetArticleDetailScreen(new("first-list")));
        App.Resize(new WindowShape(750, 2600));
        App.Until(() => App.Sees(Role.Button, "Claim"));
        var coins = ProfileManager.Existing.Current!.Coins;
        App.ExpectError("can't connect");
        App.Backend.Controls.Fail("articles://claimable_widget_instances/claim", new RouteFailure { LosesAnswer = true, Times = 3 });
        App.Find(Role.Button, "Claim").Press();
        App.Until(() => App.Sees(Role.Button, "OK"), seconds: 60);
        App.Find(Role.Button, "OK").Press();
        App.Until(() => ProfileManager.Existing.Current!.Coins == coins + 100);
        App.Wait(1);
        App.Find(Role.Button, "Claim").Press();
        App.Until(() => !App.Sees(Role.Button, "Claim"));
        Assert.Equal(coins + 100, ProfileManager.Existing.Current!.Coins);
    }

    [Fact]
    public void Whoever_takes_a_like_back_has_the_last_word_also_when_it_had_to_be_sent_again()
    {
        Open(LayoutDefinitions.GetArticleDetailScreen(new("first-list")));
        App.ExpectError("articles/like");
        App.Backend.Controls.Fail("articles://articles/like", new RouteFailure { Status = 502, Times = 1 });
        App.Find(Role.Button, "I like it").Press();
        App.Find(Role.Button, "I don't like it any more").Press();
        App.Wait(3);
        Assert.True(App.Sees(Role.Button, "I like it"));
        Assert.False(App.Await(() => ArticleService.Instance.Find("first-list", default)).Data!.Liked);
    }

    [Fact]
    public void An_article_is_liked_and_talked_about_from_the_list()
    {
        Open(LayoutDefinitions.GetArticlesScreen());
        App.Until(() => App.SeesText("Your first list"));
        var before = App.Await(() => ArticleService.Instance.Find("first-list", default)).Data!;
        App.Find(Role.Button, $"I like it {before.Likes}").Press(2);
        App.Until(() => App.Sees(Role.Button, $"I don't like it any more {before.Likes + 1}"));
        App.Until(() => App.Await(() => ArticleService.Instance.Find("first-list", default)).Data!.Liked);
        App.Screenshot("news-liked", new WindowShape(750, 1334), new WindowShape(400, 700));
        App.Resize(new WindowShape(750, 1334));
        // what others say about it is for members
        using (App.Run.Enter()) BecomeMember();
        App.FindAll(Role.Button).First(static button => button.Label.StartsWith("Comments ")).Press();
        Settle();
        App.Until(() => App.Stage.Root.GetBelow<Velkor.Feeds.FeedTray>() is { Owner.IsActive: true });
    }

    [Fact]
    public void Whoever_goes_back_before_the_server_has_heard_them_finds_in_the_list_what_they_have_read_and_liked()
    {
        Open(LayoutDefinitions.GetArticlesScreen());
        App.Until(() => App.SeesText("Your first list"));
        var stickers = CountStickers();
        foreach (var deed in new[] { "view", "like" }) App.Backend.Controls.Delay($"articles://articles/{deed}", TimeSpan.FromSeconds(2));
        App.Find(Role.Button, "Your first list").Press();
        Settle();
        App.Find(Role.Button, "I like it").Press();
        App.Press(Key.Escape);
        Settle();
        App.Until(() => App.FindAll(Role.Button).Exists(static button => button.Label.StartsWith("I don't like it any more", StringComparison.Ordinal)) && CountStickers() == stickers - 1);

        int CountStickers() => App.Stage.Root.GetAllBelow<Label>().Count(static label => ((IWritten)label).PlainText == "New");
    }

    [Fact]
    public void Cards_for_which_an_article_is_too_narrow_can_be_pushed_aside()
    {
        Open(LayoutDefinitions.GetArticleDetailScreen(new("printings")));
        App.Until(() => App.Stage.Root.GetAllBelow<CollectibleSlotView>().Count == 6);
        var slots = App.Stage.Root.GetAllBelow<CollectibleSlotView>();
        var cards = App.FindAll(Role.Button).FindAll(button => slots.Exists(slot => button.Object.IsBelow(slot.Owner)));
        Assert.True(App.Stage.Drawing.SeenArea(slots[5].Owner).IsEmpty);
        cards[2].Drag(-300, 0);
        App.Until(() => !App.Stage.Drawing.SeenArea(slots[5].Owner).IsEmpty);
        // the page goes on when it is pushed over them
        var title = App.FindText("Eight ways to print a card").Object;
        cards[3].Drag(0, 300);
        App.Until(() => App.Stage.Drawing.SeenArea(title).IsEmpty);
    }

    [Fact]
    public void Whoever_comes_back_to_an_article_goes_on_where_they_were()
    {
        Open(LayoutDefinitions.GetArticleDetailScreen(new("printings")));
        App.Until(() => App.Stage.Root.GetBelow<VideoPanel>() is not null);
        var film = App.Stage.Root.GetBelow<VideoPanel>();
        Open(LayoutDefinitions.GetArticlesScreen());
        using (App.Run.Enter()) Navigator.NavigateBack();
        Settle();
        App.Wait(2);
        Assert.Same(film, App.Stage.Root.GetBelow<VideoPanel>());
    }

    [Fact]
    public void What_the_server_refuses_is_taken_back()
    {
        Open(LayoutDefinitions.GetArticleDetailScreen(new("first-list")));
        App.Until(() => App.Sees(Role.Button, "I like it"));
        App.ExpectError("500");
        App.Backend.Controls.Fail("articles://articles/like", new());
        App.Find(Role.Button, "I like it").Press();
        App.Until(() => App.FindAll(Role.Dialog).Count > 0);
        Assert.True(App.Sees(Role.Button, "I like it"));
    }
}
