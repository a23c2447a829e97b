using System.Text.Json.Serialization;
using Velkor.Services;

namespace Velkor.Collectibles;

/// <summary>Asks for cards of a profile: a page of those that a mode, a filter and a search leave.</summary>
public sealed class CollectibleFindRequest : PagedRequest
{
    /// <summary>One of the modes of <see cref="CollectionMode"/>.</summary>
    public string Mode { get; set; } = "";
    public string Search { get; set; } = "";
    public string ProfileId { get; set; } = "";
    public List<string> CollectibleTypes { get; set; } = ["card"];

    /// <summary>Asks for exactly these fields and values.</summary>
    public CollectibleFindRequest Where(IEnumerable<KeyValuePair<string, object?>>? filter)
    {
        foreach (var (field, value) in filter ?? [])
            if (field != "") FilterFields[field] = value;
        return this;
    }

    public CollectibleFindRequest OrderedBy(IEnumerable<Dictionary<string, object>>? sorts)
    {
        Sorts.AddRange(sorts ?? []);
        return this;
    }
}

/// <summary>Asks by which keys a category groups the cards that are left.</summary>
public sealed class CollectibleIndexRequestData : Request
{
    public string Mode { get; set; } = "";
    public string Search { get; set; } = "";
    public string ProfileId { get; set; } = "";
    public List<string> CollectibleTypes { get; set; } = ["card"];
}

public sealed record CollectibleIndexResponseData(List<string>? Index);

public sealed class CollectibleBinderData
{
    [JsonPropertyName("collectible_definitions")]
    public List<UnopenableCollectibleDefinitionDTO>? Collectibles { get; set; }

    /// <summary>All that fit, not only those of the page.</summary>
    public int TotalCount { get; set; }
}

/// <summary>Switches a mark on or off, for each card by itself.</summary>
public sealed class CollectiblePreferenceRequestData
{
    [JsonPropertyName("preferences")]
    public Dictionary<string, bool> CollectibleIdsAndStatus { get; set; } = [];

    /// <summary>Names the press, so that an answer that was lost is given again: what is marked already would count as no change.</summary>
    public string OperationId { get; } = NetworkUtility.NewId();
}

public sealed record CollectiblePreferenceData
{
    [JsonPropertyName("count")]
    public int CountChanged { get; init; }

    /// <summary>How many cards may carry the mark.</summary>
    public int TotalCount { get; init; }

    /// <summary>How many more may carry it.</summary>
    public int RemainingCount { get; init; }

    /// <summary>Whether the backend answered at all: without it the counts say nothing.</summary>
    [JsonIgnore]
    public bool IsAnswered { get; init; } = true;

    /// <summary>Whether nothing changed because as many cards carry the mark as may.</summary>
    [JsonIgnore]
    public bool IsLimitReached => IsAnswered && CountChanged == 0 && RemainingCount == 0;
}
