using System.Numerics;
using Velkor.Engine;
using Velkor.Testing;
using Velkor.UI;

namespace Velkor.App.Tests;

public sealed class CarouselTests : AppTest
{
    readonly HashSet<int> filled = [];
    SnapScrollView carousel = null!;

    public CarouselTests() => App.PrepareApp();

    void Show(int count, int start = 0, bool isRing = false, SectionBar? bar = null, Action<SceneObject>? build = null) => App.Open(root =>
    {
        carousel = root.AddCarousel(build ?? (static cell => cell.AddText("").Owner.Fill()), (cell, index) =>
        {
            filled.Add(index);
            cell.GetBelow<Label>()!.Text = $"thing {index}";
        }, cellWidth: static window => window.X * 0.6f, bar: bar ?? NotchedScrollbar.Make(root.New("Bar").Bottom(88)));
        carousel.Bar!.Owner.Fill().Parent!.MoveToFront();
        carousel.Init(count, start, isRing);
    });

    Found Area => App.FindObject("Carousel");

    void Rests(int at)
    {
        App.Until(() => carousel.IsAtRest, 2);
        Assert.Equal(MathF.Round(carousel.Position), carousel.Position);
        Assert.Equal(at, carousel.CurrentIndex);
        Assert.Equal(at, carousel.Bar!.SelectedIndex);
    }

    [Theory]
    [InlineData(-60, 3, 2)] // a flick, however short
    [InlineData(-300, 30, 2)]
    [InlineData(-60, 60, 1)]
    [InlineData(300, 30, 0)]
    [InlineData(60, 3, 0)]
    public void It_comes_to_rest_with_one_thing_in_the_middle(float way, int frames, int expected)
    {
        Show(5, 1);
        Area.Drag(way, 0, frames);
        Rests(expected);
        Assert.True(App.SeesText($"thing {expected}"));
    }

    [Fact]
    public void A_drum_of_words_is_turned_by_keys_alone()
    {
        App.Open(root =>
        {
            var column = root.AddPage().AddColumn(Space.One).Fill();
            column.AddButton("Before", static () => { });
            carousel = column.AddWheelPicker(static index => $"word {index}");
            carousel.Init(5);
        });
        App.Press(Key.Tab);
        App.Press(Key.Tab);
        App.Press(Key.Down);
        App.Press(Key.Down);
        App.Until(() => carousel is { IsAtRest: true, CurrentIndex: 2 }, 2);
        App.Screenshot("drum chosen by keys");
    }

    [Fact]
    public void A_word_of_a_drum_that_is_pressed_twice_is_chosen()
    {
        App.Open(root =>
        {
            carousel = root.AddPage().AddColumn().Fill().AddWheelPicker(static index => $"word {index}");
            carousel.Init(9, 3);
        });
        var word = App.Stage.Drawing.SeenArea(App.FindText("word 5").Object);
        var at = new Vector2(word.MidX, word.MidY) * App.Stage.PixelScale;
        for (var press = 0; press < 2; press++)
        {
            App.Stage.Input.Press(0, at);
            App.Step(2);
            App.Stage.Input.Release(0, at);
            App.Wait(0.1);
        }
        App.Until(() => carousel is { IsAtRest: true, CurrentIndex: 5 }, 2);
    }

    [Fact]
    public void Of_two_drums_the_arrows_turn_the_one_that_was_touched_last()
    {
        App.Open(root =>
        {
            var column = root.AddPage().AddColumn().Fill();
            carousel = column.AddWheelPicker(static index => $"word {index}");
            carousel.Init(9, 3);
            column.AddWheelPicker(static index => $"other {index}").Init(9, 3);
        });
        App.FindText("word 3").Press();
        App.Press(Key.Down);
        App.Until(() => carousel is { IsAtRest: true, CurrentIndex: 4 }, 2);
    }

    [Fact]
    public void Keys_pass_its_neighbours_by_and_go_along_when_they_turn_it()
    {
        string Chosen() => App.Stage.Input.Selection.Current!.Get<IControl>()!.Label;
        Show(5, 1, isRing: true, build: static cell => cell.AddButton("", static () => { }).Owner.Fill());
        App.Press(Key.Tab);
        Assert.Equal("thing 1", Chosen());
        App.Press(Key.Right);
        App.Press(Key.Right);
        Rests(3);
        Assert.Equal("thing 3", Chosen());
        App.Press(Key.Tab);
        Assert.Equal("Pages", Chosen());
        App.Press(Key.Tab);
        Assert.Equal("thing 3", Chosen());
    }

