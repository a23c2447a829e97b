using Material.Icons;
using Velkor.Services;

namespace Velkor.Profile;

/// <summary>What one hopes not to need: hiding somebody's posts, blocking and reporting them.</summary>
static class PersonMenu
{
    public static async Task Open(ProfilePage page)
    {
        var person = page.Person;
        var entries = new List<(Choice Choice, Action Do)>
        {
            (new(I2Loc.Get(person.Ignored ? "Common/UNBLOCK" : "Common/BLOCK"), Icon: MaterialIconKind.AccountCancelOutline), () => page.Do(PersonActions.ToggleBlock)),
            (new(I2Loc.Get("Social/REPORT"), Icon: MaterialIconKind.FlagOutline), () => PopupManager.Existing.ReportPopup(person.Id)),
        };
        if (ProfilePlaces.StateOf(ProfilePlace.Timeline) == FeatureState.On)
        {
            var muted = await Busy.While(() => MutingService.Instance.FindMuted([person.Id]));
            var isMuted = muted.Data?.Contains(person.Id) == true;
            // on the timeline itself anybody can be muted, and must be heard again from here
            if (isMuted || (muted.IsSuccess && person.Following))
                entries.Insert(0, (new(I2Loc.Get(isMuted ? "Common/UNMUTE" : "Common/MUTE"), Icon: MaterialIconKind.VolumeOff), () => page.Do(shown => PersonActions.Mute(shown, !isMuted))));
        }
        PopupManager.Existing.InstantiateMenuPopup(entries.Select(static entry => entry.Choice), chosen => entries[chosen].Do(), title: person.Username);
    }
}
