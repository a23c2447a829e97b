using System.Globalization;
using Velkor.Redemption;

namespace Velkor.Adverts;

/// <summary>Plays the app's own films and celebrates what the server pays for them.</summary>
public sealed class RewardedVideos : ComponentSingleton<RewardedVideos>, IAdUnitsProvider, IAdvertisements
{
    const string EnergyReward = "arcade_energy";

    List<AdvertPlacement> placements = [];
    bool isPlaying;

    /// <summary>Told when a film has brought something to play with, such as tickets of the prize wheel.</summary>
    public Signal EnergyAcquired { get; } = new();

    public bool p_IsRewardedVideoAvailable => IsAvailable($"{AdPlacement.DefaultRewardedVideo}");

    public bool IsAvailable(string placementName) => placements.Exists(placement => placement.Name == placementName && placement.Left > 0);

    protected override void OnCreate()
    {
        base.OnCreate();
        AdvertisementLinks.Shown = this;
        Run(_ => RequestPlacements());
    }

    public void ShowVideoPlacement(string placementName) => Run(_ => Play(placementName));

    public void AdvertiseWithVideos() => ShowVideoPlacement($"{AdPlacement.DefaultRewardedVideo}");
    public void ShowCoinsVideo() => AdvertiseWithVideos();
    public void ShowFreeCoinsMenu() => AdvertiseWithVideos();
    public void ShowPlacement(string placementId, string type) => ShowVideoPlacement(placementId);

    // nobody pays gems for films, and there are no other apps to try
    public void ShowGemsVideo() => ShowNoAdsAvailablePopup();
    public void AdvertiseWithAppDownloads() => ShowNoAdsAvailablePopup();

    async Task RequestPlacements() => placements = await AdvertService.Instance.Find() ?? placements;

    async Task Play(string placementName)
    {
        if (isPlaying) return;
        isPlaying = true;
        try
        {
            await RequestPlacements();
            var begun = IsAvailable(placementName) ? await AdvertService.Instance.Begin(placementName) : null;
            if (begun is not { HasData: true })
            {
                ShowNoAdsAvailablePopup();
                return;
            }
            var film = PopupManager.Instance?.Open<AdvertFilm>(PopupKind.AdvertFilm, film => film.Seconds = begun.Data.Seconds);
            if (film is null || await film.Ended != PopupEnd.Confirmed) return;
            await Reward(placementName, begun.Data);
        }
        finally
        {
            isPlaying = false;
            await RequestPlacements();
        }
    }

    async Task Reward(string placementName, AdvertService.BegunFilm film)
    {
        if (await AdvertService.Instance.Finish(placementName) is not { } reward)
        {
            // it may have been paid all the same, when only the answer was lost
            await ProfileManager.Existing.RefreshCurrentProfile();
            PopupManager.Instance?.DisplayServerErrorPopup();
            return;
        }
        if (film.RewardName == EnergyReward) EnergyAcquired.Invoke();
        else await RedemptionAcquisitionHelper.AcquireAsync(reward);
        RoutineManager.Start(static _ => ProfileManager.Existing.RefreshCurrentProfile());
        AnalyticsManager.Instance?.TrackEventMetadata("iron_source_ads.show", "reward_type", film.RewardName,
            "reward_amount", film.RewardAmount.ToString(CultureInfo.InvariantCulture), "placementId", placementName);
        AnalyticsManager.Instance?.TrackEvent("iron_source_ads.show");
    }

    static void ShowNoAdsAvailablePopup() =>
        PopupManager.Instance?.ShowConfigurablePopup(PopupWindowData.GetConfirm(I2Loc.Get("Store/NO_VIDEOS_TITLE"), I2Loc.Get("Store/NO_VIDEOS_MESSAGE"), null));
}
