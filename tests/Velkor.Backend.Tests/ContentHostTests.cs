using System.Net;
using System.Text;
using Velkor.Backend.Pictures;
using Velkor.Testing;

namespace Velkor.Backend.Tests;

public sealed class ContentHostTests : BackendTest, IPictureSource
{
    protected override BackendOptions Options => base.Options with { Pictures = _ => this };

    readonly ManualResetEventSlim canDraw = new();
    int drawing;

    public bool TryGet(string path, out PictureFile file)
    {
        if (path.Contains("header-"))
        {
            Interlocked.Increment(ref drawing);
            canDraw.Wait();
        }
        file = path == "images/players/Ana Lima_head.jpg" ? new(Encoding.UTF8.GetBytes("picture"), "image/jpeg", "\"v1\"") : default;
        return file.ETag is not null;
    }

    [Theory]
    [InlineData("GET", "images/players/Ana%20Lima_head.jpg", null, HttpStatusCode.OK, "picture")]
    [InlineData("HEAD", "images/players/Ana%20Lima_head.jpg", null, HttpStatusCode.OK, "")]
    [InlineData("GET", "images/players/Ana%20Lima_head.jpg", "\"v0\", \"v1\"", HttpStatusCode.NotModified, "")]
    [InlineData("GET", "images/players/Ana%20Lima_head.jpg", "\"v0\"", HttpStatusCode.OK, "picture")]
    [InlineData("GET", "images/players/nobody.jpg", null, HttpStatusCode.NotFound, "")]
    [InlineData("POST", "images/players/Ana%20Lima_head.jpg", null, HttpStatusCode.MethodNotAllowed, "")]
    public async Task Pictures_need_no_signature_and_are_sent_once(string method, string path, string? known, HttpStatusCode status, string text)
    {
        using var request = new HttpRequestMessage(new HttpMethod(method), "https://pellan.content.test/" + path);
        if (known is not null) request.Headers.TryAddWithoutValidation("If-None-Match", known);

        var reply = await Client.Send(request);

        Assert.Equal((status, text), (reply.Http, reply.Text));
        if (status is HttpStatusCode.OK or HttpStatusCode.NotModified) Assert.Equal("\"v1\"", reply.ETag);
    }

    [Theory]
    [InlineData("bytes=3-", null, HttpStatusCode.PartialContent, "ture")]
    [InlineData("bytes=0-2", "\"v1\"", HttpStatusCode.PartialContent, "pic")]
    [InlineData("bytes=5-900", null, HttpStatusCode.PartialContent, "re")]
    [InlineData("bytes=3-", "\"v0\"", HttpStatusCode.OK, "picture")]
    [InlineData("bytes=7-", null, HttpStatusCode.OK, "picture")]
    [InlineData("bytes=-2", null, HttpStatusCode.OK, "picture")]
    [InlineData("bytes=0-1,3-4", null, HttpStatusCode.OK, "picture")]
    public async Task Whoever_has_the_beginning_gets_the_rest(string range, string? known, HttpStatusCode status, string text)
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, "https://pellan.content.test/images/players/Ana%20Lima_head.jpg");
        request.Headers.TryAddWithoutValidation("Range", range);
        if (known is not null) request.Headers.TryAddWithoutValidation("If-Range", known);
        var reply = await Client.Send(request);
        Assert.Equal((status, text), (reply.Http, reply.Text));
    }

    [Fact]
    public async Task Names_that_somebody_makes_up_keep_few_processors_busy()
    {
        var madeUp = Enumerable.Range(0, 6).Select(number => Get($"images/news/header-{number}.jpg")).ToArray();
        Assert.True(SpinWait.SpinUntil(() => drawing == 2, TimeSpan.FromSeconds(100)));

        Assert.Equal("picture", (await Get("images/players/Ana%20Lima_head.jpg")).Text);
        Assert.Equal(2, drawing);

        canDraw.Set();
        await Task.WhenAll(madeUp);
        Assert.Equal(6, drawing);
    }

    async Task<Reply> Get(string path)
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, "https://pellan.content.test/" + path);
        return await Client.Send(request);
    }
}
