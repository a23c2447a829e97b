using System.Diagnostics.CodeAnalysis;
using System.Text.Json;

namespace Velkor.Customization;

/// <summary>All faces and words that there are, by their ids and in the order of the backend.</summary>
public sealed class CustomizationOptions
{
    readonly OrderedDictionary<string, CustomizationDefinition> definitions = [];

    public CustomizationOptions(IEnumerable<CustomizationDefinitionData>? records) => Update(records);

    /// <summary>Adds what is new, and replaces what was known.</summary>
    public void Update(IEnumerable<CustomizationDefinitionData>? records)
    {
        foreach (var record in records ?? [])
            if (Read(record) is { } made) definitions[made.Id] = made;
            else GELog.LogWarning($"CustomizationOptions.Update() : unsupported customization type={record.CustomizationType}");
    }

    public bool TryGet<T>(string? id, [NotNullWhen(true)] out T? found) where T : CustomizationDefinition =>
        (found = id is null ? null : definitions.GetValueOrDefault(id) as T) is not null;

    public IEnumerable<T> GetAll<T>(string? search = null) where T : CustomizationDefinition => definitions.Values.OfType<T>()
        .Where(one => string.IsNullOrEmpty(search) || UIUtility.Finds(search, one.Name ?? ""));

    public T? GetDefault<T>() where T : CustomizationDefinition => definitions.Values.OfType<T>().FirstOrDefault(static one => one.IsDefault);

    public bool HasAll(IEnumerable<string> ids) => ids.All(definitions.ContainsKey);

    static CustomizationDefinition? Read(CustomizationDefinitionData record) => record.CustomizationType switch
    {
        _ when string.IsNullOrEmpty(record.Id) => null,
        CustomizationDefinition.Avatar => Complete(new AvatarCustomizationDefinition(record.Id, record.Name, ReadText(record, static text => text.Image)), record),
        CustomizationDefinition.UserTitle1 or CustomizationDefinition.UserTitle2 =>
            Complete(new UserTitleCustomizationDefinition(record.Id, ReadText(record, static text => text.Title) ?? record.Name), record),
        _ => null,
    };

    static CustomizationDefinition Complete(CustomizationDefinition made, CustomizationDefinitionData record) => made with
    {
        Type = record.CustomizationType!,
        RequiresUnlock = record.Acquisition == "unlock",
        IsHidden = record.LockedVisibility == "hidden",
        IsUnknown = record.LockedVisibility == "unknown",
        IsDefault = record.IsDefault,
        WonFrom = record.WonFrom,
        ProductId = record.ProductId,
        Gems = record.Gems,
    };

    static string? ReadText(CustomizationDefinitionData record, Func<Details, string?> read)
    {
        try
        {
            return record.Data is null || JsonMapper.Read<Details>(record.Data) is not { } details ? null : read(details);
        }
        catch (JsonException exception)
        {
            GELog.LogError($"CustomizationOptions : what {record.Id} shows cannot be read: {exception.Message}");
            return null;
        }
    }

    sealed record Details(string? Image, string? Title);
}
