using Velkor.Collections;

namespace Velkor.Services.Collections;

/// <summary>Sets, their lists and how far people are with them.</summary>
public sealed partial class SetCollectionService : Service<SetCollectionService>
{
    sealed class VariantsSummaryRequest(IReadOnlyCollection<string> variantIds) : Request
    {
        public IReadOnlyCollection<string> VariantIds => variantIds;
    }

    sealed record VariantsSummaryResponse(List<VariantSummaryData>? Summaries);

    /// <summary>How far the person is with some lists; none when it failed, which nobody need be told of.</summary>
    public async Task<List<VariantSummaryData>?> GetVariantsSummary(IReadOnlyCollection<string> variantIds) =>
        (await Post<VariantsSummaryResponse>("collections://variants/summary", new VariantsSummaryRequest(variantIds))).Data?.Summaries;
}
