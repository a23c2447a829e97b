using Velkor.Engine.Text;
using Velkor.Login;
using Velkor.Services;

namespace Velkor.Profile;

/// <summary>What one can do about somebody else. Each answers whether it was done, and has told the person by then.</summary>
static class PersonActions
{
    static ProfileManager Manager => ProfileManager.Existing;

    /// <param name="place">Where it was pressed, as the events of the analytics name it.</param>
    public static async Task<bool> ToggleFollow(ProfileViewModel person, string place = "other_profile")
    {
        if (!await LoginNavigationHandler.LetIn("profile_following_toggle_clicked")) return false;
        var follows = !person.Following;
        AnalyticsManager.Instance?.Track($"{place}.{(follows ? "follow_new_person" : "unfollow")}", "profile_id", person.Id);
        var result = await Busy.While(() => Manager.Social.Follow(person.Id, follows));
        if (result.ServerCode == ErrorCodes.FORBIDDEN)
        {
            // they have blocked the person: trying again leads nowhere
            PopupManager.Instance?.Instantiate(I2Loc.Get("Social/CANNOT_FOLLOW"));
            return false;
        }
        if (!result.IsSuccess) return await TellFailure(own => own.Following.ContainsKey(person.Id) == follows);
        if (follows) Manager.Current?.Follow(person.Id);
        else Manager.Current?.Unfollow(person.Id);
        if (follows) PopupManager.Instance?.DisplayFollowSuccessPopup(person.Username);
        else PopupManager.Instance?.DisplayUnfollowSuccessPopup(person.Username);
        return true;
    }

    public static async Task<bool> ToggleBlock(ProfileViewModel person)
    {
        var blocks = !person.Ignored;
        if (blocks && !await Confirms(I2Loc.Get("Social/BLOCK_QUESTION", RichText.Escape(person.Username)), I2Loc.Get("Common/BLOCK"), I2Loc.Get("Common/BLOCK"))) return false;
        if (!await Busy.While(() => Manager.Social.SetIgnored(person.Id, blocks))) return await TellFailure(own => own.IgnoredUsers.ContainsKey(person.Id) == blocks);
        PopupManager.Instance?.DisplayBlockSuccessPopup(blocks, person.Username);
        AnalyticsManager.Instance?.Track(blocks ? "other_profile.block" : "other_profile.unblock", "profile_id", person.Id);
        return true;
    }

    /// <summary>Hides what somebody posts on the timeline, or shows it again.</summary>
    public static async Task<bool> Mute(ProfileViewModel person, bool mutes)
    {
        if (!await Confirms(I2Loc.Get(mutes ? "CollectorTimeline/MSG_SURE_TO_MUTE_USER" : "CollectorTimeline/MSG_SURE_TO_UNMUTE_USER"), I2Loc.Get("Common/Yes"))) return false;
        var result = await Busy.While(() => MutingService.Instance.Mute(person.Id, mutes));
        if (result.IsSuccess) AnalyticsManager.Instance?.Track(mutes ? "opp.user_muted" : "opp.user_unmuted", "profile_id", person.Id);
        else PopupManager.Instance?.DisplayServerErrorPopup();
        return result.IsSuccess;
    }

    /// <summary>The server knows what holds: perhaps only its answer was lost.</summary>
    static async Task<bool> TellFailure(Func<ProfileModel, bool> isDone)
    {
        PopupManager.Instance?.DisplayServerErrorPopup();
        return await Manager.RefreshCurrentProfile(withSocial: true, pullAgainToUpdateCollectionScore: false, tellsFailure: false) && Manager.Current is { } own && isDone(own);
    }

    static async Task<bool> Confirms(string question, string yes, string? title = null)
    {
        var popup = PopupManager.Instance?.Instantiate(question, title, yes, I2Loc.Get("Common/Cancel"));
        return popup is not null && await popup.Ended == PopupEnd.Confirmed;
    }
}
