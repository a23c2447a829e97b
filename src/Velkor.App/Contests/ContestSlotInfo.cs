using Velkor.Collectibles;

namespace Velkor.Contests;

/// <summary>A place in a lineup.</summary>
/// <param name="FilterInfo">Which cards fit.</param>
/// <param name="MaxFactor">By how much the points of a card are multiplied here at most; none where all of it counts.</param>
public sealed record ContestSlotInfo(int Id, ContestSlotFilterDTO FilterInfo, float? MaxFactor, string? AssignedCardId)
{
    static readonly IReadOnlyDictionary<string, string> relatedPositions = new Dictionary<string, string> { ["RP"] = "P", ["SP"] = "P", ["CF"] = "OF", ["LF"] = "OF", ["RF"] = "OF" };

    public bool IsAssigned => !string.IsNullOrEmpty(AssignedCardId);

    /// <summary>By how much a card multiplies its player's points here, as things stand today.</summary>
    public float FactorOf(CollectibleModel card)
    {
        var factor = card.CalculatedBoost + (HeatIndexManager.Instance?.GetCachedHeatTier(card.HeatIndexId)?.HeatMultiplier ?? 1) - 1;
        return Math.Min(factor, MaxFactor ?? factor);
    }

    /// <summary>The position that plays here, such as "1B", or what several have in common; empty when any will do.</summary>
    public string Position
    {
        get
        {
            var names = (FilterInfo.Positions ?? []).Where(static id => id != "").Distinct().Select(static id => CollectibleManager.Existing.GetDesignation(id)?.Abbreviation ?? "").ToList();
            if (names is [var only]) return only;
            var groups = names.Select(static name => relatedPositions.GetValueOrDefault(name, name)).Distinct().ToList();
            return groups is [var group] ? group : "";
        }
    }

    /// <summary>The position in full where there is only one.</summary>
    public string PositionName => FilterInfo.Positions is [var only] ? CollectibleManager.Existing.GetDesignation(only)?.Name ?? "" : Position;

    /// <summary>What the binder is asked for to find the cards that fit any of some slots: what one of them doesn't care for restricts nothing.</summary>
    public static Dictionary<string, object?> GetPermanentFiltersFor(IReadOnlyCollection<ContestSlotInfo> slots, float? maxBoost)
    {
        var filters = new Dictionary<string, object?>();
        Add("designation_id", static filter => filter.Positions);
        Add("parallel_id", static filter => filter.Parallels);
        Add("affiliation_id", static filter => filter.Affiliations);
        Add("id", static filter => filter.Sets);
        Add("year", static filter => filter.Years);
        Add("tags", static filter => filter.Tags);
        if (filters.TryGetValue("tags", out var tags)) filters["tags"] = new Dictionary<string, object?> { ["has_any"] = tags };
        filters["is_scoring"] = true;
        if (maxBoost is { } most) filters["boost"] = new Dictionary<string, object?> { ["le"] = most };
        return filters;

        void Add<T>(string key, Func<ContestSlotFilterDTO, List<T>?> read)
        {
            var lists = slots.Select(slot => read(slot.FilterInfo) ?? []).ToList();
            if (lists.Count > 0 && lists.TrueForAll(static list => list.Count > 0)) filters[key] = lists.SelectMany(static list => list).Distinct().ToList();
        }
    }
}
