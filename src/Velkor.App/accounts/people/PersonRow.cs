using Velkor.UI;

namespace Velkor.Profile;

/// <summary>Somebody in a list, with a button to follow them. A press on the rest opens their profile.</summary>
sealed class PersonRow : Component
{
    public const float Height = 112;

    Avatar avatar = null!;
    Label userName = null!, score = null!;
    Button follow = null!;
    ProfileViewModel? person;

    public static void Build(SceneObject item)
    {
        var row = item.Add<PersonRow>();
        var ground = item.Add<Panel>();
        (ground.Color, ground.Radius) = (Theme.Of(item).Raised, Space.SmallCorner);
        item.Stacked(Axis.Horizontal, Space.OneAndHalf, new Margins(Space.One)).Align = Point.Left;
        item.AddLine(0.4f).Bottom(2, -Space.Half / 2, Space.One, Space.One).Get<LayoutElement>()!.IgnoreLayout = true;
        row.avatar = Avatar.Make(item, 72);
        var words = item.AddColumn(0, name: "Words").Asks(0, flexibleWidth: 1);
        words.Get<StackGroup>()!.Align = Point.Left;
        row.userName = words.AddText("", weight: Kit.Bold).OneLine();
        row.score = words.AddQuietText("").OneLine();
        row.follow = item.AddButton("", () => row.Run(_ => row.ToggleFollow()));
        row.follow.Owner.Asks(width: 200, height: 72);
        item.Pressable(row.Open).Colors = Kit.SeenWhenTouched;
        item.Get<FocusRing>()!.Corner = Space.SmallCorner;
    }

    public void Show(ProfileViewModel shown)
    {
        person = shown;
        avatar.Show(shown);
        userName.Text = shown.Username;
        score.Localized("Header/SCORE", UIUtility.FormatNumber(shown.CollectionScore, 0));
        follow.SetText(I2Loc.Get(shown.Following ? "Social/UNFOLLOW" : "Social/FOLLOW_PERSON"));
        follow.Owner.SetActive(!OwnProfile.IsOwn(shown.Id) && !shown.Ignored);
    }

    async Task ToggleFollow()
    {
        var asked = person!;
        // the row may show somebody else by now
        if (await PersonActions.ToggleFollow(asked) && person == asked) Show(asked with { Following = !asked.Following });
    }

    void Open()
    {
        if (!OwnProfile.IsOwn(person!.Id)) Navigator.Open(LayoutDefinitions.GetOtherUserProfileScreen(person));
    }
}
