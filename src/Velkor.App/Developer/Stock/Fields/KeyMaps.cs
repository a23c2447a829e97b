using System.Globalization;
using Velkor.Core.PropertyField;

namespace Velkor.Collectibles;

/// <summary>What about a card chooses its look.</summary>
public enum KeyMapping { Parallel, BorderColor, Boost, Affiliation, League }

/// <summary>Gives parts of a card the look that fits it.</summary>
public abstract class KeyMap : Component
{
    public abstract void Apply(CollectibleModel model);
}

/// <summary>Finds the look in a table. A card that the table does not know keeps the look it has.</summary>
public abstract class KeyMapGeneric<T> : KeyMap
{
    public required KeyMapping KeyMapped { get; init; }
    public required KeyTable<T> Lookup { get; init; }

    protected abstract void Setup(T value);

    public sealed override void Apply(CollectibleModel model)
    {
        if (GetKey(model) is { } key && Lookup.TryGet(key, out var value)) Setup(value);
        else GELog.LogWarning($"'{Owner.Name}' {GetType().Name} has nothing for the {KeyMapped} of '{model.FullName}'");
    }

    public string? GetKey(CollectibleModel model) => KeyMapped switch
    {
        KeyMapping.Parallel => model.ParallelId,
        KeyMapping.BorderColor => model.BorderKey ?? "",
        KeyMapping.Boost => Nearest(model.CalculatedBoost),
        KeyMapping.Affiliation => model.Affiliation?.Name,
        KeyMapping.League => model.League?.Name,
        _ => null,
    };

    /// <summary>Boosts are any numbers: the key that lies next to it holds, and the first of two.</summary>
    string? Nearest(float boost) => Lookup.Keys.Where(static key => Read(key) is not null).MinBy(key => Math.Abs(Read(key)!.Value - boost));

    static float? Read(string key) => float.TryParse(key, CultureInfo.InvariantCulture, out var number) ? number : null;
}

public sealed class KeyColorMap : KeyMapGeneric<Color>
{
    public required IReadOnlyList<Graphic> TargetGraphics { get; init; }

    protected override void Setup(Color value)
    {
        foreach (var graphic in TargetGraphics) graphic.Color = value;
    }
}

public sealed class KeySpriteMap : KeyMapGeneric<Picture>
{
    public required IReadOnlyList<Image> TargetImages { get; init; }

    protected override void Setup(Picture value)
    {
        foreach (var image in TargetImages) image.Picture = value.Share();
    }
}

/// <summary>Shows some objects in the place of the usual ones.</summary>
public sealed class KeySceneObjectMap : KeyMapGeneric<IReadOnlyList<SceneObject>>
{
    IReadOnlyList<SceneObject> shown = [];

    public required IReadOnlyList<SceneObject> DefaultObjects { get; init; }

    protected override void Setup(IReadOnlyList<SceneObject> value)
    {
        if (DefaultObjects.Count == 0) return;
        // the same card may have shown another one before
        foreach (var item in DefaultObjects.Concat(shown)) item.SetActive(false);
        foreach (var item in value) item.SetActive(true);
        shown = value;
    }
}
