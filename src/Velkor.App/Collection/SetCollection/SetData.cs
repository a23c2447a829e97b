using Velkor.Awards;

namespace Velkor.SetCollection;

/// <summary>Whether a set, or a part of it, can be had already. The names are those of the wire.</summary>
public enum PublishStatus { error = -1, pending, published, coming_soon }

/// <summary>A set as the backend describes it, with how much of it the person has.</summary>
public sealed class SetData
{
    public string Id { get; set; } = "";
    public string? PublishStatus { get; set; }
    public string Name { get; set; } = "";
    public string? Image { get; set; }
    public string? Year { get; set; }
    public DateTime? ModifiedAt { get; set; }
    public DateTime? CreatedAt { get; set; }
    public string? App { get; set; }
    public string? Description { get; set; }
    public int TotalCollectibles { get; set; }
    public int OwnedCollectibles { get; set; }
    public List<WaveData>? Waves { get; set; }
}

/// <summary>The part of a set that came out at one time.</summary>
public sealed class WaveData
{
    public string Id { get; set; } = "";
    public string? PublishStatus { get; set; }
    public string Name { get; set; } = "";
    public string? SetId { get; set; }
    public DateTime? ModifiedAt { get; set; }
    public DateTime? CreatedAt { get; set; }
}

/// <summary>The cards of a wave in one version: the list that can be completed.</summary>
public sealed class VariantData
{
    public string Id { get; set; } = "";
    public string? PublishStatus { get; set; }
    public string Name { get; set; } = "";
    public string WaveId { get; set; } = "";
    public List<string>? CardIds { get; set; }
    public DateTime? ModifiedAt { get; set; }
    public DateTime? CreatedAt { get; set; }
    public int TotalCollectibles { get; set; }
    public int OwnedCollectibles { get; set; }
    public List<AwardData>? SetAwardDefinition { get; set; }
}
