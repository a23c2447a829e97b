using Velkor.Engine.Text;
using Velkor.Login;
using Velkor.UI;

namespace Velkor.Profile;

/// <summary>Somebody's page: whom they follow, and what one can do about them. On the own one, what there is to decide.</summary>
sealed class PersonScreen : Component, IInitializer
{
    ProfileViewModel? opened;
    ContentArea area = null!;
    SceneObject content = null!;
    bool hasStarted;

    public static void Build(SceneObject screen)
    {
        var made = screen.Add<PersonScreen>();
        made.area = ContentArea.Make(screen, made.Load, out made.content);
    }

    public void Initialize(object? initializerData) => opened = (initializerData as ProfileDetailInitializationData)?.ProfileViewModel;

    protected override void OnStart() => hasStarted = true;

    protected override void OnEnable()
    {
        OwnProfile.Current.Changed.Add(OnOwnChanged);
        // whoever comes back may have followed or blocked somebody meanwhile
        if (hasStarted) area.Reload();
    }

    protected override void OnDisable() => OwnProfile.Current.Changed.Remove(OnOwnChanged);

    void OnOwnChanged()
    {
        if (hasStarted && OwnProfile.IsOwn(opened?.Id)) area.Reload();
    }

    async Task<Loaded> Load(CancellationToken token)
    {
        var isOwn = OwnProfile.IsOwn(opened?.Id);
        // a screen can also be opened alone, with nobody signed in
        if (ProfileManager.Instance is not { } manager) return Loaded.Nothing;
        var model = isOwn ? await RefreshOwn(manager) : await manager.FetchProfileWithStatus(opened!.Id, withSocial: true);
        token.ThrowIfCancellationRequested();
        if (model is null) return Loaded.Failed("");
        content.Clear();
        content.Build("Person", item => Fill(item.Fill(), new ProfileViewModel(model), isOwn ? model : null));
        return Loaded.Full;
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
    void Fill(SceneObject item, ProfileViewModel person, ProfileModel? own)
    {
        var page = item.AddScrollingPage(Space.OneAndHalf);
        if (own is null) page.AddQuietText("", TypeSize.Body, TextAlign.Centre).Localized(StatusOf(person));
        AddNumbers(page, person);
        if (own is null) AddActions(page, person);
        else OwnActions.Add(page, own);
    }

    static string StatusOf(ProfileViewModel person) => ProfileManager.GetOnlineStatus(person.Status) switch
    {
        OnlineStatus.Online => "ProfileMenu/STATUS_ONLINE",
        OnlineStatus.Away => "ProfileMenu/STATUS_AWAY",
        _ => "ProfileMenu/STATUS_OFFLINE",
    };

    static void AddNumbers(SceneObject page, ProfileViewModel person)
    {
        var row = page.AddRow(Space.One, name: "Numbers");
        AddNumber(row, "Social/FOLLOW", person.FollowingCount, () => PeopleScreen.Open(ListType.Following, person));
        AddNumber(row, "Social/FOLLOWERS", person.FollowerCount, () => PeopleScreen.Open(ListType.Followers, person));
    }

    static void AddNumber(SceneObject row, string term, int number, Action open)
    {
        var tile = row.AddPanel(term).Asks(0, 136, flexibleWidth: 1);
        var group = tile.Stacked(Axis.Vertical, 0, new Margins(Space.One));
        group.Align = Point.Centre;
        tile.AddText(UIUtility.FormatNumber(number, 0), TypeSize.Title, align: TextAlign.Centre, weight: Kit.Bold);
        tile.AddQuietText("", align: TextAlign.Centre).Localized(term);
        tile.Pressable(open);
    }

    void AddActions(SceneObject page, ProfileViewModel person)
    {
        var (term, look) = person.Following ? ("Social/UNFOLLOW", ButtonLook.Plain) : ("Social/FOLLOW_PERSON", ButtonLook.Main);
        if (!person.Ignored) page.AddAction(term, () => Do(PersonActions.ToggleFollow, person), look);
        page.AddAction(person.Ignored ? "Common/UNBLOCK" : "Common/BLOCK", () => Do(PersonActions.ToggleBlock, person), ButtonLook.Quiet);
    }

    void Do(Func<ProfileViewModel, Task<bool>> action, ProfileViewModel person) => Run(async _ =>
    {
        if (await action(person)) area.Reload();
    });
}
