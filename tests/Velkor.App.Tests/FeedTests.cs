using Velkor.App.Tests.Shell;
using Velkor.Articles;
using Velkor.Authorization;
using Velkor.Backend.Controls;
using Velkor.Engine;
using Velkor.Feeds;
using Velkor.Services;
using Velkor.Testing;
using Velkor.UI;

namespace Velkor.App.Tests;

public sealed class FeedTests() : ShellTest(isMember: true)
{
    static readonly WindowShape Phone = new(750, 1334);

    /// <summary>Where something is written, and not what is searched for.</summary>
    TextField Slip => App.FindAll(Role.TextField).First(static found => found.Label is "Write a comment" or "Reply").Object.Get<TextField>()!;

    void Write(string text)
    {
        App.FindAll(Role.Button).First(static button => button.Label == "Write a comment").Press();
        App.Until(() => App.FindAll(Role.TextField).Count > 0);
        App.Wait(1);
        Slip.Text = text;
        App.Step(2);
        App.Find(Role.Button, "Post").Press();
    }

    [Fact]
    public void After_some_weeks_a_paper_can_only_be_read()
    {
        App.Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(90);
        var paper = App.Await(() => ArticleService.Instance.Find([], "", default)).Data!.First(static article => article.Id.StartsWith("monday-", StringComparison.Ordinal));
        var feed = new FeedAddress(FeedType.Articles, paper.Id);
        var said = App.Await(() => FeedService.Instance.PostComment(feed, "A good read", "press")).Data!.PostId!;
        App.Clock.Advance(TimeSpan.FromDays(29));
        Open(LayoutDefinitions.GetArticleDetailScreen(new(paper.Id, CommentButtonClicked: true)));
        App.Until(() => App.SeesText("A good read"), seconds: 30);
        App.Wait(2);
        App.Find(Role.Button, "Clear all").Press();
        App.Wait(2);
        App.Screenshot("article-closed", new WindowShape(750, 1334));
        Assert.True(App.SeesText("Nobody can add anything here any more.") && !App.Sees(Role.Button, "Write a comment"));
        Open(LayoutDefinitions.GetThreadsScreen(new(said, ShowThreadTitle: true)));
        App.Until(() => App.SeesText("Nobody can add anything here any more."));
        App.ExpectError("feed_posts/post");
        Assert.Equal(ErrorCodes.NO_FEED_FOUND_FOR_SOURCE_ID, App.Await(() => FeedService.Instance.PostComment(feed, "Too late", "press 2")).ServerCode);
    }

    [Fact]
    public void What_was_said_long_ago_is_found_as_well()
    {
        App.Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(90);
        List<FeedPostModel> old = [];
        for (var visit = 0; visit < 9 && old.Count == 0; visit++)
        {
            App.Clock.Advance(TimeSpan.FromDays(3));
            old = [.. App.Await(() => FeedService.Instance.FindFeed(new(FeedType.Trade), new(), 2, default)).Data!.Things];
        }
        Open(LayoutDefinitions.GetTradeFeedScreen());
        App.Until(() => App.Sees(Role.Button, "Search the comments"));
        App.Find(Role.Button, "Search the comments").Press();
        App.Backend.Controls.Delay("feed://feed_posts/find_feed", TimeSpan.FromSeconds(1));
        App.Type($"{old[^1].Author.Username} {old[^1].Text[..20]}");
        App.Wait(1);
        Assert.False(App.SeesText("Nothing fits what you are looking for."));
        App.Until(() => App.SeesText(old[^1].Text));
    }

    [Fact]
    public void Whoever_comes_back_from_a_thread_finds_it_where_it_was_though_others_have_written_meanwhile()
    {
        using var other = App.NewClient();
        App.Meanwhile(() => other.BecomeMember("FRIEDA"));
        App.Wait(40);
        Open(LayoutDefinitions.GetTradeFeedScreen());
        var read = App.Await(() => FeedService.Instance.FindFeed(new(FeedType.Trade), new(), 1, default)).Data!.Things[12];
        for (var turns = 0; turns < 50 && !App.SeesText(read.Text); turns++)
        {
            App.Find(Role.List).Scroll(-3);
            App.Wait(0.2);
        }
        App.FindText(read.Text).Press();
        App.Until(() => !App.Sees(Role.Button, "Search the comments"));
        for (var number = 1; number <= 4; number++)
        {
            App.Clock.Advance(TimeSpan.FromSeconds(31));
            App.Meanwhile(() => other.Post("feed://feed_posts/post", $$"""{"feed_definition_id": "trading:", "comment": "Moth number {{number}}"}"""));
        }
        Settle();
        App.Press(Key.Escape);
        App.Until(() => App.Sees(Role.Button, "Search the comments"));
        App.Wait(2);
        Assert.True(App.SeesText(read.Text));
    }

