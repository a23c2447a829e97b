namespace Velkor;

/// <summary>The offers that links can open. Whoever brings advertisements into the app sets itself as <see cref="AdvertisementLinks.Shown"/>.</summary>
public interface IAdvertisements
{
    void ShowCoinsVideo();
    void ShowGemsVideo();
    void ShowFreeCoinsMenu();
    void ShowPlacement(string placementId, string type);
    void AdvertiseWithVideos();
    void AdvertiseWithAppDownloads();
}

/// <summary>Links to offers, as in "ads:video:coins". They open above a screen: home, where there is none yet.</summary>
public static class AdvertisementLinks
{
    static readonly RunSlot<IAdvertisements> shown = new();

    /// <summary>None while the app has no advertisements.</summary>
    public static IAdvertisements? Shown { get => shown.Value; set => shown.Value = value; }

    internal static async Task<bool> Follow(DeepLink link)
    {
        var navigation = NavigationManager.Existing;
        if (!navigation.AnyValidSceneLoaded)
        {
            navigation.NavigateHome();
            await Wait.Until(() => navigation is { AnyValidSceneLoaded: true, Navigating: false }, navigation.Alive);
        }
        // home has brought them
        if (Shown is not { } ads || Find(link, ads) is not { } show) return false;
        show();
        return true;
    }

    static Action? Find(DeepLink link, IAdvertisements ads) => link[0] switch
    {
        "coins_video" => ads.ShowCoinsVideo,
        "gems_video" => ads.ShowGemsVideo,
        "menu" => ads.ShowFreeCoinsMenu,
        "ad_placement" when link.Arguments.Count > 2 => () => ads.ShowPlacement(link[1], link[2]),
        "watch_to_earn" => ads.AdvertiseWithVideos,
        "video" when !ConfigManager.Get(ConfigSection.Ads, "useKeltaAds", false) => ads.AdvertiseWithVideos,
        "video" when link[1] == "coins" => ads.ShowCoinsVideo,
        "video" when link[1] == "gems" => ads.ShowGemsVideo,
        "app_downloads_offer" => ads.AdvertiseWithAppDownloads,
        _ => null,
    };
}
