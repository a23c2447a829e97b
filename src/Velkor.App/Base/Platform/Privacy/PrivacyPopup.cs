using Velkor.UI;

namespace Velkor.Privacy;

/// <summary>All that can be allowed or refused, with a switch for each.</summary>
public sealed class PrivacyPopup : Popup
{
    readonly Dictionary<string, bool> choices = [];
    SceneObject list = null!;
    Button rejectAllButton = null!, acceptAllButton = null!, confirmChoicesButton = null!;
    bool backButtonEnabled;

    public override string Label => I2Loc.Get("Settings/PRIVACY_TITLE");
    protected override Selectable? FirstChoice => confirmChoicesButton;

    public static void Build(SceneObject root)
    {
        var popup = root.Add<PrivacyPopup>();
        var frame = PopupFrame.Make(root);
        frame.Panel.AddTitle("").Localized("Settings/PRIVACY_TITLE");
        frame.Panel.AddQuietText("").Localized("Settings/PRIVACY_TEXT");
        popup.list = frame.Panel.AddColumn(Space.Half, name: "Groups");
        var buttons = frame.Panel.AddColumn();
        var all = buttons.AddRow();
        popup.rejectAllButton = all.AddAction("Settings/PRIVACY_REJECT_ALL", () => popup.Choose(false));
        popup.acceptAllButton = all.AddAction("Settings/PRIVACY_ALLOW_ALL", () => popup.Choose(true));
        foreach (var button in (Button[])[popup.rejectAllButton, popup.acceptAllButton]) button.Owner.Asks(0, flexibleWidth: 1);
        popup.confirmChoicesButton = buttons.AddAction("Settings/PRIVACY_CONFIRM", () => popup.End(PopupEnd.Confirmed), ButtonLook.Main);
    }

    /// <param name="backButtonEnabled">Without it only an answer leads on.</param>
    public void Initialize(IEnumerable<PrivacyGroup> groups, bool backButtonEnabled)
    {
        this.backButtonEnabled = backButtonEnabled;
        foreach (var group in groups) AddGroup(group);
    }

    /// <summary>What was chosen, once the popup has ended with an answer.</summary>
    public bool IsAllowed(string id) => choices.GetValueOrDefault(id);

    protected override bool OnBack()
    {
        if (backButtonEnabled) Close();
        return true;
    }

    void Choose(bool isAllowed)
    {
        foreach (var id in choices.Keys.ToList()) choices[id] = isAllowed;
        End(PopupEnd.Confirmed);
    }

    void AddGroup(PrivacyGroup group)
    {
        if (group.SubGroups.Count == 0)
        {
            AddSwitch(group, null);
            return;
        }
        var parts = new List<Toggle>();
        var main = AddSwitch(group, isOn =>
        {
            foreach (var part in parts.Where(part => part.IsOn != isOn)) part.IsOn = isOn;
        });
        foreach (var part in group.SubGroups) parts.Add(AddSwitch(part, _ => main.SetWithoutNotify(parts.TrueForAll(static part => part.IsOn))));
    }

    Toggle AddSwitch(PrivacyGroup group, Action<bool>? changed)
    {
        if (!group.IsAlwaysActive && group.SubGroups.Count == 0) choices[group.Id] = group.IsConsentActive;
        var toggle = list.AddSwitch(group.Name, group.IsConsentActive, isOn =>
        {
            if (choices.ContainsKey(group.Id)) choices[group.Id] = isOn;
            changed?.Invoke(isOn);
        }, group.Description == "" ? null : group.Description);
        toggle.Interactable = !group.IsAlwaysActive;
        return toggle;
    }
}
