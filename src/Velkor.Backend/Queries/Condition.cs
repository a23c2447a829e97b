using System.Text.Json;
using Velkor.Backend.Requests;

namespace Velkor.Backend.Queries;

/// <summary>One comparison of a field with what the request names.</summary>
internal sealed class Condition
{
    private readonly Func<object?, bool> _test;

    private Condition(Func<object?, bool> test) => _test = test;

    public bool Holds(object? value) => _test(value);

    /// <summary>A plain value asks for equality, a list for any of its values. An empty list asks for nothing.</summary>
    public static Condition Of(string field, JsonElement operand) => operand.ValueKind == JsonValueKind.Array
        ? AnyOf(field, operand)
        : Of(field, "==", operand);

    public static Condition Of(string field, string name, JsonElement operand)
    {
        if (name == "has_any") return AnyOf(field, operand);
        var expected = Read(field, operand);
        return new Condition(name switch
        {
            "==" => value => AreEqual(value, expected),
            "!=" or "ne" => value => !AreEqual(value, expected),
            "gt" => value => Compare(value, expected) > 0,
            "ge" => value => Compare(value, expected) >= 0,
            "lt" => value => Compare(value, expected) < 0,
            "le" => value => Compare(value, expected) <= 0,
            "like" when expected is string text => value => value is string own && own.Contains(text.Trim('%'), StringComparison.OrdinalIgnoreCase),
            _ => throw Refusal.WrongField(field),
        });
    }

    public static bool IsOperator(string name) => name is "==" or "!=" or "ne" or "gt" or "ge" or "lt" or "le" or "like" or "has_any";

    /// <summary>Orders values of one kind; nothing comes first. Values of two kinds have no order.</summary>
    public static int? Compare(object? left, object? right) => (left, right) switch
    {
        (null, null) => 0,
        (null, _) => -1,
        (_, null) => 1,
        (string a, string b) => string.Compare(a, b, StringComparison.OrdinalIgnoreCase),
        (double a, double b) => a.CompareTo(b),
        (bool a, bool b) => a.CompareTo(b),
        _ => null,
    };

    private static Condition AnyOf(string field, JsonElement operand)
    {
        if (operand.ValueKind != JsonValueKind.Array)
        {
            var single = Read(field, operand);
            return new Condition(value => AreEqual(value, single));
        }
        var expected = operand.EnumerateArray().Select(item => Read(field, item)).ToArray();
        return new Condition(value => expected.Length == 0 || expected.Any(item => AreEqual(value, item)));
    }

    // A field that holds a list equals each of its items.
    private static bool AreEqual(object? value, object? expected) => value switch
    {
        IReadOnlyList<string> list => expected is string text && list.Contains(text, StringComparer.Ordinal),
        null => expected is null,
        _ => value.Equals(expected),
    };

    private static object? Read(string field, JsonElement operand) => operand.ValueKind switch
    {
        JsonValueKind.String => operand.GetString(),
        JsonValueKind.Number => operand.GetDouble(),
        JsonValueKind.True => true,
        JsonValueKind.False => false,
        JsonValueKind.Null => null,
        _ => throw Refusal.WrongField(field),
    };
}
