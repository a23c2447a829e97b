using System.Collections.Concurrent;
using System.Text;

namespace Velkor.Testing;

/// <summary>Makes requests that a backend must refuse: unsigned, changed, played again, too old, damaged or with a false token.</summary>
public sealed class Forger(SignedClient client, IReadOnlyList<KeyValuePair<string, string>> genuine)
{
    private const string Route = "users://profiles/toggle_email";

    /// <summary>How often each kind of bad request met which answer.</summary>
    public ConcurrentDictionary<string, int> Answers { get; } = new();

    /// <summary>Sends one good request and gives its headers, to be played again.</summary>
    public static async Task<IReadOnlyList<KeyValuePair<string, string>>> RecordGenuine(SignedClient client)
    {
        using var request = client.Request("POST", Route, """{"email_opt_in": true}""");
        var headers = request.Headers.Select(header => KeyValuePair.Create(header.Key, header.Value.Single())).ToArray();
        var reply = await client.Send(request);
        return reply.Code == 0 ? headers : throw new InvalidOperationException(reply.Text);
    }

    /// <summary>Sends that many bad requests and gives the number that were accepted.</summary>
    public async Task<int> Run(int requests, int seed)
    {
        var random = new Random(seed);
        var accepted = 0;
        for (var number = 0; number < requests; number++)
        {
            var (kind, request) = Make(random);
            using (request)
            {
                string answer;
                try
                {
                    var reply = await client.Send(request);
                    var code = reply.Root.ValueKind == System.Text.Json.JsonValueKind.Object ? reply.Code : (int)reply.Http;
                    if (code is 0 or 200) accepted++;
                    answer = $"{kind} -> {code}";
                }
                catch (HttpRequestException)
                {
                    answer = $"{kind} -> connection cut";
                }
                Answers.AddOrUpdate(answer, 1, static (_, count) => count + 1);
            }
        }
        return accepted;
    }

    private (string Kind, HttpRequestMessage Request) Make(Random random)
    {
        const string No = """{"email_opt_in": false}""";
        var request = client.Request("POST", Route, No);
        switch (random.Next(11))
        {
            case 0:
                request.Headers.Remove("X-QUREL-SIG");
                return ("unsigned", request);
            case 1:
                Replace(request, "X-QUREL-SIG", Convert.ToBase64String(Bytes(random, 32)));
                return ("signature of another key", request);
            case 2:
                var signed = new[] { "X-QUREL-NONCE", "X-QUREL-TS", "X-QUREL-UID", "X-QUREL-DMV", "X-QUREL-OSV" }[random.Next(5)];
                Replace(request, signed, request.Headers.GetValues(signed).Single() + (char)random.Next('0', '9'));
                return ("changed after signing", request);
            case 3:
                request.Headers.Clear();
                foreach (var (name, value) in genuine) request.Headers.Add(name, value);
                return ("played again", request);
            case 4:
                Replace(request, "X-QUREL-AUTH", Spoil(client.Token!, random));
                return ("false token", request);
            case 5:
                request.Content = new StringContent(Spoil(No, random)[..random.Next(1, No.Length)], Encoding.UTF8, "application/json");
                return ("damaged body", request);
            case 6:
                request.Content = new ByteArrayContent(Bytes(random, random.Next(1, 500)));
                return ("random body", request);
            case 7:
                client.Sign(request.Headers, secondsAgo: random.Next(500, 100_000));
                return ("too old", request);
            case 8:
                request.Content = new StringContent(No.Replace("{", """{"\ud800": "\udc00", """), Encoding.UTF8, "application/json");
                return ("broken text", request);
            case 9:
                request.Dispose();
                return ("damaged address", client.Request("POST", $"users://../%00{random.Next()}/toggle_email?x=%ff", No));
            default:
                request.Dispose();
                return ("foreign route", client.Request("POST", $"users{random.Next(10)}://profiles/toggle_email", No));
        }
    }

    private static void Replace(HttpRequestMessage request, string name, string value)
    {
        request.Headers.Remove(name);
        request.Headers.TryAddWithoutValidation(name, value);
    }

    private static string Spoil(string text, Random random)
    {
        var letters = text.ToCharArray();
        var place = random.Next(letters.Length - 1);
        letters[place] = letters[place] == 'A' ? 'B' : 'A';
        return new string(letters);
    }

    private static byte[] Bytes(Random random, int count)
    {
        var bytes = new byte[count];
        random.NextBytes(bytes);
        return bytes;
    }
}
