using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Velkor;

sealed class LooseBoolean : JsonConverter<bool>
{
    static readonly IReadOnlyList<string> wordsForTrue = ["YES", "TRUE", "1"];

    public override bool Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.TokenType switch
    {
        JsonTokenType.True => true,
        JsonTokenType.False => false,
        JsonTokenType.Number when reader.TryGetInt32(out var number) => number != 0,
        JsonTokenType.String => wordsForTrue.Contains(reader.GetString(), StringComparer.OrdinalIgnoreCase),
        _ => throw new JsonException(),
    };

    public override void Write(Utf8JsonWriter writer, bool value, JsonSerializerOptions options) => writer.WriteBooleanValue(value);
}

/// <summary>A broken number loses what stands behind its point.</summary>
sealed class LooseInteger : JsonConverter<int>
{
    public override int Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        if (reader.TokenType != JsonTokenType.Number) throw new JsonException();
        if (reader.TryGetInt32(out var number)) return number;
        return reader.TryGetInt64(out _) ? throw new JsonException() : (int)reader.GetDouble();
    }

    public override void Write(Utf8JsonWriter writer, int value, JsonSerializerOptions options) => writer.WriteNumberValue(value);
}

/// <summary>A number becomes a text as people of the app's language write it.</summary>
sealed class LooseText : JsonConverter<string>
{
    public override string? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.TokenType switch
    {
        JsonTokenType.String => reader.GetString(),
        JsonTokenType.Number when reader.TryGetInt64(out var number) => number.ToString(CultureUtility.Current),
        JsonTokenType.Number => reader.GetDouble().ToString(CultureUtility.Current),
        _ => throw new JsonException(),
    };

    public override void Write(Utf8JsonWriter writer, string value, JsonSerializerOptions options) => writer.WriteStringValue(value);
}

sealed class TextsWithCommas : JsonConverter<CSVStringList>
{
    public override CSVStringList? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        reader.TokenType == JsonTokenType.String ? CSVStringList.Parse(reader.GetString()!) : throw new JsonException();

    public override void Write(Utf8JsonWriter writer, CSVStringList value, JsonSerializerOptions options) => writer.WriteStringValue(value.ToString());
}

/// <summary>Every moment is one in UTC, also when the text names no zone or another one.</summary>
sealed class MomentInUtc : JsonConverter<DateTime>
{
    const DateTimeStyles Utc = DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal;

    public override DateTime Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        reader.TokenType == JsonTokenType.String && DateTime.TryParse(reader.GetString(), CultureInfo.InvariantCulture, Utc, out var moment)
            ? moment
            : throw new JsonException();

    public override void Write(Utf8JsonWriter writer, DateTime value, JsonSerializerOptions options) => writer.WriteStringValue(value);
}

/// <summary>For a member that holds a record, where older routes send a bare number instead: the number is ignored.</summary>
public sealed class RecordOrNumber<T> : JsonConverter<T> where T : class
{
    public override T? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        reader.TokenType == JsonTokenType.Number ? null : JsonSerializer.Deserialize<T>(ref reader, options);

    public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
        JsonSerializer.Serialize(writer, value, options);
}
