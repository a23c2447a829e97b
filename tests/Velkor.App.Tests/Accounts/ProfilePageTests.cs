using Velkor.App.Tests.Shell;
using Velkor.Backend.Controls;
using Velkor.Engine;
using Velkor.Gifts;
using Velkor.Redemption;
using Velkor.Testing;

namespace Velkor.App.Tests.Accounts;

public sealed class ProfilePageTests() : ShellTest(isMember: true)
{
    const string Find = "users://profiles/find_one_with_options";

    static readonly ProfileViewModel greta = new("c0113c70-0000-4000-8000-000100000010", "HannesRookies");

    [Fact]
    public void Whoever_cannot_be_fetched_is_no_one_with_nothing()
    {
        App.Backend.Controls.Fail(Find, new RouteFailure { Status = 500 });
        App.ExpectError(Find);
        Open(LayoutDefinitions.GetOtherUserProfileScreen(greta));
        App.Until(() => App.Sees(Role.Button, "Try again"));
        Assert.False(App.Sees(Role.Button, "Follow"));
        App.Backend.Controls.RestoreRoutes();
        App.Find(Role.Button, "Try again").Press();
        App.Until(() => App.SeesText("HannesRookies") && App.Sees(Role.Button, "Follow"));
    }

    [Fact]
    public void What_is_refused_says_so_and_changes_nothing()
    {
        Open(LayoutDefinitions.GetOtherUserProfileScreen(greta));
        App.Until(() => App.Sees(Role.Button, "Follow"));
        App.Backend.Controls.Fail("users://social/ignore", new RouteFailure { Status = 500 });
        App.ExpectError("users://social/ignore");
        App.Find(Role.Button, "Block or report").Press();
        App.Wait(0.5);
        App.Find(Role.Button, "Block").Press();
        App.Wait(0.5);
        App.FindAll(Role.Button).Last(static button => button.Label == "Block").Press();
        App.Until(() => App.SeesText("did not work") || App.Sees(Role.Button, "OK"));
        App.Find(Role.Button, "OK").Press();
        App.Until(() => ProfileManager.Existing.Current!.IgnoredUsers.Count == 0 && App.Sees(Role.Button, "Follow"));
    }

    [Fact]
    public void Whoever_follows_somebody_who_has_blocked_them_is_not_sent_to_try_again()
    {
        using var frieda = App.NewClient();
        App.Meanwhile(() => frieda.BecomeMember("FRIEDA"));
        App.Meanwhile(() => frieda.Post("users://social/ignore", $$"""{"target_id": "{{ProfileManager.Existing.ProfileId}}", "ignore": true}"""));
        Open(LayoutDefinitions.GetOtherUserProfileScreen(new ProfileViewModel(frieda.Profile!, "FRIEDA")));
        App.Until(() => App.Sees(Role.Button, "Follow"));
        App.ExpectError("This person can't be followed");
        App.Find(Role.Button, "Follow").Press();
        App.Until(() => App.SeesText("You can't follow this collector."));
    }

    [Fact]
    public void Whoever_follows_somebody_on_a_slow_line_is_not_offered_the_same_again()
    {
        Open(LayoutDefinitions.GetOtherUserProfileScreen(greta));
        App.Until(() => App.Sees(Role.Button, "Follow"));
        App.Backend.Controls.Delay(Find, TimeSpan.FromSeconds(20));
        App.Find(Role.Button, "Follow").Press();
        App.Until(() => App.Sees(Role.Button, "Unfollow"));
        // a link can lead away before the answer comes
        App.Backend.Controls.Delay("users://social/follow", TimeSpan.FromSeconds(2));
        App.Find(Role.Button, "Unfollow").Press();
        App.Wait(1);
        Open(LayoutDefinitions.GetHomeScreen(), clearStack: true);
        App.Until(() => ProfileManager.Existing.Current!.Following.Count == 0);
    }

    [Fact]
    public void Whoever_looks_at_their_page_sees_that_somebody_begins_to_follow_them()
    {
        using var frieda = App.NewClient();
        App.Meanwhile(() => frieda.BecomeMember("FRIEDA"));
        Open(LayoutDefinitions.GetLocalUserProfileScreen(OwnProfile.Current.Model));
        App.Until(() => App.Sees(Role.Button, "0 Followers"));
        App.Wait(2);
        App.Backend.Controls.ClearJournal();
        App.Meanwhile(() => frieda.Post("users://social/follow", $$"""{"target_id": "{{ProfileManager.Existing.ProfileId}}", "follow": true}"""));
        App.Until(() => App.Sees(Role.Button, "1 Follower"));
        // nothing waits for them anywhere that has not waited before
        App.Wait(2);
        Assert.DoesNotContain(App.Backend.Controls.Journal, static call => call.Route.EndsWith("claimable_count", StringComparison.Ordinal));
    }

