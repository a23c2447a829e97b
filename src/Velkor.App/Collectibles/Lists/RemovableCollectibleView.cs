using Material.Icons;
using Velkor.Collectibles;
using Velkor.DisplayableItems;
using Velkor.Engine.Text;

namespace Velkor.UI;

/// <summary>A card of a list: in a row with what there is to say of it, or alone in a cell with its name below.</summary>
sealed class RemovableCollectibleView : Component, IClicked
{
    public const float RowHeight = 140, NameHeight = 62;

    PagedRemovableCollectiblesController owner = null!;
    CollectibleSlotView slot = null!;
    Label? name, details;
    SceneObject? removeButton;

    public static void BuildRow(SceneObject row, PagedRemovableCollectiblesController list)
    {
        const float CardHeight = RowHeight - 2 * Space.One, CardWidth = CardHeight / CardPlace.Shape;
        var made = Make(row, row.New("Place").At(Point.Left, CardWidth, CardHeight, Space.One), list);
        var words = row.AddColumn(4, name: "Words").Fill(CardWidth + Space.Three, 0, Space.Touch + Space.One);
        words.Get<StackGroup>()!.Align = Point.Left;
        made.name = words.AddText("", weight: Kit.Bold).OneLine();
        made.details = words.AddQuietText("").OneLine();
        made.removeButton = row.AddIconButton(MaterialIconKind.Close, "", () => list.Remove(made.slot.Card?.Model)).Localized("Cards/TAKE_AWAY").Owner.At(Point.Right, Space.Touch, Space.Touch, -Space.Half);
        // the words lead to the card as its picture does
        words.Pressable(() => list.Open(made.slot.Card?.Model));
    }

    public static void BuildCell(SceneObject cell, PagedRemovableCollectiblesController list, bool hasName)
    {
        var made = Make(cell, cell.New("Place").Fill(0, 0, 0, hasName ? NameHeight : 0), list);
        if (!hasName) return;
        made.name = cell.AddText("", TypeSize.Small);
        (made.name.Style, made.name.MaxLines, made.name.Overflow, made.name.Place) = (made.name.Style with { LineHeight = 1.08f }, 2, TextOverflow.Ellipsis, TextPlace.Top);
        made.name.Owner.Bottom(NameHeight - 10);
        made.name.CatchesPointer = true;
    }

    static RemovableCollectibleView Make(SceneObject cell, SceneObject place, PagedRemovableCollectiblesController list)
    {
        var made = cell.Add(new RemovableCollectibleView { owner = list, slot = CollectibleSlotView.Make(place) });
        made.slot.CollectibleClicked.Add(list.Open);
        made.slot.RemoveClicked.Add(list.Remove);
        return made;
    }

    // the name below a card leads to it as well
    public void OnClicked(PointerEvent e) => owner.Open(slot.Card?.Model);

    public void Show(CollectibleModel card, PagedRemovableCollectiblesController list)
    {
        var isPrint = list.CreationData.ShowNotOwned && card.MyOwnedCount == 0;
        // a row has a button of its own
        var layers = list.IsEditing && removeButton is null ? [.. list.CreationData.LayerTypes, LayerType.Remove] : list.CreationData.LayerTypes;
        slot.Show(card, list.CreationData with { LayerTypes = layers });
        // a print says by itself that its card is missing
        if (isPrint) slot.Card?.LayerController?.SetEnabledLayers([LayerType.Remove]);
        removeButton?.SetActive(list.IsEditing);
        name?.Text = list.Copies?.GetValueOrDefault(card) is > 1 and var copies ? $"{card.FullName} ×{copies}" : card.FullName;
        name?.Color = isPrint ? Theme.Of(Owner).QuietText : Theme.Of(Owner).Text;
        details?.Text = string.Join(" · ", DetailsOf(card, isPrint));
        if (details?.Owner.Parent?.Get<Button>() is { } words) words.Label = $"{name!.Text} {details.Text}";
    }

    static IEnumerable<string> DetailsOf(CollectibleModel card, bool isPrint)
    {
        if (card.CheckListNum > 0) yield return I2Loc.Get("Cards/NUMBER", $"{card.CheckListNum}");
        if (isPrint && card.Availability is AvailabilityState.ForSale or AvailabilityState.SoldOut) yield return I2Loc.Get(card.Availability == AvailabilityState.ForSale ? "Cards/FOR_SALE" : "Cards/SOLD_OUT");
        else if (card.CollectibleAffiliation is { Length: > 0 } club) yield return club;
    }

    public void Clear() => slot.Hide();
}
