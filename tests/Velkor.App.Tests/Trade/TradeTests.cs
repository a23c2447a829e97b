using System.Text.Json;
using Velkor.App.Tests.Shell;
using Velkor.Authorization;
using Velkor.Backend.Controls;
using Velkor.Backend.Worlds;
using Velkor.Collectibles;
using Velkor.Engine;
using Velkor.Testing;
using Velkor.Trade;

namespace Velkor.App.Tests.Trade;

public sealed class TradeTests() : ShellTest(isMember: true)
{
    static readonly WindowShape Phone = new(750, 1334), Wide = new(1600, 1000);

    [Fact]
    public void An_offer_is_put_together_sent_and_its_answer_seen_without_a_press()
    {
        App.Wait(60);
        var (given, asked, collector) = FindFairTrade();
        Do(() => TradeStart.With(new ProfileViewModel(collector), Fetch(asked, collector.Id)));
        App.Screenshot("trade-table-empty", Phone);
        Assert.False(App.Find(Role.Button, "Send").IsInteractable);

        App.Find(Role.Button, "My cards").Press();
        App.Until(() => App.Sees(Role.Button, "OK"));
        App.Wait(2);
        App.Screenshot("trade-choice", Phone);
        App.Find(Role.Button, "Sort and filter").Press();
        App.Find(Role.Toggle, "Prism").Scroll(-60);
        App.Until(() => App.Sees(Role.Toggle, "They need"));
        App.Find(Role.Toggle, "They need").Press();
        App.Find(Role.Button, "Apply").Press();
        App.Wait(2);
        var name = Fetch(given, ProfileManager.Existing.ProfileId).FullName;
        App.FindAll(Role.Button).SkipWhile(button => !button.Label.StartsWith(name, StringComparison.Ordinal)).ElementAt(1).Press();
        App.Find(Role.Button, "OK").Press();
        App.Wait(1);
        Say("Please");
        App.Screenshot("trade-table-new", Phone);
        App.Screenshot("trade-table-new-wide", Wide);
        App.ExpectError("can't connect");
        App.Backend.Controls.Fail("trading://trades/create", new RouteFailure { Times = 3, LosesAnswer = true });
        Confirm("Send", "Send");
        App.Until(() => App.Sees(Role.Button, "OK"));
        App.Find(Role.Button, "OK").Press();
        App.Until(() => !App.Sees(Role.Button, "OK"));
        // it was made all the same: the collector would refuse a second one
        Confirm("Send", "Send");
        App.Until(() => !App.Sees(Role.Button, "Send"));

        Open(LayoutDefinitions.GetTradeScreen(), clearStack: true);
        App.Until(() => App.SeesText("Your offer"));
        App.Screenshot("trades", Phone);
        App.FindAll(Role.Button).First(static button => button.Label.Contains("Your offer", StringComparison.Ordinal)).Press();
        Settle();
        App.Until(() => App.SeesText("It's a deal!"), 150);
        App.Wait(3);
        Assert.False(App.SeesText("accepts your trade"));
        App.Screenshot("trade-agreed", Phone);
        App.Find(Role.Button, "Not now").Press();
        App.Until(() => App.SeesText("Agreed"));
        App.Screenshot("trades-agreed", Phone);
        App.Screenshot("trades-wide", Wide);
    }

