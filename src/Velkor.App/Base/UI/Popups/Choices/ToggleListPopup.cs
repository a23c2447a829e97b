using Velkor.UI;

namespace Velkor;

/// <summary>Things that can each be switched on, and buttons for what else can be done.</summary>
public sealed class ToggleListPopup : ListPopup
{
    readonly List<bool> actives = [];

    /// <summary>What is on now.</summary>
    public IReadOnlyList<bool> OptionsActives => actives;

    /// <param name="options">The terms of the options, and whether they are on.</param>
    /// <param name="buttonClick">Told which button was pressed; the popup stays.</param>
    public void Initialize(string? title, IEnumerable<(string Term, bool IsOn)> options, IReadOnlyList<string> buttons,
        Action<IReadOnlyList<bool>>? accept, Action<int>? buttonClick, Action? cancel)
    {
        SetTitle(title);
        var block = ToggleBlock.Make(List.Column, asPills: false);
        foreach (var (term, isOn) in options)
        {
            actives.Add(isOn);
            block.AddOption(I2Loc.Get(term), isOn, (index, on) => actives[index] = on);
        }
        block.Owner.SetActive(actives.Count > 0);
        for (var i = 0; i < buttons.Count; i++)
        {
            var index = i;
            List.Column.AddButton(buttons[i], () => buttonClick?.Invoke(index));
        }
        SetAnswers(cancel, I2Loc.Get("Common/Ok"), () => accept?.Invoke(actives));
    }
}