    [Fact]
    public void What_somebody_has_taken_back_goes_when_another_one_likes_it()
    {
        using var other = App.NewClient();
        App.Meanwhile(() => other.BecomeMember("FRIEDA"));
        var said = App.Meanwhile(() => other.Post("feed://feed_posts/post", """{"feed_definition_id": "trading:", "comment": "Who has a moth twice?"}""")).Data.GetProperty("post_id").GetString();
        Open(LayoutDefinitions.GetTradeFeedScreen());
        App.Until(() => App.SeesText("Who has a moth twice?"));
        App.Meanwhile(() => other.Post("feed://feed_posts/delete", $$"""{"post_id": "{{said}}"}"""));
        App.ExpectError("There is no such comment");
        App.FindAll(Role.Button).First(static found => found.Label == "Like").Press();
        App.Until(() => App.SeesText("This is no longer there.") && !App.SeesText("Who has a moth twice?"));
    }

    [Fact]
    public void Whoever_likes_a_comment_by_keys_stays_at_its_heart()
    {
        using var other = App.NewClient();
        App.Meanwhile(() => other.BecomeMember("FRIEDA"));
        App.Meanwhile(() => other.Post("feed://feed_posts/post", """{"feed_definition_id": "trading:", "comment": "Who has a moth twice?"}"""));
        Open(LayoutDefinitions.GetTradeFeedScreen());
        App.Until(() => App.Sees(Role.Button, "Like"));
        App.Find(Role.Button, "Like").Object.Get<Button>()!.Select();
        App.Press(Key.Enter);
        App.Wait(1);
        Assert.Equal("Take the like back", App.Stage.Input.Selection.Current?.Get<Button>()?.Label);
    }

    [Fact]
    public void Whoever_is_at_a_heart_does_not_come_to_that_of_a_newer_comment()
    {
        using var other = App.NewClient();
        App.Meanwhile(() => other.BecomeMember("FRIEDA"));
        App.Meanwhile(() => other.Post("feed://feed_posts/post", """{"feed_definition_id": "trading:", "comment": "Who has a moth twice?"}"""));
        Open(LayoutDefinitions.GetTradeFeedScreen());
        App.Until(() => App.Sees(Role.Button, "Like"));
        App.FindAll(Role.Button).First(static found => found.Label == "Like").Object.Get<Button>()!.Select();
        App.Clock.Advance(TimeSpan.FromSeconds(31));
        App.Meanwhile(() => other.Post("feed://feed_posts/post", """{"feed_definition_id": "trading:", "comment": "Or a beetle?"}"""));
        App.Stage.Root.GetAllBelow<ContentArea>().ForEach(static area => area.Renew());
        App.Until(() => App.SeesText("Or a beetle?"));
        App.Press(Key.Enter);
        App.Wait(1);
        var found = App.Await(() => FeedService.Instance.FindFeed(new(FeedType.Trade), new(), 1, default)).Data!.Things;
        Assert.False(found.First(static post => post.Text == "Or a beetle?").Liked);
    }

    [Fact]
    public void Home_counts_a_comment_as_long_as_it_is_there()
    {
        AuthorizationManager.HasWarnedCommentRules.p_Value = true;
        App.Resize(new WindowShape(750, 4000));
        var paper = App.Await(() => ArticleService.Instance.Find([], "", default)).Data![0];
        Open(LayoutDefinitions.GetArticleDetailScreen(new(paper.Id, CommentButtonClicked: true)));
        App.Wait(1);
        Write("A good read");
        App.Until(() => App.SeesText("A good read") && App.FindAll(Role.TextField).Count == 0);
        Open(LayoutDefinitions.GetHomeScreen(), clearStack: true);
        App.Until(() => App.Sees(Role.Button, $"Comments {paper.CommentCount + 1}"));

        Open(LayoutDefinitions.GetArticleDetailScreen(new(paper.Id, CommentButtonClicked: true)));
        App.Until(() => App.SeesText("A good read"));
        App.Wait(1);
        App.Find(Role.Button, "Delete this comment?").Press();
        App.Until(() => App.Sees(Role.Button, "OK"));
        App.Wait(1);
        App.Backend.Controls.Fail("feed://feed_posts/delete", new RouteFailure { LosesAnswer = true, Times = 1 });
        App.ExpectError("feed://feed_posts/delete");
        App.Find(Role.Button, "OK").Press();
        App.Until(() => !App.SeesText("A good read"));
        Open(LayoutDefinitions.GetHomeScreen(), clearStack: true);
        App.Until(() => App.Sees(Role.Button, $"Comments {paper.CommentCount}") && !App.Sees(Role.Button, $"Comments {paper.CommentCount + 1}"));
    }

