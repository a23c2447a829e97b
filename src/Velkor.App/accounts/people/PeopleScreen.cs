/*
 * Shows one of four lists of people, picked by the ListType it was opened with. Build joins a
 * search bar to a paged area, which calls Fetch for each page and asks EmptyTitle and EmptyText
 * what to say when nothing is there. Typing reloads the area after a pause, and FetchProfiles
 * chooses the request from the type and the length of the search.
 */
using Material.Icons;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Profile;

/// <summary>Lists of people: whom somebody follows, who follows them, the blocked ones, and a search among everybody.</summary>
sealed class PeopleScreen(ProfileFollowInitializationData opened) : Component
{
    Searchbar searchbar = null!;
    ContentArea area = null!;
    Routine? typing;

    /// <summary>
    /// The fewest letters that make a search, 4 unless the settings say otherwise. Fetch,
    /// FetchProfiles and EmptyTitle all go by it, so that the words on an empty list fit what was
    /// asked.
    /// </summary>
    static int LeastLetters => ConfigManager.Get(ConfigSection.UI, "SocialSearchMinChars", 4);

    string Search => searchbar.Text.Trim();
    /// <summary>
    /// Without a profile, or with one that has no id, the list is that of the person signed in.
    /// </summary>
    string ListOwner => string.IsNullOrEmpty(opened.Profile?.Id) ? ProfileManager.Existing.ProfileId : opened.Profile.Id;

    /// <summary>Opens a list in the frame.</summary>
    public static void Open(ListType type, ProfileViewModel? owner) => Navigator.Open(
        LayoutDefinitions.GetFollowUsersScreen(new ProfileFollowInitializationData(owner, type), owner, titleKeyOverride: TitleOf(type)));

    public static void Build(SceneObject screen, ProfileFollowInitializationData opened)
    {
        var made = screen.Add(new PeopleScreen(opened));
        var column = screen.AddPage();
        column.Stacked(Axis.Vertical, Space.One, new Margins(0, Space.One));
        made.searchbar = Searchbar.Make(column, I2Loc.Get("Social/SEARCH_FOR_USERS"));
        made.searchbar.OnValueChanged.Add(_ => made.SearchSoon());
        // The blocked list has no search: FetchProfiles would not use the text for it.
        made.searchbar.Owner.SetActive(opened.DisplayListType != ListType.Ignored);
        made.area = ContentArea.Pages(column.AddPaper(PaperCut.Sheet).Asks(0, 0, 1, 1), ProfileService.DefaultProfilePageCount, made.Fetch,
            static content => content.AddLongList<ProfileModel>(PersonRow.Height, PersonRow.Build, static (row, person) => row.Get<PersonRow>()!.Show(new(person))), out _);
        // A function, not a fixed value, because the words depend on what is in the search bar at
        // that moment.
        made.area.Empty = () => (MaterialIconKind.AccountSearchOutline, made.EmptyTitle, made.EmptyText);
    }

    protected override void OnStart()
    {
        if (opened.DisplayListType == ListType.FindNewUsers) searchbar.Activate();
    }

    void SearchSoon()
    {
        // Each change starts the wait afresh, so quick typing leads to one reload after the last
        // letter instead of one per letter.
        Restart(ref typing, async token =>
        {
            await Wait.Seconds(ConfigManager.Get(ConfigSection.UI, "SocialSearchInputDelay", 0.75f), token);
            area.Reload();
        });
    }

    async Task<ServiceResult<PageOf<ProfileModel>>> Fetch(int page, CancellationToken token)
    {
        // Too short a search among everybody counts as a success without data, so no request is
        // sent and the person sees the hint to type more, not an error.
        if (opened.DisplayListType == ListType.FindNewUsers && Search.Length < LeastLetters) return ServiceResult.Success.With<PageOf<ProfileModel>>(null);
        return (await FetchProfiles(page)).Select(static found => new PageOf<ProfileModel>(found.Profiles, found.TotalCount));
    }

    /// <summary>
    /// The search is looked at first, whatever the list. With a minimum of 4, "anna" without a
    /// match says that nobody was found, while "an" falls through to the list's own words, or to
    /// the hint to type more. Math.Max keeps an empty search from counting when the minimum is set
    /// to 0.
    /// </summary>
    string EmptyTitle => opened.DisplayListType switch
    {
        _ when Search.Length >= Math.Max(1, LeastLetters) => I2Loc.Get("Social/NO_USERS_FOUND"),
        ListType.Following => I2Loc.Get("Social/NO_FOLLOWING"),
        ListType.Followers => I2Loc.Get("Social/NO_FOLLOWERS"),
        ListType.Ignored => I2Loc.Get("Social/NO_IGNORED"),
        _ => I2Loc.Get("Social/MORE_CHARACTERS", $"{LeastLetters}"),
    };

    /// <summary>
    /// The examples appear only when the settings hold exactly two names; otherwise the general
    /// text is used.
    /// </summary>
    string EmptyText => opened.DisplayListType switch
    {
        ListType.Ignored => I2Loc.Get("Social/BLOCK_TEXT"),
        ListType.FindNewUsers when ConfigManager.GetArray<string>(ConfigSection.UI, "PeopleToFind") is [var one, var other] => I2Loc.Get("Social/FIND_EXAMPLES", one, other),
        _ => I2Loc.Get("Social/FIND_TEXT"),
    };

    Task<ServiceResult<PageOfProfiles>> FetchProfiles(int number)
    {
        var (type, manager) = (opened.DisplayListType, ProfileManager.Existing);
        if (type == ListType.FindNewUsers) return manager.SearchProfilesWithCount(new ProfileSearchRequest(Search) { Page = number });
        // In the two follow lists a search below the minimum is ignored and the whole list stays:
        // with 4, "ann" still shows everybody. The blocked list goes straight to the plain
        // request.
        if (type != ListType.Ignored && Search.Length >= LeastLetters)
        {
            var relation = type == ListType.Following ? SocialManager.FOLLOWING : SocialManager.FOLLOWERS;
            var request = new SocialService.SocialProfileSearchRequest(ListOwner, relation, Search) { Page = number };
            return manager.Social.GetFilteredUserList(request);
        }
        // One of the three flags is true here, since FindNewUsers has already returned above.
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
