using Velkor.Services;
using Velkor.UI;

namespace Velkor.Trophies;

/// <summary>Knows trophies by their ids, and fetches what people have earned. What many small views ask for in one frame becomes one call.</summary>
public sealed class TrophyManager : StartupSingleton<TrophyManager>, IStartupSystemAsync
{
    readonly RememberedLookup<TrophyModel> definitions = new(static async (ids, token) =>
        (await TrophyService.Instance.FindTrophyDefinitions(ids, token)).Select(static found => found.DistinctBy(static trophy => trophy.Id).ToDictionary(static trophy => trophy.Id, static trophy => new TrophyModel(trophy))));

    public Task<bool> StartupAsync()
    {
        // the server has said in another one what they are won with
        GlobalEventDispatcher.Existing.dispatcher.AddListener<LanguageChangedEvent>(_ => definitions.Clear());
        return Task.FromResult(true);
    }

    /// <summary>A page of what somebody has earned, the newest first.</summary>
    public async Task<ServiceResult<PageOf<TrophyModel>>> GetEarnedTrophyInstancesAsync(string profileId, string? search, int page, CancellationToken token = default) =>
        (await TrophyService.Instance.FindTrophyInstances(new(profileId, oldestFirst: false, search) { Page = page }, token))
            .Select(static found => new PageOf<TrophyModel>(found.ConvertAll(static trophy => new TrophyModel(trophy))));

    public Task<ServiceResult<int>> GetTrophyCountAsync(string profileId, CancellationToken token = default) => TrophyService.Instance.GetTrophyCountOnly(profileId, token);

    /// <summary>The trophies by their ids; those that the backend does not know are left out. The message says why there is nothing at all.</summary>
    public Task<(IReadOnlyDictionary<string, TrophyModel>? Data, string? Message)> GetGroupedTrophyDefinitionsAsync(IReadOnlyCollection<string>? definitionIds, CancellationToken token = default) =>
        definitions.Get(definitionIds, token);
}
