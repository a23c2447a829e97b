using System.Numerics;

namespace Velkor.Engine.Tests;

public sealed class ScrollViewTests : ControlTest
{
    readonly List<Vector2> told = [];

    ScrollView Make(float length = 3000, Axis axis = Axis.Vertical, SceneObject? on = null)
    {
        var view = ScrollView.Make((on ?? Stage.Root).New("scroll").At(Point.TopLeft, 400, 600), axis);
        if (axis == Axis.Vertical) view.Content!.Transform.SetHeight(length);
        else view.Content!.Transform.SetWidth(length);
        view.Changed.Add(told.Add);
        Step();
        return view;
    }

    [Fact]
    public void It_follows_the_pointer_rolls_on_and_comes_to_rest_within_its_ends()
    {
        var view = Make();
        Drag(view.Owner, 0, -200, frames: 8);
        Assert.True(view.IsDragging);
        // the threshold is lost once, then the content stays under the pointer
        Assert.Equal(175, view.Content!.Transform.AnchoredPosition.Y, 0.5f);
        LetGo();
        Assert.InRange(view.Velocity.Y, 500, 2000);
        Step(20);
        var later = view.Content.Transform.AnchoredPosition.Y;
        Assert.InRange(later, 300, 900);
        view.Velocity = new Vector2(0, 20000);
        Step(200);
        Assert.False(view.IsMoving);
        Assert.Equal(0, view.VerticalPosition, 0.0001f);
        told.Clear();
        Step(10);
        Assert.Empty(told);
    }

    [Theory]
    [InlineData(3000)]
    [InlineData(100)]
    public void It_can_be_pulled_past_its_ends_reads_beyond_them_and_swings_back(float length)
    {
        var view = Make(length);
        Assert.Equal(1, view.VerticalPosition);
        Drag(view.Owner, 0, 250);
        var pulled = -view.Content!.Transform.AnchoredPosition.Y;
        Assert.InRange(pulled, 60, 200);
        Assert.True(view.VerticalPosition > 1);
        LetGo();
        Step(60);
        Assert.Equal(0, view.Content.Transform.AnchoredPosition.Y, 0.001f);
        view.VerticalPosition = 0;
        Drag(view.Owner, 0, -250);
        Assert.True(view.VerticalPosition < 0);
        view.Movement = ScrollMovement.Clamped;
        LetGo();
        Step();
        Assert.Equal(length > 600 ? 0 : 1, view.VerticalPosition, 0.0001f);
    }

    [Fact]
    public void Frames_of_another_length_end_in_the_same_place()
    {
        var ends = new List<float>();
        foreach (var frames in new[] { 30, 240 })
        {
            var view = Make(10000);
            view.Velocity = new Vector2(0, 3000);
            Step(frames, 4.0 / frames);
            ends.Add(view.Content!.Transform.AnchoredPosition.Y);
            view.Owner.DestroyNow();
        }
        Assert.Equal(ends[0], ends[1], ends[1] * 0.01f);
    }

    [Fact]
    public void What_is_seen_stays_where_it_is_when_something_comes_or_goes_above_it()
    {
        var view = Make();
        var column = view.Column = view.Content!;
        column.Add<StackGroup>();
        column.Add(new ContentFitter { Vertical = Fit.Preferred });
        var things = Enumerable.Range(0, 20).Select(i => Add($"{i}")).ToArray();
        Step(2);

        var first = Add("first");
        first.MoveToBack();
        Step(2);
        Assert.Equal((0, 0), (view.DistanceFromTop, Seen(first)));

        // the fourth stands half above the edge
        view.DistanceFromTop = 350;
        Step();
        Add("above").MoveToBack();
        Step(2);
        Assert.Equal((-50, 450), (Seen(things[2]), view.DistanceFromTop));
        things[2].Get<LayoutElement>()!.PreferredHeight = 180;
        things[1].SetActive(false);
        Step(2);
        Assert.Equal((-50, 130), (Seen(things[2]), Seen(things[3])));

        // at the end nothing is left below
        view.VerticalPosition = 0;
        Step();
        var last = Seen(things[^1]);
        first.SetActive(false);
        Step(2);
        Assert.Equal(last, Seen(things[^1]));

        Drag(view.Owner, 0, 100);
        var dragged = Seen(things[^1]);
        first.SetActive(true);
        Step(2);
        Assert.Equal(dragged, Seen(things[^1]), 0.01f);
        Assert.True(view.IsDragging);

        SceneObject Add(string name)
        {
            var item = column.New(name);
            item.Add(new LayoutElement { PreferredHeight = 100 });
            return item;
        }

        float Seen(SceneObject item) => -item.Transform.OffsetMax.Y - view.DistanceFromTop;
    }

