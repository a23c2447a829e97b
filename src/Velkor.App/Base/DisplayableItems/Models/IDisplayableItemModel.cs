namespace Velkor.DisplayableItems;

/// <summary>What the item framework asks of anything that can be shown as an item: a card, a pack, a trophy, an avatar.</summary>
public interface IDisplayableItemModel : ITemplatableModel
{
    /// <summary>The special kinds of the item, shown as marks; none or empty without any.</summary>
    IReadOnlySet<LayerTemplateType>? LayerTemplateTypes { get; }

    /// <summary>Whether this copy belongs to whoever is signed in.</summary>
    bool IsMyInstance { get; }
    int MyOwnedCount { get; }

    /// <summary>Copies that the shown owner has.</summary>
    int OwnedCount { get; }
    string? Availability { get; }
    string? BoostDisplay { get; }
    string? HeatIndexId { get; }

    /// <summary>Copies that must be kept.</summary>
    int RestrictedCount { get; }
}

/// <summary>Names the templates from which an item is built.</summary>
public interface ITemplatableModel
{
    string Id { get; }

    /// <summary>Empty for the default flat template.</summary>
    string? UITemplateId { get; }

    /// <summary>Empty for the default template of an item in space.</summary>
    string? MeshTemplateId { get; }

    /// <summary>For each face ("front", "back") the group of its template and the template's id in it.</summary>
    IReadOnlyDictionary<string, (string SubTemplateKey, string TemplateId)>? SubTemplates { get; }
}

/// <summary>The special kinds of cards, for which there are marks.</summary>
public enum LayerTemplateType { None = -1, Award, Motion, Parallax, Tilt, Video, Paint }
