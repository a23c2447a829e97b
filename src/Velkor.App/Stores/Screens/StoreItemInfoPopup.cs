using Velkor.Stores;
using Velkor.UI;

namespace Velkor.Stores
{
    /// <summary>One offer of the store, shown where it helps with something else. It ends confirmed when the person wants it.</summary>
    public sealed class StoreItemInfoPopup : Popup
    {
        SceneObject leaf = null!;
        Button accept = null!;
        string title = "";

        public override string Label => title;
        protected override Selectable? FirstChoice => accept;

        /// <summary>Where it is seen: its opening begins there.</summary>
        public Thing? Thing { get; private set; }

        public static void Build(SceneObject root) => root.Add(new StoreItemInfoPopup { leaf = PopupFrame.Make(root).Panel });

        public void Initialize(StoreItem item, string? productImageUrl, Action? accepted)
        {
            title = ProductPlace.GoodsOf(item);
            leaf.Get<StackGroup>()!.Align = Point.TopLeft;
            Thing = StoreItemView.Fill(leaf, item, productImageUrl);
            var text = item.IsAvailable ? I2Loc.Get("Store/BUY") : I2Loc.Get(item.ReasonItIsGone);
            accept = leaf.AddButton(text, () => End(PopupEnd.Confirmed, Only(accepted ?? (static () => { }))), ButtonLook.Main);
            accept.Interactable = item.IsAvailable;
            if (item.IsAvailable)
            {
                accept.Label = $"{text} {ProductPlace.TextOf(item.Cost)}";
                ProductPlace.AddPrice(accept.Owner, item.Cost, TypeSize.Title);
            }
            leaf.AddAction("Common/Cancel", () => End(PopupEnd.Cancelled), ButtonLook.Quiet);
        }

        protected override bool OnBack()
        {
            End(PopupEnd.Cancelled);
            return true;
        }
    }
}

namespace Velkor
{
    public sealed partial class PopupManager
    {
        /// <summary>Shows one offer of the store in full.</summary>
        /// <param name="productImageUrl">Where the picture of its product is.</param>
        /// <param name="accepted">Called when the person wants it. Nothing has been bought then.</param>
        public StoreItemInfoPopup? InstantiateStoreItemInfoPopup(StoreItem storeItem, string? productImageUrl, Action? accepted = null) =>
            Open<StoreItemInfoPopup>(PopupKind.StoreItemInfo, popup => popup.Initialize(storeItem, productImageUrl, accepted));
    }
}
