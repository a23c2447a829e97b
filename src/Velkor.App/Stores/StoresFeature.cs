using Velkor.Services;

namespace Velkor.Stores;

/// <summary>Where cards come from for coins, gems and play money.</summary>
public sealed class StoresFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.System<StoreManager>(StartupStep.Features, 12);
        book.System<IapManager>(StartupStep.SecondFeatures, 12);
        book.Home(HomePlace.Offers, HomeOffers.Build);
        book.Home(HomePlace.Store, StoreShelf.Build);
        book.Popup(PopupKind.Payment, PaymentWindow.Build);
        book.Popup(PopupKind.StoreItemInfo, StoreItemInfoPopup.Build);
        book.Screen<StoreInitializationData>(Navigator.StoreMain, StoreScreen.Build, static () => new StoreInitializationData());
        book.Screen<ProductDetailInitializationData>(Navigator.ProductDetailMain, ProductScreen.Build);
        book.Screen<string>(Navigator.CurrencyStoreMain, CurrencyScreen.Build, static () => CurrencyStoreHelper.GEMS_SUBTYPE);
        book.At(StartupMoment.SettingsRead, 5, "products of links", static () => LinkLookups.Instance.Product = FindProduct);
    }

    static async Task<ServiceResult<ProductDetailInitializationData>> FindProduct(string id) => (await StoreService.Instance.FetchProducts([id])).Select(static found =>
        found is [var product, ..] ? new ProductDetailInitializationData(product, ProductDetailInitializationData.StoreType.Deeplink) : null);
}
