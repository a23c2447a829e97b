using Velkor.Collectibles;
using Velkor.Services;

namespace Velkor;

/// <summary>A choice in a tray over the screen that needs it.</summary>
public sealed record CollectiblesSelectionPopupData
{
    public required CollectiblesSelectionData CollectiblesData { get; init; }

    /// <summary>Told once with the answer.</summary>
    public Action<IReadOnlyDictionary<CollectibleModel, int>?, GeneralResponseCode, string?>? OnComplete { get; init; }

    /// <summary>How far below the upper edge the tray stands when it is small, and when it is large.</summary>
    public float? MinMargin { get; init; }
    public float? MaxMargin { get; init; }

    /// <summary>Under this key it is remembered whether the tray was large.</summary>
    public string? SettingsKey { get; init; }
}

/// <summary>A tray in which people choose something. It opens as large as they left it.</summary>
public abstract class SelectionPopupControllerBase : PopupTray
{
    PlayerPrefRecord<int>? wasLarge;

    protected void Show(float? minMargin, float? maxMargin, string? settingsKey)
    {
        InitMargin = minMargin ?? InitMargin;
        MaxMargin = maxMargin ?? MaxMargin;
        wasLarge = settingsKey is null ? null : new($"{GetType().Name}['{settingsKey}']", 0);
        ShowInternal(wasLarge is { p_Value: > 0 });
    }

    protected override void OnMaximizeSelected() => Remember(1);
    protected override void OnMinimizeSelected() => Remember(0);

    void Remember(int isLarge)
    {
        if (wasLarge is not null) wasLarge.p_Value = isLarge;
    }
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
        Show(asked.MinMargin, asked.MaxMargin, asked.SettingsKey);
        _ = Select(asked);
    }

    async Task Select(CollectiblesSelectionPopupData asked)
    {
        var (chosen, code, message) = await selection.SelectCollectiblesAsync(asked.CollectiblesData);
        asked.OnComplete?.Invoke(chosen, code, message);
        if (!IsDestroyed && data == asked) Hide();
    }

    // whoever takes the tray away and then keeps their choice goes on with it
    protected override void OnClosed() => RoutineManager.Start(async _ =>
    {
        if (!await selection.TryCancel() && !IsDestroyed) ShowInternal(IsMaximized);
    });
}
