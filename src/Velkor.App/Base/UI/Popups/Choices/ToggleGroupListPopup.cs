using Velkor.UI;

namespace Velkor;

/// <summary>Groups of choices, of which one or several can be on; if it is wanted, with a choice that switches all of them.</summary>
public sealed class ToggleGroupListPopup : ListPopup
{
    readonly List<ToggleBlock> blocks = [];
    ToggleGroupListPopupData data = null!;
    ComplexToggle? master;

    /// <param name="accept">Gets a changed copy, and whether the same is chosen as before.</param>
    public void Initialize(ToggleGroupListPopupData original, Action<ToggleGroupListPopupData, bool>? accept, Action? cancel)
    {
        data = original.Copy();
        // one group needs no title above the other
        var isAlone = data.ToggleGroupTitles.Count == 1;
        if (isAlone) SetTitle(data.ToggleGroupTitles[0]);
        if (data.MasterAllToggle && !data.OnlyOneActive) master = ComplexToggle.Make(List.Column, I2Loc.Get("Common/ALL"), AreAllOn, SwitchAll);
        for (var group = 0; group < data.ToggleGroupTitles.Count; group++) AddGroup(group, isAlone ? null : data.ToggleGroupTitles[group]);
        SetAnswers(cancel, I2Loc.Get("Common/Ok"), () => accept?.Invoke(data, original.EqualActiveStates(data)));
    }

    bool AreAllOn => data.ActiveStates.All(static group => group.TrueForAll(static isOn => isOn));

    void AddGroup(int group, string? title)
    {
        var block = ToggleBlock.Make(List.Column, data.OnlyOneActive, asPills: false);
        blocks.Add(block);
        block.SetBlockTitle(title);
        block.AllowSwitchOff = false;
        for (var i = 0; i < data.ToggleGroupElements[group].Count; i++)
            block.AddOption(data.ToggleGroupElements[group][i], data.ActiveStates[group][i], (index, isOn) =>
            {
                data.ActiveStates[group][index] = isOn;
                master?.SetWithoutNotify(AreAllOn);
            }, isDefault: i == 0);
    }

    /// <summary>One of each group stays on: a list of nothing helps nobody.</summary>
    void SwitchAll(bool isOn)
    {
        foreach (var block in blocks)
            for (var i = 0; i < block.ToggleCount; i++) block.GetToggle(i)!.IsOn = isOn;
    }
}
