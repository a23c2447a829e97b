using Velkor.Backend.Controls;
using Velkor.Collectibles;
using Velkor.Core.AdjustableVisuals;
using Velkor.Engine;
using Velkor.Home;
using Velkor.Redemption;
using Velkor.Testing;
using Velkor.UI;

namespace Velkor.App.Tests.Redemption;

public sealed class OpeningTests : AppTest
{
    public OpeningTests()
    {
        App.WatchesCelebrations = true;
        App.PrepareApp().StartAsGuest();
    }

    bool IsCelebrating => App.Sees(Role.Button, "Close");

    RedemptionResponseData Grant(string bundle) =>
        JsonMapper.Read<RedemptionResponseData>(App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, bundle)))!;

    void OpenFromHome()
    {
        App.Until(() => App.Sees(Role.Button, "Open"));
        App.Find(Role.Button, "Open").Press();
        App.Until(() => App.Sees(Role.Button, "Tear it open"));
    }

    /// <summary>Presses whatever leads on.</summary>
    void GoOnUntil(Func<bool> condition)
    {
        for (var presses = 0; !condition(); presses++)
        {
            Assert.True(presses < 60, "There is no end of it.");
            App.FindAll(Role.Button).FirstOrDefault(button => button.Label is "Continue" or "Done" or "Tear it open")?.Press();
            App.Wait(0.5);
        }
    }

    [Fact]
    public void A_new_guest_opens_the_first_pack_from_home()
    {
        OpenFromHome();
        App.Find(Role.Button, "Tear it open").Press();
        App.Until(() => App.SeesText("4 left"), seconds: 3);
        App.Screenshot("opening first card", new WindowShape(400, 700), new WindowShape(1600, 1000));
        GoOnUntil(() => App.SeesText("All yours"));
        App.Wait(0.5);
        App.Screenshot("opening all", new WindowShape(400, 700), new WindowShape(1600, 1000));
        App.FindAll(Role.Button).Last(static button => button.Label == "Continue").Press();
        App.Wait(2);
        App.Screenshot("opening progress");
        GoOnUntil(() => !IsCelebrating);
        App.Until(() => App.SeesText("2 packs are waiting"));
        // home knows of them, too
        App.Until(() => ProfileManager.Existing.Current!.CollectionScore == 10);
        App.Until(() => App.Stage.Root.GetAllBelow<CollectibleController>().Count(static card => card.Model is { IsAward: false, Set.SetName: "Playground 2025" }) == 5);
        App.Screenshot("opening home after");
    }

    [Fact]
    public void A_pack_rises_from_where_it_lies_and_goes_back_when_it_stays_shut()
    {
        App.Until(() => App.Sees(Role.Button, "Open"));
        var lying = App.Stage.Root.GetBelow<PackTable>()!.First!.Owner;
        App.Backend.Controls.Fail("packs://pack_instances/open", new RouteFailure { Status = 500 });
        App.ExpectError("pack_instances/open");
        App.ExpectError("HTTP 500");
        App.Find(Role.Button, "Open").Press();
        App.Wait(0.1);
        App.Screenshot("opening rises");
        Assert.Equal(0, lying.Get<Group>()!.Alpha);
        App.Until(() => App.Sees(Role.Button, "OK"));
        App.Find(Role.Button, "OK").Press();
        // home may have looked again meanwhile, and have laid it there anew
        App.Until(() => App.Stage.Root.GetBelow<PackTable>()!.First?.Owner.Get<Group>() is null or { Alpha: 1 });
        App.Until(() => App.Stage.Root.GetBelow<PackLift>() is null);

        App.Backend.Controls.RestoreRoutes();
        OpenFromHome();
        App.Until(() => App.Stage.Root.GetBelow<PackLift>() is null);
    }

    [Fact]
    public void What_was_opened_lies_there_no_longer_however_slow_the_server_is()
    {
        OpenFromHome();
        App.Backend.Controls.Delay("packs://pack_instances/find", TimeSpan.FromSeconds(5));
        GoOnUntil(() => !IsCelebrating);
        Assert.True(App.SeesText("2 packs are waiting"));
    }

    [Fact]
    public void Whoever_has_pressed_a_card_goes_on_by_keys()
    {
        OpenFromHome();
        App.Find(Role.Button, "Tear it open").Press();
        App.Until(() => App.SeesText("4 left"), seconds: 3);
        App.Wait(0.5);
        App.FindAll(Role.Button).First(static button => button.Object.GetAbove<TurnCard>() is { ShowsFront: true }).Press();
        App.Until(() => App.SeesText("3 left"), seconds: 3);
        App.Wait(0.5);
        App.Press(Key.Space);
        App.Until(() => App.SeesText("2 left"), seconds: 3);
        App.Wait(0.5);
        // also after a look back
        App.FindAll(Role.Button).First(static button => button.Object.GetAbove<SmallCards>() is not null).Press();
        App.Wait(1.5);
        App.Press(Key.Space);
        App.Until(() => App.SeesText("1 left"), seconds: 3);
    }

    [Fact]
    public void Whoever_presses_everything_twice_sees_each_card()
    {
        OpenFromHome();
        App.Find(Role.Button, "Tear it open").Press();
        // the first one is still coming, and is called for
        App.Until(() => App.SeesText("5 left"), seconds: 3);
        App.Wait(0.2);
        App.Press(Key.Enter);
        App.Wait(1.5);
        Assert.True(App.SeesText("4 left"));
        for (var left = 3; left > 0; left--)
        {
            App.Press(Key.Enter);
            App.Wait(0.1);
            App.Press(Key.Enter);
            App.Wait(1.5);
            Assert.True(App.SeesText($"{left} left"));
        }
    }

    [Fact]
    public void A_card_that_was_just_turned_can_be_held()
    {
        OpenFromHome();
        App.Find(Role.Button, "Tear it open").Press();
        App.Until(() => App.SeesText("4 left"), seconds: 3);
        App.Wait(0.5);
        App.Screenshot("opening shown");
        App.Find(Role.Button, "Look closely").Press();
        App.Wait(1);
        App.Screenshot("opening held");
        // the celebration's own lies behind it
        App.FindAll(Role.Button).Last(static button => button.Label == "Close").Press();
        App.Until(() => App.Stage.Root.GetBelow<InspectMode.InspectModeManager>() is null);
        Assert.True(App.SeesText("4 left"));
        App.Press(Key.Enter);
        App.Until(() => App.SeesText("3 left"), seconds: 3);
        App.Wait(0.5);
        // those that nobody has seen yet are no stops of the keyboard, which says their names
        var secrets = App.Stage.Root.GetAllBelow<TurnCard>().Select(static card => card.Card.FullName).ToHashSet();
        for (var i = 0; i < 9; i++)
        {
            App.Press(Key.Tab);
            if (App.Stage.Input.Selection.Current?.Get<IControl>()?.Label is { } name) secrets.Remove(name);
        }
        Assert.Equal(3, secrets.Count);
        GoOnUntil(() => !IsCelebrating);
    }

    [Theory]
    [InlineData("202", "Look closely")]
    [InlineData("204", "Touch the card")]
    public void A_card_with_a_film_plays_it_until_it_is_taken_into_the_hand(string front, string way)
    {
        var film = App.Await(() => CollectibleManager.Existing.GetCollectiblesAsync(null, null, "all", "", ProfileManager.Existing.ProfileId, 1, 0))!.First(card => card.PrimaryTemplateId == front);
        var ended = RedemptionAcquisitionHelper.AcquireAsync(Grant($$"""{"collectibles": {"{{film.Id}}": 1, "pe2711014": 1} }"""));
        GoOnUntil(() => Shown() is { IsPlaying: true, IsMuted: false });
        App.Until(() => App.SeesText("Film"), seconds: 4);
        App.Wait(0.5);
        App.Screenshot($"opening film {front}");
        App.Find(Role.Button, way).Press();
        App.Until(() => Shown() is { IsMuted: true } or { IsPlaying: false });
        App.Wait(3);
        App.Screenshot($"opening film {front} held");
        App.FindAll(Role.Button).Last(static button => button.Label == "Close").Press();
        App.Until(() => App.Stage.Root.GetBelow<InspectMode.InspectModeManager>() is null);
        App.Until(() => Shown() is { IsPlaying: true, IsMuted: false });
        GoOnUntil(() => ended.IsCompleted);

        Film? Shown() => App.Stage.Root.GetAllBelow<TurnCard>().Find(card => card.Card.Id == film.Id)?.Owner.GetBelow<Film>();
    }

    [Theory]
    [InlineData(null)]
    [InlineData(0.0)]
    [InlineData(0.3)]
    [InlineData(0.7)]
    [InlineData(1.3)]
    [InlineData(1.9)]
    [InlineData(3.0)]
    public void It_can_be_left_at_any_moment(double? afterTearing)
    {
        OpenFromHome();
        if (afterTearing is { } seconds)
        {
            App.Find(Role.Button, "Tear it open").Press();
            App.Wait(seconds);
        }
        // a short note takes no key from it
        PopupManager.Existing.ShowPassive("A short note");
        App.Step(2);
        // first to all cards at once, also for those who press everything twice, then out
        App.Press(Key.Escape);
        App.Wait(0.1);
        App.Press(Key.Escape);
        App.Until(() => App.SeesText("All yours"));
        App.Wait(0.5);
        App.Press(Key.Escape);
        // once too often
        App.Press(Key.Escape);
        App.Until(() => !IsCelebrating && App.SeesText("2 packs are waiting"));
        Assert.False(PopupManager.Existing.IsShowing);
        Assert.False(NavigationLocks.Current.IsLocked);
        App.Find(Role.Button, "Collection").Press();
        App.Wait(1);
        // also the cards that were still being made
        Assert.DoesNotContain(App.Lines, static line => line.Text.Contains("was not given", StringComparison.Ordinal));
    }

    [Fact]
    public void Whoever_has_had_enough_while_the_pack_still_rises_sees_its_cards_all_the_same()
    {
        App.Until(() => App.Sees(Role.Button, "Open"));
        App.Find(Role.Button, "Open").Press();
        App.Until(static () => RedemptionCelebrationManager.Instance is { IsPlaying: true });
        App.Press(Key.Escape);
        App.Until(() => App.SeesText("All yours"));
    }

    [Fact]
    public void Whatever_is_granted_is_celebrated_one_after_the_other()
    {
        var ends = new List<string>();
        Follow("coins", Grant("""{"coins": 1106, "gems": 20, "xp": 50}"""));
        // its answer is lost: it is asked for again, and nothing is missed
        App.Backend.Controls.Fail("packs://pack_instances/open", new RouteFailure { LosesAnswer = true, Times = 1 });
        App.ExpectError("can't connect");
        Follow("packs", Grant("""{"packs": {"pack-pellan-daily": 2}}"""));
        App.Until(() => App.SeesText("1,106"));
        App.Screenshot("opening coins");
        Assert.Empty(ends);
        GoOnUntil(() => App.Sees(Role.Button, "Tear it open"));
        Assert.Equal(["coins"], ends);
        GoOnUntil(() => !IsCelebrating);
        Assert.Equal(["coins", "packs"], ends);

        async void Follow(string what, RedemptionResponseData granted)
        {
            await RedemptionAcquisitionHelper.AcquireAsync(granted);
            ends.Add(what);
        }
    }

    [Fact]
    public void Another_pack_is_opened_behind_the_cards_and_what_is_late_says_so()
    {
        OpenFromHome();
        App.Backend.Controls.Delay("packs://pack_instances/open", TimeSpan.FromSeconds(10));
        var second = RedemptionAcquisitionHelper.AcquireAsync(Grant("""{"packs": {"pack-pellan-daily": 1}}"""));
        GoOnUntil(() => App.SeesText("All yours"));
        GoOnUntil(() => second.IsCompleted);

        App.Backend.Controls.Delay("collections://variants/summary", TimeSpan.FromSeconds(10));
        var third = RedemptionAcquisitionHelper.AcquireAsync(Grant("""{"collectibles": {"pe2711014": 1}}"""));
        GoOnUntil(() => IsCelebrating && App.FindAll(Role.Progress).Count > 0);
        GoOnUntil(() => third.IsCompleted);
    }

    [Fact]
    public void It_ends_with_the_session()
    {
        OpenFromHome();
        App.ExpectError("Sign in again");
        App.ExpectError("access token has expired");
        App.Backend.Controls.RefreshTokenLifetime = TimeSpan.FromSeconds(1);
        App.Backend.Controls.ExpireAccessTokens();
        App.Wait(2);
        App.Await(() => ProfileManager.Existing.RefreshCurrentProfile());
        App.Until(() => App.Sees(Role.Button, "OK") && !IsCelebrating);
    }

    [Fact]
    public void A_hand_tears_it_and_cards_that_were_seen_are_shown_again()
    {
        OpenFromHome();
        App.Wait(0.5);
        App.Screenshot("opening waits");
        var room = App.Find(Role.Button, "Tear it open");
        room.Drag(150, 0);
        App.Wait(0.5);
        App.Screenshot("opening half torn");
        Assert.True(App.Sees(Role.Button, "Tear it open"));
        // a hand lets go before the very end
        room.Drag(250, 0);
        App.Until(() => App.SeesText("4 left"), seconds: 3);
        GoOnUntil(() => App.SeesText("2 left"));
        App.Wait(1);
        var small = App.Stage.Root.GetBelow<SmallCards>()!.Owner.GetAllBelow<Button>();
        var (first, third) = (small[0].Label, small[2].Label);
        PressSmall(first);
        App.Wait(1);
        Assert.Equal(first, Large().Card.FullName);
        PressSmall(first);
        App.Wait(1.5);
        App.Screenshot("opening turned over");
        // and then it goes on where it was
        GoOnUntil(() => App.SeesText("1 left"));
        App.Wait(1);
        Assert.Equal(small[3].Label, Large().Card.FullName);
        PressSmall(third);
        GoOnUntil(() => !IsCelebrating);

        void PressSmall(string name) => App.FindAll(Role.Button).Last(button => button.Label == name).Press();
        TurnCard Large() => App.Stage.Root.GetAllBelow<TurnCard>()[^1];
    }

    [Fact]
    public void From_its_progress_one_goes_to_the_set()
    {
        var outcome = RedemptionAcquisitionHelper.Acquire(Grant("""{"collectibles": {"pe2711014": 1} }"""));
        App.Until(() => IsCelebrating);
        GoOnUntil(() => App.Sees(Role.Button, "View set"));
        App.Find(Role.Button, "View set").Press();
        Assert.Equal(AcquisitionOutcome.Left, App.Await(() => outcome));
        App.Until(() => App.Sees(Role.Button, "Tunde Boatendu"));
    }

    [Fact]
    public void It_is_calm_for_whom_wants_it_calm()
    {
        AdjustableVisualManager.Existing.SetValue(KeyType.CollectibleRedemptionFX, false);
        OpenFromHome();
        App.Find(Role.Button, "Tear it open").Press();
        App.Wait(0.6);
        Assert.All(App.Stage.Root.GetAllBelow<Particles>(), particles => Assert.Equal(0, particles.Count));
        GoOnUntil(() => App.SeesText("1 left"));
        App.Wait(1);
        App.Press(Key.Enter);
        App.Wait(1);
        App.Press(Key.Enter);
        App.Until(() => App.SeesText("All yours"));
        // nothing flies in
        var cards = App.Stage.Root.GetBelow<CardHand>()!.Owner.GetAllBelow<CardPlace>();
        var places = cards.ConvertAll(static card => card.Transform.Position);
        App.Wait(0.5);
        Assert.Equal(places, cards.ConvertAll(static card => card.Transform.Position));
        GoOnUntil(() => !IsCelebrating);
        // nor does anything grow
        var ended = RedemptionAcquisitionHelper.AcquireAsync(Grant("""{"customization_unlocks": {"avatar": ["avatar-pe200"]}}"""));
        App.Until(() => App.SeesText("New avatar"));
        App.Wait(0.1);
        Assert.Equal(1, App.Stage.Root.GetBelow<ThingStep>()!.Owner.GetBelow<Thing>()!.Transform.Scale.X);
        GoOnUntil(() => ended.IsCompleted);
    }

    [Fact]
    public void A_level_and_coins_grow_once_all_has_been_celebrated()
    {
        _ = RedemptionAcquisitionHelper.AcquireAsync(Grant("""{"xp": 900}"""));
        var ended = RedemptionAcquisitionHelper.AcquireAsync(Grant("""{"coins": 1300}"""));
        GoOnUntil(() => App.SeesText("1,300"));
        App.Wait(3);
        Assert.Contains(App.Stage.Root.GetAllBelow<Label>(), static label => label.Text == "Level 1");
        GoOnUntil(() => ended.IsCompleted);
        App.Until(() => App.SeesText("Level 5") && App.SeesText("+1,300"));

        // what comes right after it is not written over it
        Grant("""{"coins": 7}""");
        App.Await(() => ProfileManager.Existing.RefreshCurrentProfile());
        App.Until(() => App.SeesText("+7"));
        Assert.False(App.SeesText("+1,300"));
    }

    [Fact]
    public void Every_kind_of_reward_has_its_moment_and_a_complete_version_its_own()
    {
        Grant($$"""{"collectibles": { {{string.Join(",", Enumerable.Range(1, 13).Select(static number => $"\"pe2711{number:000}\": 1"))}} } }""");
        Unlocks.Current.Find = static (_, _) => Task.FromResult<IReadOnlyList<UnlockedItem>>(
            [new("Gulls", URLs.GetProfileAvatarImageUrl("avatar-pe200_lg")), new("Early bird"), new("Champion of the long summer evenings"), new("Keeper"), new("Reader"), new("Dreamer"), new("Loudest fan"), new("Walker")]);
        var granted = Grant("""{"xp": 50, "collectibles": {"pe2711014": 1}, "customization_unlocks": {"avatar": ["avatar-pe200"]}, "trophies": ["trophy-pe01"]}""");
        var ended = RedemptionAcquisitionHelper.AcquireAsync(granted, new CampaignThemeModel("", 2, 5));
        var moments = new[] { "Step 3 of 5", "All yours", "+50 XP", "New avatar", "Walker", "Trophy earned", "14 / 14", "Complete!" };
        foreach (var (number, moment) in moments.Index())
        {
            GoOnUntil(() => App.SeesText(moment));
            App.Wait(2);
            App.Screenshot($"moment {number}");
        }
        GoOnUntil(() => ended.IsCompleted);
    }

    [Fact]
    public void Amounts_stand_whole_beside_each_other()
    {
        LocalizationManager.Instance.ChooseLanguage(Language.Named("German")!);
        var ended = RedemptionAcquisitionHelper.AcquireAsync(Grant("""{"coins": 12345, "gems": 250, "tickets": 3, "xp": 500}"""));
        App.Until(() => App.SeesText("12.345"));
        App.Screenshot("amounts");
        Assert.DoesNotContain(App.Stage.Root.GetAllBelow<Label>(), static label => label.IsTruncated);
        App.Until(() => App.Sees(Role.Button, "Fertig"));
        App.Find(Role.Button, "Fertig").Press();
        App.Until(() => ended.IsCompleted);
    }

    [Fact]
    public void Whoever_presses_on_in_rhythm_presses_nothing_that_lies_behind()
    {
        var (behind, pressed) = (App.Stage.Root.New("Behind").Add<Button>(), 0);
        behind.Clicked.Add(() => pressed++);
        behind.Select();
        var ended = RedemptionAcquisitionHelper.AcquireAsync(Grant("""{"coins": 100}"""));
        App.Until(() => App.Sees(Role.Button, "Done"));
        for (var i = 0; i < 4; i++)
        {
            App.Press(Key.Enter);
            App.Wait(0.4);
        }
        Assert.Equal((true, 0), (ended.IsCompleted, pressed));
        App.Wait(0.6);
        App.Press(Key.Enter);
        Assert.Equal(1, pressed);
    }

    [Fact]
    public void Whoever_has_had_enough_sees_all_cards_and_what_they_have_completed()
    {
        Grant($$"""{"collectibles": { {{string.Join(",", Enumerable.Range(1, 13).Select(static number => $"\"pe2711{number:000}\": 1"))}} } }""");
        var ended = RedemptionAcquisitionHelper.AcquireAsync(Grant("""{"packs": {"pack-pellan-daily": 2}, "collectibles": {"pe2711014": 1}}"""));
        App.Until(() => App.Sees(Role.Button, "Tear it open"));
        App.Find(Role.Button, "Close").Press();
        App.Until(() => App.SeesText("All yours"));
        App.Wait(1);
        App.Screenshot("opening all at once", new WindowShape(400, 700), new WindowShape(1600, 1000));
        App.FindAll(Role.Button).Last(static button => button.Label is "Continue" or "Done").Press();
        App.Until(() => App.SeesText("Complete!") && App.Sees(Role.Button, "View set"));
        // Enter does what the main button says
        App.Press(Key.Enter);
        App.Until(() => ended.IsCompleted);
        App.Until(() => App.Sees(Role.Button, "Claim"));
        // counted as for everybody else
        EventLog.Current.Dispose();
        Assert.Single(File.ReadLines(EventLog.Current.Path), static line => line.Contains("store.purchase.completed_set", StringComparison.Ordinal));
    }

    [Fact]
    public void Whoever_has_had_enough_at_the_first_card_still_sees_what_has_come_besides()
    {
        var ended = RedemptionAcquisitionHelper.AcquireAsync(Grant("""
            {"coins": 300, "packs": {"pack-pellan-daily": 1}, "customization_unlocks": {"avatar": ["avatar-pe200"]}, "trophies": ["trophy-pe01"]}
            """));
        App.Until(() => App.Sees(Role.Button, "Tear it open"));
        App.Find(Role.Button, "Close").Press();
        foreach (var moment in new[] { "All yours", "300", "New avatar", "Trophy earned" })
        {
            App.Until(() => App.SeesText(moment));
            App.Wait(2);
            App.Press(Key.Enter);
        }
        App.Until(() => ended.IsCompleted);
    }

    [Fact]
    public void What_has_come_is_celebrated_when_the_message_about_the_rest_has_been_read()
    {
        App.ExpectError("pack_instances/open");
        App.ExpectError("HTTP 500");
        var granted = Grant("""{"gems": 20, "packs": {"pack-pellan-daily": 1}}""");
        App.Backend.Controls.Fail("packs://pack_instances/open", new RouteFailure { Status = 500 });
        var ended = RedemptionAcquisitionHelper.AcquireAsync(granted);
        App.Until(() => App.SeesText("Your new pack can't be opened right now."));
        App.Wait(1);
        Assert.False(RedemptionCelebrationManager.Existing.IsPlaying);
        App.Press(Key.Enter);
        App.Until(() => App.Sees(Role.Button, "Done"));
        App.Press(Key.Enter);
        App.Until(() => ended.IsCompleted);
    }

    [Fact]
    public void Whoever_completes_two_versions_at_once_sees_both()
    {
        var cards = Enumerable.Range(1, 15).SelectMany(static number => new[] { $"\"pe3011{number:000}\": 1", $"\"pe3012{number:000}\": 1" });
        var ended = RedemptionAcquisitionHelper.AcquireAsync(Grant($$"""{"collectibles": { {{string.Join(",", cards)}} } }"""));
        GoOnUntil(() => App.SeesText("Your sets"));
        // thirty cards take no longer than a few: then a button stands there, and not only the room
        App.Until(() => App.FindAll(Role.Button).Count(static button => button.Label == "Continue") == 2, seconds: 2.5);
        GoOnUntil(() => App.SeesText("Complete!"));
        App.Wait(2);
        App.Screenshot("complete with another");
        Assert.True(App.Sees(Role.Button, "View set"));
        App.FindAll(Role.Button).Last(static button => button.Label == "Continue").Press();
        App.Wait(3);
        Assert.True(App.SeesText("Complete!"));
        App.Screenshot("complete as the last");
        GoOnUntil(() => ended.IsCompleted);
    }
}
