using Velkor.Authorization;
using Velkor.Backend.Controls;
using Velkor.Services;
using Velkor.Services.Authorization;

namespace Velkor.App.Tests.Net;

public sealed class CallTests : ConnectedTest
{
    [Fact]
    public void An_expired_token_is_renewed_once_and_every_call_is_sent_again()
    {
        var me = SignIn().ProfileId!;
        Backend.ExpireAccessTokens();
        var numbers = Enumerable.Range(1, 10);
        var results = App.Await(() => Task.WhenAll(numbers.Select(number => PeopleService.Instance.Fetch([me, $"nobody-{number}"]))));

        Assert.All(results, result => Assert.Equal([me], result.Data!.Keys));
        Assert.Single(Asked("auth://auth/refresh_jwt"));
        var asked = Asked(PeopleService.FindMany).ToList();
        Assert.Equal(Enumerable.Repeat(10004, 10), asked.Take(10).Select(entry => entry.Code));
        Assert.Equal(Enumerable.Repeat(0, 10), asked.Skip(10).Select(entry => entry.Code));
        Assert.Equal(asked.Take(10).Select(entry => entry.Body).Order(), asked.Skip(10).Select(entry => entry.Body).Order());
        Assert.Equal(20, asked.Select(entry => entry.Headers["X-QUREL-NONCE"]).Distinct().Count());
        Assert.Equal(AuthorizationManager.Jwt, QurelPlayerPrefs.p_VorsaneToken.p_Value);
    }

    [Fact]
    public void A_sign_in_that_cannot_be_renewed_ends_and_nobody_waits_for_it()
    {
        var me = SignIn().ProfileId!;
        Backend.RefreshTokenLifetime = TimeSpan.Zero;
        Backend.ExpireAccessTokens();
        App.ExpectError("Sign in again");
        App.ExpectError("The access token has expired");
        var result = App.Await(() => PeopleService.Instance.Find(me));
        Assert.Equal((GeneralResponseCode.UNKNOWN_ERROR, ErrorCodes.JWT_EXPIRED), (result.Code, result.ServerCode));
        Assert.False(AuthorizationManager.IsLoggedIn);

        // and should the renewal itself meet an expired token, it must not wait for itself
        SignIn();
        Backend.Fail("auth://auth/refresh_jwt", new RouteFailure { Code = ErrorCodes.JWT_EXPIRED, Message = "Expired as well" });
        Backend.ExpireAccessTokens();
        App.ExpectError("Expired as well");
        Assert.False(App.Await(() => PeopleService.Instance.Find(me)).IsSuccess);
    }

    [Fact]
    public void A_token_that_cannot_be_renewed_for_a_moment_is_no_refusal()
    {
        var me = SignIn().ProfileId!;
        App.ExpectError("can't connect");
        Backend.ExpireAccessTokens();
        Backend.Fail("auth://auth/refresh_jwt", new RouteFailure { LosesAnswer = true, Times = 1 });
        var lost = App.Await(() => PeopleService.Instance.Find(me));
        Assert.Equal((GeneralResponseCode.NO_INTERNET, null), (lost.Code, lost.Error));
        Assert.True(App.Await(() => PeopleService.Instance.Find(me)).HasData);
    }

    [Fact]
    public void An_answer_without_tokens_renews_nothing()
    {
        var refresh = new GroupedRefresh(static _ => Task.FromResult(ServiceResult.Success.With(new JwtData())));
        Assert.False(App.Await(() => refresh.Get(new("old", "old"))).IsSuccess);
    }

    public static TheoryData<string, GeneralResponseCode, int?> Ends => new()
    {
        { "refused", GeneralResponseCode.UNKNOWN_ERROR, ErrorCodes.USERNAME_TAKEN },
        { "broken", GeneralResponseCode.UNKNOWN_ERROR, null },
        { "cut", GeneralResponseCode.NO_INTERNET, null },
        { "sent again by the platform", GeneralResponseCode.NO_INTERNET, null },
        { "slow", GeneralResponseCode.NO_INTERNET, null },
        { "gone", GeneralResponseCode.NO_INTERNET, null },
        { "wrong clock", GeneralResponseCode.CLOCK_ERROR, null },
        { "full disk", GeneralResponseCode.DISK_FULL, null },
        { "given up", GeneralResponseCode.CANCELLED, null },
    };

