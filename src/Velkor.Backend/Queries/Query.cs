using System.Text.Json;
using Velkor.Backend.Requests;

namespace Velkor.Backend.Queries;

/// <param name="Total">How many records the filters leave, on all pages together.</param>
internal sealed record Page<T>(IReadOnlyList<T> Items, int Total);

/// <summary>
/// Runs the query language that requests carry: "filter_fields", "sorts", "page" and "page_count". Every route that finds
/// records uses it. A route first narrows its records down as far as its tables allow. Records are always sent whole: clients
/// read members that they leave out of their "select_fields".
/// </summary>
internal static class Query
{
    const int UsualPage = 150;

    /// <summary>More than anybody owns. What goes beyond is on the next page.</summary>
    const int LargestPage = 50_000;

    /// <summary>Each takes a step of the stack, and the stack's end is the process's.</summary>
    const int MostSorts = 16;

    public static Page<T> Run<T>(Body body, IEnumerable<T> records, Fields<T> fields)
    {
        var found = records.Where(Filter.Read(body.Member("filter_fields"), fields));
        return Cut(body, Sort(found, body.Member("sorts"), fields));
    }

    /// <summary>Only the page, for records that are chosen and ordered otherwise.</summary>
    public static Page<T> Cut<T>(Body body, IEnumerable<T> records)
    {
        var (start, size) = body.PageOrAll(UsualPage, LargestPage);
        var all = records.ToList();
        start = Math.Min(start, all.Count);
        return new Page<T>(all.GetRange(start, Math.Min(size, all.Count - start)), all.Count);
    }

    /// <summary>The values that one field must equal, so that a route can look them up; nothing when it isn't asked for so.</summary>
    public static IReadOnlyList<string>? Wanted(Body body, string field)
    {
        var value = body.Part("filter_fields").Member(field);
        if (value is { ValueKind: JsonValueKind.String }) return [value.Value.GetString()!];
        return value is { ValueKind: JsonValueKind.Array } && value.Value.GetArrayLength() > 0 ? body.Part("filter_fields").TextsOrNone(field) : null;
    }

    static IEnumerable<T> Sort<T>(IEnumerable<T> records, JsonElement? sorts, Fields<T> fields)
    {
        if (sorts is not { } list) return records;
        if (list.ValueKind != JsonValueKind.Array) throw Refusal.WrongField("sorts");
        IOrderedEnumerable<T>? ordered = null;
        var count = 0;
        foreach (var (name, ascending) in list.EnumerateArray().SelectMany(item => ReadSort(item, "")))
        {
            if (++count > MostSorts) throw Refusal.WrongField("sorts");
            var field = fields.Find(name) ?? throw Refusal.WrongField(name);
            ordered = (ordered, ascending) switch
            {
                (null, true) => records.OrderBy(field.Read, Order),
                (null, false) => records.OrderByDescending(field.Read, Order),
                (_, true) => ordered.ThenBy(field.Read, Order),
                (_, false) => ordered.ThenByDescending(field.Read, Order),
            };
        }
        return ordered ?? records;
    }

    static readonly Comparer<object?> Order = Comparer<object?>.Create(static (left, right) => Condition.Compare(left, right) ?? 0);

    static IEnumerable<(string Name, bool Ascending)> ReadSort(JsonElement item, string prefix)
    {
        if (item.ValueKind != JsonValueKind.Object) throw Refusal.WrongField("sorts");
        foreach (var member in item.EnumerateObject())
        {
            var name = prefix + member.Name;
            if (member.Value.ValueKind is JsonValueKind.True or JsonValueKind.False) yield return (name, member.Value.GetBoolean());
            else foreach (var inner in ReadSort(member.Value, name + ".")) yield return inner;
        }
    }
}
