namespace Velkor.Search;

/// <summary>What somebody has looked for. The pinned searches come first, in either group the newest.</summary>
public sealed record SearchData(string DisplayTerm, bool Pinned)
{
    public bool MatchesTerm(string term) => DisplayTerm.Equals(term, StringComparison.OrdinalIgnoreCase);
}

/// <summary>The searches of a list, kept on this device for each person: those that people want to have at hand, and the last few others.</summary>
public sealed class SearchHistory
{
    /// <summary>Which list is searched.</summary>
    public enum Source { Collection, Sets }

    public const int MAX_NUM_TERMS = 10;

    static readonly RunSlot<Dictionary<Source, SearchHistory>> histories = new();

    readonly PersonalPrefRecord<string> record;
    readonly string key;
    List<SearchData> searchData;

    SearchHistory(PersonalPrefRecord<string> record)
    {
        (this.record, key) = (record, record.Key);
        searchData = StoredJson.Read<List<SearchData>>(record.p_Value, "Trying to load a corrupt or wrong search history file. error:", JsonMapper.Format) ?? [];
    }

    public static SearchHistory Get(Source source)
    {
        var (known, record) = (histories.Get(static () => []), QurelPlayerPrefs.OfEdition($"search_history_{source}"));
        // somebody else may look for something by now, or among the cards of another edition
        if (!known.TryGetValue(source, out var history) || history.key != record.Key) known[source] = history = new(record);
        return history;
    }

    public IReadOnlyList<SearchData> Searches => searchData;

    /// <summary>Remembers a search as the newest one. What was pinned stays so.</summary>
    public void AddTerm(string term, bool pinned = false)
    {
        if (string.IsNullOrWhiteSpace(term))
        {
            GELog.LogWarning("Cannot add an empty term!");
            return;
        }
        // a name that was pasted often ends in a space
        term = term.Trim();
        var before = searchData.Find(entry => entry.MatchesTerm(term));
        Put(new(term, pinned || before is { Pinned: true }), before);
    }

    public void TogglePin(SearchData entry) => Put(entry with { Pinned = !entry.Pinned }, entry);

    public void MoveSearchToTop(SearchData entry) => Put(entry, entry);

    public void Remove(SearchData entry) => Keep(searchData.Where(other => other != entry));

    void Put(SearchData entry, SearchData? before)
    {
        var others = searchData.Where(other => other != before).ToList();
        others.Insert(entry.Pinned ? 0 : others.Count(static other => other.Pinned), entry);
        Keep(others.Take(MAX_NUM_TERMS));
    }

    void Keep(IEnumerable<SearchData> entries)
    {
        searchData = [.. entries];
        record.p_Value = ListExtensions.ToJsonString(searchData);
    }
}
