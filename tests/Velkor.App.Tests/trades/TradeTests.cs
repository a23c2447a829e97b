using System.Text.Json;
using Velkor.App.Tests.Shell;
using Velkor.Authorization;
using Velkor.Backend.Controls;
using Velkor.Collectibles;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests.Trades;

public sealed class TradeTests() : ShellTest(isMember: true)
{
    [Fact]
    public void An_offer_is_made_for_a_collectors_card_and_its_answer_seen_without_a_press()
    {
        App.Wait(60);
        var (given, asked, collector) = FindFairTrade();
        var card = Fetch(asked, collector.Id);

        Open(LayoutDefinitions.GetTradeDetailScreen(new TradeStartData(card, new ProfileViewModel(collector))));
        App.Find(Role.Button, "Choose your cards").Press();
        App.Until(() => App.Sees(Role.Button, "OK"));
        App.Wait(2);
        App.Screenshot("trade-choice");
        var name = Fetch(given, ProfileManager.Existing.ProfileId).FullName;
        App.FindAll(Role.Button).SkipWhile(button => !button.Label.StartsWith(name, StringComparison.Ordinal)).ElementAt(1).Press();
        App.Find(Role.Button, "OK").Press();
        App.Wait(1);
        App.Screenshot("trade-offer", new WindowShape(750, 1334));
        App.ExpectError("can't connect");
        App.Backend.Controls.Fail("trading://trades/create", new RouteFailure { Times = 3, LosesAnswer = true });
        App.Find(Role.Button, "Send").Press();
        App.Until(() => App.Sees(Role.Button, "OK"));
        App.Find(Role.Button, "OK").Press();
        App.Until(() => !App.Sees(Role.Button, "OK"));
        // it was made all the same: the collector would refuse a second one
        App.Find(Role.Button, "Send").Press();

        App.Until(() => App.Sees(Role.Button, "Cancel") && App.SeesText(collector.Username));
        App.Screenshot("trades", new WindowShape(750, 1334));
        App.Wait(150);
        Assert.True(App.SeesText("Accepted"));
        App.Screenshot("trades-accepted", new WindowShape(750, 1334));
    }

    [Fact]
    public void Whoever_is_visited_by_a_collector_sees_it_at_home_and_agrees()
    {
        App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, """{"collectibles": {"pe3111001": 2, "pe2611002": 2, "pe2011003": 2, "pe3311002": 2, "pe2711001": 2}}"""));
        App.Wait(60);
        App.Clock.Advance(TimeSpan.FromMinutes(30));
        App.Until(() => App.Sees(Role.Button, "Trades 1"));
        App.Screenshot("home-with-trade", new WindowShape(750, 1334));

        App.FindAll(Role.Button).First(static button => button.Label == "Trades 1").Press();
        Settle();
        App.Until(() => App.Sees(Role.Button, "Accept"));
        App.Screenshot("trade-offered", new WindowShape(750, 1334));
        App.Find(Role.Button, "Accept").Press();
        App.Until(() => App.SeesText("Accepted"));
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
