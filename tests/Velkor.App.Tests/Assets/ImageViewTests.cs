using SkiaSharp;
using Velkor.Engine;
using Velkor.UI;

namespace Velkor.App.Tests;

public sealed class ImageViewTests : PictureTest
{
    ImageView MakeView() => Stage.Root.New("Cell").At(Point.Centre, 100, 50).AsPicture();

    ImageView ShowPicture()
    {
        Pictures.Files["a.png"] = Draw(40, 20, SKColors.Red);
        var view = MakeView();
        Step();
        view.Show(Host + "a.png");
        Await(() => view.IsShown);
        return view;
    }

    static Image ImageOf(ImageView view) => view.Owner.GetBelow<Image>()!;

    [Fact]
    public void A_picture_fades_in_the_first_time_and_stands_at_once_from_memory()
    {
        var view = ShowPicture();
        Assert.InRange(ImageOf(view).Color.A, 0, 0.9f);
        Step(12);
        Assert.Equal(1, ImageOf(view).Color.A);
        var picture = ImageOf(view).Picture!;
        view.Show(Host + "a.png");
        Assert.Same(picture, ImageOf(view).Picture);

        view.Clear();
        Assert.True(picture.IsReleased && !view.IsShown);
        view.Show(Host + "a.png");
        Assert.Equal((true, 1f), (view.IsShown, ImageOf(view).Color.A));
        Assert.Single(Pictures.Asked);
        picture = ImageOf(view).Picture!;
        view.Owner.DestroyNow();
        Assert.True(picture.IsReleased);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(30)]
    public void A_cleared_view_is_a_quiet_area_whether_the_picture_had_faded_in_or_not(int frames)
    {
        var view = ShowPicture();
        Step(frames);
        view.Clear();
        Step(30);
        Assert.Equal((null, 0f), (ImageOf(view).Picture, ImageOf(view).Color.A));
        Assert.Equal(1, view.Owner.Get<Panel>()!.Color.A);
    }

    [Fact]
    public void The_last_address_wins()
    {
        Pictures.Files["a.png"] = Draw(40, 20, SKColors.Red);
        Pictures.Files["b.png"] = Draw(20, 20, SKColors.Blue);
        var view = MakeView();
        Step();
        Pictures.Hold();
        view.Show(Host + "a.png");
        view.Show(Host + "b.png");
        Await(() => Pictures.Asked.Contains("b.png"));
        Pictures.Release();
        Await(() => view.IsShown);
        Step(5);
        Assert.Equal(20, ImageOf(view).Picture!.Width);
        Assert.DoesNotContain(Lines, line => line.Text.Contains("Failed"));
    }

    [Fact]
    public void What_cannot_be_had_shows_a_sign_and_comes_when_the_connection_is_back()
    {
        Pictures.Files["a.png"] = Draw(40, 20, SKColors.Red);
        var (view, missing) = (MakeView(), MakeView());
        var server = WebClient.Current.StandIn!;
        Step();
        WebClient.Current.StandIn = server with { Fingerprint = "" };
        view.Show(Host + "a.png");
        Await(() => view.IsInvalid);
        WebClient.Current.StandIn = server;
        Step(1, 3);
        Await(() => view.IsShown);
        Assert.False(view.IsInvalid);
        missing.Show(Host + "missing.png");
        Await(() => missing.IsInvalid);
        Step(1, 100);
        Step(5);
        Assert.Equal(["a.png", "missing.png"], Pictures.Asked);
    }

    [Fact]
    public void A_picture_becomes_sharp_again_when_its_room_has_grown()
    {
        Pictures.Files["a.png"] = Draw(1600, 800, SKColors.Red);
        var view = MakeView();
        Step();
        view.Show(Host + "a.png");
        Await(() => view.IsShown);
        var small = ImageOf(view).Picture!;
        for (var width = 100; width <= 600; width += 100)
        {
            view.Transform.SetSize(width, width / 2);
            Step();
        }
        Await(() => ImageOf(view).Picture != small);
        Assert.InRange(ImageOf(view).Picture!.Width, small.Width * 3, 1600);
        Assert.True(small.IsReleased && view.IsShown);
        Assert.Single(Pictures.Asked);
    }

    [Fact]
    public void What_a_graphic_holds_is_fetched_again_once_it_lies_in_a_larger_place()
    {
        Pictures.Files["a.png"] = Draw(1600, 800, SKColors.Red);
        var held = new HeldPicture(Stage.Root.New("Card").Add<Panel>(), static _ => { });
        Step();
        held.Show(Host + "a.png", new(100, 50));
        held.Show(Host + "a.png", new(300, 150));
        Await(() => held.Picture?.Width >= 300);
        var small = held.Picture!;
        held.Show(Host + "a.png", new(600, 300));
        Assert.Same(small, held.Picture);
        Await(() => held.Picture != small);
        Assert.InRange(held.Picture!.Width, 600, 1600);
        Assert.True(small.IsReleased);
        Assert.Single(Pictures.Asked);
    }

    [Fact]
    public void What_a_graphic_holds_is_seen_until_the_large_picture_has_come()
    {
        Pictures.Files["small.png"] = Draw(100, 50, SKColors.Red);
        Pictures.Files["large.png"] = Draw(800, 400, SKColors.Red);
        var held = new HeldPicture(Stage.Root.New("Card").Add<Panel>(), static _ => { });
        Step();
        held.Show(Host + "small.png", new(100, 50));
        Await(() => held.Picture is not null);
        var small = held.Picture;
        held.Show(Host + "missing.png", new(400, 200));
        Await(() => Pictures.Asked.Contains("missing.png"));
        Step(60);
        held.Show(Host + "large.png", new(400, 200));
        Assert.Same(small, held.Picture);
        Await(() => held.Picture != small);
        Assert.InRange(held.Picture!.Width, 400, 800);
        held.Release();
        Assert.Null(held.Picture);
    }

    [Fact]
    public void A_view_follows_the_size_of_its_room()
    {
        Pictures.Files["a.png"] = Draw(40, 20, SKColors.Red);
        var (view, empty) = (MakeView(), Stage.Root.New("Not laid out yet").At(Point.Centre, 0, 0).AsPicture());
        empty.Show("");
        Step();
        view.Show(Host + "a.png");
        Await(() => view.IsShown);
        Assert.Equal(ImageMode.Stretch, ImageOf(view).Mode);
        view.Transform.SetWidth(300);
        empty.Owner.At(Point.Centre, 60, 40);
        Step(2);
        Assert.Equal(ImageMode.Fit, ImageOf(view).Mode);
        Assert.Equal(20, empty.Owner.GetBelow<VectorIcon>()!.Transform.Width);
    }

    [Theory]
    [InlineData(2, 400f / 196, ImageMode.Fit)]
    [InlineData(2, 400f / 198, ImageMode.Stretch)]
    public void A_picture_fills_a_room_of_nearly_its_own_proportions(float picture, float room, ImageMode mode) => Assert.Equal(mode, ImageView.GetMode(picture, room));
}