    [Theory]
    [MemberData(nameof(Ends))]
    public void Every_end_is_a_value(string way, GeneralResponseCode code, int? serverCode)
    {
        var me = SignIn().ProfileId!;
        if (code != GeneralResponseCode.CANCELLED) App.ExpectError(PeopleService.FindOne);
        using var giveUp = new CancellationTokenSource();
        switch (way)
        {
            case "refused": Backend.Fail(PeopleService.FindOne, new RouteFailure { Code = ErrorCodes.USERNAME_TAKEN }); break;
            case "full disk": Backend.Fail(PeopleService.FindOne, new RouteFailure { Code = ErrorCodes.INSUFFICIENT_STORAGE }); break;
            case "broken": Backend.Fail(PeopleService.FindOne, new RouteFailure { Code = 0 }); break;
            case "cut": Backend.Fail(PeopleService.FindOne, new RouteFailure { LosesAnswer = true }); break;
            case "sent again by the platform": Backend.Fail(PeopleService.FindOne, new RouteFailure { Code = ErrorCodes.FORBIDDEN, Message = "This request was already received" }); break;
            case "slow" or "given up": Backend.Delay(PeopleService.FindOne, TimeSpan.FromMinutes(1)); break;
            case "gone": LoseBackend(); break;
            case "wrong clock": Backend.ClockOffset = TimeSpan.FromHours(1); break;
        }
        var before = App.Clock.GetUtcNow();
        var call = PeopleService.Instance.Find(me, giveUp.Token);
        App.Wait(1);
        if (way == "given up") giveUp.Cancel();
        App.Until(() => call.IsCompleted, seconds: 20);
        var result = call.Result;
        Assert.Equal((code, serverCode), (result.Code, result.ServerCode));
        Assert.Null(result.Data);
        if (way == "slow") Assert.Equal(15, (App.Clock.GetUtcNow() - before).TotalSeconds, 0.1);
    }

    [Fact]
    public void The_older_backends_get_forms_and_the_token_and_answer_plainly()
    {
        App.ExpectError("auth/fan/personal_info: 403");
        Assert.False(App.Await(PeopleService.Instance.GetPersonalInfo).IsSuccess);
        SignIn();
        Backend.ExpireAccessTokens();
        Assert.False(App.Await(PeopleService.Instance.GetPersonalInfo).Data!.Consent);
        Assert.Equal(200, App.Await(() => PeopleService.Instance.CheckEmail("somebody+1@example.com")).Data!.StatusCode);
        Assert.NotEqual(200, App.Await(() => PeopleService.Instance.CheckEmail("nobody")).Data!.StatusCode);
    }

    [Fact]
    public void Look_ups_of_one_frame_become_one_call()
    {
        var (me, service) = (SignIn().ProfileId!, PeopleService.Instance);
        using var giveUp = new CancellationTokenSource();
        Backend.Delay(PeopleService.FindMany, TimeSpan.FromSeconds(1));
        var mine = service.Find([me]);
        var others = service.Find(["a", "b"]);
        var given = service.Find([me], giveUp.Token);
        App.Step(5);
        var late = service.Find(["b", me]);
        var other = service.Find(["c"]);
        giveUp.Cancel();
        App.Until(() => late.IsCompleted && other.IsCompleted);

        Assert.Equal(2, Asked(PeopleService.FindMany).Count());
        Assert.Equal([me], mine.Result.Data!.Keys);
        Assert.Empty(others.Result.Data!);
        Assert.Equal([me], late.Result.Data!.Keys);
        Assert.Equal(GeneralResponseCode.CANCELLED, given.Result.Code);
    }

    [Fact]
    public void A_look_up_brings_what_was_asked_for_and_nothing_else()
    {
        var asked = new List<int>();
        // a backend that answers a page at most, and everything when no id is named
        var lookup = new IdLookup<string>((ids, _) =>
        {
            asked.Add(ids.Count);
            return Task.FromResult(ServiceResult.Success.With(ids.DefaultIfEmpty("somebody else").Take(150).ToDictionary(id => id)));
        });
        Assert.Empty(App.Await(() => lookup.Get([])).Data!);
        Assert.Equal(200, App.Await(() => lookup.Get([.. Enumerable.Range(0, 200).Select(id => $"{id}")])).Data!.Count);
        Assert.Equal([150, 50], asked);
    }

    [Fact]
    public void When_a_joint_call_fails_each_is_tried_alone()
    {
        var (me, service) = (SignIn().ProfileId!, PeopleService.Instance);
        Backend.Fail(PeopleService.FindMany, new RouteFailure { Code = ErrorCodes.MODEL_VALIDATION, Times = 1 });
        App.ExpectError(PeopleService.FindMany);
        var both = App.Await(() => Task.WhenAll(service.Find([me]), service.Find(["a"])));
        Assert.All(both, result => Assert.True(result.IsSuccess));
        Assert.Equal(3, Asked(PeopleService.FindMany).Count());
    }

    [Fact]
    public void A_look_up_goes_on_until_the_server_has_answered()
    {
        var me = SignIn().ProfileId!;
        App.ExpectError(PeopleService.FindMany);
        foreach (var failure in new RouteFailure[] { new() { LosesAnswer = true }, new() { Code = ErrorCodes.INTERNAL_SERVER_ERROR } })
        {
            Backend.Fail(PeopleService.FindMany, failure with { Times = 1 });
            Assert.Equal([me], App.Await(() => PeopleService.Instance.Find([me])).Data!.Keys);
        }
    }
}
