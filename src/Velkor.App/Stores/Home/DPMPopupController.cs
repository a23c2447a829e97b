using Velkor.UI;

namespace Velkor.Stores;

/// <summary>One offer of home in full, in a tray: what it brings, what is in its packs, and how it is bought.</summary>
public sealed class DPMPopupController : PopupTray
{
    SceneObject list = null!;

    protected override void Fill(SceneObject content)
    {
        InitMargin = 360;
        list = content.New("Scroll").Fill().Scrolls().Content!;
        var group = list.Stacked(Axis.Vertical, Space.OneAndHalf, new Margins(0, 0, 0, Space.Three));
        list.Add(new PaddingLimit { Group = group, Margin = Space.Two });
        list.GetOrAdd<ContentFitter>().Vertical = Fit.Preferred;
    }

    /// <summary>A tray that stands already keeps its size and only shows another offer.</summary>
    public void Show(StoreItem item, Action<StoreItem> onPurchase, bool canPurchase)
    {
        if (!Owner.IsActive) ShowInternal(false, fromTop: true);
        list.Clear();
        StoreItemView.Fill(list, item);
        var canBuy = canPurchase && item.IsAvailable;
        var button = list.AddButton(canBuy ? I2Loc.Get("Store/BUY") : I2Loc.Get(item.ReasonItIsGone), () => onPurchase(item), ButtonLook.Main);
        if (canBuy) button.Label = $"{I2Loc.Get("Store/BUY")} {ProductPlace.TextOf(item.Cost)}";
        if (canBuy) ProductPlace.AddPrice(button.Owner.Themed(Theme.Paper), item.Cost, TypeSize.Title);
        button.Interactable = canBuy;
        if (item.Redeemable.PackDefinitions.Values.FirstOrDefault() is { } pack) OddsList.Make(list, pack, []);
    }
}
