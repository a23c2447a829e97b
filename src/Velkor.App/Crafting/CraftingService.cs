using Velkor.Services;

namespace Velkor.Crafting;

/// <summary>The workbench, at the backend.</summary>
public sealed class CraftingService : Service<CraftingService>
{
    const string Hub = "crafting://v2/crafting_hub_instance/";

    public async Task<ServiceResult<CraftingHub>> Find(CancellationToken token = default) =>
        (await Post<CraftingHubResponse>(Hub + "find_my_hub", token: token)).Select(static found => found.CraftingHubInstance is { } hub ? new CraftingHub(hub, found.OwnershipInformation ?? []) : null);

    /// <param name="inputs">The cards that go in, with the copies of each.</param>
    public Task<ServiceResult<CraftResponse>> Start(string craftId, IReadOnlyDictionary<string, int> inputs, string operationId) =>
        Post<CraftResponse>(Hub + "start", new { CraftId = craftId, Inputs = inputs, OperationId = operationId });

    public Task<ServiceResult<CraftResponse>> Skip(string craftId, int gems, string operationId) =>
        Post<CraftResponse>(Hub + "skip", new { CraftId = craftId, Cost = new { Gems = gems }, OperationId = operationId });

    public Task<ServiceResult<CraftResponse>> Claim(string craftId, string operationId) => Post<CraftResponse>(Hub + "claim", new { CraftId = craftId, OperationId = operationId });

    public async Task<int?> CountClaimable(CancellationToken token) => (await Get<CountResponse>("crafting://crafting_hub_instance/claimable_count", token)).Data?.Count;
}
