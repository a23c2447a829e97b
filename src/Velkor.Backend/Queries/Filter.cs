using System.Text.Json;
using Velkor.Backend.Requests;

namespace Velkor.Backend.Queries;

/// <summary>
/// The "filter_fields" of a request: all of its fields must hold, and of the alternatives under "or" at least one. A field
/// that the record doesn't have refuses the request, so that a misspelt name shows at once.
/// </summary>
internal static class Filter
{
    const string Alternatives = "or";

    public static Func<T, bool> Read<T>(JsonElement? filters, Fields<T> fields) =>
        filters is { } all ? ReadAll(all, fields, "") : static _ => true;

    static Func<T, bool> ReadAll<T>(JsonElement filters, Fields<T> fields, string prefix)
    {
        if (filters.ValueKind != JsonValueKind.Object) throw Refusal.WrongField("filter_fields");
        var tests = new List<Func<T, bool>>();
        foreach (var member in filters.EnumerateObject())
        {
            if (prefix.Length == 0 && member.Name == Alternatives) tests.Add(ReadAlternatives(member.Value, fields));
            else ReadField(member, fields, prefix, tests);
        }
        return record => tests.TrueForAll(test => test(record));
    }

    static Func<T, bool> ReadAlternatives<T>(JsonElement list, Fields<T> fields)
    {
        if (list.ValueKind != JsonValueKind.Array) throw Refusal.WrongField(Alternatives);
        var alternatives = list.EnumerateArray().Select(item => ReadAll(item, fields, "")).ToArray();
        return record => alternatives.Length == 0 || alternatives.Any(test => test(record));
    }

    static void ReadField<T>(JsonProperty member, Fields<T> fields, string prefix, List<Func<T, bool>> tests)
    {
        var name = prefix + member.Name;
        if (member.Value.ValueKind != JsonValueKind.Object)
        {
            tests.Add(Test(Find(fields, name), Condition.Of(name, member.Value)));
            return;
        }
        foreach (var part in member.Value.EnumerateObject())
        {
            if (Condition.IsOperator(part.Name)) tests.Add(Test(Find(fields, name), Condition.Of(name, part.Name, part.Value)));
            else ReadField(part, fields, name + ".", tests);
        }
    }

    static Func<T, bool> Test<T>(Func<T, object?> read, Condition condition) => record => condition.Holds(read(record));

    static Func<T, object?> Find<T>(Fields<T> fields, string name) => fields.Find(name) ?? throw Refusal.WrongField(name);
}
