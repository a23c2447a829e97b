using Velkor.UI;

namespace Velkor.Profile;

/// <summary>Somebody in a list, with a button to follow them. A press on the rest opens their profile.</summary>
sealed class PersonRow : Component
{
    public const float Height = 112;

    PersonLine line = null!;
    Button follow = null!;
    ProfileViewModel? person;

    public static void Build(SceneObject item)
    {
        var row = item.Add<PersonRow>();
        var ground = item.Add<Panel>();
        (ground.Color, ground.Radius) = (Theme.Of(item).Raised, Space.SmallCorner);
        item.Stacked(Axis.Horizontal, Space.OneAndHalf, new Margins(Space.One)).Align = Point.Left;
        item.AddLine(0.4f).Bottom(2, -Space.Half / 2, Space.One, Space.One).Get<LayoutElement>()!.IgnoreLayout = true;
        row.line = item.AddPerson();
        row.follow = item.AddButton("", () => row.Run(_ => row.ToggleFollow()));
        row.follow.Owner.Asks(width: 200, height: 72);
        item.Pressable(row.Open).Colors = Kit.SeenWhenTouched;
        item.Get<FocusRing>()!.Corner = Space.SmallCorner;
    }

    public void Show(ProfileViewModel shown)
    {
        person = shown;
        line.Show(shown, I2Loc.Get("Header/SCORE", UIUtility.FormatNumber(shown.CollectionScore, 0)));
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
