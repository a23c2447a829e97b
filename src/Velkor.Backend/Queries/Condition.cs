using System.Text.Json;
using Velkor.Backend.Requests;

namespace Velkor.Backend.Queries;

/// <summary>One comparison of a field with what the request names.</summary>
internal static class Condition
{
    public static bool IsOperator(string name) => name is "==" or "!=" or "ne" or "gt" or "ge" or "lt" or "le" or "like" or "has_any";

    /// <summary>A plain value asks for equality, a list for any of its values.</summary>
    public static Func<T, bool> Of<T>(Field<T> field, JsonElement operand) => Of(field, operand.ValueKind == JsonValueKind.Array ? "has_any" : "==", operand);

    public static Func<T, bool> Of<T>(Field<T> field, string name, JsonElement json)
    {
        if (name == "has_any" && json.ValueKind == JsonValueKind.Array) return AnyOf(field, json);
        var operand = Operand.Read(field.Name, json);
        return name switch
        {
            "==" or "has_any" => record => AreEqual(field.Read(record), operand),
            "!=" or "ne" => record => !AreEqual(field.Read(record), operand),
            "gt" => record => Compare(field.Read(record), operand) > 0,
            "ge" => record => Compare(field.Read(record), operand) >= 0,
            "lt" => record => Compare(field.Read(record), operand) < 0,
            "le" => record => Compare(field.Read(record), operand) <= 0,
            "like" when operand.Plain is string text => Contains(field, text.Trim('%')),
            _ => throw Refusal.WrongField(field.Name),
        };
    }

    /// <summary>Orders values of one kind; nothing comes first. Values of two kinds have no order.</summary>
    public static int? Compare(object? left, object? right) => (left, right) switch
    {
        (null, null) => 0,
        (null, _) => -1,
        (_, null) => 1,
        (string a, string b) => string.Compare(a, b, StringComparison.OrdinalIgnoreCase),
        (double a, double b) => a.CompareTo(b),
        (bool a, bool b) => a.CompareTo(b),
        (DateTimeOffset a, DateTimeOffset b) => a.CompareTo(b),
        _ => null,
    };

    static int? Compare(object? value, Operand operand) => Compare(value, operand.Beside(value));

    // A field that holds a list equals each of its items.
    static bool AreEqual(object? value, Operand operand) => value switch
    {
        IReadOnlyList<string> list => operand.Plain is string text && list.Contains(text, StringComparer.Ordinal),
        _ => Equals(value, operand.Beside(value)),
    };

    static Func<T, bool> Contains<T>(Field<T> field, string text)
    {
        var search = new SearchWords(text);
        return record => field.Read(record) is string own && search.AreIn(own);
    }

    static Func<T, bool> AnyOf<T>(Field<T> field, JsonElement list)
    {
        var operands = list.EnumerateArray().Select(item => Operand.Read(field.Name, item)).ToArray();
        if (operands.Length == 0) return _ => !field.EmptyIsNobody;
        var values = operands.Select(operand => operand.Plain).ToHashSet();
        var times = operands.Select(operand => operand.Beside(default(DateTimeOffset))).ToHashSet();
        var numbers = operands.Select(operand => operand.Beside(0.0)).ToHashSet();
        return record => field.Read(record) switch
        {
            IReadOnlyList<string> own => own.Any(values.Contains),
            DateTimeOffset time => times.Contains(time),
            double number => numbers.Contains(number),
            var value => values.Contains(value),
        };
    }
}