    [Fact]
    public void Whoever_holds_an_arrow_key_down_goes_on_from_thing_to_thing()
    {
        Show(12, build: static cell => cell.AddButton("", static () => { }).Owner.Fill());
        App.Press(Key.Tab);
        for (var i = 0; i < 8; i++)
        {
            App.Stage.Input.KeyDown(new KeyPress(Key.Right, IsRepeat: i > 0));
            App.Step(2);
        }
        Rests(8);
        Assert.Equal("thing 8", App.Stage.Input.Selection.Current!.Get<IControl>()!.Label);
    }

    [Fact]
    public void Whoever_presses_the_way_to_it_twice_does_not_turn_it_by_its_bar()
    {
        Show(5);
        App.Open(static root =>
        {
            var way = root.New("Way").Bottom(88);
            way.Add(new Panel { CatchesPointer = true });
            way.Add<Button>().Clicked.Add(way.Destroy);
        });
        App.FindObject("Way").Press(times: 2, apart: 0.1);
        Rests(0);
        App.Find(Role.Slider).Press();
        Rests(2);
    }

    [Fact]
    public void Keys_turn_it_also_where_its_bar_is_not_seen()
    {
        Show(5);
        carousel.Bar!.Owner.SetActive(false);
        App.Press(Key.Tab);
        App.Press(Key.Right);
        Rests(1);
    }

    [Fact]
    public void Left_in_the_middle_of_a_drag_it_stands_right_when_one_comes_back()
    {
        Show(5, 1);
        var middle = App.Stage.PixelSize.Width / 2f;
        App.Stage.Input.Press(0, new(middle, 400));
        App.Step();
        for (var way = 0; way < 150; way += 15)
        {
            App.Stage.Input.Move(0, new(middle - way, 400));
            App.Step();
        }
        carousel.Owner.SetActive(false);
        App.Stage.Input.Release(0, new(middle - 150, 400));
        App.Step(2);
        carousel.Owner.SetActive(true);
        App.Step(2);
        Rests(carousel.CurrentIndex);
    }

    [Fact]
    public void In_a_small_ring_the_cell_of_a_thing_is_the_one_in_the_middle()
    {
        Show(2, 1, isRing: true);
        App.Wait(0.1);
        Assert.Equal(carousel.Viewport.Transform.Position.X, carousel.CellOf(1)!.Transform.Position.X, 1f);
        Assert.Null(carousel.CellOf(2));
    }

    [Fact]
    public void Wheel_keys_bar_and_neighbours_turn_it()
    {
        Show(5, 2);
        Area.Scroll(-1);
        Rests(3);
        Area.Scroll(0, -1);
        Rests(2);
        App.Press(Key.Right);
        Rests(3);
        PressAtLeftEdge();
        Rests(2);
        App.Find(Role.Slider, "Pages").Press();
        Rests(2);
    }

    void PressAtLeftEdge()
    {
        var place = new System.Numerics.Vector2(20, App.Stage.PixelSize.Height / 2f);
        App.Stage.Input.Press(0, place);
        App.Step();
        App.Stage.Input.Release(0, place);
        App.Step();
    }

    [Theory]
    [InlineData(false, 0, -1, 0)]
    [InlineData(false, 4, 1, 4)]
    [InlineData(true, 0, -1, 4)]
    [InlineData(true, 4, 1, 0)]
    public void Only_a_ring_goes_on_at_its_ends(bool isRing, int from, int by, int expected)
    {
        Show(5, from, isRing);
        Area.Drag(-by * 300, 0, 20);
        Rests(expected);
        carousel.TurnBy(-by);
        Rests(from == expected ? from - by : from);
    }

    [Fact]
    public void Of_thousands_only_those_near_the_window_are_made()
    {
        Show(5000);
        carousel.JumpToIndex(4000, smoothly: true);
        Rests(4000);
        Assert.True(filled.Count < 10, string.Join(' ', filled));
    }

    [Fact]
    public void A_page_in_it_scrolls_upwards_and_is_turned_sideways()
    {
        ScrollView? page = null;
        Show(3, build: cell =>
        {
            var column = cell.AddScrollingPage();
            page ??= column.GetAbove<ScrollView>();
            for (var i = 0; i < 30; i++) column.AddText("thing");
        });
        Area.Drag(0, 300, 30);
        Assert.True(page!.DistanceFromTop > 200);
        Rests(0);
        Area.Drag(-300, 0, 30);
        Rests(1);
    }

