using Velkor.Engine;

namespace Velkor.App.Tests.Shell;

/// <summary>What a screen has to say, and to ask.</summary>
public sealed class ScreenControllerTests : PopupTest
{
    enum Code { NO_INTERNET = 7, FORBIDDEN = 1 }

    sealed class TalkingScreen : ScreenControllerBase
    {
        public void Fail(Code code) => ShowError(code, null);
        public void Ask(Action confirmed) => ShowConfirmation("Sure?", "It goes.", confirmed, null);
    }

    readonly TalkingScreen screen;

    public ScreenControllerTests()
    {
        screen = Stage.Root.New("Screen").Add<TalkingScreen>();
        Step();
    }

    [Theory]
    [InlineData(nameof(Code.NO_INTERNET), "No connection")]
    [InlineData(nameof(Code.FORBIDDEN), "Something went wrong")]
    public void A_failure_is_told_by_its_name(string code, string title)
    {
        screen.Fail(Enum.Parse<Code>(code));
        Step(2);
        Assert.Equal(title, Assert.Single(Open).Label);
    }

    [Fact]
    public void A_screen_shows_one_popup_and_none_out_of_sight()
    {
        var sure = 0;
        screen.Ask(() => sure += 10);
        screen.Ask(() => sure += 100);
        Step(2);
        Assert.Single(Open);
        Press("OK");
        Assert.Equal(100, sure);
        screen.Ask(() => sure++);
        screen.Owner.SetActive(false);
        Step(60);
        Assert.Empty(Open);
        screen.Ask(() => sure++);
        Step(2);
        Assert.Empty(Open);
    }
}
