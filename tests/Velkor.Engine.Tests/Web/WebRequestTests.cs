using System.Diagnostics;
using System.Text;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;

namespace Velkor.Engine.Tests;

public sealed class WebRequestTests : EngineTest, IClassFixture<WebRequestTests.Server>
{
    readonly Server server;

    public WebRequestTests(Server server)
    {
        this.server = server;
        WebClient.Current.StandIn = server.For("cards.test");
    }

    public sealed class Server() : TestServer(static app =>
    {
        app.Map("/echo", async (HttpRequest request) =>
        {
            var body = await new StreamReader(request.Body).ReadToEndAsync();
            request.HttpContext.Response.Headers.ETag = "\"abc\"";
            return $"{request.Method} {request.Host} {request.Headers["X-Name"]} [{request.ContentType}] {body}";
        });
        app.MapGet("/fails", () => Results.Text("the reason", statusCode: 418));
        app.MapGet("/latin", () => Results.Bytes(Encoding.Latin1.GetBytes("Zoë"), "text/plain; charset=iso-8859-1"));
        app.MapGet("/torn", async (HttpContext context) =>
        {
            context.Response.ContentLength = 100;
            await context.Response.WriteAsync("half of it");
            await context.Response.Body.FlushAsync();
            context.Abort();
        });
        app.MapGet("/away", () => Results.Redirect("https://other.cards.test/echo"));
        app.MapGet("/endless", async (HttpContext context) =>
        {
            var piece = new byte[1 << 20];
            while (!context.RequestAborted.IsCancellationRequested) await context.Response.Body.WriteAsync(piece, context.RequestAborted);
        });
        app.MapGet("/never", (HttpContext context) => Task.Delay(-1, context.RequestAborted));
    });

    WebRequest Sent(WebRequest request)
    {
        Await(request.Send());
        Assert.True(request.IsDone);
        return request;
    }

    [Theory]
    [InlineData("/echo", 200, "", "GET api.cards.test  [] ")]
    [InlineData("/fails", 418, "HTTP 418 I'm a teapot", "the reason")]
    [InlineData("/latin", 200, "", "Zoë")]
    [InlineData("/torn", 0, "*", "")]
    [InlineData("/endless", 0, "The answer is too large.", "")]
    [InlineData("/away", 302, "HTTP 302 Found", "")]
    public void An_answer_tells_how_the_request_ended(string path, long code, string error, string text)
    {
        var request = Sent(WebRequest.Get("https://api.cards.test" + path));
        Assert.Equal((code, code == 0, text), (request.ResponseCode, request.IsNetworkError, request.Text));
        if (error == "*") Assert.NotEmpty(request.Error);
        else Assert.Equal(error, request.Error);
    }

    [Fact]
    public void Any_method_headers_and_body_reach_the_server_and_can_be_sent_again()
    {
        var request = new WebRequest("CREATE", "https://api.cards.test/echo", Encoding.UTF8.GetBytes(new string('x', 50_000)))
        {
            Headers = { ["content-type"] = "application/json", ["X-Name"] = "Zoë" },
        };
        Sent(request);
        Assert.Equal($"CREATE api.cards.test Zoë [application/json] {new string('x', 50_000)}", request.Text);
        Assert.Equal("\"abc\"", request.GetResponseHeader("etag"));
        Assert.Equal(request.Text, Sent(request.Copy()).Text);

        var get = WebRequest.Get("https://api.cards.test/echo");
        get.Headers["Content-Type"] = "application/json";
        Assert.Equal("GET api.cards.test  [] ", Sent(get).Text);
        Assert.Equal("application/json", get.Headers["content-type"]);

        var form = WebRequest.Form("https://api.cards.test/echo", [new("e mail", "a&b=ü"), new("next", "")]);
        Assert.EndsWith("[application/x-www-form-urlencoded] e+mail=a%26b%3D%C3%BC&next=", Sent(form).Text);

        var head = Sent(WebRequest.Head("https://api.cards.test/echo"));
        Assert.Equal((200, "\"abc\"", 0), (head.ResponseCode, head.GetResponseHeader("ETAG"), head.Bytes.Length));
    }

    [Theory]
    [InlineData("no address")]
    [InlineData("")]
    [InlineData("gopher://cards.test/")]
    [InlineData("https://nowhere.invalid/")]
    [InlineData("file:///no/such/file")]
    [InlineData("https://api.cards.test/echo", "BAD METHOD")]
    [InlineData("https://api.cards.test/echo", "GET", "line\r\nX-Name: smuggled")]
    public void A_request_that_cannot_be_sent_ends_as_a_network_error(string address, string method = "GET", string header = "")
    {
        var request = Sent(new WebRequest(method, address) { Headers = { ["X-Other"] = header } });
        Assert.True(request.IsNetworkError, request.Text);
        Assert.Equal((0, ""), (request.ResponseCode, request.Text));
        Assert.NotEmpty(request.Error);
    }

    [Fact]
    public void A_time_out_and_an_abort_from_any_thread_end_the_wait()
    {
        var late = WebRequest.Get("https://api.cards.test/never");
        late.Timeout = 1;
        Assert.Equal("Request timeout", Sent(late).Error);

        var given = WebRequest.Get("https://api.cards.test/never");
        var sending = given.Send();
        var watch = Stopwatch.StartNew();
        var other = new Thread(given.Abort);
        other.Start();
        Await(sending);
        Assert.True(given.IsNetworkError);
        Assert.Equal("Request aborted", given.Error);
        given.Abort();

        var early = WebRequest.Get("https://api.cards.test/echo");
        early.Abort();
        Assert.Equal("Request aborted", Sent(early).Error);
    }

    [Fact]
    public void The_certificate_counts_by_its_fingerprint_and_for_led_hosts_only()
    {
        var direct = Sent(WebRequest.Get($"https://localhost:{server.Port}/echo"));
        Assert.True(direct.IsNetworkError);
        WebClient.Current.StandIn = server.For("other.test") with { Fingerprint = new string('0', 64) };
        Assert.True(Sent(WebRequest.Get("https://api.other.test/echo")).IsNetworkError);
        // any other server proves its name, and the log has the reason when it can't
        WebClient.Current.StandIn = server.For("other.test") with { Fingerprint = null };
        Assert.Contains("certificate is invalid", Sent(WebRequest.Get("https://api.other.test/echo")).Error);
    }

    [Fact]
    public void A_file_is_read_like_an_answer()
    {
        Directory.CreateDirectory(Folder);
        var path = Path.Combine(Folder, "a b#1.txt");
        File.WriteAllText(path, "content");
        Assert.Equal("content", Sent(WebRequest.Get(new Uri(path).AbsoluteUri)).Text);
    }
}
