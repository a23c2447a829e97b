/*
 * Asks the backend for earned trophies, for their definitions and for counts. Each request type
 * turns its constructor's arguments into filters, and each method posts one to its endpoint and
 * takes the wanted part out of the answer. The methods hand back a ServiceResult, so failure stays
 * visible, except GetTrophyCountByIDs, which answers with a bare number or null.
 */
using Velkor.Services;

namespace Velkor.Trophies;

/// <summary>Who has earned which trophies, and which there are.</summary>
public sealed class TrophyService : Service<TrophyService>
{
    public const string FIND_TROPHY_INSTANCES_ENDPOINT = "dispensary://trophy_instances/find", FIND_TROPHY_DEFINITIONS_ENDPOINT = "dispensary://trophy_definitions/find",
        TROPHY_COUNT_ENDPOINT = "dispensary://trophy_instances/owned_count", PROFILE_ID_META = "profile_id";

    /// <summary>Asks for what somebody has earned.</summary>
    public sealed class TrophyInstanceRequest : PagedRequest
    {
        public TrophyInstanceRequest(string profileId, bool oldestFirst, string? search)
        {
            AddFilter(PROFILE_ID_META, profileId);
            // The name belongs to the definition, not to the earned trophy, so its filter is
            // nested: "cup" becomes trophy_definition { internal_name { like "cup" } }. A null or
            // empty search adds no filter and finds everything the profile has.
            if (!string.IsNullOrEmpty(search)) AddFilter("trophy_definition", new { internal_name = new { like = search } });
            AddSort("created_at", oldestFirst);
        }

        /// <summary>
        /// Narrows a profile's trophies to some definitions. It sets no order, and
        /// GetTrophyCountByIDs sends it to the count endpoint as well.
        /// </summary>
        public TrophyInstanceRequest(string profileId, IReadOnlyCollection<string> definitionIds)
        {
            AddFilter(PROFILE_ID_META, profileId);
            AddFilter("trophy_definition_id", definitionIds);
        }
    }

    sealed class TrophyDefinitionRequest : Request
    {
        public TrophyDefinitionRequest(IReadOnlyCollection<string> ids) => AddFilter("id", ids);
    }

    sealed class TrophyCountRequest : Request
    {
        public TrophyCountRequest(string profileId) => AddFilter(PROFILE_ID_META, profileId);
    }

    /// <summary>
    /// The list may be missing from an answer, hence the nullable type; FindTrophyInstances turns
    /// that into an empty list, so callers need not tell the two apart.
    /// </summary>
    sealed record TrophyResponseData(List<TrophyInstanceData>? TrophyInstances);

    sealed record TrophyDefinitionResponseData(List<TrophyDefinition>? TrophyDefinitions);

    public async Task<ServiceResult<List<TrophyInstanceData>>> FindTrophyInstances(TrophyInstanceRequest request, CancellationToken token = default) =>
        (await Post<TrophyResponseData>(FIND_TROPHY_INSTANCES_ENDPOINT, request, token)).Select(static found => found.TrophyInstances ?? []);

    /// <summary>
    /// Looks up by definition id, not by the id of an earned trophy. A missing list becomes an
    /// empty one here too.
    /// </summary>
    public async Task<ServiceResult<List<TrophyDefinition>>> FindTrophyDefinitions(IReadOnlyCollection<string> ids, CancellationToken token = default) =>
        (await Post<TrophyDefinitionResponseData>(FIND_TROPHY_DEFINITIONS_ENDPOINT, new TrophyDefinitionRequest(ids), token)).Select(static found => found.TrophyDefinitions ?? []);

    /// <summary>How many trophies somebody has.</summary>
    public async Task<ServiceResult<int>> GetTrophyCountOnly(string profileId, CancellationToken token = default) =>
        (await Post<CountResponse>(TROPHY_COUNT_ENDPOINT, new TrophyCountRequest(profileId), token)).Select(static found => found.Count);

    /// <summary>How many of some trophies somebody has.</summary>
    public async Task<int?> GetTrophyCountByIDs(string profileId, IReadOnlyCollection<string> definitionIds, CancellationToken token = default) =>
        (await Post<CountResponse>(TROPHY_COUNT_ENDPOINT, new TrophyInstanceRequest(profileId, definitionIds), token)).Data?.Count;
}
