using System.Globalization;
using System.Text.Json;
using Velkor.Backend.Requests;

namespace Velkor.Backend.Queries;

/// <summary>
/// What a request compares a field with. Beside a time it is read as one: a text, or the seconds since 1970. Beside a number a text is read as
/// one, too: clients send the keys of pages back as they got them.
/// </summary>
internal readonly record struct Operand(object? Plain, DateTimeOffset? Time)
{
    public static Operand Read(string field, JsonElement json) => json.ValueKind switch
    {
        JsonValueKind.String => new Operand(json.GetString(), TimeOf(json.GetString()!)),
        JsonValueKind.Number => new Operand(json.GetDouble(), TimeOf(json.GetDouble())),
        JsonValueKind.True => new Operand(true, null),
        JsonValueKind.False => new Operand(false, null),
        JsonValueKind.Null => default,
        _ => throw Refusal.WrongField(field),
    };

    public object? Beside(object? value) => value switch
    {
        DateTimeOffset => Time,
        double => Number,
        _ => Plain,
    };

    object? Number => Plain is string text && double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : Plain;

    static DateTimeOffset? TimeOf(string text) =>
        DateTimeOffset.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var time) ? time : null;

    static DateTimeOffset? TimeOf(double seconds) =>
        Math.Abs(seconds) < 1e11 ? DateTimeOffset.UnixEpoch.AddSeconds(seconds) : null;
}