    [Fact]
    public void Code_keys_wheel_and_bar_move_it()
    {
        var view = Make();
        var bar = Area(Stage.Root, "bar", 500, 0, 20, 600).Add<Scrollbar>();
        bar.Direction = Axis.Vertical;
        bar.Handle = bar.Owner.New("handle").Fill();
        view.VerticalBar = bar;
        view.VerticalPosition = 0.5f;
        Assert.Equal(1200, view.Content!.Transform.AnchoredPosition.Y);
        Step();
        Assert.Equal((0.5f, 0.2f), (bar.Position, bar.Share));
        Stage.Input.Scroll(Pixel(view.Owner), new Vector2(0, 1));
        Step(40);
        Assert.Equal(1200 - 140, view.Content.Transform.AnchoredPosition.Y, 0.01f);
        Assert.True(view.CanFocus);
        Press(Key.Tab);
        Assert.Same(view.Owner, Stage.Input.Selection.Current);
        Press(Key.End);
        Step(60);
        Assert.Equal(0, view.VerticalPosition, 0.0001f);
        Click(bar.Owner, down: -299);
        Assert.Equal(1, view.VerticalPosition);
        view.Content.Transform.SetHeight(500);
        Step();
        Assert.False(bar.Owner.IsActive);
    }

    [Fact]
    public void Arrows_go_where_the_eye_does()
    {
        // tiles, a wide one below them, a row of two; all of it scrolls behind a bar at the lower edge
        var page = Make(900).Content!;
        foreach (var (name, x, y, width) in new[] { ("a", 0, 0, 100), ("b", 120, 0, 100), ("c", 240, 0, 100), ("wide", 0, 120, 340), ("d", 0, 240, 100), ("e", 240, 240, 100), ("cut", 120, 560, 100) })
            Area(page, name, x, y, width, 100).Add<Button>();
        Area(page.Find("d")!, "on d", 30, 0, 40, 20).Add<Button>();
        foreach (var (name, x) in new[] { ("left", 0), ("right", 240) }) Area(Stage.Root, name, x, 600, 100, 60).Add<Button>();
        Step();
        foreach (var (from, key, to) in new[]
        {
            ("a", Key.Down, "wide"), ("c", Key.Down, "wide"), ("wide", Key.Up, "b"), ("wide", Key.Right, "wide"), ("d", Key.Right, "e"), ("e", Key.Up, "wide"), ("wide", Key.Down, "d"), ("on d", Key.Down, "d"),
            ("left", Key.Right, "right"), ("right", Key.Left, "left"), ("right", Key.Up, "e"), ("a", Key.Left, "a"),
        })
        {
            Stage.Root.GetAllBelow<Button>().Find(button => button.Owner.Name == from)!.Select();
            Press(key);
            Assert.Equal((from, key, to), (from, key, Stage.Input.Selection.Current!.Name));
        }
    }

    [Fact]
    public void Keys_bring_hidden_controls_into_view()
    {
        var view = Make();
        var buttons = Enumerable.Range(0, 30).Select(i => Area(view.Content!, $"{i}", 0, i * 100, 400, 100).Add<Button>()).ToArray();
        Step();
        buttons[5].Select();
        // what stands below the view is nearer than the rows that are out of sight
        Area(Stage.Root, "below", 0, 600, 400, 50).Add<Button>();
        for (var i = 0; i < 10; i++) Press(Key.Down);
        Step(60);
        Assert.True(buttons[15].IsSelected);
        Assert.Equal(1600 + 24 - 600, view.Content!.Transform.AnchoredPosition.Y, 0.01f);
    }

    [Fact]
    public void A_drag_across_a_row_moves_the_list_around_it_and_is_no_click()
    {
        var list = Make();
        var row = Make(1000, Axis.Horizontal, list.Content);
        var clicks = 0;
        Area(row.Content!, "button", 0, 0, 1000, 600).Add<Button>().Clicked.Add(() => clicks++);
        Step();
        Drag(list.Owner, 0, -100);
        Assert.Equal((true, false), (list.IsDragging, row.IsDragging));
        Assert.InRange(list.Content!.Transform.AnchoredPosition.Y, 80, 100);
        LetGo();
        list.StopMovement();
        Drag(list.Owner, -100, 0);
        Assert.True(row.IsDragging);
        LetGo();
        Assert.Equal(0, clicks);
        row.StopMovement();
        Step(60);
        Click(list.Owner);
        Assert.Equal(1, clicks);
        // a press on a moving list stops it and is no click, not even the first of two
        Step(60);
        row.Velocity = new Vector2(-900, 0);
        Click(list.Owner);
        Assert.Equal((1, Vector2.Zero), (clicks, row.Velocity));
        Click(list.Owner);
        Assert.Equal(2, clicks);
    }

