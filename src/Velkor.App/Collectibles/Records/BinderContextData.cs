/*
 * Carries the records that the cards of an edition share, beside the settings of its binder. A
 * card holds only ids: CollectibleModel hands them to CollectibleManager and gets back a template
 * or designation record, or a model of a parallel or affiliation. The classes are plain carriers
 * for the JSON reader, so a list or text that is absent stays null unless it has a default here.
 */
using System.Text.Json.Serialization;

namespace Velkor.Collectibles;

/// <summary>What all cards of an edition have in common, and how its binder is ordered.</summary>
public sealed class BinderContextData
{
    [JsonPropertyName("context")]
    public BinderContextDTO? contextDto { get; set; }

    [JsonPropertyName("binder_settings")]
    public BinderSettingsDTO? binderSettingsDto { get; set; }
}

public sealed class BinderContextDTO
{
    public List<AffiliationDTO>? Affiliations { get; set; }
    public List<DesignationDTO>? Designations { get; set; }

    /// <summary>In the order in which they are shown.</summary>
    public List<ParallelDTO>? Parallels { get; set; }
    public List<LeagueDTO>? Leagues { get; set; }
    public List<TemplateDTO>? Templates { get; set; }

    [JsonPropertyName("ui_templates")]
    public List<UITemplateDTO>? UITemplates { get; set; }
    public List<MeshTemplateDTO>? MeshTemplates { get; set; }
    public List<CollectibleVfxDefinitionDTO>? VfxDefinitions { get; set; }
}

/// <summary>A team, or whatever an edition has in its place.</summary>
public sealed class AffiliationDTO : BaseDTO
{
    public string? Name { get; set; }
    public string? Alias { get; set; }
    /// <summary>
    /// The colour as one number: HexColors.Of writes it as at least six hex digits, so 255 becomes
    /// "#0000ff".
    /// </summary>
    public int Color { get; set; }
    public string? Location { get; set; }
    /// <summary>
    /// AffiliationModel looks the league up by this id each time its League is read.
    /// </summary>
    public string? LeagueId { get; set; }
    public string? Image { get; set; }

    [JsonPropertyName("show_affiliation_in_cdv")]
    public bool ShowAffiliationInCDV { get; set; }
    public string? ExternalKey { get; set; }
}

/// <summary>A position in a team, or whatever an edition has in its place.</summary>
public sealed class DesignationDTO : BaseDTO
{
    public string Name { get; set; } = "";

    [JsonPropertyName("abbr")]
    public string Abbreviation { get; set; } = "";

    [JsonPropertyName("aka")]
    public string AlsoKnownAs { get; set; } = "";
    public string PrimaryImage { get; set; } = "";

    [JsonPropertyName("secondary_image")]
    public string SecondayImage { get; set; } = "";

    [JsonPropertyName("can_be_fav")]
    public bool CanBeFavorited { get; set; }
    public int SortKey { get; set; }
    public string? App { get; set; }
}

/// <summary>A version in which cards are printed.</summary>
public sealed class ParallelDTO : BaseDTO
{
    public string? Name { get; set; }

    [JsonPropertyName("abbr")]
    public string? Abbreviation { get; set; }
    public string? Tag { get; set; }
    public int Color { get; set; }
    /// <summary>
    /// Breaks ties in ParallelModel.CompareTo: at equal SortIndex the higher bonus comes first, so
    /// 2.0 goes before 1.5.
    /// </summary>
    public double CollectionValueBonus { get; set; }
    public int TradeValue { get; set; }

    [JsonPropertyName("animation_enabled")]
    public bool PlayCelebrationFx { get; set; }
    /// <summary>
    /// ParallelModel passes this on but does not compare by it: its order comes from SortIndex,
    /// which is given to it beside the record.
    /// </summary>
    public int SortKey { get; set; }
}

public sealed class LeagueDTO : BaseDTO
{
    public string? Name { get; set; }
    public string? ShortName { get; set; }
    public string? Nickname { get; set; }
    public string? Key { get; set; }
    public string? Status { get; set; }
    public string? Image { get; set; }
    public int SortKey { get; set; }

    [JsonPropertyName("app")]
    public string? Application { get; set; }
}

/// <summary>How a face of a card is laid out.</summary>
public sealed class TemplateDTO : BaseDTO
{
    public string Name { get; set; } = "";
    public string Description { get; set; } = "";
    /// <summary>
    /// Not the Id by which a card names its template. CollectibleModel gives this number out as
    /// text, 12 as "12", and its SubTemplates fall back to "0" when no template is found.
    /// </summary>
    public int Key { get; set; }

    [JsonPropertyName("back")]
    public bool IsBack { get; set; }
}

public sealed class UITemplateDTO : BaseDTO
{
    /// <summary>
    /// This text, not the record's Id, is what CollectibleModel.UITemplateId returns.
    /// </summary>
    public string? Template { get; set; }
}

public sealed class MeshTemplateDTO : BaseDTO
{
    /// <summary>
    /// CollectibleModel.MeshTemplateId returns this text, so it differs from the MeshTemplateId of
    /// the card's record, which is the id used for the lookup.
    /// </summary>
    public string? Template { get; set; }
}
