using Material.Icons;
using Velkor.UI;

namespace Velkor;

/// <summary>Something that can be chosen in a popup.</summary>
public sealed record Choice(string Text, string? Remark = null, MaterialIconKind? Icon = null, bool IsEnabled = true);

/// <summary>One thing is chosen of several: by pressing it, or by marking it and then saving.</summary>
public sealed class ChoicePopup : ListPopup
{
    readonly List<(Button Row, SceneObject Mark)> rows = [];
    int chosen;

    protected override float Spacing => 0;
    protected override Selectable? FirstChoice => rows.ElementAtOrDefault(Math.Max(0, chosen)).Row;

    /// <param name="marked">What is chosen already; −1 for nothing.</param>
    /// <param name="isSaved">Whether a press only marks, and a button of its own ends the popup.</param>
    public void Initialize(IReadOnlyList<Choice> choices, int marked, Action<int>? accept, Action? cancel, string? title = null, bool isSaved = false)
    {
        SetTitle(title);
        for (var i = 0; i < choices.Count; i++) AddRow(choices[i], i, isSaved);
        Mark(marked);
        if (isSaved) SetAnswers(cancel, I2Loc.Get("Common/SAVE"), () => accept?.Invoke(chosen));
        else SetAnswers(cancel, accept: () => accept?.Invoke(chosen));
    }

    void AddRow(Choice choice, int index, bool isSaved)
    {
        var theme = Theme.Of(Owner.Get<PopupFrame>()!.Panel);
        if (index > 0) List.Column.AddRow(0, new Margins(Space.OneAndHalf, 0), "Between").AddLine(0.4f).Asks(0, flexibleWidth: 1);
        var row = List.Column.AddPanel("Choice", theme.Raised, Space.SmallCorner).Asks(height: choice.Remark is null ? Space.Touch : 112);
        row.Stacked(Axis.Horizontal, Space.OneAndHalf, new Margins(Space.OneAndHalf, Space.Half)).Align = Point.Left;
        if (choice.Icon is { } icon) row.AddIcon(icon, color: theme.QuietText);
        var words = row.AddColumn(4, name: "Words").Asks(0, flexibleWidth: 1);
        words.AddText(choice.Text).OneLine();
        // beside the mark there is less room
        if (choice.Remark is not null) words.AddQuietText(choice.Remark).OneLine().SmallestFontSize = 20;
        var mark = row.AddIcon(MaterialIconKind.CheckBold, 40, theme.AccentLine).Owner;
        var button = row.Pressable(() =>
        {
            Mark(index);
            if (!isSaved) Accept();
        });
        button.Colors = Kit.SeenWhenTouched;
        button.Interactable = choice.IsEnabled;
        var ring = row.Get<FocusRing>()!;
        // the list cuts off what is outside of its rows
        (ring.Corner, ring.Inset) = (Space.SmallCorner, Space.Half);
        rows.Add((button, mark));
    }

    void Mark(int index)
    {
        chosen = index;
        for (var i = 0; i < rows.Count; i++)
        {
            rows[i].Mark.SetActive(i == index);
            rows[i].Row.Value = i == index ? "chosen" : "";
        }
    }

    protected override void OnStart()
    {
        base.OnStart();
        Run(async token =>
        {
            await Wait.EndOfFrame(token);
            if (chosen > 0 && FirstChoice is { } row) List.ShowInMiddle(row.Owner);
        });
    }
}
