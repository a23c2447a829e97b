using Velkor.Engine;
using Velkor.Testing;
using Velkor.UI;

namespace Velkor.App.Tests;

public sealed class TrayTests : AppTest
{
    sealed class Tray : PopupTray
    {
        public readonly List<string> Told = [];
        public void Show(bool maximized) => ShowInternal(maximized);
        protected override void Fill(SceneObject content) => content.New("Thing");
        protected override void OnClosed() => Told.Add("closed");
        protected override void OnMaximized() => Told.Add("large");
        protected override void OnMinimized() => Told.Add("small");
        protected override void OnMaximizeSelected() => Told.Add("made large");
        protected override void OnMinimizeSelected() => Told.Add("made small");
    }

    public TrayTests() => App.PrepareApp();

    Tray Open(bool allowClose)
    {
        Tray made = null!;
        App.Open(root => made = PopupTray.Add(root, new Tray { AllowClose = allowClose }));
        using (App.Run.Enter()) made.Show(maximized: false);
        App.Wait(1);
        return made;
    }

    [Theory]
    [InlineData(true, 49, "small small")]
    [InlineData(true, 60, "small made large large")]
    [InlineData(true, -60, "small closed")]
    [InlineData(false, 60, "small made large large")]
    [InlineData(false, -60, "small small")]
    public void It_follows_its_head_and_goes_where_it_was_thrown(bool allowClose, float up, string expected)
    {
        var made = Open(allowClose);
        App.FindObject("Head").Drag(0, up);
        App.Wait(1);
        Assert.Equal(expected, string.Join(' ', made.Told));
        Assert.Equal(!expected.EndsWith("closed", StringComparison.Ordinal), made.Owner.IsActive);
    }

    [Fact]
    public void A_touch_that_the_system_takes_away_leaves_it_where_it_was()
    {
        var made = Open(true);
        var head = App.Stage.Drawing.SeenArea(App.FindObject("Head").Object);
        var start = new System.Numerics.Vector2(head.MidX, head.MidY) * App.Stage.PixelScale;
        App.Stage.Input.Press(0, start);
        for (var way = 10; way <= 100; way += 10)
        {
            App.Step();
            App.Stage.Input.Move(0, start with { Y = start.Y + way });
        }
        App.Stage.Input.Cancel(0);
        App.Wait(1);
        Assert.Equal(["small", "small"], made.Told);
    }

    [Fact]
    public void A_press_on_its_head_or_beside_it_closes_it_and_it_comes_again()
    {
        var made = Open(true);
        App.Find(Role.Button, "Close").Press();
        App.Wait(1);
        using (App.Run.Enter()) made.Show(maximized: true);
        App.Wait(1);
        var above = new System.Numerics.Vector2(100, 20);
        App.Stage.Input.Press(0, above);
        App.Step();
        App.Stage.Input.Release(0, above);
        App.Wait(1);
        Assert.Equal("small closed large closed", string.Join(' ', made.Told));
    }

    [Fact]
    public void The_keyboard_stays_in_it_and_then_returns_to_where_it_was()
    {
        Tray made = null!;
        App.Open(root =>
        {
            root.AddButton("Behind", static () => { }).Owner.At(Point.Top, 300, 88);
            made = PopupTray.Add(root, new Tray());
        });
        App.Press(Key.Tab);
        using (App.Run.Enter()) made.Show(maximized: false);
        App.Wait(1);
        Assert.Null(App.Stage.Input.Selection.Current);
        for (var i = 0; i < 3; i++)
        {
            App.Press(Key.Tab);
            Assert.True(App.Stage.Input.Selection.Current!.IsBelow(made.Owner));
        }
        using (App.Run.Enter()) made.Hide();
        App.Wait(1);
        Assert.Equal("Behind", App.Stage.Input.Selection.Current!.Get<Button>()!.Label);
    }

    [Fact]
    public void Whoever_opens_it_by_a_double_press_does_not_close_it_at_once()
    {
        Tray made = null!;
        App.Open(root =>
        {
            root.AddButton("Open", () => made.Show(maximized: false)).Owner.At(Point.Top, 300, 88);
            made = PopupTray.Add(root, new Tray());
        });
        for (var i = 0; i < 2; i++)
        {
            App.Stage.Input.Press(0, new(375, 40));
            App.Step();
            App.Stage.Input.Release(0, new(375, 40));
            App.Wait(0.1);
        }
        App.Wait(1);
        Assert.Equal("small", string.Join(' ', made.Told));
    }

    [Fact]
    public void One_that_cannot_be_closed_changes_its_size_when_its_head_is_pressed()
    {
        var made = Open(false);
        App.Find(Role.Button, "Make larger or smaller").Press();
        App.Wait(1);
        App.Find(Role.Button, "Make larger or smaller").Press();
        App.Wait(1);
        Assert.Equal("small made large large made small small", string.Join(' ', made.Told));
    }
}
