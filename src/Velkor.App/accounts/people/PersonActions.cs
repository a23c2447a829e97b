/*
 * Follows or blocks somebody else, or takes that back. Each toggle works out the wanted state from
 * the person it is given, asks the server, and reports the outcome in a popup. Neither sets
 * Following or Ignored on that person, so the answer tells the caller whether the state it shows
 * should change.
 */
using Velkor.Engine.Text;
using Velkor.Login;

namespace Velkor.Profile;

/// <summary>What one can do about somebody else. Each answers whether it was done, and has told the person by then.</summary>
static class PersonActions
{
    static ProfileManager Manager => ProfileManager.Existing;

    /// <param name="place">Where it was pressed, as the events of the analytics name it.</param>
    public static async Task<bool> ToggleFollow(ProfileViewModel person, string place = "other_profile")
    {
        // True means that the guest popup has been shown, so a guest gets no further.
        if (LoginNavigationHandler.ShowGuestPopup("profile_following_toggle_clicked")) return false;
        // The state to reach, not the present one; it is fixed before the wait, so the request,
        // the event and the popup agree.
        var follows = !person.Following;
        AnalyticsManager.Instance?.Track($"{place}.{(follows ? "follow_new_person" : "unfollow")}", "profile_id", person.Id);
        if (!await Busy.While(() => Manager.Social.Follow(person.Id, follows)))
        {
            PopupManager.Instance?.DisplayServerErrorPopup();
            return false;
        }
        // The signed-in person's own record follows only after the server has agreed, so a failure
        // leaves nothing to take back.
        if (follows) Manager.Current?.Follow(person.Id);
        else Manager.Current?.Unfollow(person.Id);
        if (follows) PopupManager.Instance?.DisplayFollowSuccessPopup(person.Username);
        else PopupManager.Instance?.DisplayUnfollowSuccessPopup(person.Username);
        return true;
    }

    public static async Task<bool> ToggleBlock(ProfileViewModel person)
    {
        var blocks = !person.Ignored;
        // Only blocking asks first; unblocking goes ahead at once.
        if (blocks && !await Confirms(person.Username)) return false;
        var isDone = await Busy.While(() => Manager.Social.SetIgnored(person.Id, blocks));
        if (!isDone)
        {
            PopupManager.Instance?.DisplayServerErrorPopup();
            // it was done here already: the server knows what holds
            await Manager.RefreshCurrentProfile(withSocial: true, pullAgainToUpdateCollectionScore: false, tellsFailure: false);
            return false;
        }
        PopupManager.Instance?.DisplayBlockSuccessPopup(blocks, person.Username);
        AnalyticsManager.Instance?.Track(blocks ? "other_profile.block" : "other_profile.unblock", "profile_id", person.Id);
        return true;
    }

    static async Task<bool> Confirms(string name)
    {
        // The name is put into rich text, so it is escaped: otherwise markup in a name would be
        // read as formatting.
        var (question, block) = (I2Loc.Get("Social/BLOCK_QUESTION", RichText.Escape(name)), I2Loc.Get("Common/BLOCK"));
        var popup = PopupManager.Instance?.Instantiate(question, block, block, I2Loc.Get("Common/Cancel"));
        // If no popup could be shown, that counts as a no, and nobody is blocked unasked.
        return popup is not null && await popup.Ended == PopupEnd.Confirmed;
    }
}
