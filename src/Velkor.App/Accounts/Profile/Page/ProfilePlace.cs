using static Velkor.FeatureStateSettings;

namespace Velkor.Profile;

/// <summary>What somebody's page is made of. Features put their panels there with <see cref="FeatureBook.Profile"/>.</summary>
public enum ProfilePlace
{
    /// <summary>The favourite cards.</summary>
    Showcase,
    /// <summary>The face, the name and the titles.</summary>
    Person,

    /// <summary>From here on numbers on the sheet, a narrow cell for each: see <see cref="ProfileNumber"/>.</summary>
    Cards,
    Collections,
    TradeList,
    Trophies,

    /// <summary>Whom they follow and who follows them.</summary>
    People,

    /// <summary>From here on panels with the width of the page.</summary>
    Season,
    /// <summary>The cards that came last, on one's own page.</summary>
    NewestCards,
    Timeline,
    /// <summary>What a guest or a new member has still to do.</summary>
    Account,
    /// <summary>Where else their own page leads.</summary>
    Ways,

    /// <summary>Buttons at the foot, which stay in sight.</summary>
    Follow,
    Trade,
}

/// <summary>Which panels stand on a page, and in which order: a list for each edition, and for one's own page or another's.</summary>
static class ProfilePlaces
{
    static readonly ProfilePlace[]
        own =
        [
            ProfilePlace.Showcase, ProfilePlace.Person, ProfilePlace.Account, ProfilePlace.Cards, ProfilePlace.Collections, ProfilePlace.TradeList, ProfilePlace.Trophies,
            ProfilePlace.People, ProfilePlace.Season, ProfilePlace.NewestCards, ProfilePlace.Ways,
        ],
        other =
        [
            ProfilePlace.Showcase, ProfilePlace.Person, ProfilePlace.Cards, ProfilePlace.Collections, ProfilePlace.TradeList, ProfilePlace.Trophies, ProfilePlace.People,
            ProfilePlace.Season, ProfilePlace.Follow, ProfilePlace.Trade,
        ],
        olderOwn =
        [
            ProfilePlace.Showcase, ProfilePlace.Person, ProfilePlace.Account, ProfilePlace.People, ProfilePlace.Cards, ProfilePlace.Trophies, ProfilePlace.Collections,
            ProfilePlace.Timeline, ProfilePlace.Season, ProfilePlace.NewestCards, ProfilePlace.Ways,
        ],
        olderOther =
        [
            ProfilePlace.Showcase, ProfilePlace.Person, ProfilePlace.People, ProfilePlace.Cards, ProfilePlace.Trophies, ProfilePlace.Collections, ProfilePlace.TradeList,
            ProfilePlace.Follow, ProfilePlace.Trade,
        ];

    public static IReadOnlyList<ProfilePlace> Of(GameConfig.BundleName edition, bool isOwn) =>
        GameConfig.HasUpdatedProfileBarFor(edition) ? isOwn ? own : other : isOwn ? olderOwn : olderOther;

    public static bool IsNumber(ProfilePlace place) => place is >= ProfilePlace.Cards and < ProfilePlace.People;
    public static bool IsFar(ProfilePlace place) => place is ProfilePlace.Season or ProfilePlace.NewestCards or ProfilePlace.Timeline or ProfilePlace.Ways;
    public static bool IsAtFoot(ProfilePlace place) => place >= ProfilePlace.Follow;

    /// <summary>Whether it is there: most go with a feature.</summary>
    public static FeatureState StateOf(ProfilePlace place) => place switch
    {
        ProfilePlace.Cards => GetFeatureState(FEATURE_KEY_COLLECTION),
        ProfilePlace.Collections when !GameConfig.HasCuratedCollectionsFor(GameConfig.Bundle) => FeatureState.Off,
        ProfilePlace.Collections => GetFeatureState(FEATURE_KEY_CURATED_COLLECTIONS),
        ProfilePlace.TradeList => GetFeatureState(FEATURE_KEY_TRADE_LIST),
        ProfilePlace.Trophies => GetFeatureState(FEATURE_KEY_AWARDS),
        ProfilePlace.Season => GetFeatureState(FEATURE_KEY_PROGRESSIONS),
        ProfilePlace.NewestCards => GetFeatureState(FEATURE_KEY_RECENTLY_COLLECTED_PROFILE, FEATURE_KEY_COLLECTION),
        ProfilePlace.Timeline when !GameConfig.HasCollectorTimelineFor(GameConfig.Bundle) => FeatureState.Off,
        ProfilePlace.Timeline => GetFeatureState(FEATURE_KEY_COLLECTOR_TIMELINE),
        ProfilePlace.Trade => GetFeatureState(FEATURE_KEY_TRADE),
        _ => FeatureState.On,
    };
}
