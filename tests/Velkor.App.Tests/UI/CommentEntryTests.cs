using Velkor.Authorization;
using Velkor.Engine;
using Velkor.UI;

namespace Velkor.App.Tests;

public sealed class CommentEntryTests : PopupTest
{
    readonly List<string> told = [];

    CommentEntryView Entry => Popups.Owner.GetBelow<CommentEntryView>()!;
    Button Submit => Entry.Owner.GetAllBelow<Button>()[^1];

    [Fact]
    public void A_comment_waits_for_its_words_and_for_its_time()
    {
        Popups.InstantiateCommentEntry("Write", told.Add, null, "@Ada ", Stage.Run.Clock.GetUtcNow().UtcDateTime.AddSeconds(65.5));
        Step(2);
        Assert.Equal(("1:05", false, "@Ada "), (Submit.Label, Submit.Interactable, Entry.Text));
        Step(60 * 66);
        Assert.Equal(("Post", true), (Submit.Label, Submit.Interactable));
        foreach (var (text, says) in new[] { ("   ", false), ("\u200B\u200D", false), ("\u2800\u3164\uFE0F", false), ("👩‍👧", true), ("می‌خواهم", true) })
        {
            Entry.Field.Text = text;
            Step(2);
            Assert.Equal(says, Submit.Interactable);
        }
        Entry.Field.Text = "<SIZE=90>Hello";
        Step(2);
        Submit.Select();
        Press("Post");
        Press("OK");
        Assert.Empty(told);
        Assert.True(Entry.Field.IsSelected);
        Entry.Field.Text = "<b>Hello</b>\n\n";
        Entry.Field.Select();
        Stage.Input.KeyDown(new KeyPress(Key.Enter, KeyModifiers.Control | KeyModifiers.System));
        Step(2);
        Assert.Equal(["<b>Hello</b>"], told);
        Assert.Empty(Open);
    }

    [Fact]
    public void Whoever_writes_agrees_once_to_how_people_talk()
    {
        Popups.WriteComment("Write", static _ => Task.FromResult(true));
        Step(2);
        Press("Decline");
        Assert.False(AuthorizationManager.HasWarnedCommentRules);
        Popups.WriteComment("Write", static _ => Task.FromResult(true));
        Step(2);
        Press("Agree");
        Assert.NotNull(Popups.Owner.GetBelow<CommentEntryView>());
        Press("Cancel");
        Popups.WriteComment("Write", static _ => Task.FromResult(true));
        Step(2);
        Assert.IsType<CommentEntryPopup>(Assert.Single(Open));
    }
}
