using Material.Icons;

namespace Velkor.UI;

/// <summary>
/// A field to search with. It tells every edit at once and, apart from that, each value that the person has settled on; when and how to search is
/// up to the listener.
/// </summary>
public sealed class Searchbar : Component
{
    const double TypingPause = 0.4;

    TextField inputField = null!;
    SceneObject clearButton = null!;
    Routine? typing;
    string cachedValue = "";

    /// <summary>Leaving the field brings back the value from before.</summary>
    public bool ResetValueOnEscape { get; set; }

    /// <summary>Leaving the field settles on the value; otherwise only Enter does.</summary>
    public bool SetValueOnEscape { get; set; } = true;

    public string Text => inputField.Text;
    public Signal<string> OnValueChanged { get; } = new();
    public Signal<string> OnValueSet { get; } = new();
    public Signal OnSelect { get; } = new();

    /// <summary>The person has left the field, and holds nothing down any more: now it may be put away.</summary>
    public Signal OnDeselect { get; } = new();

    public static Searchbar Make(SceneObject parent, string placeholder)
    {
        var theme = Theme.Of(parent);
        var area = parent.AddPanel("Search", theme.Surface, Space.Touch / 2).Asks(height: Space.Touch);
        var box = area.Get<Panel>()!;
        (box.LineWidth, box.LineColor, box.CatchesPointer) = (2, theme.Line, true);
        area.Stacked(Axis.Horizontal, Space.One, new Margins(Space.OneAndHalf, 0, 0, 0)).Align = Point.Left;
        area.AddIcon(MaterialIconKind.Magnify, 44, theme.QuietText);
        var face = FormField.AddFace(area);
        var bar = area.Add<Searchbar>();
        bar.inputField = area.Add<TextField>();
        (bar.inputField.Face, bar.inputField.Placeholder, bar.inputField.Colors) = (face, placeholder, null);
        bar.clearButton = area.AddIconButton(MaterialIconKind.Close, "", bar.StartAnew, theme.QuietText, 40).Localized("Widgets/CLEAR_SEARCH").Owner;
        bar.Connect(box, theme);
        return bar;
    }

    /// <summary>Says what can be searched for, in the language of the app, also when that is switched.</summary>
    public Searchbar Localized(string term)
    {
        inputField.Localized(term);
        return this;
    }

    void Connect(Panel box, Theme theme)
    {
        inputField.Changed.Add(text =>
        {
            ShowClearButton();
            OnValueChanged.Invoke(text);
        });
        inputField.Submitted.Add(_ =>
        {
            if (!SetValueOnEscape) SetValue();
        });
        inputField.EditingEnded.Add(_ =>
        {
            if (ResetValueOnEscape) ResetValue();
            if (SetValueOnEscape) SetValue();
        });
        inputField.FocusGained.Add(() =>
        {
            box.LineColor = theme.AccentLine;
            BackButtonManager.Instance?.AddHandler(Leave, Owner);
            StoreValue();
            OnSelect.Invoke();
        });
        inputField.FocusLost.Add(() =>
        {
            box.LineColor = theme.Line;
            BackButtonManager.Instance?.RemoveHandler(Leave);
            Run(TellLeft);
        });
        ShowClearButton();
    }

    // what lies below moves up when the field goes, away from a pointer that is just pressing something there
    async Task TellLeft(CancellationToken token)
    {
        await Wait.Until(() => !Stage.Input.Pointers.IsPressed, token);
        if (Stage.Input.Selection.Current != Owner) OnDeselect.Invoke();
    }

    /// <summary>Searches at each pause in typing, and once more when the person has settled on something.</summary>
    public void SearchWhileTyping(Action<string> search)
    {
        OnValueChanged.Add(_ => SearchSoon(search));
        OnValueSet.Add(search);
    }

    void SearchSoon(Action<string> search) => Restart(ref typing, async token =>
    {
        await Wait.Seconds(TypingPause, token);
        // somebody may have settled on it meanwhile, or have left it as it was
        if (Stage.Input.Selection.Current != Owner) return;
        StoreValue();
        search(Text);
    });

    /// <summary>Settles on what the field holds, and leaves it.</summary>
    public void SetValue()
    {
        StoreValue();
        OnValueSet.Invoke(cachedValue);
        if (Stage.Input.Selection.Current == Owner) Stage.Input.Selection.Set(null);
    }

    public void SetValue(string value)
    {
        inputField.Text = value;
        StoreValue();
        OnValueSet.Invoke(value);
    }

    /// <summary>Brings back the value that was settled on, or that the field held when it got the focus.</summary>
    public void ResetValue() => inputField.Text = cachedValue;

    public void Clear(bool silent = false)
    {
        inputField.Text = "";
        StoreValue();
        if (!silent) OnValueSet.Invoke("");
    }

    // whoever empties the field goes on typing
    void StartAnew()
    {
        Clear();
        Activate();
    }

    public void StoreValue() => cachedValue = inputField.Text;

    /// <summary>Puts the keyboard's focus here.</summary>
    public void Activate() => inputField.Select();

    /// <summary>The back key first ends the typing, and only then leads back.</summary>
    bool Leave()
    {
        Stage.Input.Selection.Set(null);
        return true;
    }

    void ShowClearButton() => clearButton.SetActive(inputField.Text != "");
}
