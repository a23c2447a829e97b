using Velkor.Collection;
using Velkor.Engine.Text;
using Velkor.Services;
using Velkor.Trophies;
using Velkor.UI;

namespace Velkor.Profile;

/// <summary>Somebody's page: whom they follow, and what one can do about them. On the own one, what there is to decide.</summary>
sealed class PersonScreen(string? id) : Component
{
    ContentArea area = null!;

    bool IsOwn => OwnProfile.IsOwn(id);

    public static void Build(SceneObject screen, ProfileDetailInitializationData opened)
    {
        var made = screen.Add(new PersonScreen(opened.ProfileViewModel?.Id));
        made.area = ContentArea.Page(screen, made.Fetch, made.Fill);
    }

    protected override void OnEnable() => OwnProfile.Current.Changed.Add(OnOwnChanged);
    protected override void OnDisable() => OwnProfile.Current.Changed.Remove(OnOwnChanged);

    void OnOwnChanged()
    {
        // what is being fetched ends with this news
        if (IsOwn && !area.IsLoading) area.Reload();
    }

    async Task<ServiceResult<ProfileModel>> Fetch(CancellationToken token)
    {
        // a screen can also be opened alone, with nobody signed in
        if (ProfileManager.Instance is not { } manager) return ServiceResult.Success.With<ProfileModel>(null);
        return IsOwn ? ServiceResult.Success.With(await RefreshOwn(manager)) : await manager.FetchProfileWithStatus(id!, withSocial: true);
    }

    /// <summary>Others may have begun to follow meanwhile. Without a connection the page shows what was known.</summary>
    static async Task<ProfileModel?> RefreshOwn(ProfileManager manager)
    {
        if (manager.Current is not { } own) return null;
        manager.UpdateCurrentUserProfile(
            await ProfileService.Instance.FetchProfileWithSocial(own.Id), pullAgainToUpdateCollectionScore: false);
        return manager.Current;
    }

    // name and picture stand in the bar above
    void Fill(SceneObject page, ProfileModel model)
    {
        var person = new ProfileViewModel(model);
        AddSheet(page, person);
        if (IsOwn) OwnActions.Add(page, model);
        else AddActions(page, person);
    }

    /// <summary>A sheet of paper with what somebody has, and below it whom they know.</summary>
    void AddSheet(SceneObject page, ProfileViewModel person)
    {
        var sheet = page.AddPaper(PaperCut.Sheet);
        sheet.Stacked(Axis.Vertical, Space.Half, new Margins(Space.One));
        if (!IsOwn) AddStatus(sheet, ProfileManager.GetOnlineStatus(person.Status));
        var collection = sheet.AddRow(0, name: "Collection");
        AddNumber(collection, "Cards/Cards", person.TotalCollectibleCount, () =>
            Navigator.Open(LayoutDefinitions.GetUserCollectionScreen(new UserCollectionInitializationData(person.Id), 0, IsOwn ? null : person)), "place-collection");
        var trophies = AddNumber(collection, "Awards/TROPHIES", -1, () => Navigator.Open(LayoutDefinitions.GetUserTrophyScreen(person)), "cup");
        AddNumber(collection, "ProfileMenu/SCORE", (int)person.CollectionScore,
            () => PopupManager.Existing.InstantiateCollectionScorePopup(person.CollectionScore, person.TotalCollectibleCount), "pennant");
        sheet.AddLine(0.4f);
        var people = sheet.AddRow(0, name: "People");
        AddNumber(people, "Social/FOLLOW", person.FollowingCount, () => PeopleScreen.Open(ListType.Following, person));
        AddNumber(people, "Social/FOLLOWERS", person.FollowerCount, () => PeopleScreen.Open(ListType.Followers, person));
        if (TrophyManager.Instance is { } manager) Run(async token =>
        {
            if (await manager.GetTrophyCountAsync(person.Id, token) is { } count && !trophies.IsDestroyed) trophies.Text = UIUtility.FormatNumber(count, 0);
        });
    }

    static void AddStatus(SceneObject sheet, OnlineStatus status)
    {
        var theme = Theme.Of(sheet);
        var (term, color) = status switch
        {
            OnlineStatus.Online => ("ProfileMenu/STATUS_ONLINE", theme.Good),
            OnlineStatus.Away => ("ProfileMenu/STATUS_AWAY", theme.Warning),
            _ => ("ProfileMenu/STATUS_OFFLINE", theme.Line),
        };
        var row = sheet.AddRow(Space.Half, name: "Status").Asks(height: 40);
        row.Get<StackGroup>()!.Align = Point.Centre;
        row.AddPanel("Dot", color, 8).Sized(16, 16).Asks(16, 16);
        row.AddQuietText("").OneLine().Localized(term);
    }

    /// <param name="number">Below zero while it is not known.</param>
    /// <param name="thing">What stands above the number.</param>
    static Label AddNumber(SceneObject row, string term, int number, Action open, string? thing = null)
    {
        const float ThingSize = 104;
        var place = row.AddPanel(term, Theme.Of(row).Raised, Space.SmallCorner).Asks(0, 112 + (thing is null ? 0 : ThingSize), flexibleWidth: 1);
        if (thing is not null) place.AddThing(URLs.GetPropImageUrl(thing), ThingSize, ThingSize, Point.Top, 0, -Space.Half, above: 5);
        var words = place.New("Words").Bottom(96, Space.Half);
        words.Stacked(Axis.Vertical).Align = Point.Centre;
        words.Get<StackGroup>()!.Spacing = 0;
        var label = words.AddText(number < 0 ? "–" : UIUtility.FormatNumber(number, 0), TypeSize.Title, align: TextAlign.Centre, weight: Kit.Bold);
        words.AddQuietText("", align: TextAlign.Centre).OneLine().Localized(term);
        place.Pressable(open).Colors = Kit.SeenWhenTouched;
        place.Get<FocusRing>()!.Corner = Space.SmallCorner;
        return label;
    }

    void AddActions(SceneObject page, ProfileViewModel person)
    {
        var (term, look) = person.Following ? ("Social/UNFOLLOW", ButtonLook.Plain) : ("Social/FOLLOW_PERSON", ButtonLook.Main);
        if (!person.Ignored) page.AddAction(term, () => Do(PersonActions.ToggleFollow, person), look);
        var row = page.AddRow(name: "Trouble");
        row.AddAction(person.Ignored ? "Common/UNBLOCK" : "Common/BLOCK", () => Do(PersonActions.ToggleBlock, person), ButtonLook.Quiet).Owner.Asks(0, flexibleWidth: 1);
        row.AddAction("Social/REPORT", () => PopupManager.Existing.ReportPopup(person.Id), ButtonLook.Quiet).Owner.Asks(0, flexibleWidth: 1);
    }

    void Do(Func<ProfileViewModel, Task<bool>> action, ProfileViewModel person) => Run(async _ =>
    {
        if (await action(person)) area.Reload();
    });
}
