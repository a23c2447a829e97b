using Velkor.Services;
using Velkor.UI;

namespace Velkor.Collectibles;

public sealed partial class CollectibleManager
{
    (Lookups? Of, List<CollectibleModel>? Cards) samples;

    /// <summary>The cards of one page, in the backend's order; none when it failed or was given up.</summary>
    public async Task<List<CollectibleModel>?> GetCollectiblesAsync(CollectibleFindRequest findRequest, CancellationToken token = default)
    {
        var answer = await Service.GetCollectiblesAsync(findRequest, token);
        return answer is null || token.IsCancellationRequested ? null : CreateCollectibleModelsFromData(answer.Collectibles, findRequest.ProfileId);
    }

    public Task<List<CollectibleModel>?> GetCollectiblesAsync(IReadOnlyDictionary<string, object?>? filter, IEnumerable<Dictionary<string, object>>? sort,
        string mode, string search, string profileId, int page, int pageCount, CancellationToken token = default) =>
        GetCollectiblesAsync(
            new CollectibleFindRequest { Page = page, PageCount = pageCount, ProfileId = profileId, Mode = mode, Search = search }.Where(filter).OrderedBy(sort), token);

    /// <summary>One page with how many cards there are on all pages. A failure is told by whoever shows them, in the page's own place.</summary>
    public async Task<ServiceResult<PageOf<CollectibleModel>>> GetCollectiblesWithCount(CollectibleFindRequest request, CancellationToken token = default) =>
        (await Service.FetchCollectiblesAsync(request, request.GetCorrelatedToken(token))).Select(found =>
            new PageOf<CollectibleModel>(CreateCollectibleModelsFromData(found.Collectibles, request.ProfileId), found.TotalCount));

    /// <summary>A card of each version, the plainest first, then an award. An edition is asked for them once.</summary>
    public async Task<ServiceResult<List<CollectibleModel>>> FindOneOfEachVersion(CancellationToken token)
    {
        var of = lookups;
        if (samples.Cards is { } known && samples.Of == of) return ServiceResult.Success.With(known);
        var wanted = (Parallels?.Values ?? []).OrderBy(static parallel => parallel.SortKey)
            .Select(static parallel => new Dictionary<string, object?> { ["parallel_id"] = parallel.Id, ["is_award"] = false })
            .Append(new() { ["is_award"] = true });
        var found = new List<CollectibleModel>();
        foreach (var filter in wanted)
        {
            var request = new CollectibleFindRequest { Mode = CollectionMode.ALL_CARDS, ProfileId = ProfileManager.Existing.ProfileId, Page = 1, PageCount = 1 }.Where(filter);
            var page = await GetCollectiblesWithCount(request, token);
            if (page.Data is null) return page.With<List<CollectibleModel>>(null);
            found.AddRange(page.Data.Things);
        }
        samples = (of, found);
        return ServiceResult.Success.With(found);
    }

    /// <summary>The newest first.</summary>
    public async Task<List<CollectibleModel>?> GetRecentlyCollectedAsync(CancellationToken token = default)
    {
        var answer = await Service.GetRecentlyCollectedAsync(token);
        return token.IsCancellationRequested ? null : ConvertCollectiblesDataToModel(answer?.Collectibles);
    }

    /// <summary>The same without telling the person when it fails.</summary>
    public async Task<ServiceResult<List<CollectibleModel>>> FetchRecentlyCollected(CancellationToken token = default) =>
        (await Service.FetchRecentlyCollectedAsync(token)).Select(static found => ConvertCollectiblesDataToModel(found.Collectibles) ?? []);

    /// <summary>The keys by which a category groups the cards that are left: its years, its teams.</summary>
    public Task<List<string>?> GetIndices(CancellationToken token, string categoryName, string mode, string profileId,
        IReadOnlyDictionary<string, object?>? filter, string searchText) => Service.GetIndices(token, categoryName, mode, profileId, filter, searchText);

    /// <summary>Some of a person's favourites, by chance; empty when they could not be fetched.</summary>
    public async Task<List<CollectibleModel>?> GetRandomFavoriteCollectibles(string ownerProfileId, int numCollectibles, CancellationToken token = default)
    {
        if (numCollectibles < 1) return [];
        var answer = await Service.GetFavoriteCollectibles(ownerProfileId, token);
        if (token.IsCancellationRequested) return null;
        if (answer is null) GELog.LogError("Failed to retrieve random favorite collectibles!");
        return [.. CreateCollectibleModelsFromData(answer?.Collectibles, ownerProfileId).OrderBy(static _ => AppRun.Current.NextRandom()).Take(numCollectibles)];
    }

    /// <summary>A person's copies of some cards, always fetched.</summary>
    public async Task<List<CollectibleModel>?> GetCollectiblesByIdAndProfileAsync(IReadOnlyCollection<string> entityIdList, string profileId, CancellationToken token = default)
    {
        var answer = await Service.GetCollectiblesByIdAndFilterAsync(entityIdList, profileId, token: token);
        return answer is null || token.IsCancellationRequested ? null : CreateCollectibleModelsFromData(answer.Collectibles, profileId);
    }

    // Whoever made the change keeps models and screens in step, and tells the others with the mark's event.
    public Task<CollectiblePreferenceData> SetFavoritePreferences(CollectiblePreferenceRequestData requestData) => Service.SetFavoritePreferences(requestData);
    public Task<CollectiblePreferenceData> SetLockedPreferences(CollectiblePreferenceRequestData requestData) => Service.SetLockedPreferences(requestData);
    public Task<CollectiblePreferenceData> SetWishListPreferences(CollectiblePreferenceRequestData requestData) => Service.SetWishListPreferences(requestData);
    public Task<CollectiblePreferenceData> SetTradeListPreferences(CollectiblePreferenceRequestData requestData) => Service.SetTradeListPreferences(requestData);
    public Task<CollectiblePreferenceData> SetFlaggedPreferences(CollectiblePreferenceRequestData requestData) => Service.SetFlaggedPreferences(requestData);
}
