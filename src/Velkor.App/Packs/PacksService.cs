using System.Text.Json.Serialization;
using Velkor.Collectibles;
using Velkor.Redemption;

namespace Velkor.Services.Packs;

using Velkor.Packs;

/// <summary>Packs at the backend: what kinds there are, which ones wait, and opening them.</summary>
public sealed class PacksService : Service<PacksService>
{
    sealed class DefinitionsRequest : FilterRequest
    {
        public DefinitionsRequest(IReadOnlyCollection<string> ids) => FilterFields["id"] = ids;
    }

    sealed record DefinitionsResponse(List<PackDefinitionModel>? PackDefinitions);

    sealed class FindPacksRequest : Request
    {
        public FindPacksRequest(string ownerType, string profileId)
        {
            AddEqualFilter("owner_type", ownerType);
            AddEqualFilter("owner_id", profileId);
        }
    }

    sealed record FindPacksResponse(List<PackInstanceModel>? PackInstances);

    /// <summary>Says nothing to the person when it fails: the caller decides.</summary>
    public async Task<ServiceResult<List<PackDefinitionModel>>> FindPackDefinitions(IReadOnlyCollection<string> definitionIds, CancellationToken token = default)
    {
        var found = await Post<DefinitionsResponse>("packs://pack_definitions/find", new DefinitionsRequest(definitionIds), token);
        return found.With(found.Data?.PackDefinitions);
    }

    /// <summary>The sealed packs of an owner.</summary>
    public async Task<List<PackInstanceModel>?> FindPacksAsync(string ownerType, string profileId) => Told(await FindSealedPacks(ownerType, profileId));

    /// <summary>The same for who has a place of their own to say what went wrong.</summary>
    public async Task<ServiceResult<List<PackInstanceModel>>> FindSealedPacks(string ownerType, string profileId, CancellationToken token = default)
    {
        var found = await Post<FindPacksResponse>("packs://pack_instances/find", new FindPacksRequest(ownerType, profileId), token);
        return found.With(found.Data?.PackInstances);
    }

    /// <summary>How many of the person's packs are sealed.</summary>
    public async Task<int?> FindLimboPackCountOnly() => Told(await Get<CountResponse>("packs://pack_instances/unopened_count"))?.Count;

    /// <summary>
    /// Opens packs. Those that are open already give the same cards again: so it asks once more when an answer is lost, and nobody misses what was in
    /// their pack.
    /// </summary>
    /// <param name="areNew">The person has only just got them, and may have paid for them.</param>
    public async Task<OpenPacksResponse?> OpenPacksAsync(IReadOnlyCollection<string> packInstanceIds, bool areNew = false)
    {
        var result = await NetworkUtility.Insist(() => Post<OpenPacksResponse>("packs://pack_instances/open", new { PackInstanceIds = packInstanceIds }));
        if (areNew && !result.HasData && result.Code != GeneralResponseCode.CANCELLED)
        {
            // whoever reads that they should try again buys another
            GELog.LogError(result.Message);
            PopupManager.Instance?.Instantiate(I2Loc.GetPlural("Packs/YOURS_ALL_THE_SAME", packInstanceIds.Count));
            return null;
        }
        var answer = Told(result);
        if (answer is null) return null;
        foreach (var pack in packInstanceIds) RewardClaim.Note(PressOf(pack));
        return answer;
    }

    /// <summary>Whether it was opened since the start: whoever has an older list no longer offers it.</summary>
    public static bool IsOpened(PackInstanceModel pack) => RewardClaim.IsTaken(PressOf(pack.Id));

    static string PressOf(string pack) => $"pack {pack}";

    static T? Told<T>(ServiceResult<T> result) where T : class
    {
        if (!result.HasData) PopupManager.Instance?.DisplayServerErrorPopup(result);
        return result.Data;
    }
}

public sealed class OpenPacksResponse
{
    [JsonPropertyName("instance_data")]
    public List<OpenPacksResponseInstanceData>? OpenPacksInstanceData { get; set; }
    public Dictionary<string, PackDefinitionModel>? PackDefinitions { get; set; }

    /// <summary>What came besides, such as a trophy that the cards have earned.</summary>
    public RedemptionResponseData? RedemptionResponse { get; set; }
}

public sealed record OpenPacksResponseInstanceData(PackInstanceModel? PackInstance, List<CollectibleInstanceModel>? CollectibleInstances);
