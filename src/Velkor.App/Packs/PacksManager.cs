using Velkor.Services;
using Velkor.Services.Packs;

namespace Velkor.Packs;

/// <summary>Knows kinds of packs by their ids. What many small views ask for in one frame becomes one call.</summary>
public sealed class PacksManager : StartupSingleton<PacksManager>, IStartupSystemAsync
{
    readonly RememberedLookup<PackDefinitionModel> definitions = new(static async (ids, token) =>
    {
        var found = await PacksService.Instance.FindPackDefinitions(ids, token);
        return found.With(found.Data?.DistinctBy(static pack => pack.id).ToDictionary(static pack => pack.id));
    });

    public Task<bool> StartupAsync()
    {
        // some are called otherwise in another one
        GlobalEventDispatcher.Existing.dispatcher.AddListener<LanguageChangedEvent>(_ => definitions.Clear());
        return Task.FromResult(true);
    }

    /// <summary>The kinds by their ids; those that the backend does not know are left out. The message says why there is nothing at all.</summary>
    public Task<(IReadOnlyDictionary<string, PackDefinitionModel>? Data, string? Message)> GetGroupedPackDefinitionsAsync(IReadOnlyCollection<string>? definitionIds, CancellationToken token = default) =>
        definitions.Get(definitionIds, token);
}
