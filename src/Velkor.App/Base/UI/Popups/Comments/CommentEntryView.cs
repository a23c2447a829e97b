namespace Velkor.UI;

/// <summary>
/// Where people write to others: a field that tells how much room is left, and a button that counts down until they may write again. It stands in
/// <see cref="CommentEntryPopup"/>, or on any paper of a screen.
/// </summary>
public sealed class CommentEntryView : Component
{
    const int Lines = 4;

    FormField input = null!;
    Button submit = null!;
    TimerView countdown = null!;
    DateTime availableFrom;
    bool isCounting;

    /// <summary>Told with a text that may be sent.</summary>
    public Signal<string> Submitted { get; } = new();
    public Signal Cancelled { get; } = new();

    /// <summary>Whether there is anything to send. What can be sent without words says so here.</summary>
    public Func<bool> IsInputValid { get; set; }

    public TextField Field => input.Field;
    public string Text { get => input.Text; set => input.Text = value; }

    /// <summary>From this moment on the text may be sent, in universal time.</summary>
    public DateTime AvailableFrom
    {
        get => availableFrom;
        set
        {
            availableFrom = value;
            Refresh();
        }
    }

    /// <summary>What the button says that takes the text.</summary>
    public string SubmitText
    {
        get;
        set
        {
            field = value;
            if (!isCounting) submit.Owner.GetBelow<Label>()!.Text = value;
        }
    } = I2Loc.Get("Social/Post");

    public static int CharacterLimit => ConfigManager.Get(ConfigSection.UI, "CommentCharacterLimit", 200);

    CommentEntryView() => IsInputValid = () => UIUtility.SaysSomething(Text);

    /// <param name="title">What is asked for. It stands above the field.</param>
    /// <param name="between">Adds what goes with the words, before the buttons.</param>
    public static CommentEntryView Make(SceneObject parent, string title, int? limit = null, Action<SceneObject>? between = null)
    {
        var column = parent.AddColumn(Space.One, name: "Comment entry");
        var made = column.Add(new CommentEntryView());
        made.input = column.AddField(title, limit: limit ?? CharacterLimit, lines: Lines);
        made.input.Field.Changed.Add(_ => made.Refresh());
        between?.Invoke(column);
        var buttons = PopupButtons.Make(column);
        buttons.AddAction("Common/Cancel", made.Cancelled.Invoke).Owner.Add<BackButtonTrigger>();
        made.submit = buttons.AddButton(made.SubmitText, made.Submit, ButtonLook.Main);
        made.input.Field.Submitted.Add(_ => made.submit.Act());
        made.countdown = made.submit.Owner.GetBelow<Label>()!.Owner.Add<TimerView>();
        buttons.Get<PopupButtons>()!.Arrange();
        made.Refresh();
        return made;
    }

    /// <summary>Decides anew whether the text can be sent.</summary>
    public void Refresh()
    {
        var isAvailable = Stage.Run.Clock.GetUtcNow().UtcDateTime >= availableFrom;
        submit.Interactable = isAvailable && IsInputValid();
        if (isAvailable || isCounting) return;
        isCounting = true;
        input.Hint = I2Loc.Get("Feed/TOO_SOON");
        countdown.StartTimer(availableFrom, completedText: SubmitText, completedCb: () =>
        {
            isCounting = false;
            input.Hint = "";
            Refresh();
        });
    }

    void Submit()
    {
        if (!UIUtility.HasInvalidRichText(Text))
        {
            Submitted.Invoke(Text.Trim());
            return;
        }
        // whoever has read why goes on in their words
        Field.Select();
        PopupManager.Instance?.Instantiate(I2Loc.Get("Feed/INVALID_COMMENT_ENTRY"));
    }
}