    [Fact]
    public void Nothing_calls_for_answers_that_were_deleted_with_what_they_answered()
    {
        var asked = App.Await(() => FeedService.Instance.PostComment(new(FeedType.Trade), "Who has a moth twice?", "press")).Data!.PostId!;
        using var other = App.NewClient();
        App.Meanwhile(() => other.BecomeMember("FRIEDA"));
        App.Meanwhile(() => other.Post("feed://feed_posts/reply", $$"""{"parent_id": "{{asked}}", "comment": "I do"}"""));
        Open(LayoutDefinitions.GetMailScreen(0, [LayoutDefinitions.MailTabs.Threads, LayoutDefinitions.MailTabs.Inbox]));
        App.Until(() => App.SeesText("New replies") && Calls());
        App.Find(Role.Button, "Delete this comment?").Press();
        App.Until(() => App.Sees(Role.Button, "OK"));
        App.Wait(1);
        App.Find(Role.Button, "OK").Press();
        App.Until(() => App.SeesText("It is quiet here") && !Calls());

        bool Calls() => App.Find(Role.Tab, "Threads").Object.GetAllBelow<Label>().Exists(static label => label.Text == "1");
    }

    [Fact]
    public void The_envelope_counts_nothing_that_nobody_can_get_to_for_a_while()
    {
        var asked = App.Await(() => FeedService.Instance.PostComment(new(FeedType.Trade), "Who has a moth twice?", "press")).Data!.PostId!;
        using var other = App.NewClient();
        App.Meanwhile(() => other.BecomeMember("FRIEDA"));
        App.Meanwhile(() => other.Post("feed://feed_posts/reply", $$"""{"parent_id": "{{asked}}", "comment": "I do"}"""));
        // the packs that wait, and the answer
        SwitchOff("News");
        Open(LayoutDefinitions.GetMissionsScreen());
        App.Until(() => Counts("2"));
        SwitchOff("News", "Threads");
        Open(LayoutDefinitions.GetCraftingScreen());
        App.Until(() => Counts("1"));

        static void SwitchOff(params string[] features) =>
            AppRunTest.Settings($"[Application]\nBundleName = Pellan\n[FeatureStates]\n{string.Join('\n', features.Select(static feature => $"{feature} = TempOff"))}");

        bool Counts(string number) => App.Find(Role.Button, "Inbox").Object.GetAllBelow<Label>().Exists(label => label.Text == number);
    }

    [Fact]
    public void Whoever_reads_what_was_said_long_ago_reads_who_has_said_it()
    {
        App.Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(90);
        using var other = App.NewClient();
        App.Meanwhile(() => other.BecomeMember("WilhelminaWaldmann"));
        var said = App.Meanwhile(() => other.Post("feed://feed_posts/post", """{"feed_definition_id": "trading:", "comment": "Who has a moth twice?"}""")).Data.GetProperty("post_id").GetString()!;
        App.Clock.Advance(TimeSpan.FromDays(8));
        Open(LayoutDefinitions.GetThreadsScreen(new(said, ShowThreadTitle: true)));
        App.Until(() => App.SeesText("Who has a moth twice?"));
        App.Screenshot("thread-old", Phone);
        Assert.Empty(Legibility.FindCutWords(App, []));
    }

    /// <summary>Such as an address: the slip keeps its width, and with it all that can be done there.</summary>
    [Fact]
    public void A_word_longer_than_a_line_is_broken()
    {
        var other = App.NewClient();
        App.Meanwhile(() => other.BecomeMember("FRIEDA"));
        App.Meanwhile(() => other.Post("feed://feed_posts/post", $$"""{"feed_definition_id": "trading:", "comment": "{{new string('W', 150)}}"}"""));
        Open(LayoutDefinitions.GetTradeFeedScreen());
        App.Until(() => App.SeesText("FRIEDA"));
        App.Wait(1);
        App.Screenshot("talk-long-word", Phone);
        Assert.InRange(App.FindAll(Role.Button).First(static found => found.Object.Name == "Slip").Object.Transform.Width, 1, 750);
    }

    [Fact]
    public void What_somebody_answers_is_seen_below_many_others()
    {
        AuthorizationManager.HasWarnedCommentRules.p_Value = true;
        var asked = App.Await(() => FeedService.Instance.PostComment(new(FeedType.Trade), "Who has a moth twice?", "press")).Data!.PostId!;
        for (var number = 1; number <= 60; number++) App.Await(() => FeedService.Instance.ReplyToComment(asked, $"Moth number {number}", $"press {number}"));
        App.Wait(40);
        Open(LayoutDefinitions.GetThreadsScreen(new(asked, false)));
        App.Until(() => App.SeesText("Who has a moth twice?"));
        Write("The last word");
        App.Until(() => App.SeesText("The last word") && App.FindAll(Role.TextField).Count == 0);
    }

