using Velkor.Redemption;
using Velkor.UI;

namespace Velkor.Collectibles;

/// <summary>
/// Through this every feature gets at cards. It knows what the cards of the edition have in common, remembers the models of those it has
/// fetched, and joins what many small views ask for at once.
/// </summary>
public sealed partial class CollectibleManager : StartupSingleton<CollectibleManager>, IStartupSystemAsync
{
    public const string DEFAULT_RUBRIC_KEY = "";

    Lookups? lookups;
    string? owner = ProfileManager.Instance?.ProfileId;
    GameConfig.AppName? edition;

    /// <summary>All that a binder context brings. It is replaced as a whole: nobody sees half of one edition.</summary>
    sealed record Lookups(Dictionary<string, ParallelModel> Parallels, Dictionary<string, AffiliationModel> Affiliations,
        Dictionary<string, AffiliationModel> AffiliationsExternalKeys, Dictionary<string, DesignationDTO> Designations, Dictionary<string, LeagueDTO> Leagues,
        Dictionary<string, TemplateDTO> Templates, Dictionary<string, UITemplateDTO> UITemplates, Dictionary<string, MeshTemplateDTO> MeshTemplates);

    public CollectibleManager()
    {
        // cards that arrived or went away have other counts now
        GlobalEventDispatcher.Existing.dispatcher
            .AddListener<RedemptionAcquiredEvent>(OnAcquired)
            .AddListener<ActivityChangedEvent>(changed => { if (changed.Type == ActivityType.Trade) ForgetAll(); });
        // whose cards they are is not said in the keys of one's own
        OwnProfile.Current.Changed.Add(ForgetOthers);
        grouped = new((ids, token) => FetchCollectiblesById(ids, null, token));
    }

    /// <summary>What has come since the person looked into their binder, which opens where most of it lies.</summary>
    public List<CollectibleModel> ArrivedCards { get; } = [];

    void OnAcquired(RedemptionAcquiredEvent told)
    {
        RemoveCollectiblesFromCache(told.Collectibles?.Select(static card => card.Id));
        ArrivedCards.AddRange(told.Collectibles ?? []);
    }

    void ForgetOthers()
    {
        var id = ProfileManager.Instance?.ProfileId;
        if (id == owner) return;
        owner = id;
        ArrivedCards.Clear();
        ForgetAll();
    }

    void ForgetAll()
    {
        foreach (var cache in collectiblesCaches.Values) cache.Clear();
    }

    static CollectibleService Service => CollectibleService.Instance;

    /// <summary>How the binder is ordered; none before the first context has come.</summary>
    public BinderSettingsDTO? BinderSettingsDto { get; private set; }

    public IReadOnlyDictionary<string, ParallelModel>? Parallels => lookups?.Parallels;
    public IReadOnlyDictionary<string, AffiliationModel>? Affiliations => lookups?.Affiliations;
    public IReadOnlyDictionary<string, AffiliationModel>? AffiliationsExternalKeys => lookups?.AffiliationsExternalKeys;

    public Task<bool> StartupAsync() => InitializeBinderSettings();

    /// <summary>Fetches the context of the current edition. What was known stays until the new one is there.</summary>
    public async Task<bool> InitializeBinderSettings() => InitializeBinderSettings(await Service.GetBinderContextAsync());

    /// <summary>Asks for the context only when the one that is known is that of another edition.</summary>
    public Task<bool> FollowEdition() => edition is null || edition == GameConfig.App ? Task.FromResult(true) : InitializeBinderSettings();

    /// <summary>False when something is missing; an id that stands in a list twice is an error. In both cases all stays as it was.</summary>
    public bool InitializeBinderSettings(BinderContextData? data)
    {
        if (data is not { binderSettingsDto: { } settings, contextDto: { } context }) return false;
        var affiliations = (context.Affiliations ?? []).Select(static affiliation => new AffiliationModel(affiliation)).ToList();
        var found = new Lookups(
            (context.Parallels ?? []).Select(static (parallel, index) => new ParallelModel(parallel, index)).ToDictionary(static parallel => parallel.Id),
            affiliations.ToDictionary(static affiliation => affiliation.Id),
            affiliations.Where(static affiliation => affiliation.ExternalKey is not null).DistinctBy(static affiliation => affiliation.ExternalKey)
                .ToDictionary(static affiliation => affiliation.ExternalKey!),
            BaseDTO.DataArrayToDict(context.Designations), BaseDTO.DataArrayToDict(context.Leagues), BaseDTO.DataArrayToDict(context.Templates),
            BaseDTO.DataArrayToDict(context.UITemplates), BaseDTO.DataArrayToDict(context.MeshTemplates));
        (lookups, BinderSettingsDto, edition) = (found, settings, GameConfig.App);
        VfxManager.Instance.Initialize(context.VfxDefinitions);
        return true;
    }

    // Each gives none for what is not known, and before the first context has come.
    public ParallelModel? GetParallel(string? id) => Find(lookups?.Parallels, id);
    public AffiliationModel? GetAffiliation(string? id) => Find(lookups?.Affiliations, id);
    public AffiliationModel? GetAffiliationByExternalKey(string? key) => Find(lookups?.AffiliationsExternalKeys, key);
    public DesignationDTO? GetDesignation(string? id) => Find(lookups?.Designations, id);
    public LeagueDTO? GetLeague(string? id) => Find(lookups?.Leagues, id);
    public TemplateDTO? GetTemplate(string? id) => Find(lookups?.Templates, id);
    public UITemplateDTO? GetUITemplate(string? id) => Find(lookups?.UITemplates, id);
    public MeshTemplateDTO? GetMeshTemplate(string? id) => Find(lookups?.MeshTemplates, id);
    public CategoryDTO? GetCategoryData(string? categoryName) => Find(BinderSettingsDto?.Categories, categoryName);
    public SortDTO? GetSortData(string? sortName) => Find(BinderSettingsDto?.Sorts, sortName);
    public FilterDTO? GetFilterData(string? filterName) => Find(BinderSettingsDto?.Filters, filterName);

    static T? Find<T>(Dictionary<string, T>? known, string? key) where T : class => key is null ? null : known?.GetValueOrDefault(key);
}
