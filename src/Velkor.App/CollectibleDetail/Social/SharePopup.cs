using System.Numerics;
using Material.Icons;
using Velkor.Collectibles;
using Velkor.Device;
using Velkor.Trophies;
using Velkor.UI;

namespace Velkor.Social;

/// <summary>A picture of a card or a trophy for other people: it can be kept or copied, and so can a few words with it.</summary>
public sealed class SharePopup : Popup
{
    const float Widest = 560, RoomForButtons = 732;

    SharedPicture picture = null!;
    SceneObject stand = null!, spinner = null!;
    Button save = null!, copy = null!, copyText = null!;
    string? shownId;
    string words = "";

    public override string Label => I2Loc.Get("Cards/SHARE");
    protected override Selectable? FirstChoice => save;

    public static void Build(SceneObject root)
    {
        var popup = root.Add<SharePopup>();
        var frame = PopupFrame.Make(root);
        frame.Outside.Clicked.Add(() => popup.End(PopupEnd.Dismissed));
        popup.stand = frame.Panel.New("Picture").Asks(height: Widest * SharedPicture.Size.Y / SharedPicture.Size.X);
        popup.picture = SharedPicture.Make(popup.stand);
        popup.stand.Add(new Group { Alpha = 0, Interactable = false });
        popup.spinner = frame.Panel.AddSpinner().Owner;
        popup.spinner.Add<LayoutElement>().IgnoreLayout = true;
        popup.spinner.At(Point.Centre, Space.Four, Space.Four, 0, Space.Touch);
        popup.save = frame.Panel.AddAction("Cards/SAVE_PICTURE", () => popup.Give("save", Sharing.SavePicture), ButtonLook.Main, MaterialIconKind.TrayArrowDown);
        var row = frame.Panel.AddRow();
        popup.copy = row.AddAction("Cards/COPY_PICTURE", () => popup.Give("copy", Sharing.CopyPicture));
        popup.copyText = row.AddAction("Cards/COPY_TEXT", popup.CopyText);
        foreach (var button in new[] { popup.copy, popup.copyText }) button.Owner.Asks(0, flexibleWidth: 1);
        frame.Panel.AddAction("Common/CLOSE", () => popup.End(PopupEnd.Dismissed), ButtonLook.Quiet);
        (popup.save.Interactable, popup.copy.Interactable) = (false, false);
    }

    protected override bool OnBack()
    {
        End(PopupEnd.Dismissed);
        return true;
    }

    /// <param name="ownerId">From whose collection the card is shown.</param>
    public void Show(CollectibleModel shown, string ownerId)
    {
        var isOwned = OwnProfile.IsOwn(ownerId) && shown.MyOwnedCount > 0;
        words = I2Loc.Get(isOwned ? "Sharing/GENERIC_OWNED_TEXT" : "Sharing/GENERIC_NEEDED_TEXT", shown.FullName);
        shownId = shown.Identifier;
        Show(OwnProfile.IsOwn(ownerId) && !isOwned ? null : ownerId, (owner, token) => picture.Show(shown, owner, isOwned, token));
    }

    public void Show(TrophyModel shown)
    {
        words = I2Loc.Get(OwnProfile.IsOwn(shown.OwnerID) ? "Sharing/GENERIC_OWNED_TEXT" : "Sharing/TROPHY_TEXT", shown.Name ?? "");
        shownId = shown.DefinitionId;
        Show(shown.OwnerID, (owner, token) => picture.Show(shown, owner, token));
    }

    /// <param name="ownerId">Whose face it is.</param>
    public void Show(Customization.AvatarCustomizationDefinition shown, string? ownerId)
    {
        var isOwned = OwnProfile.IsOwn(ownerId) && Customization.CustomizationManager.Instance?.Own.Has(shown) == true;
        words = I2Loc.Get(isOwned ? "Sharing/AVATAR_TEXT" : "Sharing/AVATAR_NEEDED_TEXT", shown.Name ?? "");
        shownId = shown.Id;
        Show(OwnProfile.IsOwn(ownerId) && !isOwned ? null : ownerId, (owner, token) => picture.Show(shown, owner, token));
    }

    /// <param name="ownerId">Who is named in the picture; none for nobody.</param>
    /// <param name="make">Puts the picture together with that person's name.</param>
    void Show(string? ownerId, Func<string?, CancellationToken, Task> make)
    {
        // a low window shows a smaller picture
        var height = Math.Min(Widest * SharedPicture.Size.Y / SharedPicture.Size.X, Math.Max(240, Stage.Size.Y - RoomForButtons));
        stand.Asks(height: height);
        var scale = height / SharedPicture.Size.Y;
        picture.Transform.Scale = new Vector3(scale, scale, 1);
        Run(async token =>
        {
            // the picture is worth sharing without the name, too, so nobody is told when that can't be had
            var owner = string.IsNullOrEmpty(ownerId) ? null : (await ProfileManager.Existing.GetProfileWithId(ownerId)).Username;
            token.ThrowIfCancellationRequested();
            await make(owner, token);
            await Wait.NextFrame(token);
            spinner.SetActive(false);
            stand.FadeTo(1, 0.2f);
            (save.Interactable, copy.Interactable) = (true, true);
            Stage.Input.Selection.Set(save.Owner);
        });
    }

    void Give(string how, Func<Picture, Task<bool>> give) => Run(async _ =>
    {
        using var made = await picture.Capture();
        if (await give(made)) TrackConfirmed(how);
    });

    void CopyText()
    {
        Sharing.CopyText(words);
        TrackConfirmed("text");
    }

    void TrackConfirmed(string how) =>
        AnalyticsManager.Instance?.Track("collectible.share.confirmed", "collectible.definition.id", shownId, "share_platform", how);
}
