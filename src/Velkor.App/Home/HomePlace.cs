using static Velkor.FeatureStateSettings;

namespace Velkor;

/// <summary>What lies on the table at home, from above to below. Cards come before sales.</summary>
public enum HomePlace
{
    /// <summary>Packs that wait to be opened.</summary>
    Packs,
    /// <summary>Awards that were earned and wait to be taken.</summary>
    EarnedAwards,
    /// <summary>The first steps of somebody new.</summary>
    Welcome,
    /// <summary>What is given away.</summary>
    Rewards,
    /// <summary>What the app itself has to say or to ask.</summary>
    Announcements,
    Activities,
    /// <summary>How far the person is in the season.</summary>
    Season,
    NewestCards,
    /// <summary>What the store sells today.</summary>
    Offers,
    /// <summary>Other goods of the store.</summary>
    Store,
    /// <summary>What completing a list brings.</summary>
    Awards,
    Campaigns,
    Timeline,
    News,
}

static class HomePlaces
{
    /// <summary>Whether a shelf is there. Each has a switch of its own, and most also go with a feature.</summary>
    public static FeatureState StateOf(HomePlace place) => place switch
    {
        HomePlace.Welcome => GetFeatureState(FEATURE_KEY_HM_WELCOME, FEATURE_KEY_NEWS),
        HomePlace.Rewards => GetFeatureState(FEATURE_KEY_HM_REWARDS),
        HomePlace.Announcements => GetFeatureState(FEATURE_KEY_HM_ANNOUNCEMENTS),
        HomePlace.Activities => GetFeatureState(FEATURE_KEY_HM_ACTIVITIES),
        HomePlace.Season => GetFeatureState(FEATURE_KEY_HM_PROGRESSION, FEATURE_KEY_PROGRESSIONS),
        HomePlace.NewestCards => GetFeatureState(FEATURE_KEY_HM_RECENTLY_COLLECTED, FEATURE_KEY_COLLECTION),
        HomePlace.Offers => GetFeatureState(FEATURE_KEY_HM_DIRECT_PURCHASES, FEATURE_KEY_STORE),
        HomePlace.Store => GetFeatureState(FEATURE_KEY_HM_STORE, FEATURE_KEY_STORE),
        HomePlace.EarnedAwards or HomePlace.Awards => GetFeatureState(FEATURE_KEY_HM_AWARDS, FEATURE_KEY_AWARDS),
        HomePlace.Campaigns => GetFeatureState(FEATURE_KEY_HM_CAMPAIGNS, FEATURE_KEY_CAMPAIGNS),
        HomePlace.Timeline when !GameConfig.HasCollectorTimelineFor(GameConfig.Bundle) => FeatureState.Off,
        HomePlace.Timeline => GetFeatureState(FEATURE_KEY_HM_COLLECTOR_TIMELINE, FEATURE_KEY_COLLECTOR_TIMELINE),
        HomePlace.News => GetFeatureState(FEATURE_KEY_HM_ARTICLES, FEATURE_KEY_NEWS),
        _ => FeatureState.On,
    };

    /// <summary>What lies there without its colours while the shelf is off for a while.</summary>
    public static string ThingOf(HomePlace place) => place switch
    {
        HomePlace.Activities => "stamps",
        HomePlace.Season => "pass",
        HomePlace.Offers or HomePlace.Store => "place-store",
        HomePlace.Campaigns => "map",
        HomePlace.Timeline => "photo",
        HomePlace.News => "news",
        _ => "place-collection",
    };

    /// <summary>What a shelf is called while it is off for a while. Those without a name are not there then.</summary>
    public static string? NameWhileOff(HomePlace place) => place switch
    {
        HomePlace.Activities => "Home/ACTIVITIES",
        HomePlace.Season => "NavMenu/SEASON",
        HomePlace.Offers => "Home/SPOTLIGHT_CAMPAIGNS",
        HomePlace.Store => "NavMenu/STORE",
        HomePlace.Campaigns => "Campaigns/CAMPAIGN_HUB",
        HomePlace.News => "NavMenu/NEWS",
        _ => null,
    };

    /// <summary>One's own things; the others come from outside.</summary>
    public static bool IsOwn(HomePlace place) =>
        place is HomePlace.Packs or HomePlace.EarnedAwards or HomePlace.Season or HomePlace.NewestCards or HomePlace.Awards or HomePlace.Campaigns;
}
