using System.Collections.Concurrent;
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Text;
using System.Text.Json.Nodes;
using Velkor.Backend.Requests;
using Velkor.Testing;

namespace Velkor.Backend.Tests;

/// <summary>
/// Sends every route what strangers send. A new route takes part by itself: what its body is made of shows when it looks for members. Where it
/// answers only to something real, such as the id of a card, name that under <see cref="Real"/>.
/// </summary>
public sealed class StrangersTests : BackendTest
{
    const string Card = "pe0111001";

    static readonly string[] Usual =
        [$"\"{Card}\"", "1", "true", $"[\"{Card}\"]", $$"""{"{{Card}}": 1}""", $$"""{"{{Card}}": true}""", $$"""{"{{Card}}": "text"}""", "{}", "[{}]", "[]"];

    static readonly string[] Nasty =
    [
        "null", "\"\"", "\" \"", "\"\\u0000\"", "\"\\ud83e\\udd8a\"", "\"%\"", "\"' OR 1 = 1 --\"", "\"../../state.db\"", "\"-1\"", "\"9999-12-31T23:59:59Z\"",
        "0", "-1", "2147483647", "-2147483648", "9223372036854775808", "1e308", "0.5", "true", "[]", "[null]", "[[]]", "[{}]", """["", ""]""", "{}",
        """{"": null}""", """{"or": [{}]}""", """{"id": {"like": 1}}""", """[{"id": {"id": true}}]""", $"\"{new string('x', 10_001)}\"",
    ];

    /// <summary>Values that mean something, by the name of the member.</summary>
    static readonly Dictionary<string, string> Real = new()
    {
        ["id"] = "\"c0113c70-0000-4000-8000-000100000000\"",
        ["target_id"] = "\"c0113c70-0000-4000-8000-000100000000\"",
        ["auth_type"] = "\"qurel\"",
        ["user_name"] = "\"Stranger77\"",
        ["email"] = "\"stranger@example.org\"",
        ["access"] = "\"Abcdefg1\"",
        ["relationship"] = "\"followers\"",
        ["consent"] = "\"yes\"",
        ["timed_claimable_id"] = "\"coin-purse\"",
        ["craft_id"] = "\"dye-bath\"",
        ["guide_definition_id"] = "\"guide-trade\"",
        ["guide_type"] = "\"Trade\"",
    };

    /// <summary>The first of each route.</summary>
    readonly ConcurrentDictionary<string, string> faults = new();

    [Fact]
    public async Task Nothing_that_anybody_sends_is_a_fault_of_the_server()
    {
        var number = 0;
        foreach (var route in Backend.Routes.OrderBy(route => route.Name))
        {
            using var unsigned = new HttpRequestMessage(new HttpMethod(route.Method), Client.Request(route.Method, route.Name).RequestUri);
            await Send(unsigned, route.Name, "unsigned");
            await Send(Client, route, []);
            // guests are refused at many a first line
            using var person = await AnotherClient().BecomeMember($"Stranger-{number++}");
            var (body, members) = await Learn(person, route);
            var variants = members.SelectMany(member => Nasty.Select(value => With(body, member, value)));
            await Parallel.ForEachAsync(variants, async (variant, _) => await Send(person, route, variant));
        }
        Assert.True(faults.IsEmpty, string.Join(Environment.NewLine, faults.Values));
    }

