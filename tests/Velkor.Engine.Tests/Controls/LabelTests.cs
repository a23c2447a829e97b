using System.Numerics;
using SkiaSharp;
using Velkor.Engine.Text;

namespace Velkor.Engine.Tests;

public sealed class LabelTests : ControlTest
{
    Label Make(float width = 300, float height = 200)
    {
        var label = Stage.Root.New("label").At(Point.TopLeft, width, height).Add<Label>();
        Step();
        return label;
    }

    [Fact]
    public void What_people_typed_is_shown_as_it_is_and_equal_texts_change_nothing()
    {
        var label = Make();
        var told = new List<string>();
        label.Changed.Add(changed => told.Add(changed.Text));
        label.Markup = "a <b>bold</b> move";
        label.Text = "a <b>bold</b> move";
        label.Text = "a <b>bold</b> move";
        Assert.Equal(["a bold move", "a <b>bold</b> move"], told);
        var copy = Make();
        copy.Markup = label.Markup;
        Assert.Equal(label.Text, copy.Text);
        Step();
        using var painter = new Painter(Stage, null);
        using var surface = SKSurface.Create(new SKImageInfo(750, 1334));
        painter.Paint(surface.Canvas, Stage.PixelSize);
        label.Text = "a <b>bold</b> move";
        label.FontSize = label.FontSize;
        Step();
        Assert.False(Stage.Drawing.HasChanged);
    }

    [Fact]
    public void An_icon_in_the_text_is_drawn_in_its_colour()
    {
        TextIcons.Current.Add("gem", "M0 0H24V24H0Z");
        var label = Make();
        label.FontSize = 100;
        label.Markup = "<sprite=gem color=#FF8000><sprite=unknown>";
        Step();
        using var painter = new Painter(Stage, null);
        using var bitmap = new SKBitmap(750, 1334);
        using var canvas = new SKCanvas(bitmap);
        painter.PaintAll(canvas);
        Assert.Equal((new SKColor(0xFF, 0x80, 0), SKColors.Black), (bitmap.GetPixel(60, 60), bitmap.GetPixel(180, 60)));
    }

    [Fact]
    public void Its_height_follows_from_the_width_that_a_group_gives_it()
    {
        var column = Stage.Root.New("column").At(Point.TopLeft, 200, 0);
        column.Add<StackGroup>();
        column.Add<ContentFitter>().Vertical = Fit.Preferred;
        var label = column.New("text").Add<Label>();
        label.Text = "one";
        Step();
        var line = label.Transform.Height;
        label.Text = "a text that needs some lines in a column as narrow as this one";
        Step();
        Assert.True(label.LineCount > 2);
        Assert.Equal(line * label.LineCount, column.Transform.Height, 0.1f);
        column.Transform.SetWidth(2000);
        Step();
        Assert.Equal(line, column.Transform.Height, 0.1f);
        label.Overflow = TextOverflow.Ellipsis;
        label.MaxLines = 1;
        column.Transform.SetWidth(100);
        Step();
        Assert.Equal((true, line), (label.IsTruncated, column.Transform.Height));
    }

    [Fact]
    public void It_shrinks_to_fit_and_says_how_far()
    {
        var label = Make(200, 40);
        (label.FontSize, label.SmallestFontSize, label.MaxLines) = (30, 10, 1);
        label.Text = "short";
        Assert.Equal(30, label.ShownFontSize);
        label.Text = "a longer text for the same place";
        Assert.InRange(label.ShownFontSize, 10, 16);
        label.Transform.SetWidth(600);
        Assert.Equal(30, label.ShownFontSize);
    }

    [Fact]
    public void Links_are_pressed_by_pointer_and_keys_and_the_rest_belongs_to_what_lies_below()
    {
        var button = Area(Stage.Root, "row", 0, 0, 400, 100).Add<Button>();
        var heard = new List<string>();
        button.Clicked.Add(() => heard.Add("row"));
        var label = button.Owner.New("text").Fill().Add<Label>();
        label.Markup = "<link=\"terms\">Terms</link> and <link=\"privacy\">privacy</link>";
        label.Owner.Add<TextLinks>().Clicked.Add(heard.Add);
        Step();
        Click(label.Owner, right: -180, down: -35);
        // many people press a link twice, and want one page
        Click(label.Owner, right: -180, down: -35);
        Assert.Equal(CursorShape.Hand, ((NoHost)Stage.Host).Cursor);
        Assert.Equal("terms", label.LinkAt(new Vector2(20, Stage.Size.Y - 15)));
        Click(label.Owner, right: 150, down: 35);
        Assert.Equal(CursorShape.Arrow, ((NoHost)Stage.Host).Cursor);
        Press(Key.Tab);
        Press(Key.Right);
        Press(Key.Enter);
        Assert.Equal(["terms", "row", "privacy"], heard);
        Assert.Equal("Terms and privacy", button.Label);
    }
}
