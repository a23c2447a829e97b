namespace Velkor.Engine.Tests;

public sealed class VirtualCellsTests : ControlTest
{
    readonly Dictionary<SceneObject, int> shows = [];

    SceneObject Window(float width = 400, float height = 600)
    {
        var area = Stage.Root.New("list").At(Point.TopLeft, width, height);
        ScrollView.Make(area, Axis.Vertical);
        return area;
    }

    VirtualList Rows(int count, bool measured = false)
    {
        var list = Window().Add(new VirtualList
        {
            RowHeight = 50,
            Spacing = 10,
            IsMeasured = measured,
            BuildCell = cell =>
            {
                cell.Add<Panel>().CatchesPointer = true;
                cell.Add<LayoutElement>();
                cell.Add<Button>();
            },
            Fill = (cell, index) =>
            {
                shows[cell] = index;
                cell.Get<LayoutElement>()!.PreferredHeight = HeightOf(index);
            },
            Emptied = cell => shows.Remove(cell),
        });
        list.Show(count);
        Step();
        return list;
    }

    static float HeightOf(int index) => 40 + index % 4 * 30;

    /// <summary>Every thing in view has a cell that shows it, where it belongs.</summary>
    void CheckSeen(VirtualList list, Func<int, float> topOf)
    {
        var (from, to) = (list.View.DistanceFromTop, list.View.DistanceFromTop + 600);
        for (var i = 0; i < list.Count; i++)
        {
            if (topOf(i + 1) - 10 <= from || topOf(i) >= to) continue;
            var cell = list.CellOf(i);
            Assert.NotNull(cell);
            Assert.Equal((i, true), (shows[cell], cell.IsActive));
            Assert.Equal(-topOf(i), cell.Transform.OffsetMax.Y, 0.1f);
        }
    }

    [Fact]
    public void Ten_thousand_rows_need_the_cells_of_two_screens_however_one_scrolls()
    {
        var list = Rows(10_000);
        Assert.Equal(600_000 - 10, list.View.Content!.Transform.Height);
        CheckSeen(list, i => i * 60);
        list.View.Velocity = new(0, 40_000);
        for (var i = 0; i < 60; i++)
        {
            Step();
            CheckSeen(list, row => row * 60);
        }
        list.ScrollTo(9_999);
        CheckSeen(list, i => i * 60);
        Assert.Equal(0, list.View.VerticalPosition);
        list.View.VerticalPosition = 0.5f;
        Step();
        CheckSeen(list, i => i * 60);
        Assert.InRange(list.CellsMade, 10, 20);
        list.Show(3);
        Step(2);
        Assert.Equal((0, 3), list.Shown);
        Assert.Equal(3, list.View.Content.Children.Count(cell => cell.IsActive));
        CheckSeen(list, i => i * 60);
    }

    [Theory]
    [InlineData(100, true)]
    [InlineData(100, false)]
    [InlineData(5, false)]
    public void Other_things_leave_no_row_with_an_old_one(int number, bool isSeen)
    {
        var list = Rows(100);
        list.ScrollTo(40);
        shows.Clear();
        list.Owner.SetActive(isSeen);
        list.Show(number);
        list.Owner.SetActive(true);
        Step();
        CheckSeen(list, i => i * 60);
        Assert.Equal(list.Shown.End - list.Shown.First, shows.Count);
    }

    [Fact]
    public void Measured_rows_stay_where_they_are_seen_while_others_learn_their_height()
    {
        var list = Rows(1_000, measured: true);
        float TopOf(int row) => Enumerable.Range(0, row).Sum(i => HeightOf(i) + 10);
        CheckSeen(list, TopOf);
        list.ScrollTo(500);
        Step();
        var cell = list.CellOf(500)!;
        var seen = cell.Transform.Position.Y;
        Assert.Equal(Stage.Size.Y, seen + cell.Transform.Height / 2, 0.1f);
        for (var i = 0; i < 20; i++)
        {
            list.View.DistanceFromTop -= 20;
            Step();
        }
        Assert.Equal(seen - 400, list.CellOf(500)!.Transform.Position.Y, 0.1f);
        var rows = list.Shown;
        for (var i = rows.First; i < rows.End - 1; i++)
            Assert.Equal(10, list.CellOf(i + 1)!.Transform.OffsetMax.Y * -1 + list.CellOf(i)!.Transform.OffsetMin.Y, 0.1f);
    }

    [Fact]
    public void The_keyboard_walks_through_rows_that_had_no_cell()
    {
        var list = Rows(100);
        list.CellOf(0)!.Get<Button>()!.Select();
        for (var i = 0; i < 40; i++)
        {
            Press(Key.Down);
            Step(20);
        }
        Assert.Equal(40, shows[Stage.Input.Selection.Current!]);
        // whoever turns pages stays at the same height, and at an end is at the last row
        Press(Key.PageDown);
        Assert.InRange(shows[Stage.Input.Selection.Current!], 48, 50);
        foreach (var (key, row) in new[] { (Key.End, 99), (Key.PageDown, 99), (Key.Home, 0), (Key.PageUp, 0) })
        {
            Press(key);
            Step(60);
            Assert.Equal((key, row), (key, shows[Stage.Input.Selection.Current!]));
        }
    }

