using Material.Icons;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Profile;

/// <summary>
/// People to look at, or to choose one of: a field to search with, a choice to see fewer, and below it the list. It stands on a screen of its own, or as a part of
/// another one.
/// </summary>
public sealed class PeopleList : Component
{
    ProfileFollowInitializationData opened = null!;
    Searchbar searchbar = null!;
    ContentArea area = null!;
    Routine? typing;
    string searched = "";
    bool isNarrowed, isChosen;

    ListType Type => opened.DisplayListType;
    PeopleSearch Search => new(opened, searchbar.Text.Trim(), isNarrowed);

    /// <param name="parent">All of it is filled.</param>
    public static PeopleList Make(SceneObject parent, ProfileFollowInitializationData opened)
    {
        var column = parent.New("People").Fill().Asks(0, 0, 1, 1);
        column.Stacked(Axis.Vertical, Space.One);
        var made = column.Add<PeopleList>();
        made.opened = opened;
        made.AddTools(column.AddRow(Space.One, name: "Tools").Asks(height: Space.Touch));
        made.area = ContentArea.Pages(column.AddPaper(PaperCut.Sheet).Asks(0, 0, 1, 1), ProfileService.DefaultProfilePageCount, made.Fetch,
            content => content.AddLongList<ListedPerson>(PersonRow.Height, item => PersonRow.Build(item, PlaceOf(opened.DisplayListType), opened.OnSelected is null ? null : made.Choose),
                static (row, person) => row.Get<PersonRow>()!.Show(person)), out var list);
        list.KnownBy = static person => person.Profile.Id;
        made.area.Empty = () => (MaterialIconKind.AccountSearchOutline, made.EmptyTitle, made.EmptyText);
        return made;
    }

    static string PlaceOf(ListType type) => type switch
    {
        ListType.Followers => "profile.followers",
        ListType.Ignored => "profile.blocked",
        ListType.Likers => "likers",
        _ => "profile.following",
    };

    void AddTools(SceneObject row)
    {
        searchbar = Searchbar.Make(row, I2Loc.Get(Type switch
        {
            ListType.Following when OwnProfile.IsOwn(opened.Profile?.Id) => "ProfileMenu/SEARCH_FOLLOWING",
            ListType.Followers when OwnProfile.IsOwn(opened.Profile?.Id) => "ProfileMenu/SEARCH_FOLLOWERS",
            ListType.Likers => "ProfileMenu/SEARCH_LIKERS",
            ListType.FindNewUsers => "ProfileMenu/FIND_NEW_FRIENDS",
            _ => "ProfileMenu/SEARCH",
        }));
        searchbar.Owner.Asks(0, flexibleWidth: 1);
        searchbar.OnValueChanged.Add(_ => SearchSoon());
        searchbar.OnValueSet.Add(_ => SearchNow());
        if (PeopleSearch.NarrowedBy(Type) is { } term)
        {
            isNarrowed = NarrowedLists.Has(Type);
            // longer words need a row of their own
            var place = Type is ListType.Following or ListType.Followers ? row : Owner.AddRow(0, name: "Fewer");
            Pill.Make(place, I2Loc.Get(term), isNarrowed).Changed.Add(isOn =>
            {
                isNarrowed = isOn;
                NarrowedLists.Keep(Type, isOn);
                AnalyticsManager.Instance?.Track("profile.sort_filter", "profile_list_type", $"{Type}", "filter_keys", isOn ? "0" : null);
                area.Reload();
            });
        }
        row.SetActive(Type != ListType.Ignored);
    }

    protected override void OnStart()
    {
        if (Type == ListType.FindNewUsers) searchbar.Activate();
    }

    protected override void OnDestroy()
    {
        if (!isChosen) opened.OnCancel?.Invoke();
    }

    void SearchSoon() => Restart(ref typing, async token =>
    {
        // whoever is still typing a first name is told at once how long it must be
        if (!Search.IsTooShort) await Wait.Seconds(ConfigManager.Get(ConfigSection.UI, "SocialSearchInputDelay", 0.75f), token);
        SearchNow();
    });

    void SearchNow()
    {
        if (Search.Text == searched) return;
        searched = Search.Text;
        if (searched.Length >= PeopleSearch.LeastLetters) AnalyticsManager.Instance?.TrackEvent("profile.following.search");
        area.Reload();
    }

    Task<ServiceResult<PageOf<ListedPerson>>> Fetch(int page, CancellationToken token) => Search.Fetch(page, token);

    void Choose(ProfileViewModel person) => Run(async _ =>
    {
        AnalyticsManager.Instance?.Track(Type == ListType.TradePartners ? "blindtrade.select_trade_partner" : "opentrade.select_trade_partner",
            "profile_id", person.Id, "online_status", person.Status);
        var found = await Busy.While(() => ProfileManager.Existing.FetchProfileWithStatus(person.Id, withSocial: true));
        if (found.Data is not { } chosen)
        {
            PopupManager.Instance?.DisplayServerErrorPopup();
            return;
        }
        isChosen = true;
        opened.OnSelected!(chosen);
    });

    string EmptyTitle => I2Loc.Get(Type switch
    {
        _ when Search.IsTooShort => "Social/MORE_CHARACTERS",
        _ when Search.Text != "" => "Social/NO_USERS_FOUND",
        ListType.Following or ListType.Followers when isNarrowed => "Social/NOBODY_ONLINE",
        ListType.Likers when isNarrowed => "Social/NOBODY_FOLLOWED",
        ListType.TradePartners when isNarrowed => "Trades/NO_COLLECTORS_OWN_THIS",
        ListType.TradePartners => "Trades/NO_PARTNERS_FOUND",
        ListType.Following or ListType.Traders => "Social/NO_FOLLOWING",
        ListType.Followers => "Social/NO_FOLLOWERS",
        ListType.Likers => "Social/NO_LIKERS",
        _ => "Social/NO_IGNORED",
    }, $"{PeopleSearch.LeastLetters}");

    string EmptyText => Type switch
    {
        ListType.Ignored => I2Loc.Get("Social/BLOCK_TEXT"),
        ListType.Likers or ListType.TradePartners => "",
        ListType.Following or ListType.Followers when isNarrowed => "",
        ListType.FindNewUsers or ListType.Traders when ConfigManager.GetArray<string>(ConfigSection.UI, "PeopleToFind") is [var one, var other] => I2Loc.Get("Social/FIND_EXAMPLES", one, other),
        _ => I2Loc.Get("Social/FIND_TEXT"),
    };
}
