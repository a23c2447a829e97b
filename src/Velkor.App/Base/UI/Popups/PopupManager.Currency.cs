namespace Velkor;

public enum CurrencyType { None, Coins, Gems }

/// <summary>What somebody wanted their coins or gems for.</summary>
public enum CurrencyExpenseType { PURCHASE, ACTION }

public sealed partial class PopupManager
{
    /// <summary>Says that somebody lacks coins or gems. More can be had at once, as long as their store is open, and the way back leads to what was wanted.</summary>
    /// <param name="confirmCallback">Runs before the store opens.</param>
    /// <param name="cancelCallback">Runs whenever nothing more can be had, or is not wanted.</param>
    public PopupPanel? InstantiateGetMoreCurrencyPopup(int currencyNeeded, CurrencyType currencyType, CurrencyExpenseType currencyExpenseType,
        Action? confirmCallback = null, Action? cancelCallback = null)
    {
        AnalyticsManager.Instance?.TrackEvent("store.view_get_more_currency");
        var isGems = currencyType == CurrencyType.Gems;
        var canBuy = currencyType != CurrencyType.None && FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_CURRENCY_STORE) == FeatureState.On;
        var lack = !isGems ? "NOT_ENOUGH_COINS" : canBuy ? "GEMS_NEEDED" : "NOT_ENOUGH_GEMS";
        var data = new PopupData
        {
            title = isGems ? I2Loc.Get("Store/GEMS_NEEDED_TITLE") : I2Loc.Get("Store/COINS_NEEDED_TITLE"),
            message = currencyType == CurrencyType.None ? null : I2Loc.GetPlural($"Store/{lack}_TO_PERFORM_{currencyExpenseType}_BODY", currencyNeeded),
            confirmCallback = cancelCallback, thing = URLs.GetStoreProductImageUrl(isGems ? "gems-2" : "coins-2"),
        };
        if (!canBuy && currencyType == CurrencyType.Coins && FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_ADS) == FeatureState.On)
            return Instantiate(data with { confirmText = I2Loc.Get("Store/FREE_COINS"), confirmCallback = Stores.StoreScreen.ShowFreeCoinsMenu, cancelCallback = cancelCallback ?? (static () => { }) });
        return Instantiate(!canBuy ? data : data with
        {
            confirmText = I2Loc.Get("Store/GET_MORE_CURRENCY"),
            confirmCallback = () =>
            {
                confirmCallback?.Invoke();
                if (NavigationManager.Instance is not null) CurrencyStoreHelper.Navigate(isGems ? CurrencyStoreHelper.GEMS_SUBTYPE : CurrencyStoreHelper.COINS_SUBTYPE);
            },
            cancelCallback = cancelCallback ?? (static () => { }),
        });
    }
}
