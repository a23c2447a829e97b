using System.Numerics;
using Velkor.Developer;
using Velkor.Engine;
using Velkor.UI;

namespace Velkor.App.Tests;

public sealed class WidgetTests : AppRunTest
{
    readonly List<string> told = [];

    SceneObject Page => Stage.Root;

    [Fact]
    public void Widgets_can_be_added_to_a_page_that_is_seen_already()
    {
        foreach (var build in new Action<SceneObject>[] { WidgetsScene.Build, SmallWidgetsScene.Build, MotionScene.Build }) build(Page.New("Page").Fill());
        Step(3);
        Assert.DoesNotContain(Lines, line => line.Severity >= LogSeverity.Error);
    }

    Searchbar Search()
    {
        var bar = Searchbar.Make(Page, "Search");
        bar.OnValueChanged.Add(text => told.Add("changed " + text));
        bar.OnValueSet.Add(text => told.Add("set " + text));
        bar.Activate();
        return bar;
    }

    void Type(string text)
    {
        foreach (var letter in text) Stage.Input.Text(letter.ToString());
        Step();
    }

    void PressEnter()
    {
        Stage.Input.KeyDown(new KeyPress(Key.Enter));
        Step();
    }

    [Fact]
    public void Searching_tells_every_edit_and_one_settled_value()
    {
        Search();
        Type("abc");
        PressEnter();
        Assert.Equal(["changed a", "changed ab", "changed abc", "set abc"], told);
    }

    [Fact]
    public void Leaving_the_search_can_bring_back_the_value_from_before()
    {
        var bar = Search();
        (bar.ResetValueOnEscape, bar.SetValueOnEscape) = (true, false);
        Type("abc");
        Stage.Input.Selection.Set(null);
        Assert.Equal("", bar.Text);
        Assert.DoesNotContain(told, line => line.StartsWith("set"));
        bar.SetValue("fox");
        bar.Clear(silent: true);
        Assert.Equal(("", "set fox"), (bar.Text, told.Last(line => line.StartsWith("set"))));
    }

    [Fact]
    public void Whoever_leaves_a_search_for_what_lies_below_it_has_pressed_that_though_the_field_goes()
    {
        var page = Page.AddColumn(0).At(Point.TopLeft, 400, 800);
        var search = Searchbar.Make(page, "Search");
        search.OnDeselect.Add(() => search.Owner.SetActive(false));
        page.AddButton("Below", () => told.Add("pressed"));
        search.Activate();
        Step(2);
        var below = new Vector2(200, Space.Touch + 60) * Stage.PixelScale;
        Stage.Input.Press(0, below);
        Step(2);
        Stage.Input.Release(0, below);
        Step(2);
        Assert.Equal("pressed", Assert.Single(told));
        Assert.False(search.Owner.ActiveSelf);
    }

    [Fact]
    public void A_folded_search_can_be_typed_into_at_once_and_forgets_its_word_when_it_closes()
    {
        var search = EnhanceableSearchbar.Make(Page, "Search");
        search.Searchbar.OnValueSet.Add(text => told.Add("set " + text));
        Step(2);
        var symbol = Page.GetBelow<Button>()!;
        symbol.Act();
        Step(3);
        Type("fox");
        Step(30);
        Assert.Equal((search.Transform.Width, "fox"), (search.Searchbar.Transform.Width, search.Searchbar.Text));
        Page.GetAllBelow<Button>().Find(button => button.Label == "Clear the search")!.Act();
        Step(30);
        Type("owl");
        Assert.Equal((false, "owl"), (search.Panel.Minimized, search.Searchbar.Text));
        search.Panel.Minimize();
        Step(30);
        Assert.True(symbol.Owner.IsActive && !search.Searchbar.Owner.IsActive);
        Assert.Equal("set ", told[^1]);
    }

    [Fact]
    public void The_back_key_ends_the_typing_before_it_leads_back()
    {
        var back = Page.New("Back").Add<BackButtonManager>();
        back.AddHandler(() =>
        {
            told.Add("back");
            return true;
        });
        var search = EnhanceableSearchbar.Make(Page, "Search");
        search.Panel.Maximize();
        Step(30);
        PressEscape();
        Assert.True(search.Panel.Minimized);
        Assert.Empty(told);
        PressEscape();
        Assert.Equal(["back"], told);

        search.Panel.Maximize();
        Step(30);
        search.Owner.DestroyNow();
        Assert.Equal(1, back.HandlerCount);

        void PressEscape()
        {
            Stage.Input.KeyDown(new KeyPress(Key.Escape));
            Stage.Input.KeyUp(new KeyPress(Key.Escape));
            Step(30);
        }
    }

