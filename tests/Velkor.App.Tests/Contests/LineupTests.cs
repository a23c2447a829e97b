using System.Text.Json;
using Velkor.App.Tests.Shell;
using Velkor.Backend.Worlds;
using Velkor.Collectibles;
using Velkor.Contests;
using Velkor.Engine;
using Velkor.Services;
using Velkor.Testing;
using Velkor.UI;
using static Velkor.LayoutDefinitions;

namespace Velkor.App.Tests.Contests;

public sealed class LineupTests() : ShellTest(isMember: true)
{
    static readonly WindowShape phone = new(750, 1334);

    /// <summary>Gives the person most Base cards of some sets, and enters them in a contest.</summary>
    ContestInfo Join(string kind)
    {
        App.Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(90);
        var cards = WorldCatalogue.Of("pellan").Sets.Take(4).SelectMany(static set => set.Waves).SelectMany(static wave => wave.Variants[0].Cards.Skip(1)).ToDictionary(static card => card.Id, static _ => 1);
        App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, JsonSerializer.Serialize(new { collectibles = cards, coins = 2000 })));
        var open = App.Await(() => ContestsService.Instance.GetUpcomingContestsInfo(default)).Data!;
        var contest = open.Find(contest => contest.Id.Contains(kind, StringComparison.Ordinal))!;
        Assert.True(App.Await(() => ContestsService.Instance.JoinContest(contest.Id, contest.Id)).IsSuccess);
        return contest;
    }

    JoinedContestInfo Entry(ContestInfo contest) => App.Await(() => ContestsService.Instance.GetJoinedContestInfo(contest.Id, default)).Data!;

    [Fact]
    public void A_lineup_is_filled_card_by_card_and_seen_on_the_field()
    {
        var contest = Join("nine");
        Open(GetContestLineupEditorScreen(contest.Id, 0, navigateToLineupOnConfirm: true));
        App.Until(() => Players.Count > 3);
        App.Wait(2);
        App.Screenshot("lineup-editor", phone);
        for (var slot = 0; slot < 9; slot++)
        {
            App.Until(() => Players.Count > 0);
            App.Wait(0.5f);
            // who presses twice means one player
            Players[0].Press(2);
            if (slot == 3)
            {
                App.Wait(2);
                App.Screenshot("lineup-editor-half", phone);
                App.Screenshot("lineup-editor-half", new WindowShape(1600, 1000));
            }
        }
        App.Wait(2);
        App.Screenshot("lineup-editor-full", phone);
        App.Find(Role.Button, "Confirm lineup").Press();
        App.Until(() => App.SeesText("Check your lineup"));
        App.Wait(1);
        App.Screenshot("lineup-notice", phone);
        App.FindAll(Role.Button).First(static button => button.Label == "Confirm lineup" && button.Object.GetAbove<ContestRestrictedPopup>() is not null).Press();
        Settle();
        App.Wait(3);
        App.Screenshot("lineup", phone);
        App.Clock.Advance(contest.Time.AddHours(27) - App.Clock.GetUtcNow().UtcDateTime);
        App.Wait(35);
        App.Screenshot("lineup-nine", phone);
        App.Screenshot("lineup-nine", new WindowShape(1600, 1000));
        Assert.All(Entry(contest).LineupSlots, static slot => Assert.True(slot.IsAssigned));

        // at night nobody plays: whoever changes their lineup then is not told of points as if they were new
        App.Clock.Advance(TimeSpan.FromHours(4));
        Open(GetHomeScreen(), clearStack: true);
        Open(GetJoinedContestScreen(JoinedContestScreenTab.LINEUP, contest.Id));
        App.Until(() => Plates.Exists(static plates => plates.Text.Length > 1));
        var entry = Entry(contest);
        Assert.True(App.Await(() => ContestsService.Instance.AssignLineupSlots(entry.InstanceId, entry.LineupSlots.ToDictionary(static slot => slot.Id, static slot => slot.Id == 9 ? null : slot.AssignedCardId))).IsSuccess);
        App.Until(() => App.FindAll(Role.Button).Exists(static button => button.Label.Contains("Empty", StringComparison.Ordinal)), seconds: 40);
        Assert.DoesNotContain(Plates, static plates => plates.Color == Theme.Current.Accent);
    }

    [Fact]
    public void A_newcomer_fills_what_they_can_with_the_keys_alone()
    {
        var open = App.Await(() => ContestsService.Instance.GetUpcomingContestsInfo(default)).Data!.Find(static contest => contest.Id.Contains("nine", StringComparison.Ordinal))!;
        Assert.True(App.Await(() => ContestsService.Instance.JoinContest(open.Id, open.Id)).IsSuccess);
        // nobody of their first cards pitches, which is the first place
        Open(GetContestLineupEditorScreen(open.Id, 0, navigateToLineupOnConfirm: true));
        App.Until(() => Players.Count > 0);
        App.Wait(1);
        for (var presses = 0; presses < 30 && !Players.Exists(static player => player.Object == player.Object.Stage.Input.Selection.Current); presses++) App.Press(Key.Tab);
        for (var presses = 0; presses < 9 && !App.SeesText("Check your lineup"); presses++)
        {
            App.Press(Key.Enter);
            App.Wait(2);
        }
        Assert.True(App.SeesText("Check your lineup"));
    }

    /// <summary>The one about swaps is for those contests that have so many.</summary>
    [Theory]
    [InlineData("five", "your lineup stays as it is")]
    [InlineData("stakes", "as often as you like")]
    public void Whoever_sends_a_lineup_reads_what_can_be_changed_later(string kind, string rule)
    {
        Open(GetContestLineupEditorScreen(Join(kind).Id, 0, navigateToLineupOnConfirm: true));
        App.Until(() => Players.Count > 0);
        App.Wait(0.5f);
        Players[0].Press();
        App.Wait(1);
        App.Find(Role.Button, "Confirm lineup").Press();
        App.Until(() => App.SeesText("Check your lineup"));
        Assert.True(App.SeesText(rule));
    }

    [Fact]
    public void Whoever_is_quicker_than_the_line_puts_nobody_where_they_do_not_play()
    {
        Open(GetContestLineupEditorScreen(Join("five").Id, 0, navigateToLineupOnConfirm: true));
        App.Until(() => Players.Count > 0);
        App.Wait(0.5f);
        App.Backend.Controls.Delay("collectibles://collectible_binder/find", TimeSpan.FromSeconds(3));
        // somebody who throws; next comes the outfield
        Players[0].Press();
        App.Wait(1);
        Assert.Empty(Players);
        // nor how many play there
        Assert.False(App.SeesText("cards play"));
        App.Until(() => Players.Count > 0);

        // in the low tray all of what leads on is seen
        App.Backend.Controls.RestoreRoutes();
        App.Backend.Controls.Fail("collectibles://collectible_binder/find", new() { Status = 400 });
        App.ExpectError("collectible_binder/find");
        Players[0].Press();
        App.Until(() => App.Sees(Role.Button, "Try again"));
        App.Backend.Controls.RestoreRoutes();
        var again = App.Find(Role.Button, "Try again").Object;
        var tray = again.GetAbove<ContestCardSelectionController>()!;
        Assert.True(SeenPlace.Of(again, tray.Owner) is var place && place.Middle.Y - place.Size.Y / 2 >= -tray.Transform.Height / 2);
    }

    [Fact]
    public void Whoever_edits_a_lineup_goes_on_with_the_one_that_was_made_on_another_device()
    {
        var contest = Join("nine");
        Open(GetContestLineupEditorScreen(contest.Id, null, navigateToLineupOnConfirm: true));
        App.Until(() => App.Sees(Role.Button, "Confirm lineup"));
        PutUpElsewhere(0);
        Assert.False(App.Find(Role.Button, "Confirm lineup").IsInteractable);

        // what was changed here stays as well
        App.FindAll(Role.Button).First(static button => button.Label.Contains("Empty", StringComparison.Ordinal)).Press();
        App.Until(() => Players.Count > 0);
        App.Wait(0.5f);
        Players[0].Press();
        PutUpElsewhere(0, 4);
        App.Find(Role.Button, "Confirm lineup").Press();
        App.Until(() => App.SeesText("Check your lineup"));
        App.Wait(1);
        App.FindAll(Role.Button).First(static button => button.Label == "Confirm lineup" && button.Object.GetAbove<ContestRestrictedPopup>() is not null).Press();
        Settle();
        Assert.Equal(3, Entry(contest).LineupSlots.Count(static slot => slot.IsAssigned));

        // whom both have put up stands there once
        JoinedLineup Fetch() => App.Await(() => JoinedLineup.Fetch(contest.Id, default)).Data!;
        var draft = new LineupDraft(Fetch());
        var fielder = FindFor(contest.LineupSlots[6]);
        draft[6] = fielder;
        Assert.True(App.Await(() => ContestsService.Instance.AssignLineupSlots(Entry(contest).InstanceId, new Dictionary<int, string?> { [contest.LineupSlots[7].Id] = fielder.Id })).IsSuccess);
        Assert.Equal((fielder.Id, 1), (draft.On(Fetch())[6]?.Id, draft.On(Fetch()).Cards.Count()));

        CollectibleModel FindFor(ContestSlotInfo slot) => App.Await(() => CollectibleManager.Existing.GetCollectiblesAsync(
            ContestSlotInfo.GetPermanentFiltersFor([slot], contest.MaxCardBoost), null, "mine", "", ProfileManager.Existing.ProfileId, 1, 1))![0];

        void PutUpElsewhere(params int[] places)
        {
            var cards = places.Select(place => contest.LineupSlots[place]).ToDictionary(static slot => slot.Id, FindFor);
            Assert.True(App.Await(() => ContestsService.Instance.AssignLineupSlots(Entry(contest).InstanceId, cards.ToDictionary(static card => card.Key, static card => (string?)card.Value.Id))).IsSuccess);
            App.Until(() => cards.Values.All(card => App.Sees(Role.Button, $"Take out {card.FullName}")), seconds: 40);
        }
    }

    [Fact]
    public void Points_fall_on_the_cards_while_somebody_watches()
    {
        var contest = Join("five");
        Open(GetContestLineupEditorScreen(contest.Id, 0, navigateToLineupOnConfirm: false));
        for (var slot = 0; slot < 5; slot++)
        {
            App.Until(() => Players.Count > 0);
            App.Wait(0.5f);
            Players[0].Press();
        }
        App.Find(Role.Button, "Confirm lineup").Press();
        App.Until(() => App.SeesText("Check your lineup"));
        App.Wait(1);
        App.Find(Role.Toggle, "Don't show this again").Press();
        App.FindAll(Role.Button).First(static button => button.Label == "Confirm lineup" && button.Object.GetAbove<ContestRestrictedPopup>() is not null).Press();
        Settle();
        Open(GetJoinedContestScreen(JoinedContestScreenTab.LINEUP, contest.Id));
        App.Wait(2);
        App.Screenshot("lineup-before", phone);
        var news = 0;
        GlobalEventDispatcher.Existing.dispatcher.AddListener<ContestNewsEvent>(told => news += told.ContestId == contest.Id ? 1 : 0);
        // on Sundays most games begin late
        App.Clock.Advance(contest.Time.AddMinutes(121) - App.Clock.GetUtcNow().UtcDateTime);
        App.Until(() => Plates.Exists(static plates => plates.Color == Theme.Current.Accent), seconds: 600);
        App.Screenshot("lineup-live", phone);
        App.Screenshot("lineup-live", new WindowShape(1600, 1000));
        App.Until(() => news > 2, seconds: 1800);
        // quick play: what has begun stays
        Assert.False(App.Sees(Role.Button, "Change lineup"));
        var entry = Entry(contest);
        App.Until(() => Plates.Exists(plates => plates.Text == ContestTexts.Points(entry.Score!.Value)));

        App.Clock.Advance(contest.FinishTime!.Value.AddMinutes(1) - App.Clock.GetUtcNow().UtcDateTime);
        App.Until(() => App.SeesText("Contest over"), seconds: 60);
    }

    [Fact]
    public void Cards_that_cannot_be_fetched_for_a_moment_are_not_taken_for_missing_ones()
    {
        const string Binder = "collectibles://collectible_binder/find";
        var contest = Join("five");
        var (entry, card) = (Entry(contest), WorldCatalogue.Of("pellan").Sets[0].Waves[0].Variants[0].Cards[1]);
        // anybody may stand in the third place
        Task<ServiceResult> PutUp() => ContestsService.Instance.AssignLineupSlots(entry.InstanceId, new Dictionary<int, string?> { [3] = card.Id });
        App.AllowError("502");
        App.Backend.Controls.Fail(Binder, new() { Status = 502, Times = 1 });
        Assert.NotEqual(ContestsService.ERROR_CODE_MISSING_CARD, App.Await(PutUp).ServerCode);
        Assert.True(App.Await(PutUp).IsSuccess);

        App.Backend.Controls.Fail(Binder, new() { Status = 502, Times = 1 });
        Open(GetJoinedContestScreen(JoinedContestScreenTab.LINEUP, contest.Id));
        App.Until(() => App.Stage.Root.GetAllBelow<CardPlace>().Exists(place => place.Card?.Id == card.Id), seconds: 60);
    }

    List<NumberPlates> Plates => App.Stage.Root.GetAllBelow<NumberPlates>();

    /// <summary>The cards in the tray.</summary>
    List<Found> Players => [.. App.FindAll(Role.Button).Where(static button => button.IsInteractable && button.Object.Get<CardPlace>() is not null && button.Object.GetAbove<ContestCardSelectionController>() is not null)];
}
