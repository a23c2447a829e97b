using Velkor.Browser;
using Velkor.Collectibles;
using Velkor.Engine;
using Velkor.Notifications;
using Velkor.Settings;
using Velkor.Testing;
using Velkor.UI;
using static Velkor.LayoutDefinitions;

namespace Velkor.App.Tests;

public sealed class NoticesTests : AppTest
{
    const string Campaigns = """
        {"campaign_event_data": {"tier_completed": [
            {"campaign_id": "a", "campaign_title": "Road to the Finals", "deeplink": "missions", "tier_id": "t", "tier_number": 3},
            {"campaign_id": "b", "campaign_title": "Second", "deeplink": "", "tier_id": "u", "tier_number": 1}]}}
        """;

    public NoticesTests()
    {
        App.PrepareApp().StartAsGuest();
        App.Until(() => App.Backend.Controls.EventSockets > 0, what: "The live channel");
    }

    void TellOfCampaigns()
    {
        App.Push(Campaigns);
        App.Until(() => App.SeesText("Road to the Finals"));
        App.Wait(0.5);
    }

    [Fact]
    public void Banners_run_out_one_after_the_other_and_lead_to_their_place()
    {
        TellOfCampaigns();
        App.Screenshot("toasters");
        Assert.True(App.Sees(Role.Button, "Clear all"));
        App.Wait(7);
        Assert.True(App.SeesText("Road to the Finals"));
        App.Wait(2);
        Assert.False(App.SeesText("Road to the Finals"));
        Assert.True(App.SeesText("Second"));
        App.Wait(9);
        Assert.False(App.SeesText("Second"));

        TellOfCampaigns();
        App.Find(Role.Button, "Road to the Finals Step 3 completed").Press();
        App.Until(() => App.FindAll(Role.Heading).Exists(heading => heading.Label == "Missions"));
    }

    [Fact]
    public void Banners_wait_while_the_menu_is_open_and_do_not_come_to_those_who_have_switched_them_off()
    {
        NavMenuToggle.Existing.SetVisible(true);
        App.Push(Campaigns);
        App.Wait(2);
        Assert.False(App.SeesText("Road to the Finals"));
        NavMenuToggle.Existing.SetVisible(false);
        App.Until(() => App.SeesText("Road to the Finals"));
        App.Find(Role.Button, "Clear all").Press();
        App.Wait(1);

        AppSettings.SetValueForSetting(AppSettings.TOASTERS_ENABLED, false);
        App.Push(Campaigns);
        App.Wait(2);
        Assert.False(App.SeesText("Road to the Finals"));
    }

    [Fact]
    public void Banners_do_not_run_out_below_a_popup_or_a_text()
    {
        TellOfCampaigns();
        var popup = PopupManager.Existing.Instantiate("It cannot be brought back.", "Delete this message?", "Delete", "Keep")!;
        App.Wait(20);
        popup.Close();
        App.Wait(2);
        WebBrowserView.LaunchURL("https://documents.velkor.example/terms");
        App.Wait(20);
        App.Press(Key.Escape);
        App.Wait(3);
        Assert.True(App.SeesText("Road to the Finals"));
        App.Wait(4);
        Assert.False(App.SeesText("Road to the Finals"));
    }

    [Fact]
    public void No_banner_comes_up_under_a_pointer_that_is_in_use()
    {
        TellOfCampaigns();
        App.Find(Role.Button, "Road to the Finals Step 3 completed").Hover();
        App.Until(() => !App.SeesText("Second"), 20);
        App.Push(Campaigns);
        App.Wait(3);
        Assert.False(App.SeesText("Road to the Finals"));
        App.Until(() => App.SeesText("Road to the Finals"));
    }

    [Fact]
    public void Whoever_presses_a_banner_twice_presses_nothing_behind_it()
    {
        var pressed = 0;
        App.Open(root => root.AddPanel("Behind", Color.Black, 0).Fill().Pressable(() => pressed++));
        foreach (var button in (string[])["Clear all", "Close", "Road to the Finals Step 3 completed"])
        {
            TellOfCampaigns();
            App.FindAll(Role.Button).Last(found => found.Label == button).Press(2);
            App.Wait(1);
            Assert.Equal(0, pressed);
            ToasterManager.Existing.DismissAll();
        }
    }

