using Velkor.Core.PropertyField;
using Velkor.DisplayableItems;

namespace Velkor.Collectibles;

/// <summary>
/// A card as its owner has it. What all cards have in common (team, version, templates) is looked up in the binder context whenever it is read,
/// so it is there as soon as the context is.
/// </summary>
public sealed partial class CollectibleModel : BaseCollectibleModel, IDisplayableItemModel, IPropertyFieldModel<CollectibleModel.Property>
{
    public CollectibleModel(UnopenableCollectibleDefinitionDTO dto, string ownerProfileId) : base(dto, ownerProfileId)
    {
        Dto = dto;
        if (dto.ScoreDto is { } scores) Scores = new ScoreModel(scores, Designation, CalculatedBoost);
        if (dto.Options?.VfxChannels is { } channels) Vfx = new CollectibleVfxModel(channels);
    }

    public UnopenableCollectibleDefinitionDTO Dto { get; }

    /// <summary>None for a card that takes part in no games.</summary>
    public ScoreModel? Scores { get; }

    /// <summary>None for a card without effects of its own.</summary>
    public CollectibleVfxModel? Vfx { get; }

    public int CheckListNum => Dto.ChecklistNum;
    public string? AffiliationId => Dto.AffiliationId;
    public string? DesignationId => Dto.DesignationId;
    public string? ParallelId => Dto.ParallelId;
    public IReadOnlyList<string>? CelebrationEffects => Dto.CelebrationEffects;
    public OptionsDTO? Options => Dto.Options;
    public CollectibleSetDTO? Set => Dto.SetDto;
    public string? Identifier => Dto.Options?.Identifier;

    public TemplateDTO? PrimaryTemplate => Context?.GetTemplate(Dto.PrimaryTemplateId);
    public TemplateDTO? SecondaryTemplate => Context?.GetTemplate(Dto.SecondaryTemplateId);
    public string? PrimaryTemplateId => KeyOf(PrimaryTemplate);
    public UITemplateDTO? UITemplate => Context?.GetUITemplate(Dto.UITemplateId);
    public MeshTemplateDTO? MeshTemplate => Context?.GetMeshTemplate(Dto.MeshTemplateId);
    public string? UITemplateId => UITemplate?.Template;
    public string? MeshTemplateId => MeshTemplate?.Template;

    public ParallelModel? Parallel => Context?.GetParallel(Dto.ParallelId);
    public AffiliationModel? Affiliation => Context?.GetAffiliation(Dto.AffiliationId);
    public LeagueDTO? League => Affiliation?.League;
    public DesignationDTO? Designation => string.IsNullOrEmpty(Dto.DesignationId) ? null : Context?.GetDesignation(Dto.DesignationId);
    public string? CollectibleAffiliation => Affiliation?.Name;
    public bool ShowAffiliation => Affiliation is { ShowAffiliation: true };

    public string BorderKey => GetCustomizationData("border_template_key");
    public string PrimaryTextColor => GetCustomizationData("primary_text_color");
    public string SecondaryTextColor => GetCustomizationData("secondary_text_color");

    public bool IsScoring => Dto.ScoreDto is { IsScoring: true };
    public string BoostDisplay => CalculatedBoost.ToString("F1", CultureUtility.Current);
    public string? HeatIndexId => Scores?.HeatIndexId;

    public IReadOnlyDictionary<string, (string SubTemplateKey, string TemplateId)> SubTemplates =>
        new Dictionary<string, (string, string)> { ["front"] = ("UIFront", PrimaryTemplateId ?? "0"), ["back"] = ("UIBack", KeyOf(SecondaryTemplate) ?? "0") };

    static CollectibleManager? Context => CollectibleManager.Instance;

    /// <summary>What the card adjusts of its template; empty when it leaves that as it is.</summary>
    public string GetCustomizationData(string key) => Dto.Options?.Customizations?.Find(entry => entry.Name == key)?.Value ?? "";

    public override string ToString() => $"Id={Id}PrimaryTemplateId={Dto.PrimaryTemplateId}";

    static string? KeyOf(TemplateDTO? template) => template?.Key.ToString(CultureUtility.Invariant);
}
