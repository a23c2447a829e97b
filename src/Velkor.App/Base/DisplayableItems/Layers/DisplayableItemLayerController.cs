using Material.Icons;
using Velkor.UI;

namespace Velkor.DisplayableItems;

/// <summary>What an item wears over its look: the signs that its settings ask for, as far as they have something to say, and its controls.</summary>
public sealed class DisplayableItemLayerController : Component
{
    readonly Dictionary<LayerType, DisplayableItemLayer> layers = [];
    ItemSigns signs = null!;
    CornerButton? chooser, remover;
    StepBar? steps;

    /// <summary>The person has chosen more or fewer copies: by how many, and how many there are now.</summary>
    internal Action<int, int>? OnSelectionChanged { get; set; }
    internal Action? OnRemove { get; set; }

    internal static DisplayableItemLayerController Make(SceneObject item)
    {
        // signs and controls are dark, whatever the item lies on
        var rim = item.New("Rim").Fill().Themed(Theme.Current);
        return rim.Add(new DisplayableItemLayerController { signs = rim.Add<ItemSigns>() });
    }

    internal void Initialize(IDisplayableItemModel model, DisplayableItemCreationData creationData)
    {
        foreach (var type in creationData.LayerTypes)
        {
            if (layers.ContainsKey(type)) GELog.LogWarning($"Multiple layers of same type set! [{type}]");
            else if (Make(type, model, creationData) is { } layer) layers.Add(type, layer);
        }
        Refresh();
    }

    internal void Cleanup()
    {
        foreach (var layer in layers.Values) layer.Cleanup();
        layers.Clear();
        Refresh();
    }

    public DisplayableItemLayer? GetLayer(LayerType type) => layers.GetValueOrDefault(type);

    public T? GetLayer<T>() where T : DisplayableItemLayer => layers.Values.OfType<T>().FirstOrDefault();

    /// <summary>Switches the layers on that are named, and all others off. None is made that the item was not shown with.</summary>
    public void SetEnabledLayers(IReadOnlyCollection<LayerType> types)
    {
        foreach (var (type, layer) in layers) layer.EnableLayer(types.Contains(type));
    }

    public void EnableLayer(LayerType type, bool isEnabled) => GetLayer(type)?.EnableLayer(isEnabled);

    void Refresh()
    {
        var seen = layers.Values.Where(static layer => layer.IsEnabled).ToList();
        // what can't be chosen says why, and nothing else
        if (seen.Exists(static layer => layer.IsFaded)) seen.RemoveAll(static layer => !layer.IsFaded);
        signs.Show([.. seen.SelectMany(static layer => layer.Signs)]);
        // both buttons together leave the right corner to the one that chooses
        signs.Inset = GetLayer(LayerType.Remove) is { IsEnabled: true } && GetLayer(LayerType.Selection) is not null ? CornerButton.Seen : 0;
        (signs.IsFramed, signs.IsFaded) = (seen.Exists(static layer => layer.IsFramed), seen.Exists(static layer => layer.IsFaded));
    }

    DisplayableItemLayer? Make(LayerType type, IDisplayableItemModel model, DisplayableItemCreationData data)
    {
        var count = data.AlwaysShowMyCount ? model.MyOwnedCount : model.OwnedCount;
        var usable = Math.Min(count, data.SelectionInstanceLimit ?? count);
        switch (type)
        {
            // a limit decides whether there is a count, which then says how many there really are
            case LayerType.Count when usable >= 2: return Signs(Count(count, model.IsMyInstance || data.AlwaysShowMyCount));
            case LayerType.Type when model.LayerTemplateTypes is { Count: > 0 } kinds: return Signs([.. kinds.Order().Select(Kind).OfType<Sign>()]);
            case LayerType.Status when Status(model.Availability) is { } status: return Signs(status);
            case LayerType.Need when model.MyOwnedCount <= 0: return Signs(new Sign(RimPlace.TopLeft, I2Loc.Get("Cards/NEEDED"), Icon: MaterialIconKind.PuzzleOutline));
            case LayerType.Boost: return Signs(Boost(model.BoostDisplay, HeatTier.Find(model.HeatIndexId)));
            case LayerType.Restricted when model.RestrictedCount >= 1:
                return Signs(Quiet(I2Loc.GetPlural("Cards/KEPT", model.RestrictedCount), $"{model.RestrictedCount}", MaterialIconKind.PinOutline));
            case LayerType.Highlight: return new DisplayableItemHighlightLayer(Refresh);
            case LayerType.Selection:
                return new DisplayableItemSelectionLayer(Refresh, (chooser ??= CornerButton.Make(Owner)).On(Point.TopRight), steps ??= StepBar.Make(Owner),
                    data.MostOf(model), data.SelectionMode, (by, now) => OnSelectionChanged?.Invoke(by, now));
            case LayerType.Remove:
                var corner = data.LayerTypes.Contains(LayerType.Selection) ? Point.TopLeft : Point.TopRight;
                return new DisplayableItemRemoveLayer(Refresh, (remover ??= CornerButton.Make(Owner)).On(corner), () => OnRemove?.Invoke());
            default: return null;
        }
    }

    DisplayableItemLayer Signs(params IReadOnlyList<Sign> all) => new(Refresh, all);

    static Sign Count(int count, bool isMine) =>
        new(RimPlace.BottomRight, I2Loc.GetPlural("Cards/COPIES", count), $"×{UIUtility.FormatNumber(count)}", Ground: isMine ? null : Theme.Current.Raised);

    static Sign Boost(string? boost, HeatTier? heat) =>
        new(RimPlace.TopLeft, $"×{boost} {heat?.DisplayName}".TrimEnd(), $"×{boost}", heat is null ? null : MaterialIconKind.Fire, Ink: heat?.Color);

    static Sign? Status(string? availability) => availability switch
    {
        Collectibles.AvailabilityState.ForSale => Sold("Cards/FOR_SALE", MaterialIconKind.TagOutline),
        Collectibles.AvailabilityState.SoldOut => Sold("Cards/SOLD_OUT", MaterialIconKind.TagOffOutline),
        Collectibles.AvailabilityState.ComingSoon => Sold("Cards/COMING_SOON", MaterialIconKind.ClockOutline),
        _ => null,
    };

    static Sign Sold(string term, MaterialIconKind icon) => new(RimPlace.TopLeft, I2Loc.Get(term), Icon: icon);

    /// <summary>What whole pages wear, and what matters only now and then.</summary>
    static Sign Quiet(string label, string text, MaterialIconKind icon) => new(RimPlace.TopLeft, label, text, icon, Theme.Paper.Surface, Theme.Paper.QuietText);

    internal static Sign? Kind(LayerTemplateType kind) => kind switch
    {
        LayerTemplateType.Award => Special("Cards/KIND_AWARD", MaterialIconKind.TrophyOutline),
        LayerTemplateType.Motion => Special("Cards/KIND_MOTION", MaterialIconKind.AnimationPlayOutline),
        LayerTemplateType.Parallax => Special("Cards/KIND_PARALLAX", MaterialIconKind.LayersOutline),
        LayerTemplateType.Tilt => Special("Cards/KIND_TILT", MaterialIconKind.Rotate3dVariant),
        LayerTemplateType.Video => Special("Cards/KIND_VIDEO", MaterialIconKind.Play),
        LayerTemplateType.Paint => Special("Cards/KIND_PAINT", MaterialIconKind.BrushOutline),
        _ => null,
    };

    static Sign Special(string term, MaterialIconKind icon) => Quiet(I2Loc.Get(term), "", icon);
}
