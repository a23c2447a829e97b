namespace Velkor.Services;

/// <summary>
/// A request in the backend's query language. Requests of features derive from it and fill its sections in their constructors.
/// </summary>
public class Request : SortedRequest
{
    /// <summary>Sent with every request beside its members.</summary>
    public const string KEY_HAS_ANY = "has_any";

    const string FILTER_ON_APP = "app";
    const string KEY_OR = "or";
    const string KEY_LIKE = "like";
    const string KEY_GREATER_THAN = "gt";
    const string KEY_GREATER_THAN_OR_EQUAL = "ge";
    const string KEY_LESS_THAN = "lt";
    const string KEY_LESS_THAN_OR_EQUAL = "le";
    const string KEY_NOT_EQUAL = "!=";
    const string KEY_EQUAL = "==";

    public Dictionary<string, object?> UpdateFields { get; } = [];

    /// <summary>A token that ends with either of two.</summary>
    public static CancellationToken GetCorrelatedToken(CancellationToken first, CancellationToken second) =>
        !first.CanBeCanceled ? second
        : !second.CanBeCanceled ? first
        : CancellationTokenSource.CreateLinkedTokenSource(first, second).Token;

    /// <summary>Asks for records with exactly this value, or with any value of a list. The first filter of a field holds.</summary>
    protected void AddFilter(string field, object? value) => FilterFields.TryAdd(field, value);

    protected void AddEqualFilter(string field, object? value) => AddFilterSection(KEY_EQUAL, field, value);
    protected void AddNotEqualFilter(string field, object? value) => AddFilterSection(KEY_NOT_EQUAL, field, value);
    protected void AddGreaterThanFilter(string field, object? value) => AddFilterSection(KEY_GREATER_THAN, field, value);
    protected void AddGreaterThanOrEqualFilter(string field, object? value) => AddFilterSection(KEY_GREATER_THAN_OR_EQUAL, field, value);
    protected void AddLessThanFilter(string field, object? value) => AddFilterSection(KEY_LESS_THAN, field, value);
    protected void AddLessThanOrEqualFilter(string field, object? value) => AddFilterSection(KEY_LESS_THAN_OR_EQUAL, field, value);

    /// <summary>Asks for records whose text contains this one.</summary>
    protected void AddLikeFilter(string field, object? value) => AddFilterSection(KEY_LIKE, field, value);
    protected void AddSearchTerm(string field, string term) => AddLikeFilter(field, term);

    /// <summary>One of several conditions of which a record must meet only one.</summary>
    protected void AddOrFilter(string field, object? value)
    {
        if (!FilterFields.TryGetValue(KEY_OR, out var held)) FilterFields[KEY_OR] = held = new List<Dictionary<string, object?>>();
        (held as List<Dictionary<string, object?>>)?.Add(new() { [field] = value });
    }

    /// <summary>Asks for records whose list contains a text, or any of several. Replaces whatever was asked of the field.</summary>
    protected void HasAny(string field, string value) => FilterFields[field] = new AnyOf(value);
    protected void HasAny(string field, string[] values) => FilterFields[field] = new AnyOf(values);

    /// <summary>Asks for what belongs to the current app.</summary>
    protected void AddAppFilter() => FilterFields.Add(FILTER_ON_APP, GameConfig.AppStringLower);

    protected void AddSelect(string field) => SelectFields.Add(field);
    protected void AddSort(string field, bool ascending) => Sorts.Add(new() { [field] = ascending });
    protected void AddUpdate(string field, object? value) => UpdateFields.Add(field, value);

    // A field that was given a plain value, or a list to choose from, keeps it.
    void AddFilterSection(string operation, string field, object? value)
    {
        if (!FilterFields.TryGetValue(field, out var held)) FilterFields[field] = held = new Dictionary<string, object?>();
        (held as Dictionary<string, object?>)?.Add(operation, value);
    }

    sealed record AnyOf(object HasAny);
}
