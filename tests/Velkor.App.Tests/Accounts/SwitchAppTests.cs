using Velkor.Authorization;
using Velkor.Backend.Controls;
using Velkor.CollectionScore;
using Velkor.Customization;
using Velkor.Engine;
using Velkor.Mail;
using Velkor.Missions;
using Velkor.Notifications;
using Velkor.Redemption;
using Velkor.Search;
using Velkor.Services;
using Velkor.Services.Authorization;
using Velkor.Services.Mail;
using Velkor.Settings;
using Velkor.UI;

namespace Velkor.App.Tests.Accounts;

/// <summary>A build that may also act as the companion app.</summary>
public sealed class SwitchAppTests : AccountsTest
{
    sealed class TwoApps : IConfig
    {
        public bool TryGetConfigValue<T>(ConfigSection section, string key, out T? value)
        {
            var isAsked = key == "SupportedApps";
            value = isAsked ? (T)(object)new List<GameConfig.AppName> { GameConfig.AppName.Pellan, GameConfig.AppName.Brimet } : default;
            return isAsked;
        }
    }

    void StartWithTwoApps()
    {
        Call(() =>
        {
            ConfigManager.Initialize(new TwoApps());
            GameConfig.Initialize();
        });
        App.StartAsGuest();
    }

    void StartWithTwoProfiles()
    {
        StartWithTwoApps();
        // the first visit makes them a profile there
        Assert.True(App.Await(() => GameConfig.SwitchApp(GameConfig.AppName.Brimet)));
        Assert.True(App.Await(GameConfig.SwitchToDefaultApp));
        App.Await(() => ProfileManager.Existing.FetchAssociatedProfiles());
    }

    [Fact]
    public void It_takes_that_apps_tokens_and_comes_back_with_its_own()
    {
        StartWithTwoApps();
        var own = AuthorizationManager.Jwt;
        var countedAnew = new HashSet<ActivityType>();
        Call(() => GlobalEventDispatcher.Existing.dispatcher.AddListener<ActivityChangedEvent>(changed => countedAnew.Add(changed.Type)));
        Assert.True(App.Await(() => GameConfig.SwitchApp(GameConfig.AppName.Brimet)));
        Assert.Equal((GameConfig.AppName.Brimet, own), (GameConfig.App, QurelPlayerPrefs.p_VorsaneToken.p_Value));
        Assert.NotEqual(own, AuthorizationManager.Jwt);
        Assert.Contains(ActivityType.Trade, countedAnew);
        Assert.All(GameConfig.HomePacks, static pack => Assert.StartsWith("pack-br", pack, StringComparison.Ordinal));
        var companion = AuthorizationManager.Jwt;
        App.ExpectError("unsupported app=Zorbick");
        Assert.False(App.Await(() => GameConfig.SwitchApp(GameConfig.AppName.Zorbick)));
        Assert.Equal((GameConfig.AppName.Brimet, companion), (GameConfig.App, AuthorizationManager.Jwt));
        // without its cards nobody is in an edition yet
        const string Context = "collectibles://collectible_binder/context";
        App.ExpectError("500");
        App.ExpectError("Failed to initialize binder settings");
        Backend.Fail(Context, new RouteFailure());
        Assert.False(App.Await(GameConfig.SwitchToDefaultApp));
        Backend.RestoreRoutes();
        Assert.True(App.Await(GameConfig.SwitchToDefaultApp));
        Assert.Equal((true, own), (GameConfig.IsDefaultAppSet, AuthorizationManager.Jwt));
    }

    [Fact]
    public void A_letter_whose_gift_was_lost_waits_while_others_are_opened_in_that_app()
    {
        StartWithTwoProfiles();
        LoseGift("ours");
        Assert.True(App.Await(() => GameConfig.SwitchApp(GameConfig.AppName.Brimet)));
        LoseGift("theirs");
        Assert.Equal(["theirs"], Letters());
        Assert.True(App.Await(GameConfig.SwitchToDefaultApp));
        Assert.Equal(["ours"], Letters());

        void LoseGift(string letter)
        {
            Call(() => UnseenLetters.Keep(new MailInstance(letter, "opened", default, null)));
            App.Await(() => RewardClaim.Take(UnseenLetters.PressOf(letter), static _ => Task.FromResult(ServiceResult.Cancelled.With<object>(null)), static _ => null));
            Call(UnseenLetters.Tidy);
        }

        List<string> Letters() => Call(() => UnseenLetters.All.Select(static letter => letter.Id).ToList());
    }

    [Fact]
    public void Whoever_waits_for_something_still_hears_of_it_when_nothing_is_awaited_in_the_other_app()
    {
        StartWithTwoApps();
        var ready = App.Clock.GetUtcNow().AddHours(8);
        Call(() => LocalNotificationManager.Existing.Plan(NoticeKind.Fusion, "kiln", ready));
        Assert.True(App.Await(() => GameConfig.SwitchApp(GameConfig.AppName.Brimet)));
        Call(() => LocalNotificationManager.Existing.Cancel(NoticeKind.Fusion, "kiln"));
        Assert.True(App.Await(GameConfig.SwitchToDefaultApp));
        Assert.True(Call(() => NoticeBoard.Existing.IsPlanned(NoticeKind.Fusion.IdOf("kiln"), ready)));
    }

