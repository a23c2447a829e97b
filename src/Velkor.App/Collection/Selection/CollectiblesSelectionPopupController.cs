using Velkor.Collectibles;

namespace Velkor;

public sealed record CollectiblesSelectionPopupData : SelectionPopupData<IReadOnlyDictionary<CollectibleModel, int>>
{
    public required CollectiblesSelectionData CollectiblesData { get; init; }
}

/// <summary>Cards are chosen in a tray: <c>PopupTray.Add(screen, new CollectiblesSelectionPopupController()).Show(data)</c>.</summary>
public sealed class CollectiblesSelectionPopupController : SelectionPopupControllerBase
{
    CollectiblesSelectionController selection = null!;
    CollectiblesSelectionPopupData? data;

    protected override void Fill(SceneObject content) => selection = content.New("Selection").Fill().Add<CollectiblesSelectionController>();

    public void Show(CollectiblesSelectionPopupData asked)
    {
        data = asked;
        base.Show(asked);
        _ = Select(asked);
    }

    async Task Select(CollectiblesSelectionPopupData asked)
    {
        var (chosen, code, message) = await selection.SelectCollectiblesAsync(asked.CollectiblesData);
        asked.OnComplete?.Invoke(chosen, code, message);
        if (!IsDestroyed && data == asked) Hide();
    }

    public override Task<bool> MayLose() => selection.MayLose();

    // whoever takes the tray away and then keeps their choice goes on with it
    protected override void OnClosed() => RoutineManager.Start(async _ =>
    {
        if (!await selection.TryCancel() && !IsDestroyed) ShowAgain();
    });
}
