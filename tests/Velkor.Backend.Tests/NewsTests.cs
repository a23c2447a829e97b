using System.Text;
using Velkor.Backend.News;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Tests;

public sealed class NewsTests : BackendTest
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
            foreach (var kind in Enum.GetValues<NewsKind>()) Message.Send(store, Client.Profile!, kind, "home", "MATILDA");
            store.Commit();
        }

        Assert.Equal(2 * Enum.GetValues<NewsKind>().Length, told.Distinct().Count());
        Assert.All(told, static text => Assert.Contains("MATILDA", text, StringComparison.Ordinal));
    }
}
