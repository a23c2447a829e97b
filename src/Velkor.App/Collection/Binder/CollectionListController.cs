using Velkor.Collectibles;
using Velkor.DisplayableItems;
using Velkor.UI;

namespace Velkor.Collection;

/// <summary>One page of a binder: the cards of a group in their pockets. It scrolls on for as long as there are any.</summary>
public sealed class CollectionListController : Component
{
    const float FlipSpread = 0.04f;

    readonly Dictionary<SceneObject, CollectibleController> shown = [];
    LongList<CollectibleModel> list = null!;
    CollectionController binder = null!;
    CollectionGroup? group;

    public LongList<CollectibleModel> List => list;

    /// <summary>The cards of this page that are seen.</summary>
    public IReadOnlyCollection<CollectibleController> Cards => shown.Values;

    internal static void Build(SceneObject page, CollectionController binder)
    {
        var made = page.Add(new CollectionListController { binder = binder });
        made.list = page.AddPockets<CollectibleModel>(new Margins(BinderPages.Binding, 18, BinderPages.Margin, 18), made.Fill, made.Empty);
    }

    /// <summary>Shows a group where the person has left it.</summary>
    internal void Show(CollectionGroup next)
    {
        Leave();
        group = next;
        list.Show(next.Data);
        list.Cells.View.StopMovement();
        list.Cells.View.DistanceFromTop = next.Distance;
    }

    /// <summary>Remembers how far the page was scrolled.</summary>
    internal void Leave()
    {
        if (group is not null) group.Distance = list.Cells.View.DistanceFromTop;
    }

    void Fill(SceneObject cell, CollectibleModel card)
    {
        Empty(cell);
        if (CollectibleFactory.Existing.Create(card, binder.CreationData, cell, binder.SelectionController) is not { } made) return;
        shown[cell] = made;
        made.OnTap = binder.OnTapped;
        made.LayerController?.GetLayer<DisplayableItemSelectionLayer>()?.LeaveToItem();
        ShowSigns(made);
        if (!binder.ShowsFronts) _ = made.ExecuteAction(DisplayableItemAction.ROTATE_180, Turning(isImmediate: true));
        binder.OnCollectibleCreated.Invoke(made);
    }

    void Empty(SceneObject cell)
    {
        if (!shown.Remove(cell, out var card)) return;
        binder.OnCollectibleDestroyed.Invoke(card);
        CollectibleFactory.Existing.Destroy(card);
    }

    protected override void OnDestroy()
    {
        foreach (var card in shown.Values) CollectibleFactory.Instance?.Destroy(card);
    }

    DisplayableItemActionParams Turning(bool isImmediate) => new DisplayableItemActionParams(isImmediate).SetParam(DisplayableItemActionParams.ROTATE_FRONT, binder.ShowsFronts);

    /// <summary>Turns all cards to the side that the binder shows, one column after the other.</summary>
    internal void FlipAllCollectibles()
    {
        foreach (var (cell, card) in shown)
        {
            var column = (int)(cell.Parent!.Transform.OffsetMin.X / Math.Max(1, cell.Transform.Width));
            Run(async token =>
            {
                await Wait.Seconds(column * FlipSpread, token);
                if (shown.GetValueOrDefault(cell) == card) await card.ExecuteAction(DisplayableItemAction.ROTATE_180, Turning(isImmediate: false));
            });
        }
    }

    internal void ShowSigns()
    {
        foreach (var card in shown.Values) ShowSigns(card);
    }

    /// <summary>A print says by itself that its card is missing, and when it comes.</summary>
    static void ShowSigns(CollectibleController card) => card.LayerController?.SetEnabledLayers(
        card is { CreationData.ShowNotOwned: true, Model.MyOwnedCount: 0 } ? CollectibleLayerSettings.Controls : CollectibleLayerSettings.Instance.GetCollectibleLayerTypes());
}

/// <summary>The cards behind one divider, as far as they are known, and how far the person has scrolled among them.</summary>
sealed class CollectionGroup(PagedListData<CollectibleModel> data)
{
    public PagedListData<CollectibleModel> Data => data;
    public float Distance { get; set; }
}
