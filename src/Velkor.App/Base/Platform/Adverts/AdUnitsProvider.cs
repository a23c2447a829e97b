namespace Velkor.Adverts;

/// <summary>The places from which films are watched. Callers pass the value's name.</summary>
public enum AdPlacement { DefaultRewardedVideo, ArcadeEnergy }

/// <summary>Films that bring something to whoever watches them.</summary>
public interface IAdUnitsProvider
{
    /// <summary>There is one to be seen now.</summary>
    bool p_IsRewardedVideoAvailable { get; }

    void ShowVideoPlacement(string placementName);
}

/// <summary>Whom to ask for films. There are no other apps to advertise on a desktop, so there is no wall of offers.</summary>
public static class AdUnitsProvider
{
    /// <summary>None before home was seen for the first time.</summary>
    public static IAdUnitsProvider? WatchToEarnProvider => RewardedVideos.Instance;

    public static bool IsInitialized => RewardedVideos.Instance is not null;

    public static void Initialize()
    {
        if (IsInitialized) GELog.LogWarning("Trying to Initialize AdUnitsProvider twice", "all");
        else AppRun.Current.Stage.Root.New("Rewarded videos").Add<RewardedVideos>();
    }

    /// <summary>Shows a film. Whoever came by a link may not have been at home yet.</summary>
    public static void Watch(AdPlacement placement)
    {
        if (!IsInitialized) Initialize();
        WatchToEarnProvider?.ShowVideoPlacement($"{placement}");
    }
}
