using Velkor.Engine;
using Velkor.Services;
using static Velkor.NetworkUtility;

namespace Velkor.App.Tests;

public sealed class ServerErrorTests : PopupTest
{
    readonly List<string> told = [];

    void Fail(ServerErrorType type, string name) => Popups.DisplayServerErrorPopup(new ServerError(type, "a trial"), confirmCallback: () => told.Add(name));

    string Title => Assert.Single(Open, popup => !popup.Ended.IsCompleted).Label;

    [Theory]
    [InlineData(ServerErrorType.GENERAL_ERROR, ServerErrorType.CLOCK_ERROR)]
    [InlineData(ServerErrorType.CLOCK_ERROR, ServerErrorType.GENERAL_ERROR)]
    public void The_more_serious_failure_is_seen_and_one_press_tells_everybody(ServerErrorType first, ServerErrorType second)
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
        Popups.DisplayServerErrorPopup(() => Fail(ServerErrorType.GENERAL_ERROR, "again"));
        Step();
        Press("OK");
        Assert.Empty(told);
        Press("OK");
        Assert.Equal(["again"], told);
    }

    [Fact]
    public void Asking_to_try_again_replaces_a_plain_notice_once()
    {
        Fail(ServerErrorType.GENERAL_ERROR, "plain");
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
        var hold = startup.HoldErrorPopups();
        Fail(ServerErrorType.UNDER_MAINTENANCE, "lost");
        Fail(ServerErrorType.GENERAL_ERROR, "lost");
        Assert.Empty(Open);
        using (Popups.ShowServerErrorsDuringStartup()) Assert.True(Popups.IsServerErrorPopupEnabled);
        hold.Dispose();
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
    [InlineData(10007, "anything", ServerErrorType.UNDER_MAINTENANCE)]
    [InlineData(1, "This request was received too long after its create and could have been tampered with", ServerErrorType.CLOCK_ERROR)]
    [InlineData(1, "no such card", ServerErrorType.GENERAL_ERROR)]
    public void The_backend_s_own_error_says_what_it_means(int code, string message, ServerErrorType expected) =>
        Assert.Equal(expected, Meaning(NetworkUtility.Refused(new Error { QurelCode = code, CustomMessage = message })));

    static ServerErrorType Meaning(ServerError error) => error.Type;

    [Theory]
    [InlineData(0, "", false, ServerErrorType.NO_INTERNET)]
    [InlineData(401, "denied", false, ServerErrorType.UNDER_MAINTENANCE)]
    [InlineData(401, "denied", true, ServerErrorType.GENERAL_ERROR)]
    [InlineData(403, "Check your time.", false, ServerErrorType.CLOCK_ERROR)]
    [InlineData(403, "Check your time.", true, ServerErrorType.GENERAL_ERROR)]
    [InlineData(500, "", true, ServerErrorType.GENERAL_ERROR)]
    public void The_way_a_request_went_says_what_it_means(int status, string body, bool isVorsane, ServerErrorType expected) =>
        Assert.Equal(expected, Meaning(NetworkUtility.Failed(isVorsane ? Server.Vorsane : Server.Legacy, status, "error", body)));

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
        Assert.Equal(expected, ClockCheck.IsTimestampInvalid(body.Replace("T", $"{(inMilliseconds ? time : time / 1000)}")));
    }
}