    [Theory]
    [InlineData("xaby", "Ab", "x[ab]y")]
    [InlineData("<color=red>color</color>", "color", "<color=red>[color]</color>")]
    [InlineData("a,b>", "b", "a,[b]>")]
    [InlineData("<b>x</b>", "b", "<b>x</b>")]
    [InlineData("ab<c>ab", "ab", "[ab]<c>[ab]")]
    [InlineData("text", "", "text")]
    public void A_word_is_marked_in_the_text_and_not_in_its_marks(string text, string word, string expected) =>
        Assert.Equal(expected, RichTextExtensions.MarkText(text, word, "[{0}]"));

    [Theory]
    [InlineData("<b>bold</b> and <i>open", "bold and open")]
    [InlineData("a<b,c>d", "a<b,c>d")]
    public void Marks_can_be_taken_away(string text, string expected) => Assert.Equal(expected, RichTextExtensions.RemoveHtmlTags(text));

    [Fact]
    public void A_countdown_goes_on_unseen_and_tells_its_end_once()
    {
        var timer = Page.AddText("").Owner.Add<TimerView>();
        string Text() => timer.Owner.Get<Label>()!.Text;
        timer.StartTimer(TimeSpan.FromSeconds(65.5), "Ends in", "Over", () => told.Add("over"));
        Assert.Equal("Ends in 1:05", Text());
        Step(60);
        Assert.Equal("Ends in 1:04", Text());
        timer.Owner.SetActive(false);
        Step(70, 1);
        Assert.Equal("Over", Text());
        Assert.Equal(["over"], told);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(60, true)]
    public void A_countdown_has_the_colour_that_it_was_given_until_there_is_little_time(int soon, bool changes)
    {
        var (usual, late) = (Color.Parse("#123456"), Color.Parse("#654321"));
        var timer = Page.AddText("").Owner.Add(new TimerView { DefaultColor = usual, EndingSoonColor = late, EndingSoonTimeInSeconds = soon });
        timer.StartTimer(TimeSpan.FromSeconds(62.5));
        Assert.Equal(usual, timer.Owner.Get<Label>()!.Color);
        Step(4, 1);
        Assert.Equal(changes ? late : usual, timer.Owner.Get<Label>()!.Color);
    }

    [Fact]
    public void A_countdown_that_is_started_again_at_its_end_can_be_stopped()
    {
        var timer = Page.AddText("").Owner.Add<TimerView>();
        timer.StartTimer(TimeSpan.Zero, completedCb: () => timer.StartTimer(TimeSpan.FromSeconds(5), completedCb: () => told.Add("over")));
        timer.StopCountdown();
        Step(10, 1);
        Assert.Empty(told);
    }

    [Theory]
    [InlineData(86400, "24 h 0 min")]
    [InlineData(8 * 86400 + 5 * 3600, "8 days")]
    [InlineData(2 * 86400 + 3 * 3600, "2 days 3 h")]
    [InlineData(59.5, "60 s")]
    [InlineData(119.5, "2 min 0 s")]
    [InlineData(0.4, "1 s")]
    public void Times_in_words(double seconds, string expected) => Assert.Equal(expected, TimeTexts.Worded(TimeSpan.FromSeconds(seconds)));

    [Theory]
    [InlineData(59.2, "01:00")]
    [InlineData(3725, "01:02:05")]
    [InlineData(5, "05")]
    public void Times_in_digits(double seconds, string expected) => Assert.Equal(expected, TimeTexts.Compact(TimeSpan.FromSeconds(seconds)));

    [Fact]
    public void A_contest_s_time_ends_in_a_text_of_its_own()
    {
        var view = Page.AddText("").Owner.Add<TimeoutView>();
        string Text() => view.Owner.Get<Label>()!.Text;
        view.Template = "Starts in {0}";
        view.OnTimerEnd = () => told.Add("end");
        view.SetTimeout(TimeSpan.FromSeconds(1.5));
        view.StartTimeout();
        Assert.Equal("Starts in 2 s", Text());
        Step(60);
        Assert.Equal("Starts in 1 s", Text());
        Step(60);
        Assert.Equal(("In progress", 1), (Text(), told.Count));
        view.Hide();
        Assert.Equal("---", Text());
    }

    [Theory]
    [InlineData(3, 0, "3 / 0", "0.0%")]
    [InlineData(1, 3, "1 / 3", "33.3%")]
    public void A_meter_tells_count_and_percentage(int current, int total, string count, string percent)
    {
        ComplexMeter.Make(Page).SetProgress(current, total);
        Assert.Equal([count, percent], Page.GetAllBelow<Label>().Select(label => label.Text));
    }

    [Theory]
    [InlineData(false, new[] { 1, 1, 0.4f, 0 })]
    [InlineData(true, new float[] { 1, 1, 0, 0 })]
    public void Steps_fill_one_after_another(bool fullStep, float[] expected)
    {
        var meter = SteppedMeter.Make(Page, 4);
        meter.FullStep = fullStep;
        meter.SetValue(0.6f);
        Assert.Equal(expected, Page.GetAllBelow<ProgressBar>().Select(pip => MathF.Round(pip.Done, 3)));
    }

