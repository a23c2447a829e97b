using Velkor.App.Tests.Shell;
using Velkor.Arcade;
using Velkor.Backend.Controls;
using Velkor.Campaigns;
using Velkor.Engine;
using Velkor.Testing;
using Velkor.Trade;
using Velkor.UI;

namespace Velkor.App.Tests;

public sealed class CampaignTests() : ShellTest(isMember: true)
{
    static readonly WindowShape Phone = new(750, 1334);

    CampaignData Running => App.Await(() => CampaignService.Instance.FindCampaignHub(default)).Data!.First(static campaign => campaign.Status is "live" or "completed");

    void Give(string bundle) => App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, bundle));

    void OpenPacks(int count)
    {
        Give($$"""{"packs": {"pack-pellan-daily": {{count}} } }""");
        var packs = App.Await(() => Velkor.Services.Packs.PacksService.Instance.FindSealedPacks("profile", ProfileManager.Existing.ProfileId)).Data!;
        App.Await(() => Velkor.Services.Packs.PacksService.Instance.OpenPacksAsync([.. packs.Take(count).Select(static pack => pack.Id)]));
    }

    [Fact]
    public void A_journey_is_joined_walked_and_paid()
    {
        Open(LayoutDefinitions.GetCampaignHubScreen());
        App.Until(() => App.SeesText("All campaigns"));
        App.Wait(1);
        App.Screenshot("campaigns", Phone);
        var campaign = Running;
        App.Find(Role.Button, campaign.Title!).Press();
        Settle();
        App.Resize(new WindowShape(750, 1900));
        App.Until(() => App.Sees(Role.Button, "Join"));
        App.Wait(1);
        App.Screenshot("campaign-join", new WindowShape(750, 1900));
        App.Resize(new WindowShape(750, 1900));
        App.Find(Role.Button, "Join").Press();
        App.Until(() => !App.Sees(Role.Button, "Join"));
        App.Until(() => App.SeesText("Events"));
        OpenPacks(5);
        App.Until(() => App.Sees(Role.Button, "Claim"));
        App.Wait(6);
        App.Screenshot("campaign-first", new WindowShape(750, 1900));
        var coins = ProfileManager.Existing.Current!.Coins;
        App.Find(Role.Button, "My campaigns").Press();
        App.Wait(2);
        App.Backend.Controls.Delay("campaigns://campaigns/overview", TimeSpan.FromSeconds(8));
        App.FindAll(Role.Button).Last(static button => button.Label == "Claim").Press();
        App.Until(() => ProfileManager.Existing.Current!.Coins == coins + 300);
        App.Wait(1);
        // neither there nor on the map below
        Assert.False(App.Sees(Role.Button, "Claim"));
        App.Press(Key.Escape);
        App.Backend.Controls.RestoreRoutes();
        App.Until(() => App.SeesText("10") && App.SeesText("30"));
        App.Wait(1);
        App.Screenshot("campaign-second", new WindowShape(750, 1900));
        Assert.Equal(1, Running.JoinedJourney!.CompletedTierCount);

        App.Find(Role.Button, "My campaigns").Press();
        App.Wait(2);
        App.Screenshot("campaign-tray", Phone);
    }

    [Fact]
    public void What_somebody_has_joined_and_reached_is_told_wherever_they_are()
    {
        var id = Running.Id;
        Open(LayoutDefinitions.GetMissionsScreen());
        Assert.False(App.Sees(Role.Button, "My campaigns"));
        using var elsewhere = App.NewClient();
        elsewhere.Token = QurelPlayerPrefs.p_VorsaneToken.p_Value;
        App.Meanwhile(() => elsewhere.Post("campaigns://journeys/join", $$"""{"campaign_id": "{{id}}", "journey_id": "{{id}}"}"""));
        App.Until(() => App.Sees(Role.Button, "My campaigns"));
        OpenPacks(5);
        App.Until(() => App.SeesText("Step 1 completed"));
        App.Wait(1);
        App.Screenshot("campaign-banner", Phone);
        App.FindAll(Role.Button).First(static button => button.Label.EndsWith("Step 1 completed")).Press();
        App.Until(() => App.Sees(Role.Button, "Claim"));
        App.Wait(1);
        Assert.False(App.SeesText("Step 1 completed"));

        // whoever is called by the number on the small map need not search for it
        App.Find(Role.Button, "My campaigns").Press();
        App.Until(() => App.FindAll(Role.Button).Exists(static button => button.Label == "Claim" && button.Object.Path.Contains("/CampaignTray/")));
        App.Wait(1);
        App.Screenshot("campaign-tray-ready");
        // nor when they come again, wherever they had scrolled to
        var tray = App.Stage.Root.GetBelow<CampaignTray>()!.Owner.GetBelow<ScrollView>()!;
        tray.DistanceFromTop = 100;
        App.Press(Key.Escape);
        App.Wait(1);
        App.Find(Role.Button, "My campaigns").Press();
        App.Wait(1);
        Assert.Equal(0, tray.DistanceFromTop, 1f);
    }

    [Fact]
    public void What_helps_with_a_task_is_seen_in_full_before_it_is_bought()
    {
        Give("""{"coins": 1000}""");
        App.Await(() => ProfileManager.Existing.RefreshCurrentProfile());
        var (id, coins) = (Running.Id, ProfileManager.Existing.Current!.Coins);
        App.Await(() => CampaignService.Instance.Join(id));
        App.Resize(new WindowShape(750, 1900));
        App.Backend.Controls.Fail("store://products/find_by_id_for_profile", new RouteFailure { Times = 1 });
        App.ExpectError("find_by_id_for_profile");
        Open(LayoutDefinitions.GetCampaignJourneyScreen(id, false));
        Found Offer() => App.FindAll(Role.Button).First(static button => button.Label.EndsWith("800 coins"));
        App.Until(() => App.FindAll(Role.Button).Exists(static button => button.Label.EndsWith("800 coins")));
        Offer().Press();
        App.Until(() => App.Sees(Role.Button, "Buy 800 coins"));
        App.Wait(1);
        App.Screenshot("offer-of-a-task", Phone, new WindowShape(400, 700));
        App.Find(Role.Button, "Cancel").Press();
        App.Until(() => !App.Sees(Role.Button, "Buy 800 coins"));
        Assert.Equal(coins, ProfileManager.Existing.Current!.Coins);
        App.Resize(new WindowShape(750, 1900));
        Offer().Press();
        App.Until(() => App.Sees(Role.Button, "Buy 800 coins"));
        App.Find(Role.Button, "Buy 800 coins").Press();
        App.Until(() => ProfileManager.Existing.Current!.Coins == coins - 800);

        // the page is written anew, and what is sold at its end stays before the person's eyes
        App.Resize(Phone);
        App.Wait(1);
        var page = App.Stage.Root.GetAllBelow<Button>().Find(static button => button.IsRunning && button.Label.EndsWith("800 coins"))!.Owner.GetAbove<ScrollView>()!;
        using (App.Run.Enter()) page.VerticalPosition = 0;
        var place = page.DistanceFromTop;
        using (App.Run.Enter()) CampaignClaim.TellChange();
        App.Wait(1);
        Assert.Equal(place, page.DistanceFromTop);
    }

    [Fact]
    public void Whoever_has_done_one_of_two_tasks_sees_the_reward_and_is_sold_nothing_for_the_other_one()
    {
        Give("""{"tickets": 30}""");
        var id = Running.Id;
        App.Await(() => CampaignService.Instance.Join(id));
        for (var spin = 0; spin < 6; spin++)
        {
            var wheel = App.Await(() => ArcadeService.Instance.Find(default)).Data!;
            Assert.True(App.Await(() => ArcadeService.Instance.Play(wheel)).IsSuccess);
        }
        Open(LayoutDefinitions.GetCampaignJourneyScreen(id, false));
        App.Until(() => App.Sees(Role.Button, "Claim"));
        App.Wait(1);
        Assert.DoesNotContain(App.FindAll(Role.Button), static button => button.Label.EndsWith("coins"));

        // nor does the one reward call twice when both are done
        OpenPacks(5);
        App.Resize(new WindowShape(750, 1900));
        using (App.Run.Enter()) CampaignClaim.TellChange();
        App.Until(() => App.FindAll(Role.Button).Count(static button => button.Label == "Claim") == 2);
        Assert.Single(App.FindAll(Role.Button), static button => button.Label == "Claim" && button.Object.Get<Panel>()!.Color == Theme.Current.Accent);
    }

    [Fact]
    public void A_journey_that_is_done_says_so_beside_its_words()
    {
        App.Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(60);
        if (Running.EndAt - App.Clock.GetUtcNow().UtcDateTime < TimeSpan.FromDays(8)) App.Clock.Advance(Running.EndAt - App.Clock.GetUtcNow().UtcDateTime + TimeSpan.FromHours(1));
        var (id, me) = (Running.Id, ProfileManager.Existing.ProfileId);
        App.Await(() => CampaignService.Instance.Join(id));
        OpenPacks(5);
        Claim(0, "packs");
        OpenPacks(30);
        Claim(1, "cards");
        using var friend = App.NewClient();
        App.Meanwhile(() => friend.BecomeMember("FRIEDA"));
        App.Meanwhile(() => App.Backend.Controls.Grant(friend.Profile!, """{"collectibles": {"pe2611002": 4} }"""));
        Give("""{"collectibles": {"pe3111001": 4} }""");
        for (var trade = 0; trade < 3; trade++)
        {
            var offer = App.Meanwhile(() => friend.Post("trading://trades/create", $$$"""{"to_id": "{{{me}}}", "from_definition_ids": {"pe2611002": 1}, "to_definition_ids": {"pe3111001": 1}}""")).Data.GetProperty("id").GetString()!;
            Assert.True(App.Await(async () => await TradeService.Instance.Accept((await TradeService.Instance.FindOne(offer, default)).Data!, offer)).IsSuccess);
        }
        Claim(2, "trades");
        App.Resize(new WindowShape(750, 1900));
        Open(LayoutDefinitions.GetCampaignJourneyScreen(id, false));
        App.Until(() => App.SeesText("All done"));
        App.Wait(1);
        App.Screenshot("campaign-done", new WindowShape(750, 1900));
        var done = App.FindText("All done").Object;
        var note = done.GetAbove<TipNote>()!.Owner;
        var stamp = SeenPlace.Of(done, note);
        Assert.DoesNotContain(note.GetAllBelow<Label>(), label => label.IsRunning && label.Owner != done && LiesBelow(SeenPlace.Of(label.Owner, note)));

        void Claim(int tier, string task) => Assert.True(App.Await(() => CampaignService.Instance.ClaimTier(id, $"{id}.{tier}", task, task)).IsSuccess);
        bool LiesBelow(SeenPlace words) =>
            Math.Abs(words.Middle.X - stamp.Middle.X) < (words.Size.X + stamp.Size.X) / 2 && Math.Abs(words.Middle.Y - stamp.Middle.Y) < (words.Size.Y + stamp.Size.Y) / 2;
    }

    [Fact]
    public void Whoever_waits_for_a_campaign_can_join_as_soon_as_it_begins()
    {
        App.Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(60);
        App.Clock.Advance(Running.EndAt - App.Clock.GetUtcNow().UtcDateTime - TimeSpan.FromSeconds(15));
        var next = App.Await(() => CampaignService.Instance.FindCampaignHub(default)).Data!.First(static campaign => campaign.IsComing);
        Open(LayoutDefinitions.GetCampaignJoinScreen(next.Id));
        App.Until(() => App.SeesText("Coming soon"));
        App.Until(() => App.Sees(Role.Button, "Join"), seconds: 20);
    }

    /// <summary>A run that was begun on another device, and whose time has run out.</summary>
    [Fact]
    public void A_run_that_has_failed_is_begun_anew_in_the_tray()
    {
        App.Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(60);
        if (Running.EndAt - App.Clock.GetUtcNow().UtcDateTime < TimeSpan.FromDays(8)) App.Clock.Advance(Running.EndAt - App.Clock.GetUtcNow().UtcDateTime + TimeSpan.FromHours(1));
        var id = Running.Id;
        App.Await(() => CampaignService.Instance.Join(id));
        Open(LayoutDefinitions.GetCampaignJourneyScreen(id, false));
        App.Until(() => App.Sees(Role.Button, "2"));

        // the way ahead is seen without the server
        App.Backend.Controls.Fail("campaigns://campaigns/overview", new());
        App.Find(Role.Button, "2").Press();
        App.Until(() => App.SeesText("30"));
        App.Backend.Controls.RestoreRoutes();

        // others have the name of the card that ends a run: whoever is not sure looks at it
        App.Find(Role.Button, "3").Press();
        App.Until(() => App.FindAll(Role.Button).Exists(IsBeware));
        App.FindAll(Role.Button).Find(IsBeware)!.Press();
        App.Until(() => App.SeesText("Not yours"));

        Give("""{"packs": {"pack-pellan-daily": 30}}""");
        foreach (var task in new[] { "packs", "cards" })
        {
            var packs = App.Await(() => Velkor.Services.Packs.PacksService.Instance.FindSealedPacks("profile", ProfileManager.Existing.ProfileId)).Data!;
            App.Await(() => Velkor.Services.Packs.PacksService.Instance.OpenPacksAsync([.. packs.Take(task == "packs" ? 5 : 25).Select(static pack => pack.Id)]));
            Assert.True(App.Await(() => CampaignService.Instance.ClaimTier(id, $"{id}.0", task, task)).IsSuccess);
        }
        using (App.Run.Enter()) Navigation.NavigateHome();
        Settle();
        App.Clock.Advance(TimeSpan.FromDays(5.1));
        Open(LayoutDefinitions.GetCampaignHubScreen());
        App.Until(() => App.Sees(Role.Button, "My campaigns"));
        App.Find(Role.Button, "My campaigns").Press();
        App.Resize(new WindowShape(750, 1900));
        App.Until(() => App.Sees(Role.Button, "Start again"));
        App.Wait(1);
        App.Screenshot("campaign-tray-failed", Phone);
        App.Press(Key.Escape);
        // seen without scrolling
        App.Resize(Phone);
        Open(LayoutDefinitions.GetCampaignJourneyScreen(id, false));
        App.Until(() => App.Sees(Role.Button, "Start again"));
        App.Resize(new WindowShape(750, 1900));
        Open(LayoutDefinitions.GetMissionsScreen());
        App.Find(Role.Button, "My campaigns").Press();
        App.Until(() => App.Sees(Role.Button, "Start again"));
        App.Wait(1);
        App.Backend.Controls.Fail("campaigns://journeys/restart", new RouteFailure { LosesAnswer = true, Times = 1 });
        App.ExpectError("journeys/restart");
        foreach (var news in new[] { "my_campaigns", "overview" }) App.Backend.Controls.Delay($"campaigns://campaigns/{news}", TimeSpan.FromSeconds(20));
        App.Find(Role.Button, "Start again").Press();
        App.Until(() => !App.Sees(Role.Button, "Start again"));
        // nor on the map, for whoever goes back to it
        App.Press(Key.Escape);
        App.Wait(1);
        App.Press(Key.Escape);
        Settle();
        Assert.False(App.Sees(Role.Button, "Start again"));
        App.Backend.Controls.RestoreRoutes();
        Assert.Equal((0, "in_progress"), (Running.JoinedJourney!.CompletedTierCount, Running.JoinedJourney.Status));

        // the first reward came before: the same step only leads on, and says so
        App.Find(Role.Button, "My campaigns").Press();
        App.Until(() => App.SeesText("You have had the reward"));
        App.Wait(1);
        OpenPacks(5);
        App.Until(() => App.Sees(Role.Button, "Claim"));
        App.FindAll(Role.Button).Last(static button => button.Label == "Claim").Press();
        App.Until(() => App.SeesText("On to the next step"));
        Assert.Equal(1, Running.JoinedJourney!.CompletedTierCount);
    }

    static bool IsBeware(Found button) => button.Object.Path.Contains("/Beware/", StringComparison.Ordinal);

    [Fact]
    public void What_was_reached_is_not_left_behind_unasked_and_can_be_had_after_the_end()
    {
        App.Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(60);
        var campaign = Running;
        App.Await(() => CampaignService.Instance.Join(campaign.Id));
        OpenPacks(5);
        Open(LayoutDefinitions.GetCampaignHubScreen());
        App.Until(() => App.Sees(Role.Button, "Leave"));
        App.Find(Role.Button, "Leave").Press();
        App.Until(() => App.SeesText("You lose the reward"));
        App.Find(Role.Button, "Cancel").Press();
        App.Clock.Advance(campaign.EndAt - App.Clock.GetUtcNow().UtcDateTime + TimeSpan.FromHours(1));
        Open(LayoutDefinitions.GetCampaignJourneyScreen(campaign.Id, false));
        App.Until(() => App.Sees(Role.Button, "Claim"));
        Assert.False(App.Sees(Role.Button, "Play"));
    }
}
