namespace Velkor;

/// <summary>A value that the backend names by text, in any letter case. An unknown name gives the first value.</summary>
public readonly record struct SerializableEnum<EnumType>(EnumType EnumValue) where EnumType : struct, Enum
{
    public SerializableEnum(string? text) : this(FromStr(text)) { }

    public static implicit operator EnumType(SerializableEnum<EnumType> value) => value.EnumValue;
    public static implicit operator SerializableEnum<EnumType>(EnumType value) => new(value);
    public static implicit operator SerializableEnum<EnumType>(string? text) => new(text);
    public static implicit operator string(SerializableEnum<EnumType> value) => value.ToString();

    public override string ToString() => EnumValue.ToString().ToLowerInvariant();

    static EnumType FromStr(string? text)
    {
        if (Enum.TryParse<EnumType>(text, ignoreCase: true, out var value)) return value;
        var message = $"Failure to deserialize value '{text}' for enum {typeof(EnumType).FullName}";
        GELog.LogError(message);
        CrashlyticsManager.Instance?.LogException(new FormatException(message));
        // in the order of the numbers read without a sign, so never a negative one that means "none"
        return Enum.GetValues<EnumType>()[0];
    }
}
