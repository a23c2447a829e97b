using System.Text.Json.Serialization;

namespace Velkor.Backend.Requests;

internal sealed record Claims(
    [property: JsonPropertyName("sub")] string Profile,
    [property: JsonPropertyName("iat_ms")] long Issued,
    [property: JsonPropertyName("round")] int Round);

[JsonSerializable(typeof(Claims))]
internal sealed partial class ClaimsJson : JsonSerializerContext;
