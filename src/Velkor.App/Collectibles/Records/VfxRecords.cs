using System.Text.Json;
using System.Text.Json.Serialization;

namespace Velkor.Collectibles;

/// <summary>The effects of a card that belong to one place on it.</summary>
public sealed class VfxChannelDTO
{
    public int Channel { get; set; }
    public List<VfxDataDTO>? VfxData { get; set; }

    public sealed class VfxDataDTO
    {
        /// <summary>The effect's definition.</summary>
        public string Id { get; set; } = "";
        public VfxImage? Mask { get; set; }

        /// <summary>Values that hold for this card in place of the definition's.</summary>
        [JsonPropertyName("options"), JsonConverter(typeof(PlainValues))]
        public Dictionary<string, object?> OverrideOptions { get; set; } = [];
    }
}

public sealed class VfxImage
{
    public string? Primary { get; set; }

    [JsonPropertyName("primary_t")]
    public string? Primary_T { get; set; }
}

public sealed class VfxColor
{
    /// <summary>"#RRGGBB" or "#RRGGBBAA", if need be with how far it shines beyond itself: "#FF8000:1.5".</summary>
    public string? Primary { get; set; }
}

/// <summary>An effect that cards can name.</summary>
public sealed class CollectibleVfxDefinitionDTO : BaseDTO
{
    public string? Template { get; set; }

    [JsonPropertyName("vfx_color")]
    public VfxColor? Color { get; set; }
    public VfxImage? ImageSampler { get; set; }
    public float Intensity { get; set; }

    [JsonConverter(typeof(PlainValues))]
    public Dictionary<string, object?> Options { get; set; } = [];
}

/// <summary>Reads a table of mixed values as texts, numbers and flags, so that they can be converted like any other.</summary>
sealed class PlainValues : JsonConverter<Dictionary<string, object?>>
{
    public override Dictionary<string, object?> Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        JsonElement.ParseValue(ref reader).EnumerateObject().ToDictionary(static member => member.Name, static member => Plain(member.Value));

    public override void Write(Utf8JsonWriter writer, Dictionary<string, object?> value, JsonSerializerOptions options) =>
        JsonSerializer.Serialize(writer, value, options);

    static object? Plain(JsonElement value) => value.ValueKind switch
    {
        JsonValueKind.Null => null,
        JsonValueKind.True => true,
        JsonValueKind.False => false,
        JsonValueKind.Number => value.GetDouble(),
        JsonValueKind.String => value.GetString(),
        _ => value.GetRawText(),
    };
}
