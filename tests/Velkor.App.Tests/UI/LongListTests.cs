using System.Numerics;
using Velkor.Engine;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.App.Tests;

/// <summary>A list of a thousand numbers whose pages come when the test lets them.</summary>
public sealed class LongListTests : AppRunTest
{
    const int PageCount = 20;

    readonly List<(int Page, CancellationToken Token)> asked = [];
    readonly HashSet<int> failing = [];
    int gone;
    readonly SceneObject screen;
    readonly ContentArea area;
    readonly LongList<string> list;
    Task gate = Task.CompletedTask;
    string question = "";

    public LongListTests()
    {
        screen = Stage.Root.New("Screen").Fill();
        area = ContentArea.Pages(screen, PageCount, Fetch, static content => content.AddLongList<string>(92, static row => row.AddText("").Owner.Fill(),
            static (row, text) => row.GetBelow<Label>()!.Text = text), out list);
        Step(5);
    }

    async Task<ServiceResult<PageOf<string>>> Fetch(int page, CancellationToken token)
    {
        asked.Add((page, token));
        var text = question;
        await gate;
        if (failing.Contains(page)) return new ServiceResult(GeneralResponseCode.NO_INTERNET).With<PageOf<string>>(null);
        return ServiceResult.Success.With(new PageOf<string>([.. Enumerable.Range((page - 1) * PageCount + gone, PageCount).Select(number => $"{text}{number}")], 1000 - gone));
    }

    ScrollView View => list.Cells.View;

    /// <summary>What stands in the window, from its upper edge on.</summary>
    List<string> Seen => [.. screen.GetAllBelow<Label>().Select(static label => label.Text)];