    [Fact]
    public void What_somebody_does_on_another_device_is_seen_on_the_page_that_is_open_here()
    {
        using var elsewhere = App.NewClient();
        elsewhere.Token = QurelPlayerPrefs.p_VorsaneToken.p_Value;
        Open(LayoutDefinitions.GetOtherUserProfileScreen(greta));
        App.Until(() => App.Sees(Role.Button, "Follow"));
        App.Meanwhile(() => elsewhere.Post("users://social/follow", $$"""{"target_id": "{{greta.Id}}", "follow": true}"""));
        App.Until(() => App.Sees(Role.Button, "Unfollow"));
        Open(LayoutDefinitions.GetLocalUserProfileScreen(OwnProfile.Current.Model));
        App.Until(() => App.SeesText("Online"));
        App.Wait(1);
        App.Meanwhile(() => elsewhere.Post("users://profiles/set_online_status", """{"online_status_preference": "offline_always"}"""));
        App.Until(() => App.SeesText("Offline"));
    }

    [Fact]
    public void Nobodys_page_is_empty()
    {
        App.Wait(12);
        Open(LayoutDefinitions.GetOtherUserProfileScreen(greta));
        App.Until(() => App.Sees(Role.Button, "Follow"));
        App.Wait(2);
        foreach (var shape in new WindowShape[] { new(750, 1334), new(1600, 1000), new(400, 700) }) App.Screenshot("profile", shape);
        App.Find(Role.Button, "100 Trade list").Press();
        Settle();
        App.Until(() => App.SeesText("HannesRookies"));
        App.Wait(1);
        App.Screenshot("profile-trade-list", new WindowShape(750, 1334));
        App.Press(Key.Escape);
        Settle();
        App.Find(Role.Button, "Face").Press();
        App.Until(() => App.FindAll(Role.Dialog).Count == 1);
        App.Press(Key.Escape);
        App.Wait(0.5);
        Open(LayoutDefinitions.GetLocalUserProfileScreen(OwnProfile.Current.Model));
        App.Until(() => App.Sees(Role.Button, "Customize"));
        App.Wait(2);
        foreach (var shape in new WindowShape[] { new(750, 1334), new(1600, 1000) }) App.Screenshot("own-profile", shape);
        App.Await(() => RewardClaim.Take("box", static _ => MysteryBoxService.Instance.Claim(), static answer => answer.RedemptionResponse));
        App.Resize(new WindowShape(750, 1800));
        App.Until(() => App.SeesText("New in your collection"));
        App.Wait(2);
        foreach (var shape in new WindowShape[] { new(750, 1800), new(1600, 1000) }) App.Screenshot("own-profile-new-cards", shape);
    }
}

/// <summary>Where people have timelines, their posts can be hidden.</summary>
public sealed class MuteTests() : ShellTest("Zenquo", isMember: true)
{
    [Fact]
    public void In_a_wide_window_no_half_of_somebodys_page_stays_empty()
    {
        App.Resize(new WindowShape(1600, 1000));
        Open(LayoutDefinitions.GetOtherUserProfileScreen(new ProfileViewModel("c0113c70-0000-4000-8000-000900000010", "HannesRookies")));
        App.Until(() => App.Sees(Role.Button, "Follow"));
        App.Step();
        Assert.Equal(Axis.Vertical, App.Stage.Root.FindBelow("Halves")!.Get<StackGroup>()!.Direction);
    }

    [Fact]
    public void Posts_of_somebody_whom_one_follows_are_hidden_and_shown_again()
    {
        var person = new ProfileViewModel("c0113c70-0000-4000-8000-000900000010", "HannesRookies");
        Open(LayoutDefinitions.GetOtherUserProfileScreen(person));
        App.Until(() => App.Sees(Role.Button, "Follow"));
        App.Find(Role.Button, "Block or report").Press();
        App.Until(() => App.Sees(Role.Button, "Report"));
        Assert.False(App.Sees(Role.Button, "Mute"));
        App.Press(Key.Escape);
        App.Wait(0.5);
        App.Find(Role.Button, "Follow").Press(2);
        App.Until(() => App.Sees(Role.Button, "Unfollow"));
        App.Wait(3);
        foreach (var word in (string[])["Mute", "Unmute", "Mute"])
        {
            App.Find(Role.Button, "Block or report").Press();
            App.Until(() => App.Sees(Role.Button, word));
            App.Wait(0.5);
            App.Find(Role.Button, word).Press();
            App.Until(() => App.Sees(Role.Button, "Yes"));
            App.Wait(0.5);
            App.Find(Role.Button, "Yes").Press();
            App.Wait(1.5);
        }
        App.Screenshot("profile-zenquo", new WindowShape(750, 1334));
        App.Find(Role.Button, "Unfollow").Press();
        App.Until(() => App.Sees(Role.Button, "Follow"));
        App.Wait(3);
        App.Find(Role.Button, "Block or report").Press();
        App.Until(() => App.Sees(Role.Button, "Unmute"));
    }
}
