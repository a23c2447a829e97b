using System.Text;
using System.Text.Json.Serialization;
using Velkor.Collectibles;
using Velkor.Packs;
using Velkor.Profile;
using Velkor.Trophies;

namespace Velkor.Redemption;

/// <summary>What the backend has granted, whatever it was granted for. It is handed to the acquisition, which shows it and tells everybody.</summary>
public sealed class RedemptionResponseData
{
    public int Xp { get; set; }
    public int Gems { get; set; }
    public int Coins { get; set; }
    public int Tickets { get; set; }
    public List<string>? ProfileTagsAdded { get; set; }
    public List<string>? ProfileTagsRemoved { get; set; }

    /// <summary>Sealed packs that are the person's now, each with its definition.</summary>
    public Dictionary<string, string>? PackInstanceIds { get; set; }
    public Dictionary<string, PackDefinitionModel>? PackDefinitions { get; set; }

    /// <summary>Cards that came without a pack, one entry for each copy.</summary>
    public List<CollectibleInstanceModel>? CollectibleInstances { get; set; }

    /// <summary>By their kind: "avatar", "user_title1", "user_title2".</summary>
    public Dictionary<string, List<string>?>? CustomizationUnlocks { get; set; }

    /// <summary>The person's profile after the grant.</summary>
    public ProfileData? UserProfile { get; set; }

    [JsonPropertyName("customization_instance")]
    public Profile.CustomizationData? UserCustomization { get; set; }

    [JsonPropertyName("trophy_instances")]
    public List<TrophyInstanceData>? Trophies { get; set; }

    [JsonIgnore]
    public bool HasCustomizationUnlocks => ValidateCustomizationUnlocks(CustomizationUnlocks);

    [JsonIgnore]
    public bool HasValidCustomization => UserCustomization is { Id.Length: > 0 };

    /// <summary>Whether at least one thing is unlocked.</summary>
    public static bool ValidateCustomizationUnlocks(IReadOnlyDictionary<string, List<string>?>? unlocks) =>
        unlocks?.Values.Any(static ids => ids is { Count: > 0 }) == true;

    public override string ToString()
    {
        var text = new StringBuilder($"\nXp={Xp}\nGems={Gems}\nCoins={Coins}\nTickets={Tickets}");
        text.Append("\nProfileTagsAdded=").AppendJoin("", (ProfileTagsAdded ?? []).Select(static tag => tag + ","));
        text.Append("\nProfileTagsRemoved=").AppendJoin("", (ProfileTagsRemoved ?? []).Select(static tag => tag + ","));
        text.Append("\nPackInstanceIds=").AppendJoin("", (PackInstanceIds ?? []).Select(static pack => $"[{pack.Key},{pack.Value}]"));
        text.Append("\nPackDefinitions=").AppendJoin("", (PackDefinitions ?? []).Keys.Select(static id => id + ","));
        return text.ToString();
    }
}
