using Velkor.InspectMode;
using Velkor.Tempates;

namespace Velkor.DisplayableItems;

/// <summary>
/// How one item is to be shown. Equal ones make equal items, so that a view may keep what it shows. Whoever needs other values makes another with
/// "with"; nobody changes one that somebody else holds.
/// </summary>
public record DisplayableItemCreationData
{
    public TemplateType Type { get; init; } = TemplateType.UITemplate;
    public TemplateSize Size { get; init; } = TemplateSize.Small;

    /// <summary>Whether the item can be turned to its back. Without it there is no back.</summary>
    public bool AllowRotation { get; init; }

    /// <summary>What of the item reacts from the beginning.</summary>
    public IReadOnlyList<InteractionLayer> EnabledInteractionLayers { get; init; } = [InteractionLayer.Whole];

    /// <summary>Whether an item that the person lacks is shown greyed.</summary>
    public bool ShowNotOwned { get; init; }

    /// <summary>The signs on the item's rim, in this order.</summary>
    public IReadOnlyList<LayerType> LayerTypes { get; init; } = [];

    /// <summary>Whether counts are the person's own, whoever's item it is.</summary>
    public bool AlwaysShowMyCount { get; init; }

    /// <summary>The most copies that may be chosen; it also decides whether there is a count at all.</summary>
    public int? SelectionInstanceLimit { get; init; }

    /// <summary>Whether copies that must be kept can't be chosen: for what leaves its owner.</summary>
    public bool LeavesOwner { get; init; }

    /// <summary>The most copies that may be chosen, whatever the person owns.</summary>
    public int? SelectionOverrideLimit { get; init; }
    public SelectionMode SelectionMode { get; init; }

    /// <summary>How many copies of an item can be chosen.</summary>
    public int MostOf(IDisplayableItemModel item)
    {
        var count = AlwaysShowMyCount ? item.MyOwnedCount : item.OwnedCount;
        var free = LeavesOwner ? Math.Max(0, count - item.RestrictedCount) : count;
        return SelectionOverrideLimit ?? Math.Min(free, SelectionInstanceLimit ?? free);
    }

    /// <summary>The back exists only for items that can be turned.</summary>
    public bool ShouldCreateSubView(string subViewId) => subViewId != "back" || AllowRotation;

    public virtual bool Equals(DisplayableItemCreationData? other) => other is not null
        && EqualityContract == other.EqualityContract
        && (Type, Size, AllowRotation, ShowNotOwned, AlwaysShowMyCount, LeavesOwner)
            == (other.Type, other.Size, other.AllowRotation, other.ShowNotOwned, other.AlwaysShowMyCount, other.LeavesOwner)
        && (SelectionInstanceLimit, SelectionOverrideLimit, SelectionMode) == (other.SelectionInstanceLimit, other.SelectionOverrideLimit, other.SelectionMode)
        && LayerTypes.SequenceEqual(other.LayerTypes)
        && EnabledInteractionLayers.ToHashSet().SetEquals(other.EnabledInteractionLayers);

    public override int GetHashCode() => HashCode.Combine(Type, Size, AllowRotation, ShowNotOwned, AlwaysShowMyCount, SelectionMode, LayerTypes.Count);
}

/// <summary>The signs that an item can wear.</summary>
public enum LayerType { Count, Type, Status, Need, Boost, Selection, Remove, Highlight, Restricted }

/// <summary>Whether copies are counted, or the item is just chosen.</summary>
public enum SelectionMode { Default, Single }
