using System.Text.Json.Serialization;
using Velkor.Core.PropertyField;

namespace Velkor.SetCollection;

/// <summary>How far a person is with one list of a set.</summary>
public sealed class VariantSummaryData
{
    public string SetId { get; set; } = "";
    public string SetName { get; set; } = "";
    public string? SetImage { get; set; }
    public string WaveId { get; set; } = "";
    public string WaveName { get; set; } = "";
    public string VariantId { get; set; } = "";
    public string VariantName { get; set; } = "";
    public int MaxCardCount { get; set; }

    /// <summary>Different cards, not copies.</summary>
    [JsonPropertyName("owned_collectibles")]
    public int OwnedCount { get; set; }
}

/// <summary>How far a grant has brought a list.</summary>
public sealed class VariantProgressModel(VariantSummaryData summary, int previousOwnedCount) : IPropertyFieldModel<VariantProgressModel.Property>
{
    public enum Property
    {
        Name_Set, Name_Wave, Name_Variant, Name_SetWaveVariant, Name_WaveVariant, Progress_Complete, Progress_Previous, Progress_Current, Progress_Total,
        Progress_Change, Progress_OverTime,
    }

    public string SetId => summary.SetId;
    public string SetName => summary.SetName;
    public string? SetImage => summary.SetImage;
    public string WaveId => summary.WaveId;
    public string WaveName => summary.WaveName;
    public string VariantId => summary.VariantId;
    public string VariantName => summary.VariantName;
    public int CurrentOwnedCount => summary.OwnedCount;
    public int TotalCount => summary.MaxCardCount;
    public int PreviousOwnedCount => previousOwnedCount;
    public int ProgressChange => CurrentOwnedCount - previousOwnedCount;
    public bool IsComplete => CurrentOwnedCount >= TotalCount;

    string WaveAndVariant => WaveName == "" ? VariantName : $"{WaveName} – {VariantName}";

    public object? GetPropertyFieldValue(Property key) => key switch
    {
        Property.Name_Set => SetName,
        Property.Name_Wave => WaveName,
        Property.Name_Variant => VariantName,
        Property.Name_SetWaveVariant => $"{SetName} – {WaveAndVariant}",
        Property.Name_WaveVariant => WaveAndVariant,
        Property.Progress_Complete => IsComplete,
        Property.Progress_Previous => PreviousOwnedCount,
        Property.Progress_Current => CurrentOwnedCount,
        Property.Progress_Total => TotalCount,
        Property.Progress_Change => ProgressChange,
        Property.Progress_OverTime => new ProgressValue(TotalCount, CurrentOwnedCount, PreviousOwnedCount),
        _ => null,
    };
}
