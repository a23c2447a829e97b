/*
 * Shows a card part in one of several looks, chosen by a key taken from the card's value. The
 * property field turns the value into text, hides the variant of the old key and hands the new one
 * to the controller, which shows it, fills it with its data and resets it. A variant passes each
 * of these calls on to its views in list order, and a view reacts only to those it overrides.
 * Later calls to activate or reset go through the controller to the variant it was last given.
 */
using Velkor.Core.PropertyField;

namespace Velkor.Collectibles;

/// <summary>What the parts of a variant show, each at a place of its list.</summary>
public sealed record CollectibleVariantSettingsData
{
    /// <summary>
    /// Views read these lists by their own index, so each list must reach at least as far as the
    /// highest index used on it.
    /// </summary>
    public IReadOnlyList<string> Text { get; init; } = [];
    public IReadOnlyList<Color> Colors { get; init; } = [];
    public IReadOnlyList<string> AnimationTriggers { get; init; } = [];
}

/// <summary>One of several looks of a part of a card.</summary>
public sealed record CollectibleVariantSettings(CollectibleVariantSettingsData Data, params IReadOnlyList<CollectibleVariantView> Views)
{
    public void Init() => ForEach(view => view.Init(Data));
    public void Activate() => ForEach(static view => view.Activate());
    public void Reset() => ForEach(static view => view.Reset());
    public void SetVisible(bool visible) => ForEach(view => view.SetVisible(visible));

    void ForEach(Action<CollectibleVariantView> tell)
    {
        foreach (var view in Views) tell(view);
    }
}

/// <summary>A part of a card that looks otherwise in each variant.</summary>
public abstract class CollectibleVariantView : Component
{
    public virtual void Init(CollectibleVariantSettingsData data) { }
    public virtual void Activate() { }
    public virtual void Reset() { }
    public virtual void SetVisible(bool visible) { }
}

public sealed class CollectibleVariantViewText : CollectibleVariantView
{
    public required IReadOnlyList<Label> TextFields { get; init; }
    public int TextIndex { get; init; }

    public override void Init(CollectibleVariantSettingsData data)
    {
        foreach (var field in TextFields) field.Text = data.Text[TextIndex];
    }
}

public sealed class CollectibleVariantViewGraphicColor : CollectibleVariantView
{
    public required IReadOnlyList<Graphic> Graphics { get; init; }
    public int ColorIndex { get; init; }

    public override void Init(CollectibleVariantSettingsData data)
    {
        foreach (var graphic in Graphics) graphic.Color = data.Colors[ColorIndex];
    }
}

public sealed class CollectibleVariantViewObjectToggle : CollectibleVariantView
{
    public required IReadOnlyList<SceneObject> Objects { get; init; }

    public override void SetVisible(bool visible)
    {
        foreach (var item in Objects) item.SetActive(visible);
    }
}

/// <summary>Fires the variant's triggers. What comes while its object is hidden waits until that is seen.</summary>
public sealed class CollectibleVariantViewAnimator : CollectibleVariantView
{
    /// <summary>
    /// Set by Init, which must run before Activate or Reset, since both read their trigger from it.
    /// </summary>
    CollectibleVariantSettingsData? shown;
    string waiting = "";

    public required Animator Animator { get; init; }
    public int ResetTriggerIndex { get; init; }
    public int ActivateTriggerIndex { get; init; } = 1;

    public override void Init(CollectibleVariantSettingsData data) => shown = data;
    public override void Activate() => QueueTrigger(shown!.AnimationTriggers[ActivateTriggerIndex]);
    public override void Reset() => QueueTrigger(shown!.AnimationTriggers[ResetTriggerIndex]);

    public void QueueTrigger(string trigger)
    {
        // Only one trigger waits: if a reset and then an activation come while the object is
        // hidden, only the activation fires when it is seen.
        waiting = trigger;
        if (Owner.IsActive) Play();
    }

    public void Play()
    {
        Animator.SetTrigger(waiting);
        waiting = "";
    }

    protected override void OnEnable()
    {
        if (waiting != "") Play();
    }
}

/// <summary>Holds the variant that is seen.</summary>
public sealed class CollectibleVariantController : Component
{
    CollectibleVariantSettings? current;

    public void Init(CollectibleVariantSettings settings)
    {
        current = settings;
        // Init comes before Reset because an animator view takes its reset trigger from the data
        // that Init stores; a view shared by two variants would otherwise use the earlier one's.
        settings.SetVisible(true);
        settings.Init();
        settings.Reset();
    }

    public void Activate() => current?.Activate();
    public void Reset() => current?.Reset();
}

/// <summary>Chooses the variant by a value of the card. A value that has none hides them all.</summary>
public sealed class CollectibleVariantControllerPropertyField : PropertyField
{
    KeyTable<CollectibleVariantSettings>? lookup;
    string currentKey = "";

    public required CollectibleVariantController Controller { get; init; }
    public required IReadOnlyList<(string Key, CollectibleVariantSettings Variant)> Variants { get; init; }

    KeyTable<CollectibleVariantSettings> Lookup
    {
        get
        {
            // The first read builds the table and hides every variant, so it has to happen before
            // one is shown; SetValue reads it ahead of the controller's Init for that reason.
            if (lookup is not null) return lookup;
            lookup = new();
            foreach (var (key, variant) in Variants)
            {
                lookup.With(key, variant);
                variant.SetVisible(false);
            }
            return lookup;
        }
    }

    public override Task<(bool Success, string? Error)> SetValue(object? value)
    {
        var key = TextOf(value);
        // The same key again only resets the variant: texts and colours are not written anew.
        if (key == currentKey) Lookup[key]?.Reset();
        else
        {
            // The old variant is hidden before the new one is shown; the other way round, an
            // object listed in both would end up hidden.
            Lookup[currentKey]?.SetVisible(false);
            currentKey = key;
            if (Lookup[key] is { } variant) Controller.Init(variant);
        }
        return Done;
    }
}
