using System.Globalization;
using System.Text.Json;
using Velkor.Testing;

namespace Velkor.Backend.Soak;

/// <summary>
/// Several people change their state, open packs and buy others without pause while the backend is killed at random moments. After each kill the next
/// backend must still know the last change that each of them was told about, a purchase that was cut off is made once, and everything that they own
/// must be in the books.
/// </summary>
internal static class KillRun
{
    const int People = 16;

    public static async Task<int> Run(int times)
    {
        var folder = Directory.CreateTempSubdirectory("velkor-kill-").FullName;
        var random = new Random(1);
        var people = Enumerable.Range(0, People).Select(_ => new Person()).ToArray();
        long changes = 0;
        var lost = 0;
        for (var time = 0; time <= times; time++)
        {
            if (time > 0 && Books.FindDifferences(folder) is { Count: > 0 } differences)
            {
                Console.WriteLine(string.Join('\n', differences));
                return 1;
            }
            using var server = await ServerProcess.Start("serve", folder);
            var key = BackendKeys.ReadSigningKey(folder);
            var clients = people.Select(person => person.Connect(server.Port, server.Fingerprint, key)).ToArray();
            lost += (await Task.WhenAll(people.Select(person => HasLostAChange(person)))).Count(isLost => isLost);
            if (time < times)
            {
                var work = people.Select(person => person.ChangeUntilCutOff()).ToArray();
                // A cold process needs a while for its first change; a kill before that would prove nothing.
                while (!people.Any(person => person.HasChanged)) await Task.Delay(1);
                await Task.Delay(random.Next(0, 80));
                await server.Kill();
                changes += (await Task.WhenAll(work)).Sum();
            }
            else
            {
                await server.Kill();
            }
            foreach (var client in clients) client.Dispose();
            if (time % 100 == 0 || time == times) Console.WriteLine($"{time} kills, {changes} acknowledged changes, {lost} lost");
        }
        Directory.Delete(folder, recursive: true);
        return lost == 0 ? 0 : 1;
    }

    // A server that runs keeps what it has, but a busy machine may cut off a call: then it is asked once more, as the app does.
    static async Task<bool> HasLostAChange(Person person)
    {
        try
        {
            return await person.HasLostAChange();
        }
        catch (HttpRequestException)
        {
            return await person.HasLostAChange();
        }
    }

    sealed class Person
    {
        SignedClient client = null!;
        string? token;
        string? profile;
        long asked;
        long acknowledged;
        (string Pack, string Cards)? opened;
        string? buying;
        int bought;

        /// <summary>Whether a change was acknowledged by the backend that runs now.</summary>
        public bool HasChanged { get; private set; }

        public SignedClient Connect(int port, string fingerprint, string key)
        {
            HasChanged = false;
            client = new SignedClient(port, fingerprint, key, TimeProvider.System) { Token = token };
            return client;
        }

        /// <summary>The stored number may be ahead of what was acknowledged, but only by the change that was under way.</summary>
        public async Task<bool> HasLostAChange()
        {
            if (token is null)
            {
                await client.BecomeGuest();
                (token, profile) = (client.Token, client.Profile);
                return false;
            }
            if (buying is not null && !await Buy(buying)) return true;
            if (opened is { } pack && await Open(pack.Pack) != pack.Cards) return true;
            if (acknowledged == 0) return false;
            var reply = await client.Post("users://profile_preferences/get_preferences");
            if (reply.Code != 0) throw new InvalidOperationException($"{profile}: {reply.Text}");
            var version = reply.Data.GetProperty("profile_preferences").GetProperty("privacy").GetProperty("version").GetString()!;
            var stored = long.Parse(version, CultureInfo.InvariantCulture);
            return stored < acknowledged || stored > asked;
        }

        public async Task<int> ChangeUntilCutOff()
        {
            for (var changes = 0; ; changes++)
            {
                asked++;
                try
                {
                    var reply = await client.Post(
                        "users://profile_preferences/set_preferences",
                        $$$"""{"privacy": {"data_tracking": true, "personalized_ads": false, "version": "{{{asked}}}"}}""");
                    if (reply.Code != 0) throw new InvalidOperationException(reply.Text);
                    acknowledged = asked;
                    if (changes % 4 == 0) await OpenAnother();
                    if (changes % 4 == 2) await BuyAnother();
                    HasChanged = true;
                }
                catch (HttpRequestException)
                {
                    return changes;
                }
            }
        }

        async Task<JsonElement> Give(string bundle)
        {
            var request = new HttpRequestMessage(HttpMethod.Post, "https://localhost/grants")
            {
                Content = new StringContent($$"""{"profile": "{{profile}}", "bundle": {{bundle}}}"""),
                Headers = { { "Authorization", "Bearer " + client.SigningKey } },
            };
            return JsonDocument.Parse((await client.Send(request)).Text).RootElement;
        }

        async Task BuyAnother()
        {
            await Give("""{"coins": 1000}""");
            buying = $"press {bought}";
            if (!await Buy(buying)) throw new InvalidOperationException($"{profile} bought a pack twice, or not at all");
        }

        /// <summary>Asks for a purchase that may have been made already. Each counts once.</summary>
        async Task<bool> Buy(string operation)
        {
            var reply = await client.Post("store://purchase", $$"""{"store_item_id": "pack-pe311s", "operation_id": "{{operation}}"}""");
            buying = null;
            return reply.Code == 0 && reply.Data.GetProperty("purchase_count").GetInt32() == ++bought;
        }

        async Task OpenAnother()
        {
            var payload = await Give("""{"coins": 1, "packs": {"pack-pellan-daily": 1}}""");
            var pack = payload.GetProperty("pack_instance_ids").EnumerateObject().Single().Name;
            opened = (pack, await Open(pack));
        }

        async Task<string> Open(string pack)
        {
            var reply = await client.Post("packs://pack_instances/open", $$"""{"pack_instance_ids": ["{{pack}}"]}""");
            var cards = reply.Data.GetProperty("instance_data")[0].GetProperty("collectible_instances").EnumerateArray();
            return string.Join(' ', cards.Select(card => card.GetProperty("collectible_definition_id").GetString()));
        }
    }
}
