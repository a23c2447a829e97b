using System.Net;
using Velkor.Testing;

namespace Velkor.Backend.Tests;

public sealed class ConfigurationTests : BackendTest
{
    [Fact]
    public async Task Values_are_set_taken_back_and_kept()
    {
        Assert.Equal("{}", await Read());
        await Backend.Controls.Configure("UI", "ServerTimeout", "20");
        await Backend.Controls.Configure("UI", "ServerTimeout", "30");
        await Backend.Controls.Configure("FTUE", "HomescreenOrder", "qurel, google");
        await Restart();
        Assert.Equal("""{"FTUE":{"HomescreenOrder":"qurel, google"},"UI":{"ServerTimeout":"30"}}""", await Read());
        await Backend.Controls.Configure("UI", "ServerTimeout", null);
        Assert.DoesNotContain("UI", await Read());
    }

    async Task<string> Read() => (await Client.Get("configuration://resources/get")).Data.GetRawText();

    [Theory]
    [InlineData("terms", "de-AT, en", "# Nutzungsbedingungen")]
    [InlineData("terms", "fr", "# Terms of use")]
    [InlineData("help", "", "# Help")]
    public async Task Texts_come_in_the_language_asked_for(string name, string language, string start)
    {
        var reply = await Ask(name, language);
        Assert.StartsWith(start, reply.Text);
    }

    [Fact]
    public async Task An_unknown_text_is_not_found() => Assert.Equal(HttpStatusCode.NotFound, (await Ask("missing", "en")).Http);

    Task<Reply> Ask(string name, string language)
    {
        var request = new HttpRequestMessage(HttpMethod.Get, Backend.Address + name);
        request.Headers.Host = "documents.velkor.example";
        if (language != "") request.Headers.Add("Accept-Language", language);
        return Client.Send(request);
    }
}
