using Velkor.Services;

namespace Velkor.Collectibles;

/// <summary>
/// The binder at the backend. Finds are sent once more when the backend could not read them or did not answer at all. The person learns when
/// something fails; whoever asks then gets none.
/// </summary>
public sealed class CollectibleService : Service<CollectibleService>
{
    const string Binder = "collectibles://collectible_binder/";
    internal const string IdField = "id";
    const int FavoritesPageCount = 75;

    /// <summary>The records come in the order of the ids that were asked for.</summary>
    internal static List<Dictionary<string, object>> InOrderOfIds => [new() { ["ordered_ids"] = true }];

    public async Task<BinderContextData?> GetBinderContextAsync() =>
        Told(await Get<BinderContextData>(Binder + "context"), "binder context");

    /// <summary>The keys by which a category groups the cards that are left, in its order.</summary>
    public async Task<List<string>?> GetIndices(CancellationToken token, string categoryName, string mode, string profileId,
        IReadOnlyDictionary<string, object?>? filter, string searchText) => Told(await FetchIndices(token, categoryName, mode, profileId, filter, searchText), "indices")?.ToList();

    /// <summary>The same without telling the person when it fails.</summary>
    public async Task<ServiceResult<IReadOnlyList<string>>> FetchIndices(CancellationToken token, string categoryName, string mode, string profileId,
        IReadOnlyDictionary<string, object?>? filter, string searchText)
    {
        var request = new CollectibleIndexRequestData { Mode = mode, ProfileId = profileId, Search = searchText };
        foreach (var (field, value) in filter ?? new Dictionary<string, object?>()) request.FilterFields[field] = value;
        if (categoryName != "") request.Sorts.Add(new() { [categoryName] = true });
        return (await Post<CollectibleIndexResponseData>(Binder + "index", request, token)).Select<IReadOnlyList<string>>(static found => found.Index ?? []);
    }

    /// <summary>Finds cards without telling the person when it fails.</summary>
    public Task<ServiceResult<CollectibleBinderData>> FetchCollectiblesAsync(CollectibleFindRequest findRequest, CancellationToken token = default) =>
        SendPatiently(() => Post<CollectibleBinderData>(Binder + "find", findRequest, token), token);

    public async Task<CollectibleBinderData?> GetCollectiblesAsync(CollectibleFindRequest findRequest, CancellationToken token = default) =>
        Told(await FetchCollectiblesAsync(findRequest, token), "binder collectibles");

    public async Task<CollectibleBinderData?> GetRecentlyCollectedAsync(CancellationToken token = default) => Told(await FetchRecentlyCollectedAsync(token), "binder collectibles");

    /// <summary>The same without telling the person when it fails.</summary>
    public Task<ServiceResult<CollectibleBinderData>> FetchRecentlyCollectedAsync(CancellationToken token = default) =>
        SendPatiently(() => Get<CollectibleBinderData>(Binder + "recently_acquired", token), token);

    public Task<CollectibleBinderData?> GetFavoriteCollectibles(string ownerProfileId, CancellationToken token = default) => GetCollectiblesAsync(
        new CollectibleFindRequest { PageCount = FavoritesPageCount, ProfileId = ownerProfileId, Mode = CollectionMode.FAVORITES }, token);

    /// <param name="filterId">The field that holds the ids.</param>
    /// <param name="pageCount">All ids at once when it is below 1.</param>
    /// <param name="filter">Further conditions; one on the field of the ids replaces them.</param>
    public Task<CollectibleBinderData?> GetCollectiblesByIdAndFilterAsync(IReadOnlyCollection<string> ids, string profileId, string filterId = IdField,
        CancellationToken token = default, int page = 1, int pageCount = 0, string search = "", IEnumerable<Dictionary<string, object>>? sorts = null,
        IReadOnlyDictionary<string, object?>? filter = null)
    {
        var request = new CollectibleFindRequest
        {
            Page = page,
            PageCount = pageCount >= 1 ? pageCount : ids.Count,
            ProfileId = profileId,
            Mode = CollectionMode.ALL_CARDS,
            Search = search,
        };
        return GetCollectiblesAsync(request.Where([new(filterId, ids)]).Where(filter).OrderedBy(sorts), token);
    }

    public Task<CollectiblePreferenceData> SetFavoritePreferences(CollectiblePreferenceRequestData request) => SetCollectiblePreferences(request, "favorite");
    public Task<CollectiblePreferenceData> SetLockedPreferences(CollectiblePreferenceRequestData request) => SetCollectiblePreferences(request, "lock");
    public Task<CollectiblePreferenceData> SetWishListPreferences(CollectiblePreferenceRequestData request) => SetCollectiblePreferences(request, "wishlist");
    public Task<CollectiblePreferenceData> SetTradeListPreferences(CollectiblePreferenceRequestData request) => SetCollectiblePreferences(request, "tradelist");
    public Task<CollectiblePreferenceData> SetFlaggedPreferences(CollectiblePreferenceRequestData request) => SetCollectiblePreferences(request, "flag");

    static async Task<CollectiblePreferenceData> SetCollectiblePreferences(CollectiblePreferenceRequestData request, string mark) =>
        Told(await NetworkUtility.Insist(() => Post<CollectiblePreferenceData>(Binder + mark, request)), "preferences") ?? new CollectiblePreferenceData { IsAnswered = false };

    static T? Told<T>(ServiceResult<T> result, string what)
    {
        if (!result.IsSuccess) PopupManager.Instance?.DisplayServerErrorPopup(result, $"{nameof(CollectibleService)} failed to retrieve {what}");
        return result.IsSuccess ? result.Data : default;
    }

    static async Task<ServiceResult<T>> SendPatiently<T>(Func<Task<ServiceResult<T>>> send, CancellationToken token)
    {
        var result = await send();
        var rounds = ConfigManager.Get(ConfigSection.Config, "RetryFetchCollectiblesOnBadRequestCount", 1);
        for (; rounds >= 1 && NeedsRetry(result); rounds--)
        {
            var delay = ConfigManager.Get(ConfigSection.Config, "RetryFetchCollectiblesDelay", 100);
            if (delay >= 1 && !await WaitFor(delay, token)) return ServiceResult.Cancelled.With<T>(default);
            result = await send();
        }
        return result;
    }

    static async Task<bool> WaitFor(int milliseconds, CancellationToken token)
    {
        try
        {
            await Wait.RealSeconds(milliseconds / 1000.0, token);
            return true;
        }
        catch (OperationCanceledException)
        {
            return false;
        }
    }

    static bool NeedsRetry(ServiceResult result) => result.Status switch
    {
        400 => true,
        0 when result.Code == GeneralResponseCode.NO_INTERNET =>
            NetworkUtility.IsInternetReachable || ConfigManager.Get(ConfigSection.Config, "RetryFetchCollectiblesIfNoInternet", false),
        _ => false,
    };
}
