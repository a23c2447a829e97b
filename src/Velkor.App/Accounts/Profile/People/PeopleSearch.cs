using Velkor.Services;
using Velkor.UI;

namespace Velkor.Profile;

/// <summary>Somebody in a list.</summary>
/// <param name="Copies">How many of the wanted card they have; none where no card is wanted.</param>
sealed record ListedPerson(ProfileModel Profile, int? Copies = null);

/// <summary>What a list of people asks the server for.</summary>
/// <param name="Text">What is searched for; empty for all.</param>
/// <param name="IsNarrowed">Whether only those are wanted who are there at the moment, or whom the person follows: see <see cref="NarrowedBy"/>.</param>
sealed record PeopleSearch(ProfileFollowInitializationData Opened, string Text, bool IsNarrowed)
{
    static ServiceResult<PageOf<ListedPerson>> Nobody => ServiceResult.Success.With<PageOf<ListedPerson>>(null);

    static ProfileManager Manager => ProfileManager.Existing;

    public static int LeastLetters => ConfigManager.Get(ConfigSection.UI, "SocialSearchMinChars", 4);

    /// <summary>The term of how a list can be narrowed; none where it can't be.</summary>
    public static string? NarrowedBy(ListType type) => type switch
    {
        ListType.Following or ListType.Followers =>
            FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_ONLINE_STATUS_INDICATIOR) == FeatureState.On ? "ProfileMenu/STATUS_ONLINE" : null,
        ListType.Likers or ListType.Traders or ListType.TradePartners => "Common/FOLLOWING_ONLY",
        _ => null,
    };

    /// <summary>Whether more letters are needed before anybody can be found.</summary>
    public bool IsTooShort => Text.Length > 0 && Text.Length < LeastLetters || Text.Length == 0 && Opened.DisplayListType == ListType.FindNewUsers;

    string Owner => string.IsNullOrEmpty(Opened.Profile?.Id) ? Manager.ProfileId : Opened.Profile.Id;

    public Task<ServiceResult<PageOf<ListedPerson>>> Fetch(int page, CancellationToken token) => Opened.DisplayListType switch
    {
        _ when IsTooShort => Task.FromResult(Nobody),
        ListType.Following => Related(SocialManager.FOLLOWING, page, IsNarrowed),
        ListType.Followers => Related(SocialManager.FOLLOWERS, page, IsNarrowed),
        ListType.Ignored => Related(SocialManager.IGNORED, page, isOnlineOnly: false),
        ListType.Likers => Among(page),
        ListType.Traders when Text.Length == 0 && IsNarrowed => Related(SocialManager.FOLLOWING, page, isOnlineOnly: false),
        ListType.TradePartners => Partners(page, token),
        _ => Named(new(Text) { Page = page, FollowingOnly = IsNarrowed }),
    };

    async Task<ServiceResult<PageOf<ListedPerson>>> Related(string relation, int page, bool isOnlineOnly) => Listed(Text.Length > 0
        ? await Manager.Social.GetFilteredUserList(new(Owner, relation, Text) { Page = page, OnlineOnlySort = isOnlineOnly })
        : await Manager.Social.GetUserSocialListWithCount(new(Owner)
        {
            Page = page, OnlineOnlySort = isOnlineOnly,
            Following = relation == SocialManager.FOLLOWING, Followers = relation == SocialManager.FOLLOWERS, Ignored = relation == SocialManager.IGNORED,
        }));

    static async Task<ServiceResult<PageOf<ListedPerson>>> Named(ProfileSearchRequest request) => Listed(await Manager.SearchProfilesWithCount(request));

    async Task<ServiceResult<PageOf<ListedPerson>>> Among(int page)
    {
        var ids = (Opened.ProfilesToShow ?? []).Where(id => !IsNarrowed || Manager.Current?.Following.ContainsKey(id) == true).ToList();
        if (ids.Count == 0) return Nobody;
        return Text.Length > 0 ? await Named(new(Text, ids) { Page = page }) : Listed(await Manager.FindProfilesWithCount(new(ids) { Page = page, PageCount = ProfileService.DefaultProfilePageCount }));
    }

    async Task<ServiceResult<PageOf<ListedPerson>>> Partners(int page, CancellationToken token) =>
        (await TradePartnerService.Instance.Find(new(Opened.TradeCollectibleId ?? "", IsNarrowed, Text) { Page = page }, token)).Select(static found => new PageOf<ListedPerson>(
            [.. (found.TradePartners ?? []).Select(static partner => new ListedPerson(new ProfileModel(partner.Profile), partner.OwnershipInfo?.Values.Sum() ?? 0))], found.TotalCount));

    static ServiceResult<PageOf<ListedPerson>> Listed(ServiceResult<PageOfProfiles> found) =>
        found.Select(static page => new PageOf<ListedPerson>(page.Profiles.ConvertAll(static person => new ListedPerson(person)), page.TotalCount));
}
