using Velkor.Collection;
using Velkor.Engine.Text;
using Velkor.Login;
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
        if (!IsOwn) page.AddQuietText("", TypeSize.Body, TextAlign.Centre).Localized(StatusOf(person));
        AddNumbers(page, person);
        if (IsOwn) OwnActions.Add(page, model);
        else AddActions(page, person);
    }

    static string StatusOf(ProfileViewModel person) => ProfileManager.GetOnlineStatus(person.Status) switch
    {
        OnlineStatus.Online => "ProfileMenu/STATUS_ONLINE",
        OnlineStatus.Away => "ProfileMenu/STATUS_AWAY",
        _ => "ProfileMenu/STATUS_OFFLINE",
    };

    void AddNumbers(SceneObject page, ProfileViewModel person)
    {
        var row = page.AddRow(Space.One, name: "Numbers");
        AddNumber(row, "Social/FOLLOW", person.FollowingCount, () => PeopleScreen.Open(ListType.Following, person));
        AddNumber(row, "Social/FOLLOWERS", person.FollowerCount, () => PeopleScreen.Open(ListType.Followers, person));
        var collection = page.AddRow(Space.One, name: "Collection");
        AddNumber(collection, "Cards/Cards", person.TotalCollectibleCount, () =>
            Navigator.Open(LayoutDefinitions.GetUserCollectionScreen(new UserCollectionInitializationData(person.Id), 0, IsOwn ? null : person)));
        var trophies = AddNumber(collection, "Awards/TROPHIES", -1, () => Navigator.Open(LayoutDefinitions.GetUserTrophyScreen(person)));
        AddNumber(collection, "ProfileMenu/SCORE", (int)person.CollectionScore, () => PopupManager.Existing.InstantiateCollectionScorePopup(person.CollectionScore, person.TotalCollectibleCount));
        if (TrophyManager.Instance is { } manager) Run(async token =>
        {
            if (await manager.GetTrophyCountAsync(person.Id, token) is { } count && !trophies.IsDestroyed) trophies.Text = UIUtility.FormatNumber(count, 0);
        });
    }

    /// <param name="number">Below zero while it is not known.</param>
    static Label AddNumber(SceneObject row, string term, int number, Action open)
    {
        var tile = row.AddPanel(term).Asks(0, 136, flexibleWidth: 1);
        var group = tile.Stacked(Axis.Vertical, 0, new Margins(Space.One));
        group.Align = Point.Centre;
        var label = tile.AddText(number < 0 ? "–" : UIUtility.FormatNumber(number, 0), TypeSize.Title, align: TextAlign.Centre, weight: Kit.Bold);
        tile.AddQuietText("", align: TextAlign.Centre).Localized(term);
        tile.Pressable(open);
        return label;
    }

    void AddActions(SceneObject page, ProfileViewModel person)
    {
        var (term, look) = person.Following ? ("Social/UNFOLLOW", ButtonLook.Plain) : ("Social/FOLLOW_PERSON", ButtonLook.Main);
        if (!person.Ignored) page.AddAction(term, () => Do(PersonActions.ToggleFollow, person), look);
        page.AddAction(person.Ignored ? "Common/UNBLOCK" : "Common/BLOCK", () => Do(PersonActions.ToggleBlock, person), ButtonLook.Quiet);
        page.AddAction("Social/REPORT", () => PopupManager.Existing.ReportPopup(person.Id), ButtonLook.Quiet);
    }

    void Do(Func<ProfileViewModel, Task<bool>> action, ProfileViewModel person) => Run(async _ =>
    {
        if (await action(person)) area.Reload();
    });
}