    [Theory]
    [InlineData(0, null)]
    [InlineData(1, "1")]
    [InlineData(3, "3")]
    [InlineData(4, "3+")]
    public void A_badge_shows_few_as_a_number(int count, string? expected)
    {
        RoosterItem.Make(Page).SetRoosterCount(count);
        Assert.Equal(expected, Page.GetBelow<Label>()?.Text);
    }

    [Fact]
    public void An_overtaken_answer_does_not_change_a_badge()
    {
        var asked = new List<TaskCompletionSource<int?>>();
        FeatureBook.Current.Count(ActivityType.Claim, _ =>
        {
            asked.Add(new TaskCompletionSource<int?>());
            return asked[^1].Task;
        });
        var badge = ActivityRooster.Make(Page.New("Place"));
        badge.SetRoosterType(ActivityType.Claim);
        Step();
        // by then it is worth another question
        Clock.Now += TimeSpan.FromMinutes(2);
        badge.UpdateCount();
        asked[1].SetResult(2);
        Step(2);
        asked[0].SetResult(0);
        Step(2);
        Assert.Equal("2", Page.GetBelow<Label>()?.Text);
    }

    [Fact]
    public void A_badge_comes_back_with_the_server_also_when_it_lacks_only_a_part()
    {
        const ActivityType another = (ActivityType)99;
        int? gifts = null, letters = null;
        FeatureBook.Current.Count(ActivityType.Claim, _ => Task.FromResult(gifts));
        FeatureBook.Current.Count(another, _ => Task.FromResult(letters));
        ActivityRooster.Make(Page.New("Place")).SetRoosterType(ActivityType.Claim, another);
        Step(2);
        letters = 1;
        Step(6 * 60);
        Assert.Equal("1", Page.GetBelow<Label>()?.Text);
        gifts = 2;
        Step(11 * 60);
        Assert.Equal("3", Page.GetBelow<Label>()?.Text);
    }

    [Fact]
    public void A_field_with_several_lines_says_how_much_room_is_left()
    {
        var field = Page.AddField("Comment", limit: 200, lines: 3);
        field.Field.OnText("Well\nplayed👩‍👧");
        Step();
        Assert.Contains(Page.GetAllBelow<Label>(), static label => label.Text == "12/200");
    }

    [Theory]
    [InlineData(1000, 0, "right")]
    [InlineData(1000, -1, "right")]
    [InlineData(1000, -400, "left right")]
    [InlineData(1000, -700, "left")]
    [InlineData(200, 0, "")]
    public void Marks_tell_where_a_row_goes_on(float length, float place, string expected)
    {
        var view = ScrollView.Make(Page.New("Row").At(Point.Centre, 300, 100), Axis.Horizontal);
        var marks = new[] { "left", "right", "up", "down" }.Select(Page.New).ToArray();
        var indicator = Page.New("Marks").Add(new ScrollIndicator { ScrollView = view, Left = [marks[0]], Right = [marks[1]], Up = [marks[2]], Down = [marks[3]] });
        view.Content!.Transform.SizeDelta = new(length, 0);
        Step(2);
        Assert.Equal(length > 300 ? "right" : "", Seen());
        indicator.Enabled = false;
        view.Content.Transform.AnchoredPosition = new(place, 0);
        Step(2);
        indicator.Enabled = true;
        Assert.Equal(expected, Seen());

        string Seen() => string.Join(' ', marks.Where(static mark => mark.ActiveSelf).Select(static mark => mark.Name));
    }

    [Fact]
    public void Tabs_tell_the_press_before_the_selection_and_keep_closed_ones_shut()
    {
        var bar = TabBar.Make(Page);
        bar.TabClickedCallback = index => told.Add($"clicked {index}");
        bar.TabSelectedCallback = index => told.Add($"selected {index}");
        bar.Init(0, [new("Cards"), new("Gone", FeatureState.Off), new("Later", FeatureState.TempOff), new("Friends")]);
        Step();
        var seen = Page.GetAllBelow<Tab>();
        Assert.Equal(["Cards", "Later", "Friends"], seen.Select(tab => tab.Label));
        Assert.Single(seen.Select(tab => MathF.Round(tab.Transform.Width)).Distinct());
        // a long word makes all of them smaller
        bar.SetTitle(0, "Cards of everybody else");
        Step();
        Assert.Single(seen.Select(tab => tab.Owner.GetBelow<Label>()!.ShownFontSize).Distinct());
        seen[1].Act();
        seen[2].Act();
        bar.TabSelected(7);
        bar.EnableTab(-1, true);
        Step(30);
        Assert.DoesNotContain(seen, tab => ((IControl)tab).Value == "selected");
        Assert.Equal(["selected 0", "clicked 3", "selected 3", "selected 7"], told);
    }
}