    [Theory]
    [InlineData("OPTIONS * HTTP/1.1", "users-dev.services.test")]
    [InlineData("OPTIONS * HTTP/1.1", "apigateway-dev.services.test")]
    [InlineData("OPTIONS * HTTP/1.1", "pellan.velkor.example")]
    [InlineData("GET https://pellandev.velkor.example HTTP/1.1", "pellandev.velkor.example")]
    [InlineData("GET /%00/..%2f..%2fstate.db HTTP/1.1", "pellan.velkor.example")]
    [InlineData("GET //header-.jpg HTTP/1.1", "documents.velkor.example")]
    [InlineData("GET / HTTP/1.1", "")]
    [InlineData("GET / HTTP/1.1", "-.")]
    [InlineData("POST /profiles/find HTTP/1.1\r\nTransfer-Encoding: chunked", "users-dev.services.test")]
    [InlineData("GET / HTTP/1.1\r\nConnection: Upgrade\r\nUpgrade: websocket\r\nSec-WebSocket-Version: 13\r\nSec-WebSocket-Key: no", "events-dev.services.test")]
    public async Task A_strange_request_is_refused_without_a_word_in_the_log(string start, string host)
    {
        using var connection = new TcpClient();
        await connection.ConnectAsync(IPAddress.Loopback, Backend.Port);
        await using var secured = new SslStream(connection.GetStream(), false, (_, _, _, _) => true);
        await secured.AuthenticateAsClientAsync("localhost");

        await secured.WriteAsync(Encoding.ASCII.GetBytes($"{start}\r\nHost: {host}\r\n\r\nno chunk\r\n\r\n"));

        Assert.StartsWith("HTTP/1.1 4", await new StreamReader(secured).ReadLineAsync());
    }

    [Fact]
    public async Task A_line_that_breaks_amid_a_request_leaves_no_word_in_the_log()
    {
        for (var time = 0; time < 5; time++)
        {
            using var connection = new TcpClient { LingerState = new LingerOption(true, 0) };
            await connection.ConnectAsync(IPAddress.Loopback, Backend.Port);
            var secured = new SslStream(connection.GetStream(), false, (_, _, _, _) => true);
            await secured.AuthenticateAsClientAsync("localhost");
            await secured.WriteAsync(Encoding.ASCII.GetBytes("POST /profiles/find HTTP/1.1\r\nHost: apigateway-dev.services.test\r\nContent-Length: 100\r\n\r\nhalf"));
            // it is being read by now
            await Client.Post("discovery://maintenance_mode");
            connection.Client.Close();
        }
        await Client.BecomeGuest();
    }

    /// <summary>Finds a body that the route takes, and all members that it looks for.</summary>
    async Task<(JsonObject Body, IEnumerable<string> Members)> Learn(SignedClient person, Route route)
    {
        var (body, members, asked) = (new JsonObject(), new HashSet<string>(), new ConcurrentQueue<string>());
        Backend.Controls.BodyNotes = asked.Enqueue;
        await Send(person, route, body);
        while (asked.TryDequeue(out var member))
        {
            if (!members.Add(member)) continue;
            foreach (var value in Usual.Prepend(Real.GetValueOrDefault(member.Split('.')[^1], "\"\"")))
            {
                var variant = With(body, member, value);
                if ((await Send(person, route, variant)).Contains("has a wrong value", StringComparison.Ordinal)) continue;
                body = variant;
                break;
            }
        }
        Backend.Controls.BodyNotes = null;
        return (body, members);
    }

    static JsonObject With(JsonObject body, string member, string value)
    {
        var variant = body.DeepClone().AsObject();
        var parent = variant;
        var names = member.Split('.');
        foreach (var name in names[..^1])
        {
            var inner = name.EndsWith("[]", StringComparison.Ordinal) ? (parent[name[..^2]] as JsonArray)?[0] : parent[name];
            if (inner is not JsonObject next) return variant;
            parent = next;
        }
        parent[names[^1]] = JsonNode.Parse(value);
        return variant;
    }

    async Task<string> Send(SignedClient client, Route route, JsonObject body)
    {
        using var request = client.Request(route.Method, route.Name, route.Method == "GET" ? null : body.ToJsonString());
        return await Send(request, route.Name, body.ToJsonString());
    }

    async Task<string> Send(HttpRequestMessage request, string route, string body)
    {
        var reply = await Client.Send(request);
        if ((int)reply.Http >= 500) faults.TryAdd(route, $"{route} {body[..Math.Min(body.Length, 300)]}: {reply.Text}");
        return reply.Text;
    }
}
