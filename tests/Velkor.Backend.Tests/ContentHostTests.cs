using System.Net;
using System.Text;
using Velkor.Backend.Pictures;

namespace Velkor.Backend.Tests;

public sealed class ContentHostTests : BackendTest, IPictureSource
{
    protected override BackendOptions Options => base.Options with { Pictures = _ => this };

    public bool TryGet(string path, out PictureFile file)
    {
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
}
