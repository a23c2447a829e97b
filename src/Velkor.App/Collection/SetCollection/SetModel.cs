using Velkor.Awards;

namespace Velkor.SetCollection;

/// <summary>A set on the screen.</summary>
public sealed class SetModel(SetData data)
{
    public string Id => data.Id;
    public string Name => data.Name;
    public string? Image => data.Image;
    public string? Year => data.Year;
    public string? Description => data.Description;
    public DateTime LastModified => data.ModifiedAt ?? default;
    public PublishStatus PublishStatus { get; } = Publishing.Read(data.PublishStatus, nameof(SetModel));

    /// <summary>How many different cards the person has, and how many there are.</summary>
    public int OwnedCollectibleCount => data.OwnedCollectibles;
    public int TotalCollectibleCount => data.TotalCollectibles;

    /// <summary>In the order in which they are shown.</summary>
    public IReadOnlyList<WaveModel> Waves { get; } = [.. (data.Waves ?? []).Select(static wave => new WaveModel(wave))];
    public bool IsSingleWave => Waves.Count == 1;
    public bool HasClaimableAward => AwardsManager.Instance?.DoesSetHaveClaimableAward(Id) == true;

    public WaveModel? FindWave(string? id) => Waves.LastOrDefault(wave => wave.Id == id);
}

public sealed class WaveModel(WaveData data)
{
    public string Id => data.Id;
    public string Name => data.Name;
    public PublishStatus PublishStatus { get; } = Publishing.Read(data.PublishStatus, nameof(WaveModel));
    public bool HasClaimableAward => AwardsManager.Instance?.DoesWaveHaveClaimableAward(Id) == true;
}

/// <summary>The cards of a wave in one version, with how far the person is.</summary>
public sealed class VariantModel(VariantData data)
{
    public string Id => data.Id;
    public string WaveId => data.WaveId;
    public string Name => data.Name;
    public PublishStatus PublishStatus { get; } = Publishing.Read(data.PublishStatus, nameof(VariantModel));
    public int TotalCollectibleCount => data.TotalCollectibles;
    public int OwnedCollectibleCount => data.OwnedCollectibles;
    public bool IsComplete => TotalCollectibleCount > 0 && OwnedCollectibleCount >= TotalCollectibleCount;

    /// <summary>In the order of the checklist.</summary>
    public IReadOnlyList<string> CardIds => data.CardIds ?? [];
    public IReadOnlyList<AwardModel> Awards { get; } = [.. (data.SetAwardDefinition ?? []).Select(static award => new AwardModel(award))];
    public bool HasAwards => Awards.Count > 0;
    public bool HasClaimableAward => AwardsManager.Instance?.DoesVariantHaveClaimableAward(Id) == true;
}

/// <summary>A wave with its lists, or all lists of a set.</summary>
/// <param name="Wave">None for all of them.</param>
public sealed record WaveModelData(WaveModel? Wave, IReadOnlyList<VariantModel> Variants)
{
    public bool IsAllWaves => Wave is null;
    public bool IsSingleVariant => Variants.Count == 1;
    public int TotalCount => Variants.Sum(static variant => variant.TotalCollectibleCount);
    public int CurrentCount => Variants.Sum(static variant => variant.OwnedCollectibleCount);

    public VariantModel? Find(string? id) => Variants.LastOrDefault(variant => variant.Id == id);
}

static class Publishing
{
    /// <summary>What is not known is an error, and no reason to fail.</summary>
    public static PublishStatus Read(string? status, string model)
    {
        if (Enum.TryParse<PublishStatus>(status, out var known) && $"{known}" == status) return known;
        GELog.LogError($"Invalid Availability found during construction of {model}: {status}");
        return PublishStatus.error;
    }
}
