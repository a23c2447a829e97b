using System.Text.Json;
using System.Text.Json.Serialization;

namespace Velkor.CollectionScore;

/// <summary>The scores from which a collection is worth more than so many of all others.</summary>
public sealed class CollectionScorePercentileData
{
    public string? Id { get; set; }
    public string? App { get; set; }

    /// <summary>Whoever was away longer is not counted.</summary>
    public int InactiveDaysLimit { get; set; }

    [JsonPropertyName("created_at")]
    public string? CreatedAtDate { get; set; }

    [JsonPropertyName("modified_at")]
    public string? ModifiedAtDate { get; set; }

    /// <summary>"percentile_0", "percentile_5" and so on.</summary>
    [JsonExtensionData]
    public Dictionary<string, JsonElement> Steps { get; set; } = [];
}

public sealed class CollectionScorePercentile(CollectionScorePercentileData data)
{
    const string Prefix = "percentile_";

    readonly (int Step, double Threshold)[] percentiles =
    [
        .. data.Steps.Where(static entry => entry.Key.StartsWith(Prefix, StringComparison.Ordinal) && entry.Value.ValueKind == JsonValueKind.Number)
            .Select(static entry => (Step: int.TryParse(entry.Key.AsSpan(Prefix.Length), out var step) ? step : -1, entry.Value.GetDouble())).Where(static entry => entry.Step >= 0).OrderBy(static entry => entry.Step),
    ];

    public CollectionScorePercentileData Data => data;

    /// <summary>From 0 to 1: the highest step that a score reaches.</summary>
    public float GetPercentile(double score)
    {
        var reached = Array.FindIndex(percentiles, entry => entry.Threshold > score);
        return reached switch { 0 => 0, < 0 => 1, _ => percentiles[reached - 1].Step / 100f };
    }

    public float GetUserPercentile() => ProfileManager.Instance?.Current is { } own ? GetPercentile(own.CollectionScore) : 0;
}
