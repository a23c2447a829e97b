using Material.Icons;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Profile;

/// <summary>Lists of people: whom somebody follows, who follows them, the blocked ones, and a search among everybody.</summary>
sealed class PeopleScreen : Component, IInitializer
{
    ProfileFollowInitializationData data = new(null, ListType.FindNewUsers);
    Searchbar searchbar = null!;
    ContentArea area = null!;
    LongList<ProfileModel> list = null!;
    int total, page;
    bool hasStarted;
    Routine? typing, more;

    static int LeastLetters => ConfigManager.Get(ConfigSection.UI, "SocialSearchMinChars", 4);

    string Search => searchbar.Text.Trim();
    string ListOwner => string.IsNullOrEmpty(data.Profile?.Id) ? ProfileManager.Existing.ProfileId : data.Profile.Id;

    /// <summary>Opens a list in the frame.</summary>
    public static void Open(ListType type, ProfileViewModel? owner) => Navigator.Open(
        LayoutDefinitions.GetFollowUsersScreen(new ProfileFollowInitializationData(owner, type), owner, titleKeyOverride: TitleOf(type)));

    public static void Build(SceneObject screen)
    {
        var made = screen.Add<PeopleScreen>();
        var column = screen.AddPage(Space.OneAndHalf);
        column.Stacked(Axis.Vertical, Space.One, new Margins(0, Space.One, 0, 0));
        made.searchbar = Searchbar.Make(column, I2Loc.Get("Social/SEARCH_FOR_USERS"));
        made.searchbar.OnValueChanged.Add(_ => made.SearchSoon());
        made.area = ContentArea.Make(column.New("People").Asks(0, 0, 1, 1), made.Load, out var content);
        made.list = content.AddLongList<ProfileModel>(PersonRow.Height, PersonRow.Build, static (row, person) => row.Get<PersonRow>()!.Show(new(person)));
        made.list.EndComesNear = made.FetchMore;
    }

    public void Initialize(object? initializerData)
    {
        data = initializerData as ProfileFollowInitializationData ?? data;
        searchbar.Owner.SetActive(data.DisplayListType != ListType.Ignored);
    }

    protected override void OnStart()
    {
        hasStarted = true;
        if (data.DisplayListType == ListType.FindNewUsers) searchbar.Activate();
    }

    /// <summary>Whoever comes back may have followed or blocked somebody meanwhile.</summary>
    protected override void OnEnable()
    {
        if (!hasStarted) return;
        if (data.DisplayListType is ListType.Following or ListType.Ignored) area.Reload();
        else list.Cells.Refresh();
    }

    void SearchSoon()
    {
        typing?.Stop();
        typing = Run(async token =>
        {
            await Wait.Seconds(ConfigManager.Get(ConfigSection.UI, "SocialSearchInputDelay", 0.75f), token);
            list.Cells.ScrollTo(0);
            area.Reload();
        });
    }

    async Task<Loaded> Load(CancellationToken token)
    {
        area.Empty = (MaterialIconKind.AccountSearchOutline, EmptyTitle, I2Loc.Get("Social/FIND_TEXT"));
        if (data.DisplayListType == ListType.FindNewUsers && Search.Length < LeastLetters) return Loaded.Nothing;
        var answer = await Fetch(1);
        // another search has begun meanwhile
        token.ThrowIfCancellationRequested();
        if (answer is not var (found, count)) return Loaded.Failed();
        more?.Stop();
        (page, total) = (1, count);
        list.Show(found);
        return found.Count == 0 ? Loaded.Nothing : Loaded.Full;
    }

    string EmptyTitle => data.DisplayListType switch
    {
        _ when Search.Length >= Math.Max(1, LeastLetters) => I2Loc.Get("Social/NO_USERS_FOUND"),
        ListType.Following => I2Loc.Get("Social/NO_FOLLOWING"),
        ListType.Followers => I2Loc.Get("Social/NO_FOLLOWERS"),
        ListType.Ignored => I2Loc.Get("Social/NO_IGNORED"),
        _ => I2Loc.Get("Social/MORE_CHARACTERS", $"{LeastLetters}"),
    };

    void FetchMore()
    {
        if (list.Things.Count >= total || more?.IsRunning == true || area.IsLoading) return;
        more = Run(async token =>
        {
            var answer = await Fetch(page + 1);
            token.ThrowIfCancellationRequested();
            if (answer is not var (found, count)) return;
            (page, total) = (page + 1, count);
            list.ShowMore(found);
        });
    }

    Task<(List<ProfileModel> Profiles, int TotalCount)?> Fetch(int number)
    {
        var (type, manager) = (data.DisplayListType, ProfileManager.Existing);
        if (type == ListType.FindNewUsers) return manager.SearchProfilesWithCount(new ProfileSearchRequest(Search) { Page = number });
        if (type != ListType.Ignored && Search.Length >= LeastLetters)
        {
            var relation = type == ListType.Following ? SocialManager.FOLLOWING : SocialManager.FOLLOWERS;
            var request = new SocialService.SocialProfileSearchRequest(ListOwner, relation, Search) { Page = number };
            return manager.Social.GetFilteredUserList(request);
        }
        return manager.Social.GetUserSocialListWithCount(new SocialService.SocialProfRequest(ListOwner)
        {
            Page = number,
            Following = type == ListType.Following,
            Followers = type == ListType.Followers,
            Ignored = type == ListType.Ignored,
        });
    }

    static string TitleOf(ListType type) => type switch
    {
        ListType.Following => "Social/FOLLOW",
        ListType.Followers => "Social/FOLLOWERS",
        ListType.Ignored => "Common/BLOCKED_USERS",
        _ => "Social/SEARCH_FOR_USERS",
    };
}
