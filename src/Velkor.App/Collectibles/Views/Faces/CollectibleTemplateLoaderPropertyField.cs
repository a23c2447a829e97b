using Velkor.Collectibles;

namespace Velkor.Core.PropertyField;

/// <summary>
/// A slot on a face whose content is chosen by a value of the card, such as its border. The same value again keeps what is there. The field is given the
/// whole card.
/// </summary>
public sealed class CollectibleTemplateLoaderPropertyField : PropertyField
{
    string key = "";

    public required SceneObject Attach { get; init; }

    /// <summary>Builds the content below the slot.</summary>
    public required KeyTable<Action<SceneObject>> Lookup { get; init; }
    public CollectibleModel.Property KeyType { get; init; } = CollectibleModel.Property.BorderKey;

    /// <summary>The key of cards that have none.</summary>
    public string Usual { get; init; } = "";

    /// <summary>A number of the card that must pass a test, or the slot stays empty.</summary>
    public (CollectibleModel.Property KeyType, PropertyFieldNumericObject Evaluation)? Restriction { get; init; }

    /// <summary>What the slot holds now.</summary>
    public SceneObject? Content { get; private set; }

    public override Task<(bool Success, string? Error)> SetValue(object? value)
    {
        if (value is not CollectibleModel model) return Failed("Trying to load a template without a model");
        var wanted = Passes(model) ? TextOf(model.GetPropertyFieldValue(KeyType)) is { Length: > 0 } own ? own : Usual : "";
        if (wanted == key) return Done;
        key = wanted;
        Content.Live()?.Destroy();
        Content = null;
        if (Lookup.Has(key)) Content = Attach.Build(key, item => Lookup[key]!(item.Fill()));
        return Done;
    }

    bool Passes(CollectibleModel model) => Restriction is not { } restriction
        || restriction.Evaluation.Evaluate(Convert.ToSingle(model.GetPropertyFieldValue(restriction.KeyType), CultureUtility.Invariant));
}
