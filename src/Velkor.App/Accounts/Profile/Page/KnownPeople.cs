using Material.Icons;
using Velkor.UI;

namespace Velkor.Profile;

/// <summary>Whom somebody follows and who follows them: some of the faces, and how many there are.</summary>
sealed class KnownPeople : Component
{
    const float Height = 106, FaceSize = 58, Step = 36;
    const int Faces = 3;

    readonly List<Avatar> faces = [];
    Label number = null!, name = null!;
    string term = "", termOfOne = "";

    public static void Build(SceneObject panel, ProfilePage page)
    {
        var following = Make(panel, "Social/FOLLOW", "Social/FOLLOW", () => Open(ListType.Following, page.Person, "profile.following.clicked"));
        var followers = Make(panel, "Social/FOLLOWERS", "Social/FOLLOWER", () => Open(ListType.Followers, page.Person, "profile.followers.clicked"));
        if (page.IsOwn) panel.AddIconButton(MaterialIconKind.AccountSearchOutline, I2Loc.Get("Social/SEARCH_FOR_USERS"), static () => Open(ListType.FindNewUsers, null, "profile..search.clicked"));
        page.Watch(person =>
        {
            following.Show(person.FollowingCount, page.Model.Following);
            followers.Show(person.FollowerCount, page.Model.Followers);
        });
    }

    static KnownPeople Make(SceneObject panel, string term, string termOfOne, Action open)
    {
        var place = panel.AddPanel(term, Theme.Of(panel).Raised, Space.SmallCorner).Asks(0, Height, flexibleWidth: 1);
        place.Stacked(Axis.Horizontal, Space.One, new Margins(Space.One, 0)).Align = Point.Left;
        var made = place.Add<KnownPeople>();
        var room = place.New("Faces").Asks(FaceSize + (Faces - 1) * Step, FaceSize);
        for (var i = 0; i < Faces; i++)
        {
            made.faces.Add(room.AddFace(FaceSize));
            made.faces[i].Owner.At(Point.Left, FaceSize, FaceSize, i * Step);
        }
        var words = place.AddColumn(0, name: "Words").Asks(0, flexibleWidth: 1);
        words.Get<StackGroup>()!.Align = Point.Left;
        made.number = words.AddText("–", weight: Kit.Bold).OneLine();
        (made.term, made.termOfOne) = (term, termOfOne);
        made.name = words.AddQuietText("").OneLine().Localized(term);
        place.Pressable(open).Colors = Kit.SeenWhenTouched;
        place.Get<FocusRing>()!.Corner = Space.SmallCorner;
        return made;
    }

    void Show(int count, Dictionary<string, ProfileData?> people)
    {
        var some = people.Values.OfType<ProfileData>().Take(Faces).Select(static data => new ProfileViewModel(new ProfileModel(data))).ToList();
        number.Text = UIUtility.FormatRoundedNumber(count);
        name.Localized(count == 1 ? termOfOne : term);
        faces[0].Owner.Parent!.SetActive(some.Count > 0);
        for (var i = 0; i < Faces; i++)
        {
            faces[i].Owner.SetActive(i < some.Count);
            if (i < some.Count) faces[i].Show(some[i]);
        }
        faces[0].Owner.Parent!.Asks(FaceSize + (Math.Max(1, Math.Min(Faces, some.Count)) - 1) * Step, FaceSize);
    }

    static void Open(ListType type, ProfileViewModel? owner, string pressed)
    {
        var gate = type switch
        {
            ListType.Followers => "followers_button_clicked_profile",
            ListType.Following => "following_button_clicked_profile",
            _ => "add_following_button_clicked",
        };
        if (Login.LoginNavigationHandler.ShowGuestPopup(gate, () => Open(type, owner, pressed))) return;
        AnalyticsManager.Instance?.TrackEvent(pressed);
        PeopleScreen.Open(type, owner);
    }
}
