using System.Text;
using Velkor.Backend.Collection;
using Velkor.Backend.Collectors;
using Velkor.Backend.Notifications;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Tests;

public sealed class NotificationTests : BackendTest
{
    [Fact]
    public async Task All_news_are_told_in_the_language_that_the_person_reads()
    {
        await Client.BecomeGuest();
        using var store = new Store(Path.Combine(Folder, "state.db"), readOnly: false);
        var told = new List<string>();
        store.Listener = news => told.Add(Encoding.UTF8.GetString(news.Message));
        foreach (var language in new[] { Languages.English, Languages.German })
        {
            using var request = Client.Request("POST", "users://notification_preferences/register", """{"device_id": "device", "token": "token"}""");
            request.Headers.Add("Accept-Language", language);
            await Client.Send(request);
            store.Begin();
            foreach (var kind in Enum.GetValues<NotificationKind>()) Message.Send(store, Client.Profile!, kind, "home", "MATILDA");
            store.Commit();
        }

        Assert.Equal(2 * Enum.GetValues<NotificationKind>().Length, told.Distinct().Count());
        Assert.All(told, static text => Assert.Contains("MATILDA", text, StringComparison.Ordinal));
    }

    [Fact]
    public async Task Whoever_completes_a_list_by_a_trade_is_told_and_whoever_draws_its_last_card_sees_that()
    {
        await Client.BecomeGuest();
        await Client.Post("users://notification_preferences/register", """{"device_id": "device", "token": "token"}""");
        // collectors come a moment after the first person
        Clock.Advance(TimeSpan.FromMinutes(1));
        await Client.Get("users://profiles/active");
        using var store = new Store(Path.Combine(Folder, "state.db"), readOnly: false);
        var told = new List<string>();
        store.Listener = news => told.Add(Encoding.UTF8.GetString(news.Message));
        var lists = WorldCatalogue.Of("pellan").Sets.SelectMany(static set => set.Variants).Where(static list => list.Award is not null).Take(2).ToList();
        var collector = Collector.AllIn("pellan").First().Profile;
        store.Begin();
        void Move(Card card, string? from, string to) => Ownership.Move(store, card, from, to, "test", Clock.GetUtcNow());
        var last = lists[1].Cards[^1];
        foreach (var card in lists.SelectMany(static list => list.Cards).Where(card => card != last)) Move(card, null, Client.Profile!);
        Move(last, null, collector);
        Move(last, collector, Client.Profile!);
        store.Commit();
        Assert.Collection(told, static news => Assert.Contains("\"awards\"", news, StringComparison.Ordinal), static news => Assert.Contains("You have completed", news, StringComparison.Ordinal));
    }
}
