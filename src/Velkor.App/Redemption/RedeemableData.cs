using System.Text.Json.Serialization;

namespace Velkor.Redemption;

/// <summary>What something will grant, as the backend describes it.</summary>
public sealed class RedeemableData
{
    public int Xp { get; set; }
    public int Gems { get; set; }
    public int Coins { get; set; }
    public int Tickets { get; set; }

    /// <summary>How many of each kind of pack.</summary>
    public Dictionary<string, int>? Packs { get; set; }

    /// <summary>How many copies of each card.</summary>
    public Dictionary<string, int>? Collectibles { get; set; }
    public List<string>? ProfileTagsAdded { get; set; }
    public List<string>? ProfileTagsRemoved { get; set; }

    /// <summary>By their kind: "avatar", "user_title1", "user_title2".</summary>
    public Dictionary<string, List<string>?>? CustomizationUnlocks { get; set; }

    [JsonPropertyName("trophies")]
    public List<string>? TrophyDefinitionIDs { get; set; }
}
