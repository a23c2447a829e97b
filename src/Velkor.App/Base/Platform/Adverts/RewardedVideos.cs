using System.Globalization;
using Velkor.Redemption;
using Velkor.Services;
using Velkor.Stores;

namespace Velkor.Adverts;

/// <summary>Plays the app's own films and celebrates what the server pays for them.</summary>
public sealed class RewardedVideos : ComponentSingleton<RewardedVideos>, IAdUnitsProvider, IAdvertisements
{
    const string EnergyReward = "arcade_energy";

    List<AdvertPlacement> placements = [];
    bool isPlaying;

    public bool p_IsRewardedVideoAvailable => IsAvailable($"{AdPlacement.DefaultRewardedVideo}");

    bool IsAvailable(string placementName) => placements.Exists(placement => placement.Name == placementName && placement.Left > 0);

    protected override void OnCreate()
    {
        base.OnCreate();
        AdvertisementLinks.Shown = this;
        Run(_ => RequestPlacements());
    }

    public void ShowVideoPlacement(string placementName) => Run(async _ =>
    {
        var hasBroughtCoins = await Play(placementName);
        var offersNext = FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_NEW_ADS) == FeatureState.On;
        if (hasBroughtCoins && offersNext && p_IsRewardedVideoAvailable) ShowFreeCoinsMenu();
    });

    public void AdvertiseWithVideos() => ShowVideoPlacement($"{AdPlacement.DefaultRewardedVideo}");

    public void ShowCoinsVideo() => AdvertiseWithVideos();
    public void ShowFreeCoinsMenu() => StoreScreen.ShowFreeCoinsMenu();
    public void ShowPlacement(string placementId, string type) => ShowVideoPlacement(placementId);

    // nobody pays gems for films, and there are no other apps to try
    public void ShowGemsVideo() => ShowNoAdsAvailablePopup();
    public void AdvertiseWithAppDownloads() => ShowNoAdsAvailablePopup();

    async Task RequestPlacements() => placements = await AdvertService.Instance.Find() ?? placements;

    async Task<bool> Play(string placementName)
    {
        if (isPlaying) return false;
        isPlaying = true;
        try
        {
            // one that begins takes the place of one that was seen elsewhere, and whose reward the line has swallowed: that comes first
            foreach (var seen in placements.Where(one => one.Name != placementName && RewardClaim.IsLost(RewardOf(one.Name))).ToList())
            {
                await Reward(seen.Name);
                if (RewardClaim.IsLost(RewardOf(seen.Name))) return false;
            }
            // whoever has seen one to its end need not see another for it
            return (RewardClaim.IsLost(RewardOf(placementName)) || await Show(placementName)) && await Reward(placementName);
        }
        finally
        {
            isPlaying = false;
            await RequestPlacements();
        }
    }

    /// <summary>Whether the person has seen a film to its end.</summary>
    async Task<bool> Show(string placementName)
    {
        var begun = await Busy.While(() => Begin(placementName));
        if (begun is not { HasData: true })
        {
            if (begun is null) ShowNoAdsAvailablePopup();
            else PopupManager.Instance?.DisplayServerErrorPopup(begun);
            return false;
        }
        if (placementName == $"{AdPlacement.DefaultRewardedVideo}") AnalyticsManager.Instance?.TrackEvent("promotions.watch");
        var film = PopupManager.Instance?.Open<AdvertFilm>(PopupKind.AdvertFilm, film => film.Seconds = begun.Data.Seconds);
        return film is not null && await film.Ended == PopupEnd.Confirmed;
    }

    /// <summary>None when there is no film any more today.</summary>
    async Task<ServiceResult<AdvertService.BegunFilm>?> Begin(string placementName)
    {
        await RequestPlacements();
        return placements.Count > 0 && !IsAvailable(placementName) ? null : await AdvertService.Instance.Begin(placementName);
    }

    static string RewardOf(string placementName) => $"film {placementName}";

    /// <summary>Whether it was coins that the film has brought.</summary>
    async Task<bool> Reward(string placementName)
    {
        if (await RewardClaim.Take(RewardOf(placementName), press => AdvertService.Instance.Finish(placementName, press), static reward => reward) is null) return false;
        if (placements.Find(one => one.Name == placementName) is not { } placement) return false;
        AnalyticsManager.Instance?.Track("iron_source_ads.show", "reward_type", placement.RewardName,
            "reward_amount", placement.RewardAmount.ToString(CultureInfo.InvariantCulture), "placementId", placementName);
        return placement.RewardName != EnergyReward;
    }

    static void ShowNoAdsAvailablePopup() =>
        PopupManager.Instance?.ShowConfigurablePopup(PopupWindowData.GetConfirm(I2Loc.Get("Store/NO_VIDEOS_TITLE"), I2Loc.Get("Store/NO_VIDEOS_MESSAGE"), null));
}