    [Fact]
    public void What_is_said_arrives_or_stays_to_be_said_again()
    {
        AuthorizationManager.HasWarnedCommentRules.p_Value = true;
        App.Wait(40);
        // their clock was ahead when they last wrote
        new FeedAddress(FeedType.Trade).LastComment.p_Value = App.Clock.GetUtcNow().UtcDateTime.AddDays(30);
        Open(LayoutDefinitions.GetTradeFeedScreen());
        App.Until(() => App.SeesText("Who needs what?"));
        App.Wait(3);
        App.Screenshot("talk", Phone);
        App.ExpectError("This is not said here");
        Write("You fucking moth");
        App.Until(() => App.SeesText("Please choose other words."));
        App.Screenshot("talk-refused", Phone);
        App.Press(Key.Escape);
        App.Wait(1);
        Assert.Contains(App.FindAll(Role.TextField), static field => field.Object.Get<TextField>()!.Text == "You fucking moth");
        App.FindAll(Role.TextField)[^1].Object.Get<TextField>()!.Text = "Who has a moth twice?";
        App.Step(2);
        App.Screenshot("talk-writing", Phone);
        App.Find(Role.Button, "Post").Press();
        App.Until(() => App.SeesText("Who has a moth twice?") && App.FindAll(Role.TextField).Count == 0);
        var mine = App.Await(() => FeedService.Instance.FindFeed(new(FeedType.Trade), new(), 1, default)).Data!.Things[0];
        Assert.Equal("Who has a moth twice?", mine.Text);

        App.Wait(1);
        Open(LayoutDefinitions.GetThreadsScreen(new(mine.Id, false)));
        App.Until(() => App.SeesText("Who has a moth twice?"));
        App.Wait(30);
        Write("Anybody?");
        App.Until(() => App.SeesText("Anybody?") && App.FindAll(Role.TextField).Count == 0);
        App.Wait(1);
        App.Screenshot("talk-thread", Phone);

        App.FindAll(Role.Button).First(found => found.Label == mine.Author.Username).Press();
        App.Until(() => App.Sees(Role.Button, "Customize"));
    }

    [Fact]
    public void Somebody_who_searches_finds_the_way_back_and_answers_below_what_was_said()
    {
        AuthorizationManager.HasWarnedCommentRules.p_Value = true;
        App.Wait(40);
        Open(LayoutDefinitions.GetTradeFeedScreen());
        App.Until(() => App.FindAll(Role.List).Count > 0 && App.Sees(Role.Button, "Reply"));
        App.Find(Role.List).Scroll(-12);
        App.Wait(1);
        App.Find(Role.Button, "To the top").Press();
        App.Wait(1);

        App.Find(Role.Button, "Search the comments").Press();
        App.Type("qqq");
        App.Until(() => App.SeesText("Nothing fits"));
        App.Wait(6);
        Assert.True(App.SeesText("Nothing fits"));
        App.Screenshot("talk-nothing", Phone);
        // one's own words are seen, whatever was searched for and left out
        App.Find(Role.Button, "Sort and filter").Press();
        App.Until(() => App.SeesText("People I follow"));
        App.Wait(0.5);
        App.FindText("People I follow").Press();
        App.Find(Role.Button, "Apply").Press();
        App.Wait(1);
        Write("Who has a moth twice?");
        App.Until(() => App.SeesText("Who has a moth twice?") && !App.SeesText("Nothing fits") && App.FindAll(Role.TextField).Count == 0);

        App.Wait(30);
        var asked = App.Await(() => FeedService.Instance.FindFeed(new(FeedType.Trade), new(), 1, default)).Data!.Things.First(static post => !post.IsUserPost && post.ReplyCount == 0);
        App.Find(Role.Button, "Search the comments").Press();
        App.Type(asked.Text[..20]);
        App.Until(() => App.FindAll(Role.Button).Count(static found => found.Label == "Reply") == 1);
        App.Find(Role.Button, "Reply").Press();
        App.Wait(1);
        Assert.Equal($"@{asked.Author.Username} ", Slip.Text);
        // nor is a space a word
        Slip.Text += " ";
        Assert.False(App.Find(Role.Button, "Post").IsInteractable);
        Slip.Text += "I have one";
        App.Step(2);
        App.Find(Role.Button, "Post").Press();
        App.Until(() => App.SeesText(asked.Text) && App.SeesText("I have one") && App.FindAll(Role.TextField).Count == 0);
        App.Wait(1);
        App.Screenshot("talk-answered", Phone);

        // what others answer meanwhile comes by itself
        var other = App.NewClient();
        App.Meanwhile(async () =>
        {
            await other.BecomeMember("FRIEDA");
            return await other.Post("feed://feed_posts/reply", $$"""{"parent_id": "{{asked.Id}}", "comment": "So do I"}""");
        });
        App.Until(() => App.SeesText("So do I"));
    }
}
