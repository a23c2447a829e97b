using System.Net;
using Velkor.Backend.Worlds;
using Velkor.Testing;

namespace Velkor.Backend.Tests;

public sealed class OlderRoutesTests : BackendTest
{
    const string Gateway = "https://apigateway-dev.older.test/auth/fan/";
    const string Edition = "https://pellandev.older.test/pellan2024/";

    [Fact]
    public async Task Personal_data_needs_the_token_here_too()
    {
        // 401 would read as maintenance.
        var refused = await Send(HttpMethod.Post, Gateway + "update_email", new StringContent("""{"email": "thief@example.org"}"""));
        Assert.Equal((HttpStatusCode.Forbidden, ""), (refused.Http, refused.Text));
        // Nor does anybody else learn who has an account here.
        refused = await Send(HttpMethod.Post, Edition + "fan/check_email", new FormUrlEncodedContent([new("email", "me@example.org")]));
        Assert.Equal(HttpStatusCode.Forbidden, refused.Http);

        await Client.BecomeGuest();
        Assert.Equal(HttpStatusCode.OK, (await Send(HttpMethod.Post, Gateway + "update_email", new StringContent("""{"email": "me@example.org"}"""))).Http);
        await Send(HttpMethod.Post, Gateway + "personal_info", new StringContent("""{"consent": "yes", "age_verification": true}"""));

        var info = (await Send(HttpMethod.Get, Gateway + "personal_info")).Root;
        Assert.Equal(("me@example.org", "yes", true),
            (info.GetProperty("email").GetString(), info.GetProperty("consent").GetString(), info.GetProperty("age_verification").GetBoolean()));
        Assert.Contains("https://auth.services.velkor.example/auth/verify", Backend.Controls.Outbox[^1].Text);
    }

    [Theory]
    [InlineData("free@example.org", 200)]
    [InlineData("me@example.org", 200)]
    [InlineData("nonsense", 400)]
    public async Task Forms_are_read_like_any_body(string email, int code)
    {
        await Client.BecomeGuest();
        await Send(HttpMethod.Post, Gateway + "update_email", new StringContent("""{"email": "me@example.org"}"""));

        var reply = await Send(HttpMethod.Post, Edition + "fan/check_email", new FormUrlEncodedContent([new("email", email)]));

        Assert.Equal((HttpStatusCode.OK, code), (reply.Http, reply.Root.GetProperty("status_code").GetInt32()));
    }

    [Fact]
    public async Task Settings_that_are_not_sent_stay()
    {
        await Client.BecomeGuest();

        await Send(HttpMethod.Post, Edition + "profile/update", new FormUrlEncodedContent([new("EmailOn", "yes"), new("SoundOn", "yes")]));
        await Send(HttpMethod.Post, Edition + "profile/update", new FormUrlEncodedContent([new("Language", "German")]));

        var profile = await Client.Post("users://profiles/find_one", $$$"""{"filter_fields": {"id": "{{{Client.Profile}}}"}}""");
        Assert.True(profile.Data.GetProperty("profile").GetProperty("user").GetProperty("email_on").GetBoolean());
    }

    [Fact]
    public async Task A_club_has_its_colours()
    {
        var club = WorldCatalogue.Of("pellan").Clubs[0];

        var reply = await Send(HttpMethod.Post, "https://apigateway-dev.older.test/cards/team", new StringContent($$"""{"team_id": "{{club.Id}}"}"""));

        var colour = reply.Root.GetProperty("rgb_color");
        var parts = new[] { "r", "g", "b" }.Select(part => colour.GetProperty(part).GetByte()).ToArray();
        Assert.Equal((club.Name, $"#{Convert.ToHexString(parts)}"), (reply.Root.GetProperty("name").GetString(), reply.Root.GetProperty("hex_color").GetString()));
        Assert.Equal($"#{club.Primary:X6}", reply.Root.GetProperty("hex_color").GetString());
    }

    [Fact]
    public async Task People_are_found_by_their_name_whatever_its_case()
    {
        await Client.BecomeGuest();

        var known = await Send(HttpMethod.Post, Edition + "profile/show", new FormUrlEncodedContent([new("fan_name", "amberbinder"), new("cards", "False")]));
        var unknown = await Send(HttpMethod.Post, Edition + "profile/show", new FormUrlEncodedContent([new("fan_name", "nobody")]));

        Assert.Equal("AmberBinder", known.Root.GetProperty("fan").GetProperty("fan_name").GetString());
        Assert.False(unknown.Root.TryGetProperty("fan", out _));
        Assert.NotEqual("", unknown.Root.GetProperty("error").GetString());
    }

    [Fact]
    public async Task A_form_without_end_is_refused()
    {
        await Client.BecomeGuest();
        var fields = string.Concat(Enumerable.Repeat("a=1&", 1100));

        var reply = await Send(HttpMethod.Post, Edition + "fan/check_email", new StringContent(fields, null, "application/x-www-form-urlencoded"));

        Assert.Equal(HttpStatusCode.BadRequest, reply.Http);
        Assert.Equal(HttpStatusCode.BadRequest, (await Send(HttpMethod.Get, "https://auth-dev.older.test/auth/verify?" + fields)).Http);
    }

    async Task<Reply> Send(HttpMethod method, string address, HttpContent? content = null)
    {
        using var request = new HttpRequestMessage(method, address) { Content = content };
        if (Client.Token is not null) request.Headers.Add("X-QUREL-AUTH", Client.Token);
        return await Client.Send(request);
    }
}
