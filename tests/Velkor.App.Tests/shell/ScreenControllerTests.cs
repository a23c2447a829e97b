using Velkor.Engine;

namespace Velkor.App.Tests.Shell;

/// <summary>What the base classes of data screens do for a screen.</summary>
public sealed class ScreenControllerTests : PopupTest
{
    enum Code { NO_INTERNET = 7, FORBIDDEN = 1 }

    sealed class DataScreen : UpdateableScreenControllerBase
    {
        public readonly List<string> Told = [];
        public Func<CancellationToken, Task<bool>> Fetch = static _ => Task.FromResult(true);

        protected override void ShowDataLoading() => Told.Add("loading");

        protected override Task<bool> UpdateDataAsync(CancellationToken token)
        {
            Told.Add("fetch");
            return Fetch(token);
        }

        public Task<bool> Fail(Code code, string? error = null)
        {
            ShowError(code, null, error);
            return Task.FromResult(false);
        }

        public void Ask(Action confirmed) => ShowConfirmation("Sure?", "It goes.", confirmed, null);
    }

    readonly DataScreen screen;
    readonly Canvas canvas;

    public ScreenControllerTests()
    {
        EnterScene();
        var root = Stage.Root.New("Screen");
        canvas = root.Add<Canvas>();
        canvas.Enabled = false;
        screen = root.New("Data").Add<DataScreen>();
        Step();
    }

    void Show(bool shown)
    {
        canvas.Enabled = shown;
        Step(2);
    }

    string Told()
    {
        var told = string.Join(' ', screen.Told);
        screen.Told.Clear();
        return told;
    }

    [Fact]
    public void Data_are_fetched_when_the_screen_is_seen_and_from_time_to_time()
    {
        Assert.Equal("", Told());
        Show(true);
        Assert.Equal("loading fetch", Told());
        Step(29, 1);
        Assert.Equal("", Told());
        Step(3, 1);
        Assert.Equal("fetch", Told());
        Show(false);
        Step(100, 1);
        Assert.Equal("", Told());
        Show(true);
        Assert.Equal("loading fetch", Told());
    }

    void LeaveAndReturn()
    {
        Stage.Notices.SetFocus(false);
        Step();
        Stage.Notices.SetFocus(true);
        Step();
    }

    [Fact]
    public void Whoever_comes_back_after_a_while_sees_new_data()
    {
        screen.DataUpdateInterval = 0;
        Show(true);
        Told();
        LeaveAndReturn();
        Step(100, 1);
        Assert.Equal("", Told());
        screen.DataUpdateInterval = 30;
        LeaveAndReturn();
        Assert.Equal("loading", Told());
        Step(2, 1);
        Assert.Equal("loading fetch", Told());
    }

    [Fact]
    public void A_fetch_ends_when_nobody_looks_or_another_begins()
    {
        var given = new List<CancellationToken>();
        screen.Fetch = async token =>
        {
            given.Add(token);
            await Wait.Seconds(1000, token);
            return true;
        };
        Show(true);
        Show(false);
        Show(true);
        Assert.Equal([true, false], given.Select(token => token.IsCancellationRequested));
        screen.Owner.DestroyNow();
        Assert.True(given[1].IsCancellationRequested);
        Assert.DoesNotContain(Lines, line => line.Severity >= LogSeverity.Error);
    }

    [Theory]
    [InlineData(nameof(Code.NO_INTERNET), "No connection")]
    [InlineData(nameof(Code.FORBIDDEN), "Something went wrong")]
    public void A_failure_is_told_by_its_name_and_tried_again_after_the_popup(string code, string title)
    {
        screen.Fetch = _ => screen.Fail(Enum.Parse<Code>(code));
        Show(true);
        Assert.Equal(title, Assert.Single(Open).Label);
        Step(20, 1);
        Assert.Equal("loading fetch", Told());
        screen.Fetch = static _ => Task.FromResult(true);
        Press("OK");
        Step(2);
        Assert.Equal("fetch", Told());
        Assert.Empty(Open);
    }

    [Fact]
    public void A_screen_shows_one_popup_and_none_out_of_sight()
    {
        var sure = 0;
        screen.Ask(() => sure++);
        Assert.Empty(Open);
        Show(true);
        screen.Ask(() => sure += 10);
        screen.Ask(() => sure += 100);
        Step(2);
        Assert.Single(Open);
        Press("OK");
        Assert.Equal(100, sure);
        screen.Ask(() => sure++);
        Show(false);
        Show(true);
        Assert.Empty(Open);
    }
}