    [Theory]
    [InlineData(-1, 0, 0, 1)]
    [InlineData(0, 1, 1, 0)]
    [InlineData(-0.1f, 1, 1, 0)]
    [InlineData(-1, 0.1f, 0, 1)]
    public void A_hand_that_does_not_move_quite_straight_scrolls_what_it_means(float up, float right, float rowMoves, float listMoves)
    {
        var list = Make();
        var row = Make(1000, Axis.Horizontal, list.Content);
        Step();
        Stage.Input.Scroll(Pixel(list.Owner), new Vector2(right, up));
        Step(60);
        Assert.Equal(140 * rowMoves, -row.Content!.Transform.AnchoredPosition.X, 0.01f);
        Assert.Equal(140 * listMoves, list.Content!.Transform.AnchoredPosition.Y, 0.01f);
    }

    [Theory]
    [InlineData(100, true)]
    [InlineData(3000, false)]
    public void A_drag_goes_on_to_the_list_around_when_the_inner_one_fits(float length, bool outerMoves)
    {
        var outer = Make();
        var inner = Make(length, on: outer.Content!);
        Drag(inner.Owner, 0, -200);
        Assert.Equal(outerMoves, outer.Content!.Transform.AnchoredPosition.Y > 100);
        Assert.Equal(!outerMoves, inner.Content!.Transform.AnchoredPosition.Y > 100);
    }

    [Fact]
    public void A_second_finger_presses_buttons_but_does_not_take_the_content_away()
    {
        var view = Make();
        var clicks = 0;
        var button = Area(Stage.Root, "button", 500, 0, 200, 80).Add<Button>();
        button.Clicked.Add(() => clicks++);
        Drag(view.Owner, 0, -100);
        var held = view.Content!.Transform.AnchoredPosition.Y;
        Stage.Input.Press(1, Pixel(view.Owner));
        Stage.Input.Move(1, Pixel(view.Owner, down: 200));
        Stage.Input.Release(1, Pixel(view.Owner, down: 200));
        Stage.Input.Press(2, Pixel(button.Owner));
        Step();
        Assert.Equal(2, Stage.Input.Pointers.Touches.Count(touch => touch.Phase != TouchPhase.Ended));
        Stage.Input.Release(2, Pixel(button.Owner));
        Step();
        Assert.Equal((true, held, 1), (view.IsDragging, view.Content.Transform.AnchoredPosition.Y, clicks));
        LetGo();
        Assert.False(view.IsDragging);
    }

    [Fact]
    public void A_finger_that_scrolls_the_page_from_a_slider_leaves_its_number()
    {
        var view = Make();
        var slider = Area(view.Content!, "slider", 0, 0, 200, 60).Add<Slider>();
        Step();
        Drag(slider.Owner, 50, -10);
        LetGo();
        Assert.Equal((0.75f, 0f), (slider.Value, view.DistanceFromTop));
        Drag(slider.Owner, 10, -100);
        LetGo();
        Assert.Equal((0.75f, true), (slider.Value, view.DistanceFromTop > 50));
    }

    [Fact]
    public void A_finger_that_scrolls_the_page_from_a_field_selects_nothing_there()
    {
        var view = Make();
        var field = Area(view.Content!, "field", 0, 0, 200, 60).Add<TextField>();
        field.Face = field.Owner.New("text").Fill().Add<FieldText>();
        field.Text = "one";
        Step();
        Drag(field.Owner, 10, -100);
        LetGo();
        Assert.True(view.DistanceFromTop > 50);
        Stage.Input.Text("!");
        Step();
        Assert.Equal("one!", field.Text);
        view.StopMovement();
        view.DistanceFromTop = 0;
        Step();
        Drag(field.Owner, -95, -10);
        LetGo();
        Stage.Input.Text("?");
        Step();
        Assert.Equal(("?", 0f), (field.Text, view.DistanceFromTop));
    }

    [Fact]
    public void Motion_allocates_nothing()
    {
        var view = Make(100000);
        view.Changed.RemoveAll();
        view.Velocity = new Vector2(0, 5000);
        Step(5);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 50; i++)
        {
            view.Animate(1);
            view.OnLateUpdate();
        }
        Assert.True(view.IsMoving);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }
}