    [Fact]
    public void Whoever_is_visited_by_a_collector_sees_it_at_home_and_agrees()
    {
        App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, """{"collectibles": {"pe3111001": 2, "pe2611002": 2, "pe2011003": 2, "pe3311002": 2, "pe2711001": 2}}"""));
        App.Wait(60);
        App.Clock.Advance(TimeSpan.FromMinutes(30));
        // at home, and wherever else somebody is
        App.Until(() => App.FindAll(Role.Button).Count(static button => button.Label == "Trades 1") == 2);

        App.FindAll(Role.Button).First(static button => button.Label == "Trades 1").Press();
        Settle();
        App.Until(() => App.SeesText("1 offer waits"));
        App.Screenshot("trade-waits", Phone);
        App.FindAll(Role.Button).First(static button => button.Label.Contains("Wants to trade", StringComparison.Ordinal)).Press();
        Settle();
        // the news of it has gone
        App.Wait(1);
        Assert.False(App.SeesText("offers you a trade"));
        App.Screenshot("trade-received", Phone);
        App.Screenshot("trade-received-wide", Wide);
        App.Find(Role.Button, "Counter").Press();
        App.Until(() => App.Sees(Role.Button, "Cancel"));
        App.Screenshot("trade-counter", Phone);
        // back to the offer, not past it
        App.Press(Key.Escape);
        App.Until(() => App.Sees(Role.Button, "Accept"));
        Confirm("Decline", "Cancel", "Decline this offer");
        Confirm("Accept", "OK");
        App.Until(() => App.Sees(Role.Button, "Rate"));
        App.Wait(2);
        App.Screenshot("trade-deal", Phone);
        App.Press(Key.Enter);
        App.Until(() => App.SeesText("Agreed"));
    }

    [Fact]
    public void Every_way_into_a_trade_leads_to_a_table()
    {
        App.Wait(60);
        Open(LayoutDefinitions.GetTradeScreen(), clearStack: true);
        App.Screenshot("trades-none", Phone);
        App.Find(Role.Tab, "Trade list").Press();
        App.Until(() => App.SeesText("What you are looking for belongs here"));
        App.Find(Role.Button, "Put all doubles here").Press();
        App.Until(() => App.SeesText("5 / 100"));
        App.Find(Role.Button, "Put all doubles here").Press();
        App.Until(() => App.SeesText("no more doubles"));
        // a list can be emptied again
        Choose("Choose", "1 / 50");
        Choose("Choose no longer", "0 / 50");
        App.Find(Role.Tab, "Trades").Press();
        Settle();
        App.FindAll(Role.Button).First(static button => button.Label == "New trade").Press();
        Settle();
        App.Wait(1);
        App.Screenshot("trades-menu", Phone);
        foreach (var kind in (string[])["Bulk trade", "Open trade"])
        {
            App.Find(Role.Radio, kind).Press();
            App.Until(() => App.FindAll(Role.Radio).Single(static toggle => toggle.Value == "on").Label == kind);
        }
        App.Find(Role.Button, "A card that I want").Press();
        Settle();
        App.Wait(2);
        App.Screenshot("trades-want", Phone);
        App.FindAll(Role.Button).First(static button => button.Label == "Choose").Press();
        App.Find(Role.Button, "OK").Press();
        App.Until(() => App.SeesText("Who has"));
        App.Wait(1);
        App.Screenshot("trades-partners", Phone);
        App.Screenshot("trades-partners-wide", Wide);
        App.FindAll(Role.Button).First(static button => button.Label.Contains("Vault", StringComparison.Ordinal)).Press();
        App.Until(() => App.SeesText("You get"));
        Settle();
        App.Press(Key.Escape);
        Settle();
        Assert.True(App.SeesText("Who has"));

        void Choose(string sign, string count)
        {
            App.FindAll(Role.Button).Last(static button => button.Label == "Change the list").Press();
            App.Until(() => App.Sees(Role.Button, "OK") && App.Sees(Role.Button, sign));
            App.Wait(1);
            App.FindAll(Role.Button).First(button => button.Label == sign).Press();
            App.Find(Role.Button, "OK").Press();
            App.Until(() => App.SeesText(count));
            App.Wait(1);
        }

        var collector = App.Await(() => ProfileManager.Existing.FetchProfile("c0113c70-0000-4000-8000-000100000003"))!;
        Open(LayoutDefinitions.GetOtherUserProfileScreen(new ProfileViewModel(collector)));
        App.Wait(1);
        App.Screenshot("trades-person", Phone);
        App.Find(Role.Button, "New trade").Press();
        App.Until(() => App.SeesText("You get"));

        // whoever follows nobody yet can choose among all
        Do(static () => Navigator.Open(LayoutDefinitions.GetTradeScreen(new NewTradeData(TradeMode.Open))));
        App.Until(() => App.FindAll(Role.Button).Any(static button => button.Label.Contains("AmberBinder", StringComparison.Ordinal)));

        var own = Fetch("pe3111001", ProfileManager.Existing.ProfileId);
        Do(() => new CollectibleDetail.CollectibleDetailInitializationData { CollectibleList = [own] }.Open());
        App.Wait(1);
        App.Find(Role.Button, "Trade").Press();
        App.Find(Role.Button, "I want one more").Press();
        App.Until(() => App.SeesText("Who has"));
    }

    [Fact]
    public void Many_copies_of_one_card_are_traded_as_a_pile_and_lists_are_filled_with_one_press()
    {
        var (mine, theirs) = ("pe3111001", "pe2611002");
        App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, $$$"""{"collectibles": {"{{{mine}}}": 12, "pe2011003": 2, "pe3311002": 2}}"""));
        var collector = App.Await(() => ProfileManager.Existing.FetchProfile("c0113c70-0000-4000-8000-000100000003"))!;
        var (given, asked) = (Fetch(mine, ProfileManager.Existing.ProfileId), Fetch(theirs, collector.Id));
        Do(() => TradeStart.With(new ProfileViewModel(collector), asked, given));
        App.Find(Role.Button, "Kind of trade").Press();
        App.Until(() => App.SeesText("Bulk trade"));
        App.FindAll(Role.Button).First(static button => button.Label == "Bulk trade").Press();
        App.Until(() => App.FindAll(Role.Button).Any(static button => button.Label == "One more"));
        App.Wait(1);
        App.FindAll(Role.Button).Last(static button => button.Label == "One more").Press(3);
        App.Until(() => App.SeesText("4"));
        App.Screenshot("trade-bulk", Phone);
        App.Screenshot("trade-bulk-wide", Wide);

        Do(static () => Navigator.Open(LayoutDefinitions.GetOtherUserCardListScreen(new ProfileViewModel(ProfileManager.Existing.Current), null)));
        App.Find(Role.Button, "Put all doubles here").Press();
        App.Until(() => App.SeesText("5 / 100"));
        App.Wait(1);
        App.Screenshot("trade-lists", Phone);
        App.Screenshot("trade-lists-wide", Wide);
        App.Press(Key.Escape);
        Settle();
        App.Press(Key.Escape);
        App.Until(() => App.SeesText("Leave anyway"));
    }

    [Fact]
    public void Whoever_wants_as_many_copies_as_possible_gives_no_more_for_them()
    {
        using var other = App.NewClient();
        App.Meanwhile(() => other.BecomeMember("FRIEDA"));
        var (mine, theirs) = ("pe3111001", "pe2611002");
        App.Meanwhile(() => App.Backend.Controls.Grant(other.Profile!, $$$"""{"collectibles": {"{{{theirs}}}": 6}}"""));
        App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, $$$"""{"collectibles": {"{{{mine}}}": 20}}"""));
        var partner = App.Await(() => ProfileManager.Existing.FetchProfile(other.Profile!))!;
        var (asked, given) = (Fetch(theirs, partner.Id), Fetch(mine, ProfileManager.Existing.ProfileId));
        Do(() => TradeStart.With(new ProfileViewModel(partner), asked, given, isBulk: true));
        string Copies() => string.Join(' ', App.Stage.Root.GetAllBelow<CopyCounter>().Select(static counter => counter.Owner.GetBelow<Label>()!.Text));
        App.Until(() => Copies() == "1 1");
        // the last copy stays with whoever has it
        var most = asked.OwnedCount - 1;
        App.FindAll(Role.Button).First(static button => button.Label == "Most").Press();
        App.Until(() => Copies() == $"{most} 1");
        App.ExpectError("no more than it gets");
        Confirm("Send", "Send");
        App.Until(() => App.SeesText("this collector's account can't give more"));
        App.Find(Role.Button, "OK").Press();
        App.FindAll(Role.Button).Last(static button => button.Label == "Most").Press();
        App.Until(() => Copies() == $"{most} {most}");
    }

    [Fact]
    public void Whoever_has_yet_to_confirm_another_address_is_not_taken_for_somebody_new()
    {
        using var other = App.NewClient();
        App.Meanwhile(() => other.BecomeGuest());
        other.Keep(App.Meanwhile(() => other.Post("auth://auth/register_user",
            """{"auth_type": "qurel", "user_name": "FRIEDA", "access": "Abcdefg1", "email": "frieda@example.org", "age_verification": true}""")));
        var link = App.Backend.Controls.Outbox[^1].Text.Split('\n').First(static line => line.StartsWith("https", StringComparison.Ordinal));
        App.Meanwhile(() => other.Send(new HttpRequestMessage(HttpMethod.Get, link)));
        App.Meanwhile(() => App.Backend.Controls.Grant(other.Profile!, """{"collectibles": {"pe2611002": 2}}"""));
        App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, """{"collectibles": {"pe3111001": 2}}"""));
        var partner = App.Await(() => ProfileManager.Existing.FetchProfile(other.Profile!))!;
        Do(() => TradeStart.With(new ProfileViewModel(partner), Fetch("pe2611002", partner.Id), Fetch("pe3111001", ProfileManager.Existing.ProfileId)));
        App.Meanwhile(() => other.Post("apigateway://auth/fan/update_email", """{"email": "new@example.org"}"""));
        App.ExpectError("have confirmed their address");
        Confirm("Send", "Send");
        App.Until(() => App.SeesText("can't trade at the moment"));
    }

    [Fact]
    public void Whoever_leafs_through_their_cards_sees_what_a_trade_has_brought()
    {
        Open(LayoutDefinitions.GetLocalUserCollectionScreen(), clearStack: true);
        App.Until(() => Cards().Exists(static card => card.MyOwnedCount == 0), seconds: 60);
        var (mine, theirs) = (Cards().Find(static card => card.MyOwnedCount > 0)!.Id, Cards().Find(static card => card.MyOwnedCount == 0)!.Id);
        App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, $$$"""{"collectibles": {"{{{mine}}}": 2}}"""));
        Swap(mine, theirs);
        App.Until(() => Cards().Exists(card => card.Id == theirs && card.MyOwnedCount == 1));

        List<CollectibleModel> Cards() => [.. App.Stage.Root.GetAllBelow<CollectibleController>().Select(static card => card.Model).OfType<CollectibleModel>()];
    }

    [Fact]
    public void Whoever_chooses_cards_keeps_none_among_them_that_a_trade_has_taken()
    {
        var (gone, stays) = ("pe0111001", "pe0111002");
        var me = ProfileManager.Existing.ProfileId;
        App.Meanwhile(() => App.Backend.Controls.Grant(me, $$$"""{"collectibles": {"{{{gone}}}": 1, "{{{stays}}}": 2}}"""));
        Open(LayoutDefinitions.GetCollectiblesSelectionScreen("Cards/Cards", new()
        {
            InitializationData = new(ScreenTypes.MY_COLLECTION, me), SelectCount = 5, SelectedCollectibles = new Dictionary<CollectibleModel, int> { [Fetch(gone, me)] = 1, [Fetch(stays, me)] = 2 },
        }));
        App.Until(() => App.SeesText("3/5"));
        Swap(gone, "pe2611002");
        App.Until(() => App.SeesText("2/5"));
    }

    /// <summary>Somebody accepts an offer that the person has made.</summary>
    void Swap(string given, string got)
    {
        using SignedClient own = App.NewClient(), other = App.NewClient();
        using (App.Run.Enter()) own.Token = AuthorizationManager.Jwt;
        App.Meanwhile(async () =>
        {
            await other.BecomeMember("FRIEDA");
            await App.Backend.Controls.Grant(other.Profile!, $$$"""{"collectibles": {"{{{got}}}": 2}}""");
            var offer = (await own.Post("trading://trades/create",
                $$$"""{"to_id": "{{{other.Profile}}}", "from_definition_ids": {"{{{given}}}": 1}, "to_definition_ids": {"{{{got}}}": 1}}""")).Data;
            return await other.Post("trading://trades/accept",
                $$$"""{"filter_fields": {"id": "{{{offer.GetProperty("id")}}}", "trade_state_id": "{{{offer.GetProperty("trade_state_id")}}}"}}""");
        });
    }

    [Fact]
    public void Nobody_agrees_to_what_has_changed_behind_the_question()
    {
        using var other = App.NewClient();
        App.Meanwhile(() => other.BecomeMember("FRIEDA".PadRight(32, 'W')));
        var (mine, theirs, another) = ("pe3111001", "pe2611002", "pe2011003");
        App.Meanwhile(() => App.Backend.Controls.Grant(other.Profile!, $$$"""{"collectibles": {"{{{theirs}}}": 2, "{{{another}}}": 2}}"""));
        App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, $$$"""{"collectibles": {"{{{mine}}}": 2}}"""));
        var offer = App.Meanwhile(() => other.Post("trading://trades/create", $$"""{"to_id": "{{ProfileManager.Existing.ProfileId}}", {{Content(theirs)}} }"""));
        Open(LayoutDefinitions.GetTradeScreen(), clearStack: true);
        App.Until(() => App.SeesText("1 offer waits"));
        // who has left out what others offer doesn't read of it
        App.Find(Role.Button, "Filter").Press();
        App.Find(Role.Toggle, "Received").Press();
        App.FindAll(Role.Button).Last(static button => button.Label == "OK").Press();
        App.Until(() => App.Sees(Role.Button, "Show all"));
        App.Screenshot("trades-left-out", Phone);
        Assert.False(App.SeesText("1 offer waits"));
        Assert.True(App.Sees(Role.Button, "New trade"));
        App.Find(Role.Button, "Show all").Press();
        App.Until(() => App.SeesText("1 offer waits"));
        App.FindAll(Role.Button).First(static button => button.Label.StartsWith("FRIEDA", StringComparison.Ordinal)).Press();
        Settle();
        App.Find(Role.Button, "Counter").Press();
        App.Backend.Controls.Fail("trading://trades", new RouteFailure { Times = 1 });
        App.ExpectError("trading://trades");
        Suggest(another);
        App.Until(() => App.SeesText("has just changed"));
        // what was offered before is nobody's suggestion
        Assert.False(App.Find(Role.Button, "Send").IsInteractable);
        App.Find(Role.Button, "Cancel").Press();
        App.Wait(4);
        App.Find(Role.Button, "Accept").Press();
        App.Until(() => App.SeesText("Do you want to go on?"));
        Suggest(theirs);
        App.Wait(1);
        App.Find(Role.Button, "OK").Press();
        App.Until(() => App.SeesText("has just changed"));
        App.Find(Role.Button, "OK").Press();
        Confirm("Accept", "OK");
        App.Until(() => App.Sees(Role.Button, "Rate"));
        // however long a name is, all stars are in the window
        App.Find(Role.Button, "5").Press();

        void Suggest(string gives) => App.Meanwhile(() => other.Post("trading://trades/update", $$"""{"filter_fields": {"id": "{{offer.Data.GetProperty("id").GetString()}}", {{Content(gives)}} } }"""));
        string Content(string gives) => $$""" "from_definition_ids": {"{{gives}}": 1}, "to_definition_ids": {"{{mine}}": 1}""";
    }

    [Fact]
    public void Whoever_is_offered_many_cards_sees_that_something_was_said()
    {
        using var other = App.NewClient();
        App.Meanwhile(() => other.BecomeMember("FRIEDA"));
        App.Meanwhile(() => App.Backend.Controls.Grant(other.Profile!, """{"collectibles": {"pe2611002": 4, "pe2011003": 4}}"""));
        App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, """{"collectibles": {"pe3111001": 4, "pe2711001": 4}}"""));
        var offer = App.Meanwhile(() => other.Post("trading://trades/create", $$"""
            {"to_id": "{{ProfileManager.Existing.ProfileId}}", "from_definition_ids": {"pe2611002": 3, "pe2011003": 3}, "to_definition_ids": {"pe3111001": 3, "pe2711001": 3} }
            """));
        Open(LayoutDefinitions.GetTradeScreen(), clearStack: true);
        App.Until(() => App.SeesText("1 offer waits"));
        App.FindAll(Role.Button).First(static button => button.Label.StartsWith("FRIEDA", StringComparison.Ordinal)).Press();
        Settle();
        Assert.Equal(2, App.FindAll(Role.Text).Count(static text => text.Label == "6 / 9"));
        Assert.False(IsMarked("No comments"));
        App.Meanwhile(() => other.Post("trading://trades/comment", $$"""{"id": "{{offer.Data.GetProperty("id").GetString()}}", "comment": "Only today"}"""));
        App.Until(() => App.Sees(Role.Button, "1 comment"));
        // the cards leave no room for it on the table
        Assert.False(App.SeesText("Only today"));
        Assert.True(IsMarked("1 comment"));

        bool IsMarked(string comments) => App.Find(Role.Button, comments).Object.Find("Mark")!.IsActive;
    }

    /// <summary>Somebody is offered a trade, and has just chosen what else they would give.</summary>
    void ChooseAnotherOffer(SignedClient other)
    {
        App.Meanwhile(() => other.BecomeMember("FRIEDA"));
        App.Meanwhile(() => App.Backend.Controls.Grant(other.Profile!, """{"collectibles": {"pe2611002": 2}}"""));
        App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, """{"collectibles": {"pe3111001": 2, "pe2711001": 2}}"""));
        App.Meanwhile(() => other.Post("trading://trades/create",
            $$"""{"to_id": "{{ProfileManager.Existing.ProfileId}}", "from_definition_ids": {"pe2611002": 1}, "to_definition_ids": {"pe3111001": 1} }"""));
        Open(LayoutDefinitions.GetTradeScreen(), clearStack: true);
        App.Until(() => App.SeesText("1 offer waits"));
        App.FindAll(Role.Button).First(static button => button.Label.StartsWith("FRIEDA", StringComparison.Ordinal)).Press();
        Settle();
        App.Find(Role.Button, "Counter").Press();
        App.FindAll(Role.Button).First(static button => button.Label == "My cards").Press();
        App.Until(() => App.Sees(Role.Button, "Choose"), seconds: 60);
        App.Wait(1);
        App.FindAll(Role.Button).First(static button => button.Label == "Choose").Press();
    }

    [Fact]
    public void What_somebody_chooses_while_an_offer_runs_out_can_still_be_offered()
    {
        using var other = App.NewClient();
        ChooseAnotherOffer(other);
        App.Clock.Advance(TimeSpan.FromHours(25));
        App.Until(() => App.SeesText("Expired"));
        App.Find(Role.Button, "OK").Press();
        App.Until(() => App.SeesText("2 / 9") && App.Find(Role.Button, "Send").IsInteractable);
    }

    [Fact]
    public void Whoever_puts_together_another_offer_is_asked_before_it_is_lost()
    {
        using var other = App.NewClient();
        ChooseAnotherOffer(other);
        App.Find(Role.Button, "Store").Press();
        App.Until(() => App.SeesText("Discard your selection?"));
        App.Press(Key.Escape);
        App.Find(Role.Button, "OK").Press();
        App.Until(() => App.SeesText("2 / 9") && !App.Sees(Role.Button, "OK"));
        App.Find(Role.Button, "Cancel").Press();
        App.Until(() => App.SeesText("Drop your changes?"));
        App.Press(Key.Escape);
        App.Wait(1);
        Assert.True(App.SeesText("2 / 9"));
        // the offer that it answers runs out meanwhile
        App.Clock.Advance(TimeSpan.FromHours(25));
        App.Until(() => App.SeesText("no longer valid") && App.SeesText("2 / 9"));
        Assert.True(App.Find(Role.Button, "Send").IsInteractable);

        // also while another screen lies above what they choose
        Open(LayoutDefinitions.GetOtherUserCardListScreen(OwnProfile.Current.Model!, ListSectionType.Wishlist));
        App.Until(() => App.Sees(Role.Button, "Change the list"));
        App.Find(Role.Button, "Change the list").Press();
        App.Until(() => App.Sees(Role.Button, "Choose"), seconds: 60);
        App.Wait(1);
        App.FindAll(Role.Button).First(static button => button.Label == "Choose").Press();
        Open(LayoutDefinitions.GetSettingsScreen());
        App.Find(Role.Button, "Store").Press();
        App.Until(() => App.SeesText("Discard your selection?"));
    }

    [Fact]
    public void What_waits_in_trades_is_not_counted_while_they_are_switched_off()
    {
        App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, """{"collectibles": {"pe3111001": 2, "pe2611002": 2, "pe2011003": 2, "pe3311002": 2, "pe2711001": 2}}"""));
        App.Wait(60);
        App.Clock.Advance(TimeSpan.FromMinutes(30));
        App.Until(() => App.Sees(Role.Button, "Trades 1"));
        AppRunTest.Settings("[Application]\nBundleName = Pellan\n[FeatureStates]\nTrade = TempOff");
        Open(LayoutDefinitions.GetMissionsScreen());
        Assert.True(App.Sees(Role.Button, "Trades"));
        AppRunTest.Settings("[Application]\nBundleName = Pellan");
        Open(LayoutDefinitions.GetSettingsScreen());
        App.Until(() => App.Sees(Role.Button, "Trades 1"));
    }

    [Fact]
    public void Whoever_completes_a_list_by_a_trade_finds_its_award_at_once_wherever_they_look()
    {
        using var other = App.NewClient();
        App.Meanwhile(() => other.BecomeMember("FRIEDA"));
        var list = WorldCatalogue.Of("pellan").FindCard("pe2611002")!.Variant.Cards.Select(static card => card.Id).ToList();
        var (mine, theirs) = ("pe3111001", list[^1]);
        Give(other.Profile!, [theirs, theirs]);
        Give(ProfileManager.Existing.ProfileId, [.. list.SkipLast(1), mine, mine]);
        App.Wait(2);
        var offer = App.Meanwhile(() => other.Post("trading://trades/create",
            $$$"""{"to_id": "{{{ProfileManager.Existing.ProfileId}}}", "from_definition_ids": {"{{{theirs}}}": 1}, "to_definition_ids": {"{{{mine}}}": 1}}""")).Data.GetProperty("id").GetString()!;
        Open(LayoutDefinitions.GetSetsScreen(LayoutDefinitions.SetsScreenType.AWARDS), clearStack: true);
        App.Until(() => App.SeesText("Only one card is missing."));
        Assert.True(App.Await(async () => await TradeService.Instance.Accept((await TradeService.Instance.FindOne(offer, default)).Data!, "press")).IsSuccess);
        App.Until(() => App.SeesText("Your award is here") && !App.SeesText("Only one card is missing."));
        Open(LayoutDefinitions.GetHomeScreen(), clearStack: true);
        App.Until(() => App.SeesText("Your award is here"));
        NavMenuToggle.Existing.SetVisible(true);
        App.Until(() => App.Sees(Role.Button, "Awards 1"));

        void Give(string person, IEnumerable<string> cards) => App.Meanwhile(() => App.Backend.Controls.Grant(person,
            JsonSerializer.Serialize(new { collectibles = cards.CountBy(static card => card).ToDictionary() })));
    }

    [Fact]
    public void Whoever_has_written_elsewhere_a_moment_ago_reads_that_they_wait_and_keeps_their_words()
    {
        AuthorizationManager.HasWarnedCommentRules.p_Value = true;
        using var other = App.NewClient();
        App.Meanwhile(() => other.BecomeMember("FRIEDA"));
        App.Meanwhile(() => App.Backend.Controls.Grant(other.Profile!, """{"collectibles": {"pe2611002": 2}}"""));
        App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, """{"collectibles": {"pe3111001": 2}}"""));
        var offer = App.Meanwhile(() => other.Post("trading://trades/create",
            $$"""{"to_id": "{{ProfileManager.Existing.ProfileId}}", "from_definition_ids": {"pe2611002": 1}, "to_definition_ids": {"pe3111001": 1} }""")).Data.GetProperty("id").GetString()!;
        Open(LayoutDefinitions.GetTradeScreen(), clearStack: true);
        App.Until(() => App.SeesText("1 offer waits"));
        App.FindAll(Role.Button).First(static button => button.Label.StartsWith("FRIEDA", StringComparison.Ordinal)).Press();
        Settle();
        App.Find(Role.Button, "No comments").Press();
        App.Until(() => App.Sees(Role.Button, "Write something"));
        App.Meanwhile(() => other.Post("trading://trades/comment", $$"""{"id": "{{offer}}", "comment": "It shines"}"""));
        App.Until(() => App.SeesText("1 comment") && App.SeesText("It shines"));
        App.Wait(1);
        App.Screenshot("trade-talk", Phone);
        App.Find(Role.Button, "Write something").Press();
        App.Until(() => App.Sees(Role.TextField, "Write something"));
        App.Find(Role.TextField, "Write something").Type("What about a moth?");
        Assert.True(App.Await(() => TradeService.Instance.AddComment(offer, "Hello", "press")).IsSuccess);
        App.ExpectError("People wait a little");
        App.Find(Role.Button, "Post").Press();
        App.Until(() => App.SeesText("A little patience: you have just written something."));
        App.Screenshot("trade-note-too-soon", Phone);
        App.Find(Role.Button, "OK").Press();
        App.Wait(15);
        Assert.Equal("What about a moth?", App.Find(Role.TextField, "Write something").Value);
        App.Find(Role.Button, "Post").Press();
        App.Until(() => App.FindAll(Role.TextField).Count == 0);
        // whoever goes on at once reads it before they have written anything
        App.Find(Role.Button, "3 comments").Press();
        App.Until(() => App.Sees(Role.Button, "Write something"));
        App.Wait(1);
        App.Find(Role.Button, "Write something").Press();
        App.Until(() => App.SeesText("A little patience: you have just written something."));
        App.Wait(1);
        App.Screenshot("trade-note-pause", Phone);
        App.Wait(15);
        Assert.False(App.SeesText("A little patience"));
    }

    [Fact]
    public void A_note_that_has_no_room_beside_the_cards_can_be_read_before_it_is_sent()
    {
        var partner = App.Await(() => ProfileManager.Existing.FetchProfile("c0113c70-0000-4000-8000-000100000003"))!;
        Do(() => TradeStart.With(new ProfileViewModel(partner), Fetch("pe2611002", partner.Id), Fetch("pe3111001", ProfileManager.Existing.ProfileId), isBulk: true));
        Say("One for one");
        App.Until(() => App.Sees(Role.Button, "1 comment") && App.Sees(Role.Button, "Change the note"));
        Assert.False(App.SeesText("One for one"));
        App.Find(Role.Button, "1 comment").Press();
        App.Until(() => App.SeesText("One for one"));
        App.Press(Key.Escape);
        App.Wait(1);
        // or taken back
        App.Find(Role.Button, "Change the note").Press();
        App.Until(() => App.Sees(Role.TextField, "Write something"));
        App.Press(Key.A, KeyModifiers.Control);
        App.Press(Key.Backspace);
        App.FindAll(Role.Button).Last(static button => button.Label == "OK").Press();
        App.Until(() => App.Sees(Role.Button, "Add a note") && !App.Sees(Role.Button, "1 comment"));
    }

    [Fact]
    public void Whoever_looks_at_their_trade_list_sees_what_has_just_been_traded_away()
    {
        using var other = App.NewClient();
        App.Meanwhile(() => other.BecomeMember("FRIEDA"));
        App.Meanwhile(() => App.Backend.Controls.Grant(other.Profile!, """{"collectibles": {"pe2611002": 9}}"""));
        App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, """{"collectibles": {"pe3111001": 2}}"""));
        App.Wait(2);
        var given = Fetch("pe3111001", ProfileManager.Existing.ProfileId);
        var offer = App.Meanwhile(() => other.Post("trading://trades/create",
            $$"""{"to_id": "{{ProfileManager.Existing.ProfileId}}", "from_definition_ids": {"pe2611002": {{given.OwnedCount}}}, "to_definition_ids": {"pe3111001": {{given.OwnedCount}}} }""")).Data.GetProperty("id").GetString()!;
        Open(LayoutDefinitions.GetTradeScreen(), clearStack: true);
        App.Find(Role.Tab, "Trade list").Press();
        App.Until(() => App.SeesText("What you are looking for belongs here"));
        App.Find(Role.Button, "Put all doubles here").Press();
        App.Until(() => App.Sees(Role.Button, given.FullName));
        Assert.True(App.Await(async () => await TradeService.Instance.Accept((await TradeService.Instance.FindOne(offer, default)).Data!, "press")).IsSuccess);
        App.Until(() => !App.Sees(Role.Button, given.FullName));
    }

    [Fact]
    public void Nobody_puts_an_offer_together_for_somebody_whom_they_have_blocked()
    {
        var blocked = App.Await(() => ProfileManager.Existing.FetchProfile("c0113c70-0000-4000-8000-000100000003"))!;
        Assert.True(App.Await(() => ProfileManager.Existing.Social.SetIgnored(blocked.Id, true)));
        Do(static () => Navigator.Open(LayoutDefinitions.GetTradeScreen(new NewTradeData(TradeMode.Open))));
        App.Find(Role.TextField).Type(blocked.Username);
        App.Until(() => App.FindAll(Role.Button).Any(button => button.Label.StartsWith(blocked.Username, StringComparison.Ordinal)));
        App.FindAll(Role.Button).First(button => button.Label.StartsWith(blocked.Username, StringComparison.Ordinal)).Press();
        App.Until(() => App.SeesText("You have blocked this collector."));
        App.Find(Role.Button, "OK").Press();
        App.Wait(1);
        Assert.False(App.SeesText("You get"));
    }

    /// <summary>Somebody is offered two copies of a card for two of theirs, and looks at it.</summary>
    void OpenOffer(SignedClient other)
    {
        App.Meanwhile(() => other.BecomeMember("FRIEDA"));
        App.Meanwhile(() => App.Backend.Controls.Grant(other.Profile!, """{"collectibles": {"pe2611002": 2}}"""));
        App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, """{"collectibles": {"pe3111001": 2}}"""));
        App.Meanwhile(() => other.Post("trading://trades/create",
            $$"""{"to_id": "{{ProfileManager.Existing.ProfileId}}", "from_definition_ids": {"pe2611002": 2}, "to_definition_ids": {"pe3111001": 2} }"""));
        Open(LayoutDefinitions.GetTradeScreen(), clearStack: true);
        App.Until(() => App.SeesText("1 offer waits"));
        App.FindAll(Role.Button).First(static button => button.Label.StartsWith("FRIEDA", StringComparison.Ordinal)).Press();
        Settle();
    }

    void LoseAnswers(string route)
    {
        App.ExpectError("can't connect");
        App.Backend.Controls.Fail(route, new RouteFailure { Times = 3, LosesAnswer = true });
    }

    [Fact]
    public void Whoever_loses_the_answer_to_their_suggestion_sees_that_it_was_made()
    {
        using var other = App.NewClient();
        OpenOffer(other);
        App.Find(Role.Button, "Counter").Press();
        App.Until(() => App.Sees(Role.Button, "Cancel"));
        foreach (var side in (int[])[0, 1]) App.FindAll(Role.Button).Where(static button => button.Label == "One less").ElementAt(side).Press();
        LoseAnswers("trading://trades/update");
        Confirm("Send", "OK");
        App.Until(() => App.SeesText("No connection"));
        App.Find(Role.Button, "OK").Press();
        App.Until(() => App.Sees(Role.Button, "Take back"));
    }

    [Fact]
    public void Whoever_goes_back_right_after_they_have_sent_a_suggestion_is_not_asked_whether_to_drop_it()
    {
        using var other = App.NewClient();
        OpenOffer(other);
        App.Find(Role.Button, "Counter").Press();
        App.Until(() => App.Sees(Role.Button, "Cancel"));
        foreach (var side in (int[])[0, 1]) App.FindAll(Role.Button).Where(static button => button.Label == "One less").ElementAt(side).Press();
        Confirm("Send", "OK");
        App.Until(() => Navigation.ScreenCount == 1);
        App.Press(Key.Escape);
        App.Wait(1);
        Assert.False(App.SeesText("Drop your changes?"));
    }

    [Fact]
    public void Whoever_loses_the_answer_to_their_words_and_posts_them_again_has_said_them_once()
    {
        AuthorizationManager.HasWarnedCommentRules.p_Value = true;
        using var other = App.NewClient();
        OpenOffer(other);
        App.Find(Role.Button, "No comments").Press();
        App.Until(() => App.Sees(Role.Button, "Write something"));
        App.Find(Role.Button, "Write something").Press();
        App.Until(() => App.Sees(Role.TextField, "Write something"));
        App.Find(Role.TextField, "Write something").Type("Only once");
        LoseAnswers("trading://trades/comment");
        App.Find(Role.Button, "Post").Press();
        App.Until(() => App.SeesText("No connection") && App.Sees(Role.Button, "1 comment"));
        App.Find(Role.Button, "OK").Press();
        App.Find(Role.Button, "Post").Press();
        App.Until(() => App.FindAll(Role.TextField).Count == 0);
        Assert.True(App.Sees(Role.Button, "1 comment"));
        // whoever says the same once more has said it twice
        App.Wait(16);
        App.Find(Role.Button, "1 comment").Press();
        App.Wait(1);
        App.Find(Role.Button, "Write something").Press();
        App.Until(() => App.Sees(Role.TextField, "Write something"));
        App.Find(Role.TextField, "Write something").Type("Only once");
        App.Find(Role.Button, "Post").Press();
        App.Until(() => App.Sees(Role.Button, "2 comments"));
    }

    void Do(Action act)
    {
        using (App.Run.Enter()) act();
        Settle();
    }

    void Confirm(string button, string answer, string about = "")
    {
        App.Find(Role.Button, button).Press();
        App.Until(() => App.SeesText("Do you want to go on?") && App.SeesText(about));
        App.FindAll(Role.Button).First(found => found.Label == answer).Press();
        App.Until(() => !App.SeesText("Do you want to go on?"));
    }

    void Say(string text)
    {
        App.Find(Role.Button, "Add a note").Press();
        App.Until(() => App.Sees(Role.Button, "Agree"));
        App.Find(Role.Button, "Agree").Press();
        App.Until(() => App.Sees(Role.TextField, "Write something"));
        App.Find(Role.TextField, "Write something").Type(text);
        App.Screenshot("trade-note", Phone);
        // it is sent with the offer
        App.FindAll(Role.Button).Last(static button => button.Label == "OK").Press();
    }

    CollectibleModel Fetch(string card, string owner) => App.Await(() => CollectibleManager.Existing.GetCollectiblesByIdAsync([card], owner, null))![card];

    /// <summary>A card of the person's that a collector lacks, and one that he has twice.</summary>
    (string Given, string Asked, ProfileModel Collector) FindFairTrade()
    {
        using var client = App.NewClient();
        using (App.Run.Enter()) client.Token = AuthorizationManager.Jwt;
        var owned = FindCards(ProfileManager.Existing.ProfileId);
        // the binder opens on the newest cards
        var spare = owned.Where(card => !card.GetProperty("calculated_untradability").GetBoolean() && YearOf(card) == owned.Max(YearOf)).Select(IdOf).ToList();
        foreach (var person in Find("users://profiles/find_with_options", """{"with_online_status": true, "page_count": 0}""", "profiles"))
        {
            if (IdOf(person) == ProfileManager.Existing.ProfileId || person.GetProperty("status").GetString() != "online") continue;
            var theirs = FindCards(IdOf(person));
            var given = spare.Find(card => !theirs.Exists(other => IdOf(other) == card));
            var asked = theirs.Find(card => card.GetProperty("owned_count").GetInt32() > 1 && card.GetProperty("my_owned_count").GetInt32() == 0
                && card.GetProperty("parallel_id").GetString() == "parallel-base");
            if (given is null || asked.ValueKind == JsonValueKind.Undefined) continue;
            return (given, IdOf(asked), App.Await(() => ProfileManager.Existing.FetchProfile(IdOf(person)))!);
        }
        throw new InvalidOperationException("Nobody is there to trade with");

        List<JsonElement> FindCards(string profile) =>
            Find("collectibles://collectible_binder/find", $$"""{"mode": "mine", "profile_id": "{{profile}}", "page_count": 0}""", "collectible_definitions");

        List<JsonElement> Find(string route, string request, string list) => [.. App.Meanwhile(() => client.Post(route, request)).Data.GetProperty(list).EnumerateArray()];

        static int YearOf(JsonElement card) => card.GetProperty("year").GetInt32();
        static string IdOf(JsonElement thing) => thing.GetProperty("id").GetString()!;
    }
}

public sealed class TradeGuestTests : ShellTest
{
    [Fact]
    public void Guests_see_what_trading_is_and_what_it_needs()
    {
        App.FindAll(Role.Button).Last(static button => button.Label == "Trades").Press();
        Settle();
        App.Until(() => App.SeesText("You need an account"));
        App.Screenshot("trades-guest", new WindowShape(750, 1334));
        App.Find(Role.Button, "Create your account").Press();
        App.Until(() => App.SeesText("Sign up"));
    }
}
