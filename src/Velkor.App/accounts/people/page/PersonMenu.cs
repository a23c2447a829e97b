using Material.Icons;

namespace Velkor.Profile;

/// <summary>What one hopes not to need: blocking and reporting somebody.</summary>
static class PersonMenu
{
    public static void Open(ProfilePage page)
    {
        var person = page.Person;
        (Choice Choice, Action Do)[] entries =
        [
            (new(I2Loc.Get(person.Ignored ? "Common/UNBLOCK" : "Common/BLOCK"), Icon: MaterialIconKind.AccountCancelOutline), () => page.Do(PersonActions.ToggleBlock)),
            (new(I2Loc.Get("Social/REPORT"), Icon: MaterialIconKind.FlagOutline), () => PopupManager.Existing.ReportPopup(person.Id)),
        ];
        PopupManager.Existing.InstantiateMenuPopup(entries.Select(static entry => entry.Choice), chosen => entries[chosen].Do(), title: person.Username);
    }
}
