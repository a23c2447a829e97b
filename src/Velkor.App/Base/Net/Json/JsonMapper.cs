using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace Velkor;

/// <summary>
/// JSON as the backend speaks it. A member is called on the wire as in the code, in lower case with underscores: ProfileId is "profile_id".
/// The backend is loose about types, so a text member also takes a number, a flag the words "yes" and "true", a whole number a broken one.
/// </summary>
public static class JsonMapper
{
    internal static readonly JsonSerializerOptions Format = new()
    {
        IncludeFields = true,
        PropertyNamingPolicy = JsonNamingPolicy.SnakeCaseLower,
        Converters = { new LooseBoolean(), new LooseInteger(), new LooseText(), new TextsWithCommas(), new MomentInUtc() },
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { AddConstants } },
    };

    public static byte[] Write(object record) => JsonSerializer.SerializeToUtf8Bytes(record, record.GetType(), Format);

    /// <summary>Fails with a <see cref="JsonException"/> when the text is no JSON or a value fits its member in no way.</summary>
    public static T? Read<T>(ReadOnlySpan<byte> json) => JsonSerializer.Deserialize<T>(json, Format);

    public static T? Read<T>(string json) => JsonSerializer.Deserialize<T>(json, Format);

    /// <summary>Reads on from a part that a record has kept as it came, such as the details of an error.</summary>
    public static T? Read<T>(JsonElement json) => json.Deserialize<T>(Format);

    // The backend's query language expects the public constants of a request beside its members, under their own names.
    static void AddConstants(JsonTypeInfo type)
    {
        if (type.Kind != JsonTypeInfoKind.Object) return;
        foreach (var field in type.Type.GetFields(BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy))
        {
            if (!field.IsLiteral) continue;
            var value = field.GetRawConstantValue();
            var member = type.CreateJsonPropertyInfo(field.FieldType, field.Name);
            member.Get = _ => value;
            type.Properties.Add(member);
        }
    }
}
