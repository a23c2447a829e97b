using Velkor.Services;

namespace Velkor.Awards;

/// <summary>What waits to be claimed, and where.</summary>
public sealed class AwardsManager : StartupSingleton<AwardsManager>, IStartupSystemAsync
{
    HashSet<string?> waiting = [];
    int? numClaimableAwards;
    string? owner;

    public Task<bool> StartupAsync() => Task.FromResult(true);

    /// <summary>How many lists have an award that waits; none before anybody has asked.</summary>
    public async Task<int?> RefreshVariantsAndGetNumClaimableAwards(bool forceRefresh)
    {
        ForgetOthers();
        if (forceRefresh && await AwardsService.Instance.GetGrantedAwards() is { } granted)
        {
            waiting = granted.SelectMany(static award => new[] { award.SetId, award.WaveId, award.VariantId }).ToHashSet();
            numClaimableAwards = granted.Select(static award => award.VariantId).Distinct().Count();
        }
        return numClaimableAwards;
    }

    public async Task<int?> FetchNumClaimableCountOnly(bool forceRefresh)
    {
        ForgetOthers();
        if (forceRefresh && await AwardsService.Instance.GetNumClaimableAwardsCountOnly() is { } count) numClaimableAwards = count;
        return numClaimableAwards;
    }

    /// <summary>Those that wait, the oldest first; none when they could not be had.</summary>
    /// <param name="maxCount">0 for all that fit on a page.</param>
    public async Task<List<AwardModel>?> GetClaimableAwards(int maxCount, CancellationToken token = default) =>
        (await AwardsService.Instance.GetClaimableAwards(ProfileManager.Existing.ProfileId, maxCount, token))?.ConvertAll(static award => new AwardModel(award));

    public async Task<ServiceResult<List<AwardProgressModel>>> GetAwardProgressAsync(AwardsService.AwardProgressRequest request, CancellationToken token = default) =>
        (await AwardsService.Instance.GetAwardsProgress(request, token)).Select(static found => found.ConvertAll(static entry => new AwardProgressModel(entry)));

    // ids differ between sets, waves and lists
    public bool DoesSetHaveClaimableAward(string setId) => waiting.Contains(setId);
    public bool DoesWaveHaveClaimableAward(string waveId) => waiting.Contains(waveId);
    public bool DoesVariantHaveClaimableAward(string variantId) => waiting.Contains(variantId);

    /// <summary>What waits for somebody does not wait for whoever signs in after them, also while there is no answer.</summary>
    void ForgetOthers()
    {
        var id = ProfileManager.Instance?.ProfileId;
        if (id != owner) (owner, waiting, numClaimableAwards) = (id, [], null);
    }
}
