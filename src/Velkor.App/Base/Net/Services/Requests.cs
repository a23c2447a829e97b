using System.Text.Json.Serialization;

namespace Velkor.Services;

/// <summary>
/// What asks for records: which ones, which of their members, in which order. Every section is always sent, if need be empty.
/// </summary>
public class FilterRequest
{
    public Dictionary<string, object?> FilterFields { get; } = [];
}

public class SimpleRequest : FilterRequest
{
    public List<object> SelectFields { get; } = [];
}

public class SortedRequest : SimpleRequest
{
    public List<Dictionary<string, object>> Sorts { get; } = [];
}

/// <summary>A page of records without changes to them. <see cref="SortedPagedRequest"/> adds their order.</summary>
public class PagedSimpleRequest : SimpleRequest
{
    public int Page { get; set; } = 1;
    public int PageCount { get; set; } = PagedRequest.DefaultPageCount;
}

public class SortedPagedRequest : PagedSimpleRequest
{
    public List<Dictionary<string, object>> Sorts { get; } = [];
}

/// <summary>A request for one page of a list.</summary>
public interface IPagedRequest
{
    int Page { get; set; }

    /// <summary>The most records on a page.</summary>
    int PageCount { get; }
    CancellationToken CancellationToken { get; set; }

    /// <summary>The same request for another page. It shares the filters and all other sections.</summary>
    IPagedRequest ShallowCopy();
}

public class PagedRequest : Request, IPagedRequest
{
    internal const int DefaultPageCount = 150;

    public int Page { get; set; } = 1;
    public int PageCount { get; set; } = DefaultPageCount;

    [JsonIgnore]
    public CancellationToken CancellationToken { get; set; }

    public IPagedRequest ShallowCopy() => (IPagedRequest)MemberwiseClone();

    /// <summary>A token that ends with this request's own or with another one.</summary>
    public CancellationToken GetCorrelatedToken(CancellationToken other) => GetCorrelatedToken(CancellationToken, other);
}
