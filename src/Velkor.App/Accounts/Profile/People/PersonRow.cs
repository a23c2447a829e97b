using Material.Icons;
using Velkor.UI;

namespace Velkor.Profile;

/// <summary>Somebody in a list, with a button to follow them. A press on the rest opens their page, or chooses them.</summary>
sealed class PersonRow : Component
{
    public const float Height = 124;
    const float FaceSize = 88;

    PersonLine line = null!;
    Button follow = null!, unfollow = null!;
    SceneObject copies = null!;
    string place = "";
    Action<ProfileViewModel>? choose;
    ProfileViewModel? person;

    /// <param name="place">The list, as the events of the analytics name it.</param>
    /// <param name="choose">Where one of them is to be chosen; without it a press opens their page.</param>
    public static void Build(SceneObject item, string place, Action<ProfileViewModel>? choose)
    {
        var row = item.Add<PersonRow>();
        (row.place, row.choose) = (place, choose);
        var ground = item.Add<Panel>();
        (ground.Color, ground.Radius) = (Theme.Of(item).Raised, Space.SmallCorner);
        item.Stacked(Axis.Horizontal, Space.One, new Margins(Space.One, 0)).Align = Point.Left;
        item.AddLine(0.4f).Bottom(2, -Space.Half / 2, Space.One, Space.One).Get<LayoutElement>()!.IgnoreLayout = true;
        row.line = item.AddPerson(FaceSize, showsStatus: true);
        row.copies = item.AddBadge("", Theme.Current.Background);
        row.copies.Asks(height: 48);
        row.copies.Get<Panel>()!.Radius = 24;
        row.follow = item.AddAction("Social/FOLLOW_PERSON", () => row.Run(_ => row.ToggleFollow()));
        row.unfollow = item.AddAction("Social/UNFOLLOW", () => row.Run(_ => row.ToggleFollow()), ButtonLook.Quiet);
        row.follow.Owner.Asks(height: 72);
        row.unfollow.Owner.Asks(height: 72);
        if (choose is not null) item.AddIcon(MaterialIconKind.ChevronRight, 40, Theme.Of(item).QuietText);
        item.Pressable(row.Open).Colors = Kit.SeenWhenTouched;
        item.Get<FocusRing>()!.Corner = Space.SmallCorner;
    }

    public void Show(ListedPerson listed) => Show(new ProfileViewModel(listed.Profile), listed.Copies);

    void Show(ProfileViewModel shown, int? copiesOfCard)
    {
        person = shown;
        line.Show(shown, choose is null ? About(shown) : AboutTrader(shown));
        copies.SetActive(copiesOfCard is not null);
        copies.GetBelow<Label>(withInactive: true)!.Text = $"×{copiesOfCard}";
        ShowFollowing();
    }

    void ShowFollowing()
    {
        var canFollow = choose is null && !OwnProfile.IsOwn(person!.Id) && !person.Ignored;
        follow.Owner.SetActive(canFollow && !person!.Following);
        unfollow.Owner.SetActive(canFollow && person!.Following);
    }

    static string About(ProfileViewModel shown) => shown.Title != "" ? shown.Title : I2Loc.Get("Header/SCORE", UIUtility.FormatNumber(shown.CollectionScore, 0));

    static string AboutTrader(ProfileViewModel shown) => shown.TradeRatingCount > 0 ? $"{shown.Stars} · {About(shown)}" : About(shown);

    async Task ToggleFollow()
    {
        var asked = person!;
        if (!await PersonActions.ToggleFollow(asked, place)) return;
        asked.Following = !asked.Following;
        // the row may show somebody else by now
        if (person == asked) ShowFollowing();
    }

    void Open()
    {
        if (OwnProfile.IsOwn(person!.Id)) return;
        if (choose is not null)
        {
            choose(person);
            return;
        }
        AnalyticsManager.Instance?.Track($"{place}.go_to_profile", "profile_id", person.Id);
        Navigator.Open(LayoutDefinitions.GetOtherUserProfileScreen(person));
    }
}
