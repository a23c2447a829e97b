using Velkor.UI;

namespace Velkor.Profile;

public enum ExtendedLikeButtonState
{
    REGULAR,
    /// <summary>Nobody likes it here, but who does can be looked up.</summary>
    READ_ONLY,
    /// <summary>Nothing can be pressed.</summary>
    NOT_INTERACTABLE,
}

/// <summary>A heart that says in words who likes something, with the face of whoever did so last.</summary>
public sealed class ExtendedLikeButton : LikeButton
{
    const float FaceSize = 56;

    Avatar face = null!;
    ProfileViewModel? recentLiker;

    public static new ExtendedLikeButton Make(SceneObject parent) => Make(parent, new ExtendedLikeButton());

    protected override void AddLiker(SceneObject row)
    {
        face = row.AddFace(FaceSize);
        face.Owner.Pressable(() =>
        {
            if (recentLiker is { } person && !OwnProfile.IsOwn(person.Id)) Navigator.Open(LayoutDefinitions.GetOtherUserProfileScreen(person));
        });
    }

    /// <param name="liker">Who has liked it last, if that is known. Their name may be missing.</param>
    public void Show(bool isLiked, int? likeCount, ExtendedLikeButtonState state, ProfileViewModel? liker)
    {
        Show(isLiked, likeCount, state != ExtendedLikeButtonState.NOT_INTERACTABLE);
        if (state == ExtendedLikeButtonState.READ_ONLY) HideHeart();
        ShowCount(likeCount is > 0 and var count ? WhoLikesIt(isLiked, count, liker) : "");
        recentLiker = liker is { Id: "" } ? null : liker;
        face.Owner.SetActive(recentLiker is not null);
        if (recentLiker is null) return;
        face.Show(recentLiker);
        face.Owner.Get<Button>()!.Label = recentLiker.Username;
    }

    static string WhoLikesIt(bool isLiked, int count, ProfileViewModel? liker)
    {
        if (liker is not null && OwnProfile.IsOwn(liker.Id))
            return count == 1 ? I2Loc.Get("CollectorTimeline/LIKED_BY_YOU") : I2Loc.GetPlural("CollectorTimeline/LIKED_BY_YOU_AND_OTHERS_PLURAL", count - 1);
        if (liker is null or { Username: "" }) return I2Loc.GetPlural("CollectorTimeline/LIKED_BY_COLLECTORS_PLURAL", count);
        var sentence = (isLiked, count) switch
        {
            (true, > 2) => I2Loc.GetPlural("CollectorTimeline/LIKED_BY_OTHERS_AND_YOU_PLURAL", count - 2),
            (true, _) => I2Loc.Get("CollectorTimeline/LIKED_BY_OTHER_AND_YOU"),
            (false, 1) => I2Loc.Get("CollectorTimeline/LIKED_BY_ANOTHER"),
            _ => I2Loc.GetPlural("CollectorTimeline/LIKED_BY_OTHERS_PLURAL", count - 1),
        };
        return string.Format(CultureUtility.Current, sentence, liker.Username);
    }
}
