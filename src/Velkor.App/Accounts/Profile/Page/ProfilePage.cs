using Velkor.Notifications;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Profile;

/// <summary>Somebody's page, made of the panels that features put there with <see cref="FeatureBook.Profile"/>. Their own one and another's are built alike.</summary>
public sealed class ProfilePage(string? id) : Component
{
    const float FootHeight = Space.Touch + Space.Half + 2 * Space.One;

    readonly Signal news = new();
    ContentArea area = null!;
    SceneObject content = null!;
    ScrollView view = null!;
    ProfileViewModel? person;

    /// <summary>Whether it is that of the person who is signed in.</summary>
    public bool IsOwn => OwnProfile.IsOwn(id);

    /// <summary>Who is shown. Panels are built when that is known.</summary>
    public ProfileViewModel Person => person!;

    /// <summary>All that is known of them, also whom they know.</summary>
    public ProfileModel Model { get; private set; } = null!;

    internal static void Build(SceneObject screen, ProfileDetailInitializationData opened)
    {
        var made = screen.Add(new ProfilePage(opened.ProfileViewModel?.Id));
        made.area = ContentArea.Make(screen, made.Fetch, made.Show, out made.content);
        var head = ProfileTools.Make(screen, made);
        made.Watch(person => head.Show(person, made.view));
    }

    /// <summary>Tells who is shown, now and whenever there may be news of them.</summary>
    public void Watch(Action<ProfileViewModel> show)
    {
        news.Add(() => show(Person));
        if (person is not null) show(person);
    }

    /// <summary>Does something about the person, and shows what has come of it.</summary>
    /// <param name="action">Answers whether anything has changed.</param>
    public void Do(Func<ProfileViewModel, Task<bool>> action) => Run(async _ =>
    {
        // a link may have led away meanwhile
        if (!await action(Person) || IsDestroyed) return;
        // the news may be long on their way, and the same button would offer the same again
        person = new ProfileViewModel(Model);
        news.Invoke();
        area.Renew();
    });

    protected override void OnEnable() => OwnProfile.Current.Changed.Add(OnOwnChanged);
    protected override void OnDisable() => OwnProfile.Current.Changed.Remove(OnOwnChanged);

    void OnOwnChanged()
    {
        // what is being fetched ends with this news
        if (person is null || area.IsLoading || OwnProfile.Current.Model is not { } own) return;
        var known = IsOwn ? own : new ProfileViewModel(Model);
        // of somebody else one may have changed on another device whether one follows or blocks them
        if (!IsOwn && (known.Following, known.Ignored) == (person.Following, person.Ignored)) return;
        person = known;
        news.Invoke();
    }

    async Task<ServiceResult<ProfileModel>> Fetch(CancellationToken token)
    {
        // a screen can also be opened alone, with nobody signed in
        if (ProfileManager.Instance is not { } manager) return ServiceResult.Success.With<ProfileModel>(null);
        return IsOwn ? ServiceResult.Success.With(await RefreshOwn(manager)) : await manager.FetchProfileWithStatus(id!, withSocial: true);
    }

    /// <summary>Fetches one's own page anew: people may have begun to follow meanwhile. Without a connection the page shows what was known.</summary>
    static async Task<ProfileModel?> RefreshOwn(ProfileManager manager)
    {
        if (manager.Current is not { } own) return null;
        manager.UpdateCurrentUserProfile(await ProfileService.Instance.FetchProfileWithSocial(own.Id), pullAgainToUpdateCollectionScore: false);
        return manager.Current;
    }

    void Show(ProfileModel model)
    {
        var isFirst = person is null;
        Model = model;
        person = new ProfileViewModel(model);
        if (isFirst)
        {
            BuildPanels();
            AnalyticsManager.Instance?.Track("profile.viewed_profile", "viewed_profile_id", person.Id, "is_own_profile", $"{IsOwn}");
        }
        news.Invoke();
    }

    void BuildPanels()
    {
        var places = ProfilePlaces.Of(GameConfig.Bundle, IsOwn).Where(static place => ProfilePlaces.StateOf(place) != FeatureState.Off).ToList();
        var foot = content.New("Foot").Bottom(FootHeight);
        foot.Add(new ClearFoot(FootHeight));
        var buttons = foot.AddPage(Space.One).AddRow(Space.One, name: "Buttons").Fill(0, Space.One, 0, Space.One);
        var table = ProfileTable.Make(content);
        foreach (var place in places)
            foreach (var build in FeatureBook.Current.ProfilePanelsAt(place))
            {
                var panel = ProfilePlaces.IsAtFoot(place) ? buttons.AddRow(0, name: $"{place}") : table.AddPanel(place);
                if (ProfilePlaces.StateOf(place) == FeatureState.TempOff) panel.Add(new Group { Alpha = 0.5f, Interactable = false });
                build(panel, this);
            }
        var hasFoot = buttons.Children.Count > 0;
        foot.SetActive(hasFoot);
        table.Room.Fill(bottom: hasFoot ? FootHeight : 0);
        view = table.Room.Get<ScrollView>()!;
        foot.MoveToFront();
    }
}