    [Fact]
    public void What_was_begun_in_one_app_is_not_done_in_the_other_when_its_answer_comes_late()
    {
        const string Follow = "users://social/follow", Renew = "auth://auth/refresh_jwt";
        StartWithTwoProfiles();
        var own = ProfileManager.Existing.ProfileId;
        App.ExpectError(Follow);
        Backend.Fail(Follow, new RouteFailure { Status = 500, Times = 1 });
        FollowAndComeBack(() => Asked(Follow).Any());
        Assert.Single(Asked(Follow));

        // after an hour the first request has to wait for new tokens
        App.ExpectError("The access token has expired");
        Backend.Delay(Renew, TimeSpan.FromSeconds(2));
        FollowAndComeBack(() => Backend.DelayedRequests > 0, Backend.ExpireAccessTokens);
        Assert.Equal((own, own), (QurelPlayerPrefs.p_VorsaneProfileId.p_Value, App.Await(() => AuthorizationService.Instance.GroupedRefreshJwtAsync("", AuthorizationManager.RefreshJwt!)).Data!.ProfileId));

        void FollowAndComeBack(Func<bool> isUnderWay, Action? before = null)
        {
            Assert.True(App.Await(() => GameConfig.SwitchApp(GameConfig.AppName.Brimet)));
            before?.Invoke();
            Call(() => { _ = ProfileManager.Existing.Social.Follow(own, true); });
            App.Until(isUnderWay);
            Backend.RestoreRoutes();
            Assert.True(App.Await(GameConfig.SwitchToDefaultApp));
            App.Wait(4);
        }
    }

    [Fact]
    public void What_the_wheel_brings_in_one_app_is_not_celebrated_in_the_other()
    {
        StartWithTwoProfiles();
        var celebrated = 0;
        Call(() => GlobalEventDispatcher.Existing.dispatcher.AddListener<RedemptionAcquiredEvent>(_ => celebrated++));
        Call(() => Navigator.Open(LayoutDefinitions.GetArcadeScreen()));
        Backend.Delay("arcade://arcade_instances/play", TimeSpan.FromSeconds(4));
        Press("Spin");
        App.Until(() => Backend.DelayedRequests > 0);
        Assert.True(App.Await(() => GameConfig.SwitchApp(GameConfig.AppName.Brimet)));
        App.Wait(12);
        Assert.Equal((0, 0), (Backend.DelayedRequests, celebrated));
    }

    [Fact]
    public void What_is_known_of_one_app_does_not_stand_for_the_other()
    {
        StartWithTwoProfiles();
        App.Until(() => Scores() == "pellan", seconds: 60);
        Assert.True(App.Await(() => GameConfig.SwitchApp(GameConfig.AppName.Brimet)));
        Assert.NotEqual("", Call(() => CustomizationManager.Existing.NameOf(Me.AvatarId)));
        App.Until(() => Scores() == "brimet", seconds: 60);

        string? Scores() => App.Await(() => CollectionScorePercentileManager.Existing.FetchCollectionScorePercentiles())?.Data.App;
    }

    [Fact]
    public void What_somebody_has_looked_for_or_seen_in_one_app_does_not_stand_for_the_other()
    {
        StartWithTwoProfiles();
        var mission = App.Await(static () => MissionService.Instance.Find(default)).Data!.All[0];
        Call(() =>
        {
            SearchHistory.Get(SearchHistory.Source.Collection).AddTerm("Hoshikawa");
            MissionMemory.MarkViewed([mission], [mission]);
        });
        Assert.True(App.Await(() => GameConfig.SwitchApp(GameConfig.AppName.Brimet)));
        Assert.Equal((0, 0), Known());
        Assert.True(App.Await(GameConfig.SwitchToDefaultApp));
        Assert.Equal((1, 1), Known());

        (int Searches, int Missions) Known() => Call(static () => (SearchHistory.Get(SearchHistory.Source.Collection).Searches.Count, MissionMemory.Viewed.Count));
    }

    [Fact]
    public void The_support_learns_who_writes_with_or_without_a_mail_program()
    {
        App.StartAsGuest();
        Call(AppSettings.ShowHelpShiftConversation);
        Press("Copy the details");
        App.Wait(0.3);
        Assert.Contains("support@velkor.example", App.Stage.Host.Clipboard, StringComparison.Ordinal);
        Assert.Contains($"\nCoins: {Me.Coins}\nCard Count: {Me.TotalInstanceCollectibleCount}\n", App.Stage.Host.Clipboard, StringComparison.Ordinal);
        Assert.NotEqual(0, Me.TotalInstanceCollectibleCount);
        Assert.Matches(@"\nRAM: \d+ MB\n", App.Stage.Host.Clipboard);
        Call(AppSettings.ShowHelpShiftConversation);
        Press("Write an e-mail");
        var mail = Assert.Single(((NoHost)App.Stage.Host).Opened);
        Assert.StartsWith("mailto:support@", mail.AbsoluteUri, StringComparison.Ordinal);
        Assert.Contains("\nCoins: 1000\n", Uri.UnescapeDataString(mail.Query), StringComparison.Ordinal);
    }
}
