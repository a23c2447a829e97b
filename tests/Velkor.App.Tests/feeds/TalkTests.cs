using Velkor.App.Tests.Shell;
using Velkor.Authorization;
using Velkor.Engine;
using Velkor.Feeds;
using Velkor.Testing;

namespace Velkor.App.Tests.Feeds;

public sealed class TalkTests() : ShellTest(isMember: true)
{
    static readonly WindowShape Phone = new(750, 1334);

    void Write(string text)
    {
        App.Find(Role.Button, "Write a comment").Press();
        App.Until(() => App.FindAll(Role.TextField).Count > 0);
        App.Wait(1);
        App.FindAll(Role.TextField)[^1].Object.Get<TextField>()!.Text = text;
        App.Step(2);
        App.Find(Role.Button, "Post").Press();
    }

    [Fact]
    public void What_is_said_arrives_or_stays_to_be_said_again()
    {
        AuthorizationManager.HasWarnedCommentRules.p_Value = true;
        App.Wait(40);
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
        Write("Anybody?");
        App.Until(() => App.SeesText("Anybody?") && App.FindAll(Role.TextField).Count == 0);
        App.Wait(1);
        App.Screenshot("talk-thread", Phone);

        App.FindAll(Role.Button).First(found => found.Label == mine.Author.Username).Press();
        App.Until(() => App.Sees(Role.Button, "Customize"));
    }
}
