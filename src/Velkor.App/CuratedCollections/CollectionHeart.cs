using Velkor.Login;
using Velkor.Profile;
using Velkor.Services;

namespace Velkor.CuratedCollections;

/// <summary>What the heart of a collection does, wherever it is seen.</summary>
static class CollectionHeart
{
    /// <summary>Likes somebody's collection, or no longer; of one's own it shows who does.</summary>
    /// <param name="screen">Names where it was pressed, for those who count it.</param>
    /// <param name="show">Shows the collection with its new heart: at once, and the old one again when the server doesn't agree.</param>
    /// <param name="gone">Told when its owner has deleted it meanwhile.</param>
    public static void Press(CollectionInfo collection, string screen, Action<CollectionInfo> show, Action gone) => RoutineManager.Start(async _ =>
    {
        if (!await LoginNavigationHandler.LetIn($"curated_collections.{screen}.like_clicked")) return;
        if (collection.IsMine)
        {
            await ShowLikers(collection, screen);
            return;
        }
        var likes = !collection.LikedByMe;
        show(With(likes));
        if (await NetworkUtility.Switch($"like collection {collection.Id}", likes, next => CuratedCollectionsService.Instance.LikeCollection(collection.Id, next)) is not var (result, holds)) return;
        if (result.IsSuccess)
        {
            Track(likes ? "like_clicked" : "unlike_clicked", collection, screen);
            return;
        }
        show(With(holds));
        if (result.ServerCode == ErrorCodes.NOT_FOUND_IN_DATABASE) gone();
        PopupManager.Instance?.DisplayServerErrorPopup(result, CollectionNames.Refusals);

        CollectionInfo With(bool isLiked) =>
            isLiked == collection.LikedByMe ? collection : collection with { LikedByMe = isLiked, NumLikers = collection.NumLikers + (isLiked ? 1 : -1) };
    });

    static async Task ShowLikers(CollectionInfo collection, string screen)
    {
        var likers = await Busy.While(() => CuratedCollectionsService.Instance.GetCollectionLikers(collection.Id, default));
        if (!likers.HasData)
        {
            PopupManager.Instance?.DisplayServerErrorPopup(likers, CollectionNames.Refusals);
            return;
        }
        Track("view_likes_clicked", collection, screen);
        PeopleScreen.Open(new ProfileFollowInitializationData(null, ListType.Likers) { ProfilesToShow = likers.Data });
    }

    static void Track(string what, CollectionInfo collection, string screen) =>
        AnalyticsManager.Instance?.Track($"curated_collections.{screen}.{what}", "profile_id", collection.OwnerProfileId, "collection_id", collection.Id);
}