    [Fact]
    public void Banners_keep_off_the_buttons_at_the_foot_of_a_screen()
    {
        var card = App.Await(static () => CollectibleManager.Existing.GetCollectiblesAsync(null, null, "all", "", ProfileManager.Existing.ProfileId, 1, 1))!;
        foreach (var (screen, button) in ((LayoutTemplateData, string)[])[(GetArcadeScreen(), "Spin"), (GetLocalUserCollectibleDetailScreen(new() { CollectibleList = card }), "Favourite")])
        {
            using (App.Run.Enter()) Navigator.Open(screen);
            App.Until(() => App.Sees(Role.Button, button));
            TellOfCampaigns();
            App.Find(Role.Button, button).Hover();
            ToasterManager.Existing.DismissAll();
        }
    }

    [Fact]
    public void Many_offers_of_one_person_do_not_cover_the_screen_for_minutes()
    {
        var pressed = "";
        for (var number = 1; number <= 20; number++)
            ToasterManager.Existing.Show(new NoticeToaster(new Notice($"{number}", "Rowena offers you a trade", "Have a look.", $"trade:{number}"), notice => pressed = notice.Id));
        App.Until(() => App.SeesText("Rowena"));
        App.Wait(9);
        App.Find(Role.Button, "Rowena offers you a trade Have a look.").Press();
        Assert.Equal("20", pressed);
        App.Wait(1);
        Assert.False(App.SeesText("Rowena"));
    }

    [Fact]
    public void Banners_say_all_that_has_happened()
    {
        foreach (var (title, text) in ((string, string)[])[("HannesRookies declines your trade", "Whoever follows you sees what you collect."), ("HannesRookies möchte mit dir tauschen", "Vielleicht passt ein anderes Angebot besser.")])
        {
            ToasterManager.Existing.Show(new NoticeToaster(new Notice(title, title, text, "trade"), static _ => { }));
            App.Until(() => App.SeesText(title));
            App.Wait(0.5);
            Assert.Empty(Legibility.FindCutWords(App, []));
            ToasterManager.Existing.DismissAll();
        }
    }

    [Fact]
    public void News_of_the_server_reach_people_who_want_them()
    {
        App.Until(() => App.Backend.Controls.Journal.Any(entry => entry.Route.EndsWith("get_notification_settings")), seconds: 20);
        using var other = App.NewClient();
        void Follow(bool follow) => App.Meanwhile(() => other.Post("users://social/follow", $$"""{"target_id": "{{ProfileManager.Existing.ProfileId}}", "follow": {{(follow ? "true" : "false")}}}"""));
        App.Meanwhile(other.BecomeGuest);
        Follow(true);
        App.Until(() => App.SeesText("follows you"));
        App.Wait(10);
        Follow(false);

        AppSettings.SetValueForSetting(AppSettings.ALLOW_NEW_FOLLOWER_NOTIFICATIONS, false);
        GlobalEventDispatcher.Existing.dispatcher.Dispatch(new PushNotificationToggledEvent());
        App.Wait(1);
        Follow(true);
        App.Wait(2);
        Assert.False(App.SeesText("follows you"));
    }

    [Fact]
    public void Something_to_wait_for_is_told_at_its_time_unless_nobody_wants_to_hear_of_it()
    {
        var notices = LocalNotificationManager.Existing;
        var now = App.Clock.GetUtcNow();
        notices.Plan(NoticeKind.Coins, "purse", now.AddMinutes(1));
        notices.Plan(NoticeKind.Fusion, "short", now.AddMinutes(2));
        notices.Plan(NoticeKind.MysteryBox, "box", now.AddMinutes(1));
        AppSettings.Turn(AppSettings.ALLOW_MYSTERY_BOX_NOTIFICATIONS, false);
        // whoever only tries a switch misses nothing
        AppSettings.Turn(AppSettings.ALLOW_NOTIFICATIONS, false);
        App.Wait(5);
        AppSettings.Turn(AppSettings.ALLOW_NOTIFICATIONS, true);
        App.Wait(54);
        Assert.False(App.SeesText("A free gift is ready for you."));
        App.Until(() => App.SeesText("A free gift is ready for you."));
        App.Wait(63);
        Assert.False(App.SeesText("Your craft is ready!"));
        Assert.False(App.SeesText("Your mystery box is ready."));
    }

    [Fact]
    public void Whoever_wakes_their_computer_shortly_before_the_time_is_not_told_minutes_late()
    {
        LocalNotificationManager.Existing.Plan(NoticeKind.Coins, "purse", App.Clock.GetUtcNow().AddHours(10));
        App.Wait(1);
        App.Clock.Sleep(TimeSpan.FromHours(10) - TimeSpan.FromMinutes(1));
        App.Wait(50);
        Assert.False(App.SeesText("A free gift is ready for you."));
        App.Until(() => App.SeesText("A free gift is ready for you."), seconds: 30);
    }
}
