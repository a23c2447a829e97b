using Velkor.Redemption;
using Velkor.Services;

namespace Velkor.Gifts;

public sealed record MysteryBoxInfo(DateTime NextClaimableTime);
public sealed record MysteryBoxClaim(string? ContainerType, DateTime NextClaimableTime, RedemptionResponseData? RedemptionResponse);

/// <summary>What the next box may hold.</summary>
public sealed record MysteryBoxDetails(string? Description, List<MysteryBoxSet>? Summaries);
public sealed record MysteryBoxSet(string SetId, string? SetName, string? SetImage, string? SetDescription, List<MysteryBoxWave>? Waves)
{
    /// <summary>Its lists, the fullest first.</summary>
    public IReadOnlyList<(MysteryBoxWave Wave, MysteryBoxVariant Variant)> Lists =>
        [.. (Waves ?? []).SelectMany(static wave => (wave.Variants ?? []).Select(variant => (wave, variant))).OrderByDescending(static list => list.variant.Completion)];
}
public sealed record MysteryBoxWave(string WaveId, string? WaveName, List<MysteryBoxVariant>? Variants);
public sealed record MysteryBoxVariant(string VariantId, string? VariantName, int MaxCardCount, int OwnedCollectibles)
{
    public double Completion => MaxCardCount == 0 ? 0 : (double)OwnedCollectibles / MaxCardCount;
}

/// <summary>The free box, at the backend.</summary>
public sealed class MysteryBoxService : Service<MysteryBoxService>
{
    const string Route = "dispensary://mystery_box_";

    public Task<ServiceResult<MysteryBoxInfo>> FindNext(CancellationToken token = default) => Get<MysteryBoxInfo>(Route + "instances/info", token);

    /// <summary>The backend knows by itself when it is asked again for the same box.</summary>
    public Task<ServiceResult<MysteryBoxClaim>> Claim() => Get<MysteryBoxClaim>(Route + "instances/claim");

    public Task<ServiceResult<MysteryBoxDetails>> FindDetails() => Get<MysteryBoxDetails>(Route + "definitions/get_details");
}
