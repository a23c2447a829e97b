using System.Numerics;
using Material.Icons;
using Velkor.UI;

namespace Velkor;

/// <summary>Who somebody is and what they have: the person who is signed in, or the one whose screen is open.</summary>
public sealed class ProfileBar : Component
{
    const float SmallHeight = 112, FullHeight = 192;

    Avatar avatar = null!;
    Label userName = null!, score = null!;
    SceneObject purse = null!;
    CountingLabel coins = null!, gems = null!;
    ProfileViewModel? other;

    internal static float HeightOf(LayoutTemplate.DisplayMode mode) => mode switch
    {
        LayoutTemplate.DisplayMode.Full => FullHeight,
        LayoutTemplate.DisplayMode.Small => SmallHeight,
        _ => 0,
    };

    internal static ProfileBar Make(SceneObject parent)
    {
        var theme = Theme.Current;
        var bar = parent.New("Profile bar").Top(FullHeight);
        var made = bar.Add<ProfileBar>();
        var row = bar.AddPage(Space.OneAndHalf).AddRow(Space.OneAndHalf).Fill();
        var person = row.New("Person").Asks(0, Space.Touch, flexibleWidth: 1);
        person.Stacked(Axis.Horizontal, Space.OneAndHalf);
        made.avatar = Avatar.Make(person, 72);
        var words = person.AddColumn(0, name: "Words").Asks(0, flexibleWidth: 1);
        words.Get<StackGroup>()!.Align = Point.Left;
        made.userName = words.AddText("", weight: Kit.Bold).OneLine();
        made.score = words.AddQuietText("").OneLine();
        person.Pressable(made.OpenProfile).Owner.Get<FocusRing>()!.Corner = Space.SmallCorner;
        made.purse = row.AddRow(Space.One, name: "Purse");
        made.coins = CountingLabel.Make(made.purse, MaterialIconKind.CircleMultiple, "Header/COINS", theme.Warning);
        made.gems = CountingLabel.Make(made.purse, MaterialIconKind.DiamondStone, "Header/GEMS", theme.Good);
        row.AddIconButton(MaterialIconKind.EmailOutline, I2Loc.Get("NavMenu/NOTIFICATIONS"), static () => NavigationManager.Existing.NavigateToMail(), size: 44);
        return made;
    }

    protected override void OnEnable()
    {
        OwnProfile.Current.Changed.Add(Refresh);
        Localization.Current.Changed += Refresh;
        Refresh();
    }

    protected override void OnDisable()
    {
        OwnProfile.Current.Changed.Remove(Refresh);
        Localization.Current.Changed -= Refresh;
    }

    internal void Show(ProfileViewModel? profile)
    {
        other = profile is null || OwnProfile.IsOwn(profile.Id) ? null : profile;
        Refresh();
    }

    void Refresh()
    {
        var shown = other ?? OwnProfile.Current.Model ?? new ProfileViewModel { Username = I2Loc.Get("Common/Guest") };
        avatar.Show(shown);
        userName.Text = shown.Username;
        score.Localized("Header/SCORE", UIUtility.FormatNumber(shown.CollectionScore, 0));
        purse.SetActive(other is null);
        coins.Show(shown.Coins);
        gems.Show(shown.Gems);
    }

    void OpenProfile() => Navigator.Open(other is null ? LayoutDefinitions.GetLocalUserProfileScreen(OwnProfile.Current.Model) : LayoutDefinitions.GetOtherUserProfileScreen(other));

    internal void Place(LayoutTemplate.DisplayMode mode, float left, float seconds)
    {
        var height = HeightOf(mode);
        var isFull = mode == LayoutTemplate.DisplayMode.Full;
        Owner.Top(Math.Max(height, SmallHeight), Owner.Transform.AnchoredPosition.Y * -1, left);
        Owner.MoveTo(new Vector2(left / 2, height == 0 ? SmallHeight + Space.Two : 0), seconds);
        if (height == 0) return;
        avatar.SetSize(isFull ? 128 : 72);
        userName.FontSize = isFull ? TypeSize.Title : TypeSize.Body;
    }
}
