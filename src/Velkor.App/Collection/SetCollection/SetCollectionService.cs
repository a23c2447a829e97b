using Velkor.SetCollection;

namespace Velkor.Services.SetCollection;

/// <summary>Sets, their lists and how far people are with them.</summary>
public sealed class SetCollectionService : Service<SetCollectionService>
{
    public const string SET_ID_KEY = "id";

    /// <summary>Asks for sets.</summary>
    public sealed class SetCollectionRequest : PagedRequest
    {
        /// <summary>One of <see cref="SetMode"/>; empty for any.</summary>
        public string Mode { get; set; } = "";
        public string Search { get; set; } = "";

        /// <summary>Asks for exactly one.</summary>
        public static SetCollectionRequest For(string setId)
        {
            var request = new SetCollectionRequest();
            request.AddFilter(SET_ID_KEY, setId);
            return request;
        }
    }

    sealed record SetCollectionResponse(List<SetData>? Sets);

    sealed record VariantsIndexRequest(string WaveId);

    sealed record VariantsOverallRequest(string SetId);

    sealed record VariantsResponse(List<VariantData>? Variants);

    sealed class VariantsSummaryRequest(IReadOnlyCollection<string> variantIds) : Request
    {
        public IReadOnlyCollection<string> VariantIds => variantIds;
    }

    sealed record VariantsSummaryResponse(List<VariantSummaryData>? Summaries);

    public async Task<ServiceResult<List<SetModel>>> GetSets(SetCollectionRequest request, CancellationToken token = default) =>
        (await Post<SetCollectionResponse>("collections://sets/index", request, token)).Select(static found => (found.Sets ?? []).ConvertAll(static set => new SetModel(set)));

    /// <summary>By what sets can be sorted and filtered.</summary>
    public Task<ServiceResult<SetContextData>> GetSortsFilters(CancellationToken token = default) => Get<SetContextData>("collections://sets/context", token);

    /// <summary>The lists of a wave.</summary>
    public async Task<ServiceResult<List<VariantModel>>> GetVariant(string waveId, CancellationToken token = default) =>
        Read(await Post<VariantsResponse>("collections://variants/index", new VariantsIndexRequest(waveId), token));

    /// <summary>The lists of all waves of a set, in their order.</summary>
    public async Task<ServiceResult<List<VariantModel>>> GetAllVariants(string setId, CancellationToken token = default) =>
        Read(await Post<VariantsResponse>("collections://variants/overall", new VariantsOverallRequest(setId), token));

    static ServiceResult<List<VariantModel>> Read(ServiceResult<VariantsResponse> answer) =>
        answer.Select(static found => (found.Variants ?? []).ConvertAll(static variant => new VariantModel(variant)));

    /// <summary>How far the person is with some lists; none when it failed, which nobody need be told of.</summary>
    public async Task<List<VariantSummaryData>?> GetVariantsSummary(IReadOnlyCollection<string> variantIds) =>
        (await NetworkUtility.Insist(() => Post<VariantsSummaryResponse>("collections://variants/summary", new VariantsSummaryRequest(variantIds)))).Data?.Summaries;
}

/// <summary>Which sets a list shows.</summary>
public static class SetMode
{
    public const string MY_SETS = "mine", ALL_SETS = "all";
}
