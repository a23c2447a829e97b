using Velkor.Profile;

namespace Velkor.CuratedCollections;

/// <summary>Cards that people put together for a reason of their own.</summary>
public sealed class CuratedCollectionsFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.Screen<CuratedCollectionsInitializerData>(Navigator.CuratedCollections, CuratedCollectionsController.Build, static () => new());
        book.Screen<CuratedCollectionInitializerData>(Navigator.CuratedCollection, CuratedCollectionController.Build, static () => new(""));
        book.Profile(ProfilePlace.Collections, AddNumber);
        book.At(StartupMoment.SettingsRead, 5, "collections of links", static () => LinkLookups.Instance.CuratedCollection = static async id =>
            await CuratedCollectionsService.Instance.GetCollectionsDetailedInfo(id, default) is { IsSuccess: true, Data: null } ? LinkAnswer.NOT_EXISTS : LinkAnswer.SUCCESS);
    }

    static void AddNumber(SceneObject cell, ProfilePage page)
    {
        var number = ProfileNumber.Make(cell, "CuratedCollections/CURATED", "CuratedCollections/COLLECTIBLES", "photo", () =>
        {
            Navigator.Open(LayoutDefinitions.GetUserCuratedCollectionsScreen(page.Person));
            if (!page.IsOwn) AnalyticsManager.Instance?.Track("opp.curated_collections", "profile_id", page.Person.Id);
        });
        page.Watch(person => number.Ask(async token => (await CuratedCollectionsService.Instance.GetCollectionsInfo(new(person.Id), 1, token)).Select(static found => found.TotalCount ?? 0)));
    }
}
