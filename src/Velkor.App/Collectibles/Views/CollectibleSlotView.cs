using Material.Icons;
using Velkor.Collectibles;

namespace Velkor.UI;

/// <summary>
/// A place for one card, which is given or fetched by its id. Until it is there the place is an empty pocket; one that cannot be had says so. Many
/// places that are filled in one frame make one call.
/// </summary>
public sealed class CollectibleSlotView : Component
{
    SceneObject pocket = null!, sign = null!;
    CollectibleController? card;
    CollectibleCreationData creationData = CollectibleCreationData.Default;
    Routine? loading;
    string? shownId;

    /// <summary>Told of a press on the card.</summary>
    public Signal<CollectibleModel> CollectibleClicked { get; } = new();

    /// <summary>Told when the person takes the card away.</summary>
    public Signal<CollectibleModel> RemoveClicked { get; } = new();

    public CollectibleController? Card => card;

    /// <summary>Makes a place of an object that has the shape of a card.</summary>
    public static CollectibleSlotView Make(SceneObject item)
    {
        var made = item.Add<CollectibleSlotView>();
        made.pocket = item.AddPanel("Pocket", corner: Space.SmallCorner).Fill();
        made.sign = made.pocket.AddIcon(MaterialIconKind.ImageOffOutline, 48, Theme.Of(item).QuietText).Owner.At(Point.Centre, 48, 48);
        made.ShowPocket(false);
        return made;
    }

    /// <summary>Shows a card; none leaves the pocket empty, with a sign that something is missing.</summary>
    public void Show(CollectibleModel? model, CollectibleCreationData? creation = null)
    {
        loading?.Stop();
        var wanted = creation ?? CollectibleCreationData.Default;
        if (model is null)
        {
            Clear();
            ShowPocket(true);
            return;
        }
        if (card?.Model == model && creationData == wanted) return;
        Clear();
        (shownId, creationData) = (model.Id, wanted);
        card = CollectibleFactory.Existing.Create(model, wanted, Owner);
        pocket.SetActive(card is null);
        if (card is null) return;
        card.OnTap = tapped => CollectibleClicked.Invoke(tapped.Model!);
        card.OnRemove = removed => RemoveClicked.Invoke(removed.Model!);
    }

    /// <summary>Fetches a card of the person's own world and shows it.</summary>
    /// <param name="cacheTag">See <see cref="CollectibleManager.GetCache"/>.</param>
    public void Show(string? id, string? cacheTag, CollectibleCreationData? creation = null)
    {
        if (string.IsNullOrEmpty(id)) Show(null, creation);
        else if (id == shownId && card?.Model is { } known) Show(known, creation);
        else
        {
            ShowLoading();
            shownId = id;
            Restart(ref loading, async token =>
            {
                var found = await CollectibleManager.Existing.GetGroupedCollectiblesByIdAsync([id], cacheTag, token);
                token.ThrowIfCancellationRequested();
                Show(found?.GetValueOrDefault(id), creation);
            });
        }
    }

    public void ShowLoading()
    {
        loading?.Stop();
        Clear();
        ShowPocket(false);
    }

    /// <summary>Leaves nothing to be seen.</summary>
    public void Hide()
    {
        loading?.Stop();
        Clear();
        pocket.SetActive(false);
    }

    void ShowPocket(bool isMissing)
    {
        pocket.SetActive(true);
        sign.SetActive(isMissing);
    }

    void Clear()
    {
        shownId = null;
        CollectibleFactory.Instance?.Destroy(card);
        card = null;
    }

    protected override void OnDestroy() => Clear();
}
