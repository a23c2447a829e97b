using Velkor.Authorization;
using Velkor.Services.Authorization;
using static Velkor.NetworkUtility;

namespace Velkor.App.Tests.Net;

public sealed class AddressTests : AppRunTest
{
    const string Settled = """
        [API]
        ServicesDomain = services.test
        UriRevision = r2
        [Application]
        BundleName = Pellan
        SupportedApps = [Pellan]
        Year = 2026
        RootDomain = root.test
        """;

    [Theory]
    [InlineData("Dev", Server.Vorsane, "auth://auth/signin", "https://auth-dev.services.test/auth/signin")]
    [InlineData("Prod", Server.Vorsane, "auth://auth/signin", "https://auth.services.test/auth/signin")]
    [InlineData("QA", Server.Morvex, "cards/team", "https://apigateway-qa.root.test/cards/team")]
    [InlineData("Dev", Server.Legacy, "profile/show", "https://pellandev.root.test/pellan2026r2/profile/show")]
    public void A_route_has_its_address(string environment, Server server, string route, string address)
    {
        Settings($"{Settled}\nEnvironment = {environment}\n");
        GameConfig.Initialize();
        Assert.Equal(address, CreateUri(route, server));
    }

    [Fact]
    public void What_cannot_be_asked_for_is_said_so()
    {
        Assert.Null(CreateWebRequest<JwtData>("signin", HttpVerb.Post));
        Assert.Null(CreateWebRequest<JwtData>("auth://auth/signin", HttpVerb.Get, new { }));
        Assert.Equal(["The route 'signin' names no service.", "A Get cannot take a request!"], Lines.Select(line => line.Text));
    }

    [Fact]
    public void Headers_carry_the_token_and_are_new_each_time()
    {
        SigningKey = "6f6a1f4e-0000-4000-8000-3c5f9c1d2e3b";
        Assert.DoesNotContain("X-QUREL-AUTH", CreateHeaders(Server.Vorsane).ToDictionary().Keys);
        AuthorizationManager.UpdateJwt(new JwtData { Jwt = "token", JwtRefreshToken = "other" }, updatePlayerPrefs: false);
        var (first, second) = (CreateHeaders(Server.Vorsane).ToDictionary(), CreateHeaders(Server.Vorsane).ToDictionary());
        Assert.Equal(13, first.Count);
        Assert.Equal("token", first["X-QUREL-AUTH"]);
        Assert.Equal(0, long.Parse(first["X-QUREL-TS"]) % 128);
        Assert.Equal(first["X-QUREL-TS"], second["X-QUREL-TS"]);
        Assert.NotEqual(first["X-QUREL-SIG"], second["X-QUREL-SIG"]);
        var older = CreateHeaders(Server.Legacy).ToDictionary();
        Assert.Equal(("token", "NOFAN", "en"), (older["X-QUREL-AUTH"], older["X-ZEV-SENDER"], older["X-ZEV-LANG"]));
    }
}
