namespace Velkor.Backend;

/// <summary>Everything that the server can do. A new feature adds its line at the end, since its tables may refer to older ones.</summary>
internal static class FeatureList
{
    public static IReadOnlyList<IFeature> Make(IFeature core, IFeature accounts) =>
    [
        core,
        accounts,
        new Configuration.ConfigurationBackend(),
        new Worlds.ClubsBackend(),
        new Economy.EconomyBackend(),
        new Collection.CollectionBackend(),
        new Awards.AwardsBackend(),
        new Packs.PacksBackend(),
        new Trophies.TrophiesBackend(),
        new Collectors.CollectorsBackend(),
        new Notifications.NotificationsBackend(),
        new Adverts.AdvertsBackend(),
        new Stores.StoresBackend(),
        new Games.GamesBackend(),
        new Missions.MissionsBackend(),
        new Seasons.SeasonsBackend(),
        new Trade.TradeBackend(),
        new Contests.ContestsBackend(),
        new Customization.CustomizationBackend(),
        new Gifts.GiftsBackend(),
        new Crafting.CraftingBackend(),
        new Mail.MailBackend(),
        new Articles.ArticlesBackend(),
        new Arcade.ArcadeBackend(),
        new Campaigns.CampaignsBackend(),
        new Feeds.FeedsBackend(),
        new CuratedCollections.CuratedCollectionsBackend(),
        new CollectorTimeline.CollectorTimelineBackend(),
        new Guides.GuidesBackend(),
    ];
}