    [Fact]
    public void Home_and_End_lead_to_the_ends_though_rows_there_are_higher_than_expected()
    {
        var list = Rows(1_000, measured: true);
        foreach (var (key, row) in new[] { (Key.End, 999), (Key.Home, 0) })
        {
            // whoever comes from far away meets only rows that nobody has seen yet
            list.ScrollTo(500);
            Press(key);
            Step(100);
            Assert.True(list.IsInView(row), $"{key} leads to {list.Shown}");
        }
    }

    [Fact]
    public void A_bar_that_is_pulled_to_its_end_shows_the_last_row_whatever_its_height()
    {
        var list = Rows(1_000, measured: true);
        list.View.VerticalPosition = 0;
        Step(2);
        Assert.True(list.IsInView(999), $"{list.Shown}");
    }

    [Fact]
    public void A_grid_takes_as_many_columns_as_fit_and_keeps_its_place_when_they_change()
    {
        var area = Window(430, 600);
        var grid = area.Add(new VirtualGrid
        {
            SmallestCellWidth = 100, Spacing = 10, HeightFor = width => width * 1.4f, BuildCell = _ => { }, Fill = (cell, index) => shows[cell] = index,
        });
        grid.Show(1_000);
        Step();
        Assert.Equal((100f, 140f), (grid.CellOf(0)!.Transform.Width, grid.CellOf(0)!.Transform.Height));
        grid.ScrollTo(400);
        area.Transform.SetWidth(650);
        Step();
        Assert.Equal(Stage.Size.Y, grid.CellOf(400)!.Transform.Position.Y + grid.CellOf(400)!.Transform.Height / 2, 0.1f);
        Assert.Equal(650, grid.CellOf(401)!.Transform.OffsetMax.X, 0.1f);
        CheckPulled(area, 430, grid);
    }

    [Fact]
    public void Rows_that_are_measured_anew_in_each_width_stay_where_they_are_seen()
    {
        var list = Rows(1_000, measured: true);
        for (var i = 0; i < 100; i++)
        {
            list.View.DistanceFromTop += 47;
            Step();
        }
        CheckPulled(list.Owner, 400, list);
    }

    /// <summary>Somebody pulls the window wider, and back again.</summary>
    void CheckPulled(SceneObject area, int width, VirtualCells cells)
    {
        area.Transform.SetWidth(width);
        Step();
        var before = Enumerable.Range(cells.Shown.First, cells.Shown.End - cells.Shown.First).First(cells.IsInView);
        var place = cells.CellOf(before)!.Transform.Position.Y;
        for (var pulled = 0; pulled <= 1200; pulled += 20)
        {
            area.Transform.SetWidth(width + Math.Min(pulled, 1200 - pulled));
            Step();
            Assert.NotNull(cells.CellOf(before));
        }
        Assert.Equal(place, cells.CellOf(before)!.Transform.Position.Y, 1f);
    }

    [Fact]
    public void Tab_leads_behind_a_long_list_and_through_a_short_one()
    {
        foreach (var (rows, after) in new[] { (100, 1), (15, 15) })
        {
            var list = Rows(rows);
            var behind = Area(Stage.Root, "OK", 0, 650, 100, 50).Add<Button>();
            list.CellOf(0)!.Get<Button>()!.Select();
            for (var i = 0; i < after; i++)
            {
                Press(Key.Tab);
                Step(20);
            }
            Assert.Equal((rows, behind.Owner), (rows, Stage.Input.Selection.Current));
            list.ScrollTo(rows / 2);
            Step();
            if (after == 1)
            {
                // and back to what is seen of it
                Press(Key.Tab, KeyModifiers.Shift);
                Assert.Equal(50, shows[Stage.Input.Selection.Current!]);
            }
            list.Owner.DestroyNow();
            behind.Owner.DestroyNow();
        }
    }

    [Theory]
    [InlineData(Key.PageDown)]
    [InlineData(Key.Down)]
    public void Keys_that_come_in_every_second_frame_miss_no_row(Key key)
    {
        var list = Rows(10_000);
        Press(Key.Tab);
        for (var i = 0; i < 60; i++)
        {
            Press(key);
            Step();
        }
        var row = shows[Stage.Input.Selection.Current!];
        Assert.InRange(row, 60, key == Key.Down ? 60 : 600);
        Assert.Equal(row, shows[list.CellOf(row)!]);
    }

    [Fact]
    public void Keys_scroll_a_page_on_which_nothing_is_selected()
    {
        var list = Rows(10_000);
        Press(Key.Down);
        Step(60);
        var line = list.View.DistanceFromTop;
        Assert.InRange(line, 1, 300);
        Press(Key.End);
        Step(120);
        Assert.Equal(0, list.View.VerticalPosition, 0.001f);
    }

    [Fact]
    public void The_way_to_the_end_ends_although_more_comes_there()
    {
        var count = 50;
        var list = Rows(count);
        Press(Key.End);
        for (var frame = 0; frame < 120; frame++)
        {
            Step();
            if (list.Shown.End == count) list.Resize(count += 50);
        }
        Assert.Equal(100, count);
        Assert.NotNull(list.CellOf(49));
    }
}
