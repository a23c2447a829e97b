using Velkor.Engine;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.App.Tests;

/// <summary>What an area does for whoever only fetches and fills.</summary>
public sealed class ContentAreaTests : AppRunTest
{
    readonly List<CancellationToken> asked = [];
    readonly SceneObject screen;
    ContentArea area = null!;
    Func<CancellationToken, Task<ServiceResult<List<string>>>> fetch = static _ => Answer("first");

    public ContentAreaTests()
    {
        screen = Stage.Root.New("Screen").Fill();
    }

    void Open(float? refreshInterval = null)
    {
        area = ContentArea.Page<List<string>>(screen, token =>
        {
            asked.Add(token);
            return fetch(token);
        }, static (page, names) => names.ForEach(name => page.AddText(name).Owner.Asks(height: 900)));
        area.RefreshInterval = refreshInterval;
        Step(2);
    }

    static Task<ServiceResult<List<string>>> Answer(params string[] names) => Task.FromResult(ServiceResult.Success.With<List<string>>([.. names]));

    static Func<CancellationToken, Task<ServiceResult<List<string>>>> Fail(GeneralResponseCode code, long status = 0) =>
        _ => Task.FromResult(new ServiceResult(code) { Status = status }.With<List<string>>(null));

    bool Sees(string text) => screen.GetAllBelow<Label>().Exists(label => label.Text == text);

    void Leave() => screen.SetActive(false);

    void Return()
    {
        screen.SetActive(true);
        Step(2);
    }

    [Fact]
    public void What_is_seen_again_is_fetched_again_and_stays_where_it_was()
    {
        fetch = static _ => Answer("first", "second", "third");
        Open();
        var view = screen.GetBelow<ScrollView>()!;
        view.VerticalPosition = 0.5f;
        Step();
        Leave();
        fetch = static _ => Answer("first", "2nd", "third");
        Step(100, 1);
        Assert.Single(asked);
        Return();
        Assert.Equal((true, false, 2), (Sees("2nd"), Sees("second"), asked.Count));
        Assert.Equal(0.5f, view.VerticalPosition, 0.01f);

        // no news are no reason to take away what was there
        Leave();
        fetch = Fail(GeneralResponseCode.NO_INTERNET);
        Return();
        Assert.True(Sees("2nd"));
        fetch = static _ => Answer("first", "IInd", "third");
        Step(20, 1);
        Assert.True(Sees("IInd"));
        fetch = static _ => Answer();
        area.Reload();
        Step(2);
        Assert.Equal((true, false), (Sees("Nothing here yet"), Sees("IInd")));
    }

    [Fact]
    public void The_keyboard_stays_where_it_was_when_the_page_is_filled_anew()
    {
        var names = new[] { "one", "two" };
        ContentArea.Page(screen, _ => Answer(names), static (page, list) => list.ForEach(name => page.AddRow().AddButton(name, static () => { })));
        Step(2);
        screen.GetAllBelow<Button>().Find(static button => button.Label == "two")!.Select();
        names = ["one", "zwei"];
        screen.GetBelow<ContentArea>()!.Reload();
        Step(2);
        Assert.Equal("zwei", Stage.Input.Selection.Current.Live()?.Get<Button>()?.Label);
        // also below a popup, and where its control has gone it goes on beside it
        var popup = Stage.Root.New("Popup");
        popup.Add<FocusTrap>();
        names = ["one", "two"];
        screen.GetBelow<ContentArea>()!.Reload();
        Step(2);
        popup.SetActive(false);
        Assert.Equal("two", Stage.Input.Selection.Current.Live()?.Get<Button>()?.Label);
        popup.SetActive(true);
        Stage.Root.New("Far").AddButton("Far", static () => { });
        Stage.Root.Find("Far")!.MoveToBack();
        names = ["one"];
        screen.GetBelow<ContentArea>()!.Reload();
        Step(2);
        popup.SetActive(false);
        Stage.Input.KeyDown(new KeyPress(Key.Tab));
        Step();
        Assert.Equal("one", Stage.Input.Selection.Current.Live()?.Get<Button>()?.Label);
    }

    [Theory]
    [InlineData(GeneralResponseCode.NO_INTERNET, "No connection")]
    [InlineData(GeneralResponseCode.UNKNOWN_ERROR, "Something went wrong")]
    public void A_failure_has_its_own_reason_and_can_be_tried_again(GeneralResponseCode code, string title)
    {
        fetch = Fail(code);
        Open();
        Assert.True(Sees(title));
        fetch = static _ => Answer("there");
        screen.GetAllBelow<Button>().Find(static button => button.Label == "Try again")!.Act();
        Step(2);
        Assert.Equal((true, false), (Sees("there"), Sees(title)));
    }

    [Theory]
    [InlineData(GeneralResponseCode.NO_INTERNET, 0)]
    [InlineData(GeneralResponseCode.UNKNOWN_ERROR, 200)] // somebody on the way has answered in the server's place
    public void It_comes_by_itself_when_the_connection_is_back(GeneralResponseCode code, long status)
    {
        fetch = Fail(code, status);
        Open();
        var again = screen.GetAllBelow<Button>().Find(static button => button.Label == "Try again")!;
        again.Select();
        Step(20, 1);
        Assert.InRange(asked.Count, 2, 4);
        Assert.Equal(again.Owner, Stage.Input.Selection.Current.Live());
        fetch = static _ => Answer("there");
        Step(30, 1);
        Assert.True(Sees("there"));
        Assert.Null(again.Live());
        asked.Clear();
        Step(100, 1);
        Assert.Empty(asked);
    }

    [Fact]
    public void An_answer_for_which_nobody_waits_any_more_is_dropped()
    {
        var late = new TaskCompletionSource<ServiceResult<List<string>>>();
        fetch = _ => late.Task;
        Open();
        Leave();
        Assert.True(asked[0].IsCancellationRequested);
        fetch = static _ => Answer("new");
        Return();
        late.SetResult(ServiceResult.Success.With<List<string>>(["old"]));
        Step(2);
        Assert.Equal((true, false), (Sees("new"), Sees("old")));
    }

    [Fact]
    public void What_changes_by_itself_is_fetched_from_time_to_time_while_it_is_seen()
    {
        Open(refreshInterval: 30);
        Step(29, 1);
        Assert.Single(asked);
        fetch = Fail(GeneralResponseCode.NO_INTERNET);
        Step(2, 1);
        Assert.Equal(2, asked.Count);
        // after a failure sooner
        Step(6, 1);
        Assert.Equal((3, true), (asked.Count, Sees("first")));
        // but not for ever
        Step(100, 1);
        Assert.Equal((true, false), (Sees("No connection"), Sees("first")));

        fetch = static _ => Answer("back");
        Step(6, 1);
        Assert.True(Sees("back"));
        asked.Clear();
        Stage.Notices.SetPaused(true);
        Step(100, 1);
        Assert.Empty(asked);
        Stage.Notices.SetPaused(false);
        Step(2);
        Assert.Single(asked);
    }

    [Fact]
    public void An_error_while_it_is_filled_is_logged_and_told()
    {
        fetch = static _ => throw new InvalidOperationException("no plan");
        Open();
        Assert.True(Sees("Something went wrong"));
        Assert.Contains(Lines, static line => line.Severity >= LogSeverity.Error && line.ToString().Contains("no plan", StringComparison.Ordinal));
    }
}
