using Velkor.Backend.Controls;
using Velkor.Engine;
using Velkor.Missions;
using Velkor.Profile;
using Velkor.Redemption;
using Velkor.Services;
using Velkor.Services.Mail;
using Velkor.Testing;

namespace Velkor.App.Tests.Gifts;

public sealed class UnseenRewardTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("velkor-unseen-").FullName;

    AppDriver Open() => new AppDriver(new AppDriverOptions { DataFolder = folder }).PrepareApp();

    static int Claims(AppDriver app) => app.FindAll(Role.Button).Count(static button => button.Label == "Claim");

    [Fact]
    public void A_gift_whose_answer_was_lost_is_seen_after_the_next_start()
    {
        using (var before = Open())
        {
            before.StartAsGuest();
            before.Until(() => Claims(before) == 2);
            before.ExpectError("can't connect");
            before.Backend.Controls.Fail("minigames://timed_claimables/claim", new RouteFailure { LosesAnswer = true });
            before.FindAll(Role.Button).Last(static button => button.Label == "Claim").Press();
            before.Until(() => before.Sees(Role.Button, "OK"), seconds: 60);
        }
        using var app = Open();
        app.Start();
        app.UntilHome();
        app.Until(() => Claims(app) == 2);
        Assert.True(app.SeesText("1 pack"));
        app.FindAll(Role.Button).Last(static button => button.Label == "Claim").Press();
        // it was given once, and the next one lies there
        app.Until(() => !app.SeesText("1 pack") && Claims(app) == 2);
    }

    [Fact]
    public void A_letter_lies_there_until_its_gift_was_seen_also_after_the_next_starts()
    {
        var later = TimeSpan.FromDays(8);
        using (var before = Open())
        {
            before.Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(30);
            before.StartAsGuest();
            before.Clock.Advance(later);
            before.Await(() => ProfileService.Instance.SetProfileStatusAsActive());
            before.ExpectError("can't connect");
            before.Backend.Controls.Fail("mail://mail_instances/claim", new RouteFailure { LosesAnswer = true });
            Take(before);
            before.Until(() => before.Sees(Role.Button, "OK"), seconds: 60);
        }
        using (var next = Open())
        {
            StartLater(next);
            Assert.Empty(next.Await(() => MailService.Instance.Find(default)).Data!.Letters);
            Assert.Contains("Good to see you", File.ReadAllText(Path.Combine(folder, "preferences.json")));
            var coins = ProfileManager.Existing.Current!.Coins;
            Take(next);
            next.Until(() => !next.SeesText("Good to see you"));
            Assert.Equal(coins, ProfileManager.Existing.Current!.Coins);
        }
        Assert.DoesNotContain("Good to see you", File.ReadAllText(Path.Combine(folder, "preferences.json")));

        void StartLater(AppDriver app)
        {
            app.Clock.Advance(later + TimeSpan.FromHours(1));
            app.Start();
            app.UntilHome();
        }

        static void Take(AppDriver app)
        {
            using (app.Run.Enter()) NavigationManager.Existing.NavigateToMail(LayoutDefinitions.MailTabs.Inbox);
            ScreenWalk.Arrive(app);
            app.Until(() => app.SeesText("Good to see you"));
            app.Wait(1);
            app.Find(Role.Button, "Good to see you").Press();
            app.Wait(1);
            app.Screenshot("letter-again", new WindowShape(750, 1334));
            app.FindAll(Role.Button).First(static button => button.Label == "Claim").Press();
        }
    }

    [Fact]
    public void A_mission_stays_until_what_it_brings_was_seen_also_after_the_next_start()
    {
        using (var before = Open())
        {
            before.StartAsGuest();
            before.Until(() => before.Sees(Role.Button, "Open all"));
            before.Find(Role.Button, "Open all").Press();
            before.Until(() => !before.Sees(Role.Button, "Open all"));
            before.ExpectError("can't connect");
            before.Backend.Controls.Fail("quests://quest_instances/claim", new RouteFailure { LosesAnswer = true });
            Take(before);
            before.Until(() => before.Sees(Role.Button, "OK"), seconds: 60);
        }
        using var app = Open();
        app.Start();
        app.UntilHome();
        var coins = ProfileManager.Existing.Current!.Coins;
        Take(app);
        app.Until(() => Claims(app) == 1);
        Assert.Equal(coins, ProfileManager.Existing.Current!.Coins);

        static void Take(AppDriver app)
        {
            using (app.Run.Enter()) Navigator.Open(LayoutDefinitions.GetMissionsScreen(), clearStack: true);
            ScreenWalk.Arrive(app);
            app.Until(() => Claims(app) == 2);
            app.Wait(1);
            app.FindAll(Role.Button).First(static button => button.Label == "Claim").Press();
        }
    }

    [Fact]
    public void What_was_lost_is_not_forgotten_because_the_server_has_other_worries()
    {
        const string route = "quests://quest_instances/claim";
        using var app = Open();
        app.StartAsGuest();
        app.Until(() => app.Sees(Role.Button, "Open all"));
        app.Find(Role.Button, "Open all").Press();
        app.Until(() => !app.Sees(Role.Button, "Open all"));
        var mission = app.Await(() => MissionService.Instance.Find(default)).Data!.All.First(static one => one.Status == MissionStatus.Claimable);
        app.ExpectError("asked for");
        app.ExpectError("can't connect");
        // maintenance begins in the moment in which the answer is lost
        app.Backend.Controls.Fail(route, new RouteFailure { LosesAnswer = true });
        var lost = Claim();
        app.Until(() => app.Backend.Controls.Journal.Any(static entry => entry.Route == route));
        Refuse(ErrorCodes.MAINTENANCE_MODE, () => lost);
        Refuse(ErrorCodes.JWT_EXPIRED, Claim);
        Refuse(ErrorCodes.INTERNAL_SERVER_ERROR, Claim);
        app.Backend.Controls.RestoreRoutes();
        Assert.NotNull(app.Await(Claim));
        Assert.False(RewardClaim.IsLost(mission.Press));

        void Refuse(int code, Func<Task<ClaimMissionData?>> claim)
        {
            app.Backend.Controls.Fail(route, new RouteFailure { Code = code });
            Assert.Null(app.Await(claim));
            Assert.True(RewardClaim.IsLost(mission.Press));
        }

        Task<ClaimMissionData?> Claim() => RewardClaim.Take(mission.Press, press => MissionService.Instance.Claim(mission, press), static answer => answer.RedemptionResponse);
    }

    [Fact]
    public void Who_has_signed_up_sees_their_gift_after_the_next_start_when_its_answer_was_lost()
    {
        const string gift = "Something to begin with";
        using (var before = Open())
        {
            using var person = before.NewClient();
            before.Meanwhile(() => person.BecomeMember());
            using (before.Run.Enter()) AppDriver.Keep(person);
            before.ExpectError("can't connect");
            before.Backend.Controls.Fail("giveaways://bonus_instances/claim", new RouteFailure { LosesAnswer = true });
            Take(before);
            before.Until(() => before.Sees(Role.Button, "OK"), seconds: 60);
        }
        using (var next = Open())
        {
            Take(next);
            next.Until(() => next.Sees(Role.Button, "Reject all"));
        }
        Assert.DoesNotContain("unseen_bonus", File.ReadAllText(Path.Combine(folder, "preferences.json")));

        static void Take(AppDriver app)
        {
            app.Start();
            app.UntilHome();
            app.Until(() => app.SeesText(gift));
            app.Wait(1);
            app.FindAll(Role.Button).First(static button => button.Label == "Claim").Press();
        }
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
