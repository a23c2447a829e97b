using Velkor.UI;

namespace Velkor;

/// <summary>In this people write a comment, an answer or a note. It goes when the text is sent or given up.</summary>
public class CommentEntryPopup : Popup
{
    string title = "", begun = "";

    protected CommentEntryView Entry { get; private set; } = null!;

    /// <summary>The column that holds all of it: what goes with the words stands below them.</summary>
    protected SceneObject Panel => Owner.Get<PopupFrame>()!.Panel;

    public override string Label => title;
    protected override Selectable? FirstChoice => Entry.Field;
    public override bool HasWords => Entry.Text.Trim() != begun.Trim() && UIUtility.SaysSomething(Entry.Text);

    public static void Build<T>(SceneObject root) where T : CommentEntryPopup, new()
    {
        PopupFrame.Make(root, isTray: true);
        root.Add<T>();
    }

    /// <param name="availableFrom">People can't write all the time; in universal time.</param>
    public void Init(string asked, Action<string>? onSubmit, Action? onCancel, string startingText, DateTime availableFrom)
    {
        Prepare(asked, startingText, availableFrom);
        Entry.Submitted.Add(text => End(PopupEnd.Confirmed, Only(() => onSubmit?.Invoke(text))));
        Entry.Cancelled.Add(() => GiveUp(Only(onCancel)));
    }

    /// <summary>The popup stays, with all that was written, until that has been taken.</summary>
    /// <param name="take">Whether it was.</param>
    /// <param name="submitText">What the button says, where it does not send the text yet.</param>
    public void Init(string asked, Func<string, Task<bool>> take, string startingText, DateTime availableFrom, string? submitText = null)
    {
        Prepare(asked, startingText, availableFrom);
        // a name alone says nothing to anybody
        if (submitText is null) Entry.IsInputValid = () => HasWords;
        else
        {
            Entry.SubmitText = submitText;
            // what hasn't been sent yet can be taken back
            if (startingText != "") Entry.IsInputValid = static () => true;
        }
        Entry.Refresh();
        Entry.Submitted.Add(text => Run(async _ =>
        {
            if (await take(text)) End(PopupEnd.Confirmed);
        }));
        Entry.Cancelled.Add(() => GiveUp());
    }

    void Prepare(string asked, string startingText, DateTime availableFrom)
    {
        (title, begun) = (asked, startingText);
        Entry = CommentEntryView.Make(Panel, asked);
        Entry.Text = startingText;
        Entry.AvailableFrom = availableFrom;
    }
}
