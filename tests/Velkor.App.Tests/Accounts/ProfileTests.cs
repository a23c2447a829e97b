using Velkor.Backend.Controls;
using Velkor.Profile;
using Velkor.Services;

namespace Velkor.App.Tests.Accounts;

public sealed class ProfileTests : AccountsTest
{
    static ProfileManager Manager => ProfileManager.Existing;

    [Fact]
    public void After_a_payout_everybody_shows_the_new_balance_and_then_the_new_score()
    {
        StartCollecting();
        var shown = new List<(int Coins, bool Animated)>();
        GlobalEventDispatcher.Existing.dispatcher.AddListener<ProfileHeaderUpdatedEvent>(
            e => shown.Add((e.model.profileViewModel.Coins, e.shouldAnimate)));
        Backend.ClearJournal();
        Call(() => Manager.UpdateCurrentUserProfile(Me.Data with { Coins = 7000 }));
        Assert.Equal(7000, OwnProfile.Current.Model!.Coins);
        App.Until(() => shown.Count == 2);
        App.Wait(1);
        Assert.Equal([(7000, true), (1000, true)], shown);
        Assert.Single(Asked("users://profiles/find_one"));

        // an answer about somebody else must not become mine
        Manager.UpdateCurrentUserProfile(new ProfileData { Id = "other", Coins = 1 }, pullAgainToUpdateCollectionScore: false);
        Assert.Equal(1000, Me.Coins);
    }

    [Fact]
    public void What_is_bought_on_another_device_is_paid_here_at_once()
    {
        StartCollecting();
        using var elsewhere = App.NewClient();
        elsewhere.Token = QurelPlayerPrefs.p_VorsaneToken.p_Value;
        // it is told once, however long the server then has no answer
        const string Look = "users://profiles/find_one_with_social";
        Backend.Fail(Look, new RouteFailure { Status = 503, Times = 3 });
        App.ExpectError(Look);
        App.Meanwhile(() => elsewhere.Post("store://purchase", """{"store_item_id": "pack-pe311s", "operation_id": "elsewhere"}"""));
        App.Until(() => OwnProfile.Current.Model!.Coins == 0, seconds: 30);
        App.Wait(1);

        // what was done here is known here, and a sign of life changes nothing
        Backend.ClearJournal();
        Assert.True(App.Await(() => Manager.SetStatusPreference(ProfileManager.STATUS_AWAY_ALWAYS)));
        App.Meanwhile(() => elsewhere.Get("users://profiles/active"));
        App.Wait(2);
        Assert.Empty(Asked(Look));
    }

    [Fact]
    public void People_are_found_followed_and_blocked()
    {
        StartCollecting();
        var id = RegisterElsewhere("BERTHOLD");
        var (found, count) = App.Await(() => Manager.SearchProfilesWithCount(new ProfileSearchRequest("THOL"))).Data!;
        Assert.Equal((id, 1), (Assert.Single(found).Id, count));

        Assert.True(App.Await(() => Manager.Social.Follow(id, true)).IsSuccess);
        Me.Follow(id);
        Assert.Equal(["BERTHOLD"], Names(new(Me.Id) { Following = true }));
        Assert.True(App.Await(() => Manager.GetProfileWithId(id)).Following);

        // the first attempt to block fails: the second one must still reach the backend
        Backend.Fail("users://social/ignore", new RouteFailure { Status = 500, Times = 3 });
        App.ExpectError("users://social/ignore");
        Assert.False(App.Await(() => Manager.Social.SetIgnored(id, true)));
        Assert.True(Me.IgnoredUsers.ContainsKey(id));
        Assert.True(App.Await(() => Manager.Social.SetIgnored(id, true)));
        Assert.Equal((0, 0), (Me.FollowingCount, Me.Following.Count));
        Assert.Equal(["BERTHOLD"], Names(new(Me.Id) { Ignored = true }));
        Assert.Empty(Names(new(Me.Id) { Following = true }));

        List<string> Names(SocialService.SocialProfRequest request) =>
            [.. App.Await(() => Manager.Social.GetUserSocialList(request)).Select(profile => profile.Username)];
    }

    [Fact]
    public void Whoever_was_looked_at_last_is_not_fetched_again()
    {
        StartCollecting();
        string[] people = [.. Enumerable.Range(0, 2).Select(_ =>
        {
            using var other = App.NewClient();
            return App.Meanwhile(other.BecomeGuest).Profile!;
        })];
        Backend.ClearJournal();
        foreach (var id in (string[])[people[0], people[0], Me.Id, people[1], people[0]])
            Assert.Equal(id, App.Await(() => Manager.GetProfileWithId(id)).Id);
        Assert.Equal(3, Asked("users://profiles/find_one_with_options").Count());
    }

    [Fact]
    public void A_view_model_of_nobody_in_particular_is_ones_own()
    {
        StartCollecting();
        Assert.Equal((Me.Id, "Guest", Me.Coins, "offline"), (Own.Id, Own.Username, Own.Coins, Own.Status));
        Assert.Equal(("other", "ANNIKA", 0), (Other.Id, Other.Username, Other.Coins));
    }

    static ProfileViewModel Own => new();
    static ProfileViewModel Other => new("other", "ANNIKA");

    [Fact]
    public void Preferences_that_come_first_wait_for_their_profile()
    {
        StartCollecting();
        Assert.True(App.Await(() => Manager.SetPreferences(new PrivacyPreferences { DataTracking = true, Version = "1" })));
        Assert.True(Me is { HasPreferences: true, PrivacyPreferences.DataTracking: true });
        Backend.Delay("users://profiles/find_one_with_social", TimeSpan.FromSeconds(2));
        var id = Me.Id;
        Manager.SetProfileId("nobody");
        Manager.SetProfileId(id);
        Assert.True(App.Await(async () => await Manager.GetPreferences() && await Manager.FetchBundleCurrentProfile()));
        Assert.True(Me.PrivacyPreferences!.DataTracking);
    }

    [Fact]
    public void An_erased_account_leaves_nothing_on_the_device()
    {
        StartCollecting();
        var (id, token) = (Me.Id, QurelPlayerPrefs.p_VorsaneToken.p_Value);
        var erased = new UserData { AuthType = "GDPR", Username = "QUREL_GDPR_1" };
        Manager.UpdateCurrentUserProfile(Me.Data with { User = erased }, pullAgainToUpdateCollectionScore: false);
        Assert.Equal(User.GDPR_USERNAME_DISPLAY, QurelPlayerPrefs.p_Name.p_Value);
        Assert.NotEqual((id, token), (QurelPlayerPrefs.p_VorsaneProfileId.p_Value, QurelPlayerPrefs.p_VorsaneToken.p_Value));
    }
}
