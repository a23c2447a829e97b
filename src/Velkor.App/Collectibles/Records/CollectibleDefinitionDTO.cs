/*
 * Carries a collectible as the backend sends it, from the id that all such records share up to the
 * fields that only cards have. CollectibleModel wraps the card record and reads most of its values
 * from it on demand, while its scores and effects are built once, in the constructor. Putting
 * another ScoreDto or other VfxChannels into the record later therefore does not rebuild those
 * two. Ids of templates, parallels and affiliations are only references, resolved through
 * CollectibleManager.
 */
using System.Text.Json.Serialization;

namespace Velkor.Collectibles;

/// <summary>Whatever the backend knows by an id.</summary>
public class BaseDTO
{
    public string Id { get; set; } = "";

    /// <summary>
    /// Null gives an empty table. Ids have to be unique, since ToDictionary throws on a repeated
    /// key; two records that both lack an id share the default "" and collide as well.
    /// </summary>
    public static Dictionary<string, T> DataArrayToDict<T>(IEnumerable<T>? records) where T : BaseDTO => (records ?? []).ToDictionary(static record => record.Id);
}

/// <summary>Something that can be collected, as the backend describes it to the person who asks.</summary>
public class CollectibleDefinitionDTO : BaseDTO
{
    public string? MongoId { get; set; }
    public string? InternalName { get; set; }
    public string? PrimaryName { get; set; }
    public string? SecondaryName { get; set; }
    public int Year { get; set; }
    public string Image { get; set; } = "";
    public string Video { get; set; } = "";
    public string? PublishStatus { get; set; }

    /// <summary>One of <see cref="AvailabilityState"/>.</summary>
    public string? Availability { get; set; }
    public int LimitedCount { get; set; }
    public int PrintedCount { get; set; }
    public int ActiveCount { get; set; }
    public int BurnedCount { get; set; }
    public string? CollectibleType { get; set; }
    public OptionsDTO? Options { get; set; }

    [JsonPropertyName("calculated_untradability")]
    public bool Untradable { get; set; }
    public double CalculatedBoost { get; set; }
    public int OwnedCount { get; set; }
    public int MyOwnedCount { get; set; }
    public bool Locked { get; set; }
    public bool Favorited { get; set; }

    [JsonPropertyName("wishlisted")]
    public bool WishListed { get; set; }

    [JsonPropertyName("tradelisted")]
    public bool TradeListed { get; set; }
    public bool Flagged { get; set; }

    [JsonPropertyName("min_req")]
    public int RestrictedCount { get; set; }
    public List<string>? SearchFields { get; set; }

    /// <summary>
    /// The "0" stays when the JSON leaves the field out, so the lookup of the template always gets
    /// some text unless the JSON says null.
    /// </summary>
    [JsonPropertyName("ui_template_id")]
    public string UITemplateId { get; set; } = "0";
    public string MeshTemplateId { get; set; } = "0";
}

/// <summary>A card.</summary>
public sealed class UnopenableCollectibleDefinitionDTO : CollectibleDefinitionDTO
{
    public int ChecklistNum { get; set; }
    public string? AffiliationId { get; set; }
    /// <summary>
    /// Null and "" both mean no designation: CollectibleModel then skips the lookup.
    /// </summary>
    public string? DesignationId { get; set; }
    public string? ParallelId { get; set; }
    public List<string>? CelebrationEffects { get; set; }
    /// <summary>
    /// Looked up as a template id. The model's own PrimaryTemplateId is the Key of the template
    /// found, so the two can differ.
    /// </summary>
    public string? PrimaryTemplateId { get; set; }
    public string? SecondaryTemplateId { get; set; }

    [JsonPropertyName("set_meta")]
    public CollectibleSetDTO? SetDto { get; set; }

    /// <summary>
    /// Null leaves the card without a ScoreModel, and CollectibleModel.IsScoring is then false.
    /// </summary>
    [JsonPropertyName("scores")]
    public ScoresDTO? ScoreDto { get; set; }
}

public sealed class OptionsDTO : BaseDTO
{
    public string? Identifier { get; set; }
    public string? ExternalKey { get; set; }
    public DetailsDTO? Details { get; set; }
    /// <summary>
    /// Searched from the front for an exact, case-sensitive name, so the first of several entries
    /// with the same name counts.
    /// </summary>
    public List<CustomizationData>? Customizations { get; set; }
    public bool IsAward { get; set; }
    public bool Meldable { get; set; }
    public bool HideCount { get; set; }

    [JsonPropertyName("inverse_name")]
    public bool InverseNameColor { get; set; }
    /// <summary>
    /// Null means that no CollectibleVfxModel is made; an empty list still makes one.
    /// </summary>
    public List<VfxChannelDTO>? VfxChannels { get; set; }
}

public sealed class DetailsDTO : BaseDTO
{
    public string English { get; set; } = "";
    public string German { get; set; } = "";
    public string Spanish { get; set; } = "";
    public string VideoTitle { get; set; } = "";

    [JsonPropertyName("video_desc")]
    public string VideoDescription { get; set; } = "";
    public string WeightClass { get; set; } = "";
}

public sealed class CustomizationData
{
    [JsonPropertyName("customization_name")]
    public string? Name { get; set; }

    /// <summary>
    /// Null reads as "" in GetCustomizationData, just like an entry that is not there.
    /// </summary>
    [JsonPropertyName("customization_value")]
    public string? Value { get; set; }
}

/// <summary>Where a card belongs.</summary>
public sealed record CollectibleSetDTO(string? SetName, string? SetId, string? WaveName, string? WaveId, string? VariantName, string? VariantId);

/// <summary>One owned copy, as rewards and opened packs bring it.</summary>
public sealed class CollectibleInstanceModel
{
    /// <summary>
    /// This and the full record are both optional, so one can be there without the other.
    /// </summary>
    public string? CollectibleDefinitionId { get; set; }
    public UnopenableCollectibleDefinitionDTO? CollectibleDefinition { get; set; }
}
