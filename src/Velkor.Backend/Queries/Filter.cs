using System.Text.Json;
using Velkor.Backend.Requests;

namespace Velkor.Backend.Queries;

/// <summary>
/// The "filter_fields" of a request: all of its fields must hold, and of the alternatives under "or" at least one. A field that the record
/// doesn't have refuses the request, so that a misspelt name shows at once.
/// </summary>
internal static class Filter
{
    public static Func<T, bool> Read<T>(JsonElement? filters, Fields<T> fields) =>
        filters is { } all ? new FilterReader<T>(fields).ReadAll(all, "") : static _ => true;
}

internal sealed class FilterReader<T>(Fields<T> fields)
{
    const string Alternatives = "or";

    /// <summary>Each is asked of each record.</summary>
    const int MostConditions = 1000;

    int conditions;

    public Func<T, bool> ReadAll(JsonElement filters, string prefix)
    {
        if (filters.ValueKind != JsonValueKind.Object) throw Refusal.WrongField("filter_fields");
        var tests = new List<Func<T, bool>>();
        foreach (var member in filters.EnumerateObject())
        {
            if (prefix.Length == 0 && member.Name == Alternatives) tests.Add(ReadAlternatives(member.Value));
            else ReadField(member, prefix, tests);
        }
        return record => tests.TrueForAll(test => test(record));
    }

    Func<T, bool> ReadAlternatives(JsonElement list)
    {
        if (list.ValueKind != JsonValueKind.Array) throw Refusal.WrongField(Alternatives);
        var alternatives = list.EnumerateArray().Select(item => ReadAll(item, "")).ToArray();
        return record => alternatives.Length == 0 || alternatives.Any(test => test(record));
    }

    void ReadField(JsonProperty member, string prefix, List<Func<T, bool>> tests)
    {
        var name = prefix + member.Name;
        if (member.Value.ValueKind != JsonValueKind.Object)
        {
            tests.Add(Condition.Of(Find(name), member.Value));
            return;
        }
        foreach (var part in member.Value.EnumerateObject())
        {
            if (Condition.IsOperator(part.Name)) tests.Add(Condition.Of(Find(name), part.Name, part.Value));
            else ReadField(part, name + ".", tests);
        }
    }

    Field<T> Find(string name) => ++conditions <= MostConditions && fields.Find(name) is { } field ? field : throw Refusal.WrongField(name);
}