    [Theory]
    [InlineData(750, "26 25 24 23 22 21 20 19")]
    [InlineData(1200, "2026 2025 2024 2023 2022 2021 2020 2019")]
    public void Closed_dividers_have_their_whole_names_or_none_has(int width, string expected)
    {
        PreviewScrollbar bar = null!;
        App.Open(root =>
        {
            bar = PreviewScrollbar.Make(root.New("Bar").At(Point.Top, width, 88));
            bar.Owner.Fill();
            bar.Init([.. Enumerable.Range(0, 9).Select(static year => new PreviewScrollbar.NodeData($"{2027 - year}", $"{27 - year}"))], 0);
        });
        App.Step(2);
        Assert.Equal($"2027 {expected}", string.Join(' ', bar.Owner.GetAllBelow<Label>().Where(static label => label.Owner.IsActive && label.Text != "").Select(static label => label.Text)));
    }

    [Fact]
    public void Dividers_open_the_page_on_which_the_finger_is_lifted()
    {
        PreviewScrollbar? bar = null;
        App.Open(root =>
        {
            bar = PreviewScrollbar.Make(root.New("Bar").Top(88, from: 200));
            bar.Owner.Fill();
            bar.Init([.. Enumerable.Range(0, 30).Select(static number => new PreviewScrollbar.NodeData($"Team {number}", $"{number}"))], 0);
        });
        var told = new List<int>();
        bar!.ValueChanged.Add(told.Add);
        App.Find(Role.Slider, "Pages").Drag(App.Stage.Size.X / 4, 0);
        Assert.Equal([22], told);
        Assert.Equal("Team 22", App.Find(Role.Slider, "Pages").Value);

        // whoever has pressed one, and drags on from there at once, is followed as well
        var bottom = new Vector2(10, 250);
        foreach (var way in new[] { 0, 400 })
        {
            App.Stage.Input.Press(0, bottom);
            App.Step();
            App.Stage.Input.Move(0, bottom + new Vector2(way, 0));
            App.Step();
            App.Stage.Input.Release(0, bottom + new Vector2(way, 0));
            App.Step();
        }
        Assert.Equal([22, 0], told[..2]);
        Assert.InRange(told[^1], 1, 29);
        told.RemoveRange(1, 2);

        // all of them go while a finger is on them
        App.Stage.Input.Press(0, new(300, 250));
        App.Step();
        bar.Init([], 0);
        App.Stage.Input.Move(0, new(350, 250));
        App.Step();
        App.Stage.Input.Release(0, new(350, 250));
        App.Step();
        Assert.Equal((-1, 1), (bar.SelectedIndex, told.Count));
    }

    [Fact]
    public void A_touch_that_the_system_takes_away_turns_no_leaf_of_a_binder()
    {
        BinderPages binder = null!;
        App.Open(root =>
        {
            binder = root.AddBinder(static page => page.New("Cards").Fill().Add(new Panel { CatchesPointer = true }), static (_, _) => { });
            binder.Show([.. Enumerable.Range(0, 9).Select(static number => new PreviewScrollbar.NodeData($"Team {number}", $"{number}"))], 4);
        });
        // over its leaves, and along its dividers
        foreach (var start in new Vector2[] { new(600, 700), new(600, 40) })
        {
            App.Stage.Input.Press(0, start);
            for (var way = 0; way <= 500; way += 50)
            {
                App.Step();
                App.Stage.Input.Move(0, start with { X = start.X - way });
            }
            App.Stage.Input.Cancel(0);
            App.Wait(0.5);
            Assert.Equal(4, binder.Open);
        }
    }

    [Fact]
    public void A_frame_grows_with_what_comes_into_the_middle()
    {
        App.OpenAlone("Carousels");
        var frame = App.FindObject("Framed/Frame").Object.Transform;
        App.Wait(0.2);
        var before = frame.Height;
        App.FindObject("Framed/Carousel").Object.Get<SnapScrollView>()!.TurnBy(1);
        var heights = Enumerable.Range(0, 60).Select(_ =>
        {
            App.Step();
            return frame.Height;
        }).ToList();
        Assert.Equal(before * 1.5f, heights[^1], 0.5f);
        Assert.Contains(heights, height => height > before + 2 && height < heights[^1] - 2);
    }
}
