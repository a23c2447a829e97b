using Material.Icons;
using Velkor.Customization;
using Velkor.Login;
using Velkor.UI;

namespace Velkor.Profile;

/// <summary>The face in front of the shelf, the name, and what else there is to say about somebody in one look.</summary>
sealed class PersonHead : Component
{
    const float FaceSize = 176, StandsOut = 58, Height = 152;

    static readonly Color brass = Color.Parse("#E3B04A");

    ProfilePage page = null!;
    Avatar face = null!;
    SceneObject knownFor = null!, plate = null!;
    Label userName = null!, title = null!, stars = null!, score = null!, status = null!;
    Panel dot = null!;

    public static void Build(SceneObject panel, ProfilePage page)
    {
        var head = panel.New("Head").Asks(height: Height);
        var made = head.Add<PersonHead>();
        made.page = page;
        made.face = head.AddFace(FaceSize, showsStatus: !page.IsOwn);
        made.face.Owner.At(Point.TopLeft, FaceSize, FaceSize, Space.Half, StandsOut);
        if (page.IsOwn) made.AddOwn(head);
        else made.face.Owner.Pressable(made.ShowFace).Label = I2Loc.Get("ProfileMenu/FACE");
        made.face.Owner.Get<FocusRing>()!.Corner = FaceSize / 2;
        var words = head.AddColumn(2, name: "Words").Fill(FaceSize + Space.OneAndHalf + Space.Half, 0, Space.Half);
        words.Get<StackGroup>()!.Align = Point.TopLeft;
        made.userName = words.AddHeadline("", 54).OneLine();
        made.userName.SmallestFontSize = TypeSize.Body;
        var row = words.AddRow(Space.One, name: "Known for").Asks(height: 46);
        made.plate = row.AddFoilStrip(brass).Asks(height: 46);
        made.plate.Stacked(Axis.Horizontal, 0, new Margins(Space.OneAndHalf, 0)).Align = Point.Centre;
        made.title = made.plate.AddTitle("", TypeSize.Body).OneLine();
        made.title.SmallestFontSize = 20;
        made.stars = row.AddText("", weight: Kit.Bold).OneLine();
        made.knownFor = row;
        var facts = words.AddRow(Space.One, name: "Facts").Asks(height: 44);
        made.AddStatus(facts);
        made.AddScore(facts);
        page.Watch(made.Show);
    }

    void AddOwn(SceneObject head)
    {
        face.Owner.Pressable(() => OwnActions.ChooseStatus(ShowStatus)).Label = I2Loc.Get("Common/STATUS");
        // it may be chosen on another device
        this.Hear<ProfileHeaderUpdatedEvent>(_ => ShowStatus());
        var edit = head.AddPaper(PaperCut.Plain, 6).At(Point.TopLeft, 64, 64, FaceSize - 56, StandsOut - FaceSize + 56);
        edit.AddIcon(MaterialIconKind.PencilOutline, 40).Owner.At(Point.Centre, 40, 40);
        edit.Pressable(DressUp).Localized("NavMenu/PROFILE_CUSTOMIZATION");
    }

    static void DressUp()
    {
        if (LoginNavigationHandler.ShowGuestPopup("profile_registration_button_clicked", DressUp)) return;
        if (!ConfigManager.Get(ConfigSection.UI, "AvatarCustomization", true))
        {
            PopupManager.Existing.Instantiate(I2Loc.Get("Common/Coming Soon"));
            return;
        }
        Navigator.Open(LayoutDefinitions.GetProfileCustomizationScreen());
        AnalyticsManager.Instance?.TrackEvent("profile.customize");
    }

    /// <summary>Somebody else's face, large, and how one gets it oneself.</summary>
    void ShowFace()
    {
        if (CustomizationManager.Instance?.Options is not { } all || !all.TryGet<AvatarCustomizationDefinition>(page.Person.AvatarId, out var shown)) return;
        AnalyticsManager.Instance?.Track("opp.avatar.clicked", "other_user_profile_id", page.Person.Id, "avatar_id", shown.Id);
        if (!LoginNavigationHandler.ShowGuestPopup("profile_registration_button_clicked", Open)) Open();

        void Open() => AvatarDetailPopup.Open(new(shown) { OwnerId = page.Person.Id });
    }

    void AddStatus(SceneObject facts)
    {
        var row = facts.AddPanel("Status", Color.Clear, 22).Asks(height: 44);
        row.Stacked(Axis.Horizontal, Space.Half, new Margins(0, 0, Space.Half, 0));
        dot = row.AddPanel("Dot", Theme.Current.Line, 8).Sized(16, 16).Asks(16, 16).Get<Panel>()!;
        status = row.AddQuietText("").OneLine();
        row.SetActive(FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_ONLINE_STATUS_INDICATIOR) == FeatureState.On);
        if (!page.IsOwn) return;
        row.AddIcon(MaterialIconKind.ChevronDown, 28, Theme.Current.QuietText);
        row.Get<Panel>()!.Color = Theme.Current.Raised;
        row.Pressable(() => OwnActions.ChooseStatus(ShowStatus)).Colors = Kit.SeenWhenTouched;
        row.Reaches(44);
    }

    void AddScore(SceneObject facts)
    {
        var row = facts.AddPanel("Score", Theme.Current.Raised, 22).Asks(height: 44);
        row.Stacked(Axis.Horizontal, 0, new Margins(Space.Half, 0));
        score = row.AddQuietText("").OneLine();
        row.Pressable(() =>
        {
            PopupManager.Existing.InstantiateCollectionScorePopup(page.Person.CollectionScore, page.Person.TotalCollectibleCount);
            AnalyticsManager.Instance?.TrackEvent("profile.collection_score");
        }).Colors = Kit.SeenWhenTouched;
        row.Reaches(44);
    }

    void Show(ProfileViewModel person)
    {
        face.Show(person);
        userName.Text = person.Username;
        // nobody has rated a trade with them yet
        stars.Owner.SetActive(person.TradeRatingCount > 0);
        title.Text = person.Title;
        plate.SetActive(person.Title != "");
        knownFor.SetActive(person.TradeRatingCount > 0 || person.Title != "");
        stars.Text = person.Stars;
        score.Localized("Header/SCORE", UIUtility.FormatNumber(person.CollectionScore, 0));
        ShowStatus();
    }

    void ShowStatus()
    {
        // the person may have gone on while their choice was sent
        if (IsDestroyed) return;
        var (term, seen) = page.IsOwn ? OwnActions.StatusShown : ProfileManager.GetOnlineStatus(page.Person.Status) switch
        {
            OnlineStatus.Online => ("ProfileMenu/STATUS_ONLINE", OnlineStatus.Online),
            OnlineStatus.Away => ("ProfileMenu/STATUS_AWAY", OnlineStatus.Away),
            _ => ("ProfileMenu/STATUS_OFFLINE", OnlineStatus.Offline),
        };
        status.Localized(term);
        var theme = Theme.Current;
        dot.Color = seen switch { OnlineStatus.Online => theme.Good, OnlineStatus.Away => theme.Warning, _ => theme.Line };
    }
}
