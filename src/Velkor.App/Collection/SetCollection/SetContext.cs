using System.Text.Json;
using System.Text.Json.Serialization;

namespace Velkor.SetCollection;

/// <summary>By what the list of sets can be sorted and filtered.</summary>
public sealed class SetContextData
{
    public List<SetFilterData>? Filters { get; set; }
    public List<SetSortData>? Sorts { get; set; }
}

public sealed class SetSortData
{
    /// <summary>Its place among the others.</summary>
    public int Sort { get; set; }

    /// <summary>A term, or a text that is shown as it is.</summary>
    public string Label { get; set; } = "";

    /// <summary>Fields and whether they rise.</summary>
    public List<Dictionary<string, bool>>? Sorts { get; set; }
    public List<string>? ScreenTypes { get; set; }
}

public sealed class SetFilterData
{
    public int Sort { get; set; }

    /// <summary>The field that is compared.</summary>
    public string Filter { get; set; } = "";
    public SetLabelData? FilterLabel { get; set; }
    public List<SetFilterOptionData>? FilterOptions { get; set; }
}

public sealed class SetFilterOptionData
{
    /// <summary>Sent back as it came.</summary>
    public JsonElement Option { get; set; }
    public SetLabelData? OptionLabel { get; set; }
}

public sealed class SetLabelData
{
    [JsonPropertyName("de")]
    public string? German { get; set; }

    [JsonPropertyName("en")]
    public string? English { get; set; }

    [JsonPropertyName("es")]
    public string? Spanish { get; set; }
}
