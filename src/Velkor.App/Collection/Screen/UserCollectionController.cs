using Velkor.Collectibles;
using Velkor.DisplayableItems;

namespace Velkor.Collection;

/// <summary>Whose collection is shown; one's own without an id.</summary>
public sealed record UserCollectionInitializationData(string? ProfileId = null);

/// <summary>Somebody's binder: all that they have, and the lists that they keep.</summary>
public sealed class UserCollectionController(UserCollectionInitializationData opened) : UserCollectionControllerBase
{
    /// <summary>What was read last. Whoever signs in begins with all that they have.</summary>
    static readonly RunSlot<Last> last = new();

    sealed record Last(string? Reader, string Mode);

    static readonly (string ScreenType, string Term)[] own =
    [
        (ScreenTypes.MY_COLLECTION, "Cards/My Cards"), (ScreenTypes.ALL_COLLECTION, "Cards/All Cards"), (ScreenTypes.MY_LOCKED, "Cards/My Locked Cards"),
        (ScreenTypes.MY_FAVORITED, "Cards/Favorites"), (ScreenTypes.MY_WISHLIST, "Cards/Wish List"), (ScreenTypes.MY_TRADELIST, "Cards/Trade List"),
        (ScreenTypes.MY_FLAGGED, "Cards/FLAGGED"),
    ];

    static readonly (string ScreenType, string Term)[] others =
    [
        (ScreenTypes.OTHER_COLLECTION, "Cards/Cards"), (ScreenTypes.OTHER_LOCKED, "Cards/Locked Cards"), (ScreenTypes.OTHER_FAVORITED, "Cards/Favorites"),
        (ScreenTypes.OTHER_WISHLIST, "Cards/Wish List"), (ScreenTypes.OTHER_TRADELIST, "Cards/Trade List"), (ScreenTypes.MY_FLAGGED, "Cards/FLAGGED"),
    ];

    bool isFirstLoad = true;

    public static void Build(SceneObject screen, UserCollectionInitializationData opened) => screen.Add(new UserCollectionController(opened));

    /// <summary>Draws the leaf ahead that will most likely lie open, and has its cards and their pictures fetched.</summary>
    public static async Task Rehearse(SceneObject place, CancellationToken token)
    {
        if (FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_COLLECTION) != FeatureState.On) return;
        var binder = CollectionController.Make(place, static _ => { });
        binder.Initialize(DataOf(ScreenTypes.MY_COLLECTION, ProfileManager.Existing.ProfileId) with { IsAhead = true });
        await binder.Filled(token);
        await Wait.DrawnAhead(token);
    }

    protected override void OnStart()
    {
        var reader = ProfileManager.Instance?.ProfileId;
        Initialize(string.IsNullOrEmpty(opened.ProfileId) ? reader ?? "" : opened.ProfileId, last.Value is { } known && known.Reader == reader ? known.Mode : null);
    }

    protected override IReadOnlyList<CollectionMode> GenerateCollectionModes() => [.. (IsMine ? own : others).Select(static mode => new CollectionMode(mode.ScreenType, mode.Term))];

    protected override (string Term, Action Open)? Elsewhere =>
        IsMine && FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_SETS) == FeatureState.On
            ? ("NavMenu/SET_COLLECTION", static () => Navigator.Open(LayoutDefinitions.GetSetsScreen(LayoutDefinitions.SetsScreenType.SETS))) : null;

    protected override void OnCollectionModeChanged(int index)
    {
        base.OnCollectionModeChanged(index);
        last.Value = new(ProfileManager.Instance?.ProfileId, CollectionMode);
        if (!isFirstLoad) AnalyticsManager.Instance?.Track("collection.filtered",
            "filter", FilterName, "qurel_profile_id", CurrentProfileId, "is_own_profile", $"{IsMine}");
        isFirstLoad = false;
    }

    string? FilterName => CollectionMode switch
    {
        ScreenTypes.MY_WISHLIST => "viewed_wish_list",
        ScreenTypes.MY_FLAGGED => "viewed_bookmarked",
        ScreenTypes.MY_FAVORITED => "viewed_favorite_cards",
        ScreenTypes.MY_LOCKED => "viewed_locked_cards",
        ScreenTypes.ALL_COLLECTION => "viewed_all_cards",
        ScreenTypes.MY_COLLECTION => "viewed_my_cards",
        ScreenTypes.MY_TRADELIST => "viewed_trade_list",
        _ => null,
    };

    protected override CollectionInitializationData GenerateCollectionInitializationData(string collectionMode) => DataOf(collectionMode, CurrentProfileId);

    static CollectionInitializationData DataOf(string collectionMode, string profileId) => new(collectionMode, profileId)
    {
        RetainCategoryFilterKey = true,
        FillsFirstPage = collectionMode == ScreenTypes.MY_COLLECTION,
        // where to get a card, and how many copies must stay, is said where cards are given away
        CreationData = new CollectibleCreationData { LayerTypes = [LayerType.Count, LayerType.Type, LayerType.Need], AllowRotation = true, ShowNotOwned = MarksMissing(collectionMode, profileId) },
    };

    static bool MarksMissing(string collectionMode, string profileId) =>
        collectionMode == ScreenTypes.MY_COLLECTION || collectionMode == ScreenTypes.ALL_COLLECTION && ConfigManager.Get(ConfigSection.Config, "MarkAllCollectionUnownedCollectibles", true)
        || profileId != ProfileManager.Instance?.ProfileId && ConfigManager.Get(ConfigSection.Config, "MarkOPPCollectionUnownedCollectibles", false);
}
