using Velkor.Services;

namespace Velkor;

/// <summary>A choice in a tray over the screen that needs it.</summary>
public abstract record SelectionPopupData<TItems> where TItems : class
{
    /// <summary>Told once with the answer; nothing is chosen when it was cancelled.</summary>
    public Action<TItems?, GeneralResponseCode, string?>? OnComplete { get; init; }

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

    protected void Show<TItems>(SelectionPopupData<TItems> data) where TItems : class
    {
        InitMargin = data.MinMargin ?? InitMargin;
        MaxMargin = data.MaxMargin ?? MaxMargin;
        wasLarge = data.SettingsKey is { } key ? new($"{GetType().Name}['{key}']", 0) : null;
        ShowInternal(wasLarge is { p_Value: > 0 });
    }

    protected override void OnMaximizeSelected() => Remember(1);
    protected override void OnMinimizeSelected() => Remember(0);

    void Remember(int isLarge)
    {
        if (wasLarge is not null) wasLarge.p_Value = isLarge;
    }
}
