using Velkor.SortFilter;

namespace Velkor;

/// <summary>Popups in which people choose or type something, and a few that show something special.</summary>
public sealed partial class PopupManager
{
    /// <param name="acceptCallback">Gets a changed copy, and whether the same is chosen as before.</param>
    public SortFilterPopup? InstantiateSortFilterPopup(SortFilterData data, Action<SortFilterData, bool>? acceptCallback, Action? cancelCallback = null) =>
        Open<SortFilterPopup>(PopupKind.SortFilter, popup => popup.Initialize(data, acceptCallback, cancelCallback));

    /// <summary>One thing of several. A press chooses it.</summary>
    /// <param name="index">What is chosen already; −1 for nothing.</param>
    public ChoicePopup? InstantiateButtonListPopup(IEnumerable<string> options, Action<int>? acceptCallback, Action? cancelCallback = null, int index = -1) =>
        InstantiateMenuPopup(options.Select(static text => new Choice(text)), acceptCallback, cancelCallback, index);

    /// <summary>The same with signs, remarks, and things that cannot be chosen now. A menu of nothing counts as cancelled.</summary>
    public ChoicePopup? InstantiateMenuPopup(IEnumerable<Choice> choices, Action<int>? acceptCallback, Action? cancelCallback = null, int index = -1, string? title = null)
    {
        var all = choices.ToList();
        if (all.Count > 0) return Open<ChoicePopup>(PopupKind.Choice, popup => popup.Initialize(all, index, acceptCallback, cancelCallback, title));
        cancelCallback?.Invoke();
        return null;
    }

    /// <summary>One thing of several, which is marked first and then saved.</summary>
    public ChoicePopup? InstantiateButtonListWithImagePopup(IReadOnlyList<Choice> choices, int startingIndex, Action<int>? onSave, Action? onCancel = null, string? title = null) =>
        Open<ChoicePopup>(PopupKind.Choice, popup => popup.Initialize(choices, startingIndex, onSave, onCancel, title, isSaved: true));

    /// <summary>Another option for a field. Whoever presses the one that is chosen already has changed nothing.</summary>
    public ChoicePopup? InstantiateDropdownPopup(DropdownPopupData data, Action<DropdownPopupData>? acceptedCallback, Action? cancelCallback = null) =>
        InstantiateButtonListPopup(data.Options, index =>
        {
            if (index == data.CurrentIndex) return;
            data.CurrentIndex = index;
            acceptedCallback?.Invoke(data);
        }, cancelCallback, data.CurrentIndex);

    /// <param name="options">The terms of what can be switched on, and whether it is.</param>
    /// <param name="buttons">Texts of buttons for what else can be done. Pressing one leaves the popup open.</param>
    public ToggleListPopup? InstantiateToggleListPopup(string? title, IEnumerable<(string Term, bool IsOn)> options, IReadOnlyList<string> buttons,
        Action<IReadOnlyList<bool>>? acceptCallback, Action<int>? buttonClickCallback = null, Action? cancelCallback = null) =>
        Open<ToggleListPopup>(PopupKind.ToggleList, popup => popup.Initialize(title, options, buttons, acceptCallback, buttonClickCallback, cancelCallback));

    /// <param name="acceptCallback">Gets a changed copy, and whether the same is chosen as before.</param>
    public void InstantiateToggleGroupListPopup(ToggleGroupListPopupData data, Action<ToggleGroupListPopupData, bool>? acceptCallback, Action? cancelCallback = null)
    {
        if (data.ToggleGroupTitles.Count != data.ToggleGroupElements.Count) GELog.LogError("You must have a title for each piece of data in the toggle group!");
        else Open<ToggleGroupListPopup>(PopupKind.ToggleGroupList, popup => popup.Initialize(data, acceptCallback, cancelCallback));
    }

    public InputFieldPopup? InstantiateInputFieldPopup(InputFieldPopupData popupData) =>
        Open<InputFieldPopup>(PopupKind.InputField, popup => popup.Initialize(popupData));

    /// <summary>How much a collection is worth, and where that is among all others.</summary>
    public CollectionScorePopup? InstantiateCollectionScorePopup(double collectionScore, int collectibleCount) =>
        Open<CollectionScorePopup>(PopupKind.CollectionScore, popup => popup.Initialize(collectionScore, collectibleCount));

    /// <summary>Is seen while a picture is made, until whoever makes it closes it.</summary>
    public GeneratingImagePopup? InstantiateGeneratingImagePopup() => Open<GeneratingImagePopup>(PopupKind.GeneratingImage, static popup => popup.Initialize());
}