    void Scroll(float way, int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            View.DistanceFromTop += way;
            Step();
        }
    }

    [Fact]
    public void Nothing_is_missing_when_something_goes_while_somebody_scrolls()
    {
        gone = 3;
        // the first two pages were there before
        Scroll(32, 100);
        var numbers = Seen.ConvertAll(int.Parse).Order().ToList();
        Assert.True(numbers[0] < 2 * PageCount && numbers[^1] > 2 * PageCount + gone);
        Assert.Equal(Enumerable.Range(numbers[0], numbers.Count), numbers);
    }

    /// <summary>Pictures are fetched in the order in which they are asked for.</summary>
    [Fact]
    public void What_lies_above_is_filled_first()
    {
        var filled = new List<string>();
        ContentArea.Pages(Stage.Root.New("Other screen").Fill(), PageCount, Fetch, content => content.AddLongList<string>(92, static row => row.AddText(""), (_, text) => filled.Add(text)), out _);
        Step(5);
        Assert.True(filled.Count > 5);
        Assert.Equal(Enumerable.Range(0, filled.Count).Select(static number => $"{number}"), filled);
    }

    [Fact]
    public void A_refresh_does_not_take_the_answer_to_an_older_question()
    {
        var late = new TaskCompletionSource();
        (gate, question) = (late.Task, "old ");
        var before = list.Data.FetchPage(5);
        question = "new ";
        var refreshed = list.Data.RefreshData(4 * PageCount, 5 * PageCount);
        Step();
        late.SetResult();
        Step(5);
        Assert.True(before.Result.IsSuccess && refreshed.Result.IsSuccess);
        Assert.True(list.Data.TryGetCachedData(4 * PageCount, out var first));
        Assert.Equal("new 80", first);
    }

    [Fact]
    public void Whoever_has_scrolled_goes_on_seeing_the_same_when_something_comes_above()
    {
        list.KnownBy = static text => text;
        list.Cells.ScrollTo(10);
        Step(10);
        var before = Seen.Order().ToList();
        // the last of them goes to the top
        list.Data.InsertItemsIntoCache(new Dictionary<int, string> { [0] = "new", [1] = before[^1] });
        Step(2);
        Assert.Equal(before, Seen.Order());
    }

    [Fact]
    public void The_keyboard_stays_at_a_button_before_which_another_one_has_come()
    {
        screen.SetActive(false);
        var things = Stage.Root.New("Other").Fill().AddLongList<string>(100, static row =>
        {
            row.Stacked(Axis.Horizontal);
            row.AddButton("Take", static () => { });
            row.AddButton("Open", static () => { });
        }, static (row, text) => row.Children[0].SetActive(text == "ready"));
        things.Show(["not yet"]);
        Step(2);
        var open = things.Cells.CellOf(0)!.GetAllBelow<Button>().Single();
        open.Select();
        things.Data.ReplaceItemInCache(0, "ready");
        Step(2);
        Assert.Equal(open.Owner, Stage.Input.Selection.Current);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(900)]
    public void Whoever_is_at_a_thing_by_keys_is_there_still_when_something_comes_above(float distance)
    {
        screen.SetActive(false);
        var things = Stage.Root.New("Other").Fill().AddLongList<string>(100, static row => row.AddButton("", static () => { }).Owner.Fill(), static (row, text) => row.GetBelow<Button>()!.Label = text);
        things.KnownBy = static text => text;
        things.Show(Enumerable.Range(0, 40).Select(static number => $"{number}"));
        Step(2);
        things.Cells.View.DistanceFromTop = distance;
        Step(2);
        var held = things.Cells.CellOf(things.Cells.Shown.First + 3)!.GetBelow<Button>()!;
        var before = held.Label;
        held.Select();
        things.Data.InsertItemsIntoCache(new Dictionary<int, string> { [0] = "new" });
        Step(2);
        Assert.Equal(before, Stage.Input.Selection.Current?.Get<Button>()?.Label);
    }

    [Fact]
    public void Pages_are_there_before_they_are_needed()
    {
        Assert.Equal(1000, list.Cells.Count);
        for (var i = 0; i < 300; i++)
        {
            Scroll(60, 1);
            var (first, end) = list.Cells.Shown;
            Assert.All(Enumerable.Range(first, end - first), index => Assert.True(list.Data.TryGetCachedData(index, out _), $"{index} is missing"));
        }
        Assert.Equal(asked.Count, asked.DistinctBy(static request => request.Page).Count());
    }

    [Fact]
    public void Whoever_jumps_to_the_end_asks_for_no_page_between()
    {
        asked.Clear();
        for (var i = 1; i <= 30; i++)
        {
            View.VerticalPosition = 1 - i / 30f;
            Step();
        }
        Step(20);
        Assert.All(asked, static request => Assert.InRange(request.Page, 48, 50));
        Assert.Contains("999", Seen);
    }

    [Fact]
    public void A_page_that_nobody_waits_for_any_more_is_given_up()
    {
        var late = new TaskCompletionSource();
        gate = late.Task;
        asked.Clear();
        list.Cells.ScrollTo(500);
        Step(10);
        Assert.All(asked, static request => Assert.False(request.Token.IsCancellationRequested));
        var before = asked.ToList();
        list.Cells.ScrollTo(0);
        Step(10);
        Assert.All(before, static request => Assert.True(request.Token.IsCancellationRequested));
        late.SetResult();
        Step(2);
        Assert.False(list.Data.TryGetCachedData(500, out _));
    }

    [Fact]
    public void A_page_that_failed_says_so_in_its_place_and_is_fetched_again()
    {
        failing.Add(6);
        list.Cells.ScrollTo(95);
        Step(20);
        Assert.Contains("99", Seen);
        Assert.Contains("No connection", Seen);
        Assert.Single(asked, static request => request.Page == 6);
        failing.Clear();
        screen.GetAllBelow<Button>().Find(static button => button.Label == "Try again")!.Act();
        Step(5);
        Assert.Contains("100", Seen);
        Assert.DoesNotContain("No connection", Seen);

        // nobody has to press
        failing.Add(9);
        list.Cells.ScrollTo(155);
        Step(20);
        Assert.Contains("No connection", Seen);
        failing.Clear();
        Step(5, 1);
        Assert.Contains("160", Seen);
        Assert.DoesNotContain("No connection", Seen);
    }

    [Fact]
    public void A_later_page_without_an_answer_ends_the_list_and_no_more()
    {
        var data = new PagedListData<int>(3, static (page, _) =>
            Task.FromResult(ServiceResult.Success.With(page == 1 ? new PageOf<int>([1, 2, 3]) : null)));
        data.FetchPage(1);
        data.FetchPage(2);
        Assert.Equal((3, 3), (data.TotalCount, data.GetAllData().Count));
    }

    /// <summary>As in a thread that somebody answers: the server doesn't count them.</summary>
    [Fact]
    public void What_comes_behind_a_last_page_that_was_full_is_seen_as_well()
    {
        screen.SetActive(false);
        var count = 2 * PageCount;
        var other = ContentArea.Pages(Stage.Root.New("Other").Fill(), PageCount, (page, _) => Task.FromResult(ServiceResult.Success.With(new PageOf<int>([.. Enumerable.Range(0, count).Chunk(PageCount).ElementAtOrDefault(page - 1) ?? []]))),
            static content => content.AddLongList<int>(92, static row => row.AddText(""), static (row, number) => row.GetBelow<Label>()!.Text = $"{number}"), out var answers);
        Step(5);
        answers.Cells.ScrollTo(count - 1);
        Step(20);
        Assert.Equal(count, answers.Data.TotalCount);
        count++;
        other.Renew();
        Step(20);
        Assert.Equal(count, answers.Cells.Count);
    }

    [Fact]
    public void The_place_is_kept_when_one_comes_back_and_news_are_seen_there()
    {
        list.Cells.ScrollTo(400);
        Step(20);
        var place = View.DistanceFromTop;
        screen.SetActive(false);
        Step();
        question = "new ";
        screen.SetActive(true);
        Step(5);
        Assert.Equal(place, View.DistanceFromTop);
        Assert.Contains("new 401", Seen);
        Assert.DoesNotContain("401", Seen);

        // other things begin at the top
        question = "other ";
        area.Reload();
        Step(5);
        Assert.Equal(0, View.DistanceFromTop);
        Assert.Contains("other 0", Seen);
        Assert.False(list.Data.TryGetCachedData(401, out _));
    }

    void Drag(Vector2 from, Vector2 to, int frames = 20)
    {
        Stage.Input.Move(0, from);
        Stage.Input.Press(0, from);
        Step();
        for (var i = 1; i <= frames; i++)
        {
            Stage.Input.Move(0, Vector2.Lerp(from, to, (float)i / frames));
            Step();
        }
        Stage.Input.Release(0, to);
        Step(10);
    }

    [Theory]
    [InlineData(150, false)]
    [InlineData(600, true)]
    public void Pulling_it_far_enough_brings_the_latest_news(float way, bool isFarEnough)
    {
        asked.Clear();
        question = "new ";
        var start = new Vector2(Stage.PixelSize.Width / 2f, 200);
        Drag(start, start with { Y = 200 + way });
        Assert.Equal(isFarEnough, asked.Count > 0);
        Assert.Equal(isFarEnough, Seen.Contains("new 3"));
        Step(60);
        Assert.Equal(0, View.DistanceFromTop);
    }

    [Fact]
    public void An_empty_list_can_be_pulled_for_news_as_well()
    {
        var found = new List<string>();
        screen.SetActive(false);
        var other = Stage.Root.New("Other").Fill();
        ContentArea.Pages(other, PageCount, (_, _) => Task.FromResult(ServiceResult.Success.With(new PageOf<string>([.. found]))),
            static content => content.AddLongList<string>(92, static row => row.AddText("").Owner.Fill(), static (row, text) => row.GetBelow<Label>()!.Text = text), out _);
        Step(5);
        Assert.Contains(other.GetAllBelow<Label>(), static label => label.Text == "Nothing here yet");
        found.Add("news");
        var start = new Vector2(Stage.PixelSize.Width / 2f, 200);
        Drag(start, start with { Y = 800 });
        Assert.Contains(other.GetAllBelow<Label>(), static label => label.Text == "news");
        Assert.DoesNotContain(other.GetAllBelow<Label>(), static label => label.Text == "Nothing here yet");
    }

    [Fact]
    public void A_page_that_is_made_anew_each_time_can_be_pulled_for_news_as_well()
    {
        screen.SetActive(false);
        var fetched = 0;
        SceneObject content = null!;
        ContentArea.Make(Stage.Root.New("Other").Fill(), _ => Task.FromResult(ServiceResult.Success.With($"{++fetched}")), text =>
        {
            content.Clear();
            content.AddScrollingPage().AddText(text);
        }, out content);
        Step(5);
        var start = new Vector2(Stage.PixelSize.Width / 2f, 200);
        for (var pulls = 0; pulls < 2; pulls++) Drag(start, start with { Y = 800 });
        Assert.Equal(3, fetched);
    }

    /// <summary>Comments of one to five lines.</summary>
    static LongList<int> AddComments(SceneObject content) => content.AddLongList<int>(100, static row =>
    {
        row.Stacked(Axis.Vertical, Space.Half, new Margins(Space.One));
        row.AddText("");
    }, static (row, index) => row.GetBelow<Label>()!.Text = string.Join('\n', Enumerable.Repeat($"line of {index}", 1 + index % 5)), isMeasured: true);

    [Fact]
    public void What_comes_above_moves_nothing_that_is_seen_whatever_its_height()
    {
        screen.SetActive(false);
        var comments = AddComments(Stage.Root.New("Other").Fill());
        comments.KnownBy = static index => $"{index}";
        comments.Show(Enumerable.Range(0, 200));
        Step();
        for (var i = 0; i < 40; i++)
        {
            comments.Cells.View.DistanceFromTop += 70;
            Step();
        }
        var seen = comments.Cells.Shown.First + 3;
        var before = PlaceOf(seen);
        comments.Data.InsertItemsIntoCache(new Dictionary<int, int> { [0] = 1000, [1] = 1003 });
        Step(2);
        Assert.Equal(before, PlaceOf(seen + 2), 0.1f);

        float PlaceOf(int index) => comments.Cells.CellOf(index)!.Transform.OffsetMax.Y + comments.Cells.View.DistanceFromTop;
    }

    /// <summary>The pages come late, and one comment is unfolded.</summary>
    [Fact]
    public void Rows_are_as_high_as_what_they_show()
    {
        screen.SetActive(false);
        LongList<int> comments = null!;
        ContentArea.Pages(Stage.Root.New("Other").Fill(), PageCount, async (page, token) =>
        {
            await Wait.RealSeconds(0.05, token);
            return ServiceResult.Success.With(new PageOf<int>([.. Enumerable.Range((page - 1) * PageCount, PageCount)], 200));
        }, AddComments, out comments);
        Step(20);
        CheckRows();
        for (var i = 0; i < 100; i++)
        {
            comments.Cells.View.DistanceFromTop += 70;
            Step();
        }
        Step(20);
        CheckRows();
        var seen = comments.Cells.Shown.First + 3;
        comments.Cells.CellOf(seen)!.GetBelow<Label>()!.Text += "\nand\nmuch\nmore";
        Step(2);
        CheckRows();

        void CheckRows()
        {
            var (first, end) = comments.Cells.Shown;
            Assert.True(end - first > 5);
            for (var i = first; i < end; i++)
            {
                var cell = comments.Cells.CellOf(i)!;
                var text = cell.GetBelow<Label>()!;
                Assert.Contains($"line of {i}", text.Text);
                Assert.Equal(text.Measure(Axis.Vertical).Preferred + 2 * Space.One, cell.Transform.Height, 0.1f);
                if (i > first) Assert.Equal(Space.Half, comments.Cells.CellOf(i - 1)!.Transform.OffsetMin.Y - cell.Transform.OffsetMax.Y, 0.1f);
            }
        }
    }

    [Fact]
    public void What_somebody_unfolds_goes_on_where_they_have_pressed()
    {
        screen.SetActive(false);
        var comments = AddComments(Stage.Root.New("Other").Fill());
        comments.Show(Enumerable.Range(0, 100));
        Step();
        comments.Cells.ScrollTo(9);
        comments.Cells.View.DistanceFromTop += 60;
        Step(2);
        var (row, before) = (comments.Cells.CellOf(9)!, comments.Cells.View.DistanceFromTop);
        row.GetBelow<Label>()!.Text += "\nand\nmuch\nmore";
        Step(2);
        Assert.Equal((row, before), (comments.Cells.CellOf(9), comments.Cells.View.DistanceFromTop));
    }

    [Fact]
    public void A_grip_leads_through_thousands_and_goes_when_it_is_left_alone()
    {
        var grip = list.Cells.Owner.Children.First(static child => child.Name == "Jump bar");
        Assert.False(grip.IsActive);
        View.DistanceFromTop = 10;
        Step(2);
        Assert.True(grip.IsActive);
        var edge = Stage.PixelSize.Width - 10f;
        Drag(new Vector2(edge, 60), new Vector2(edge, Stage.PixelSize.Height));
        Step(20);
        Assert.Contains("1,000", Seen);
        Assert.Contains("999", Seen);
        Assert.True(grip.IsActive);
        Stage.Input.Move(0, new Vector2(100, 100));
        Step(300);
        Assert.False(grip.IsActive);
    }
}
