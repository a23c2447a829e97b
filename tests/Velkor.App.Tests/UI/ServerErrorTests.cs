using Velkor.Engine;
using Velkor.Services;

namespace Velkor.App.Tests;

public sealed class ServerErrorTests : PopupTest
{
    readonly List<string> told = [];

    void Fail(GeneralResponseCode code, string name) => Popups.DisplayServerErrorPopup(new ServiceResult(code), confirmCallback: () => told.Add(name));

    string Title => Assert.Single(Open, popup => !popup.Ended.IsCompleted).Label;

    [Theory]
    [InlineData(GeneralResponseCode.UNKNOWN_ERROR, GeneralResponseCode.CLOCK_ERROR)]
    [InlineData(GeneralResponseCode.CLOCK_ERROR, GeneralResponseCode.UNKNOWN_ERROR)]
    public void The_more_serious_failure_is_seen_and_one_press_tells_everybody(GeneralResponseCode first, GeneralResponseCode second)
    {
        Fail(first, "first");
        Fail(second, "second");
        Step();
        Assert.Equal("Check your clock", Title);
        Press("OK");
        Assert.Equal(["first", "second"], told);
        Assert.Empty(Open);
    }

    [Fact]
    public void A_callback_that_fails_again_gets_a_popup_of_its_own()
    {
        Popups.DisplayServerErrorPopup(() => Fail(GeneralResponseCode.UNKNOWN_ERROR, "again"));
        Step();
        Press("OK");
        Assert.Empty(told);
        Press("OK");
        Assert.Equal(["again"], told);
    }

    [Fact]
    public void Asking_to_try_again_replaces_a_plain_notice_once()
    {
        Fail(GeneralResponseCode.UNKNOWN_ERROR, "plain");
        Popups.DisplayTryAgainServerErrorPopup(() => told.Add("again"));
        var asking = Open.Last();
        Popups.DisplayTryAgainServerErrorPopup();
        Step();
        Assert.Same(asking, Assert.Single(Open));
        Press("Try again");
        Assert.Equal(["plain", "again"], told);
    }

    [Fact]
    public void Without_a_connection_the_popup_says_so()
    {
        ((NoHost)Stage.Host).Reachability = Reachability.NotReachable;
        Popups.DisplayServerErrorPopup();
        Assert.Equal("No connection", Title);
    }

    [Fact]
    public void While_a_system_starts_failures_are_remembered_for_the_question_in_the_end()
    {
        var startup = Stage.Root.New("Startup").Add<StartupManager>();
        using (startup.HoldErrorPopups())
        {
            Fail(GeneralResponseCode.UNDER_MAINTENANCE, "lost");
            Fail(GeneralResponseCode.UNKNOWN_ERROR, "lost");
            Assert.Empty(Open);
        }
        Popups.DisplayTryAgainServerErrorPopup();
        Assert.Equal("We'll be right back", Title);
    }

    [Fact]
    public void The_start_goes_on_when_its_question_is_taken_away()
    {
        var startup = Stage.Root.New("Startup").Add<StartupManager>();
        Stage.Root.Build("Later popups", PopupManager.BuildScene);
        Assert.True(startup.AskToTryAgain!(() => told.Add("again")));
        Step(3);
        Assert.Empty(told);
        PopupManager.Existing.ClearAllPopups();
        Step(3);
        Assert.Equal(["again"], told);
    }

    [Theory]
    [InlineData(10007, "anything", GeneralResponseCode.UNDER_MAINTENANCE)]
    [InlineData(1, "This request was received too long after its create and could have been tampered with", GeneralResponseCode.CLOCK_ERROR)]
    [InlineData(1, "no such card", GeneralResponseCode.UNKNOWN_ERROR)]
    public void The_backend_s_own_error_says_what_it_means(int code, string message, GeneralResponseCode expected) =>
        Assert.Equal(expected, NetworkUtility.Refused(new Error { QurelCode = code, CustomMessage = message }).Code);

    [Theory]
    [InlineData(0, "", false, GeneralResponseCode.NO_INTERNET)]
    [InlineData(401, "denied", false, GeneralResponseCode.UNDER_MAINTENANCE)]
    [InlineData(401, "denied", true, GeneralResponseCode.UNKNOWN_ERROR)]
    [InlineData(403, "Check your time.", false, GeneralResponseCode.CLOCK_ERROR)]
    [InlineData(403, "Check your time.", true, GeneralResponseCode.UNKNOWN_ERROR)]
    [InlineData(500, "", true, GeneralResponseCode.UNKNOWN_ERROR)]
    public void The_way_a_request_went_says_what_it_means(int status, string body, bool isVorsane, GeneralResponseCode expected) =>
        Assert.Equal(expected, NetworkUtility.Failed(isVorsane ? NetworkUtility.Server.Vorsane : NetworkUtility.Server.Legacy, status, "error", body).Code);

    [Theory]
    [InlineData("{\"timestamp\": T}", 120001, true, true)]
    [InlineData("{\"timestamp\": T}", 120000, true, false)]
    [InlineData("{\"timestamp\":T,\"a\":1}", 121000, false, true)]
    [InlineData("{\"timestamp\":T }", 120000, false, false)]
    [InlineData("{\"timestamp\":T,\"timestamp\":T}", 500000, true, false)]
    [InlineData("{\"timestamp\":1T}", 500000, false, false)]
    [InlineData("{\"timestamp\":T}", -500000, true, false)]
    public void A_server_two_minutes_ahead_means_a_wrong_clock(string body, long ahead, bool inMilliseconds, bool expected)
    {
        var time = Clock.Now.ToUnixTimeMilliseconds() + ahead;
        Assert.Equal(expected, NetworkUtility.IsTimestampInvalid(body.Replace("T", $"{(inMilliseconds ? time : time / 1000)}")));
    }
}
