using Velkor.Adverts;
using Velkor.Browser;
using Velkor.Device;
using Velkor.Launcher;
using Velkor.Marketing;
using Velkor.Notifications;
using Velkor.Privacy;
using Velkor.Settings;

namespace Velkor;

/// <summary>Everything the app consists of. A new feature adds its line.</summary>
public static class Features
{
    public static IReadOnlyList<Feature> All { get; } =
    [
        new CoreFeature(),
        new StartupFeature(),
        new SettingsFeature(),
        new ShellFeature(),
        new Home.HomeFeature(),
        new NetFeature(),
        new AccountsFeature(),
        new PopupsFeature(),
        new MarketingFeature(),
        new AnalyticsFeature(),
        new BrowserFeature(),
        new DeviceFeature(),
        new NotificationsFeature(),
        new PrivacyFeature(),
        new AdvertsFeature(),
        new LauncherFeature(),
        new AssetsFeature(),
        new Collectibles.CollectiblesFeature(),
        new Packs.PacksFeature(),
        // before what else is drawn ahead at home: its binder is ready sooner, and often opened
        new Collection.CollectionFeature(),
        new Redemption.RedemptionFeature(),
        new Gifts.GiftsFeature(),
        new Crafting.CraftingFeature(),
        new Stores.StoresFeature(),
        new Trophies.TrophiesFeature(),
        new Awards.AwardsFeature(),
        new CollectibleDetail.CollectibleDetailFeature(),
        new SelectionFeature(),
        new Missions.MissionsFeature(),
        new Seasons.SeasonsFeature(),
        new Trade.TradeFeature(),
        new Customization.CustomizationFeature(),
        new Contests.HeatFeature(),
        new Mail.MailFeature(),
        new Articles.ArticlesFeature(),
        new Contests.ContestsFeature(),
        new Contests.ContestScreensFeature(),
        new Arcade.ArcadeFeature(),
        new Campaigns.CampaignsFeature(),
        new Feeds.FeedsFeature(),
        new CuratedCollections.CuratedCollectionsFeature(),
        new CollectorTimeline.CollectorTimelineFeature(),
        new Guides.GuidesFeature(),
        new Developer.DeveloperFeature(),
    ];
}
