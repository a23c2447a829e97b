using SkiaSharp;
using Velkor.Engine.Text;

namespace Velkor.Engine.Tests.Text;

public class TextLayoutTests
{
    static readonly TextStyle Style = new() { Size = 20, LineHeight = 1.5f };

    [Theory]
    [InlineData("one two three", "one two |three")]
    [InlineData("one\ntwo\r\n\nthree", "one\n|two\r\n|\n|three")]
    [InlineData("ends with\n", "ends with\n|")]
    [InlineData("well-known name", "well-|known |name")]
    [InlineData("from 24-05-06 on", "from |24-05-06 |on")]
    [InlineData("noch 10-mal da", "noch |10-mal da")]
    [InlineData("Karten\u00ADsammlung", "Karten\u00AD|sammlung")]
    [InlineData("one two\u00A0three", "one |two\u00A0three")]
    [InlineData("one <nobr>two three</nobr>", "one |two three")]
    [InlineData("Mississippiiiiii", "Mississipp|iiiiii")]
    [InlineData("", "")]
    public void Lines_end_where_a_reader_expects_it(string markup, string expected)
    {
        var text = RichText.Parse(markup);
        using var layout = TextLayout.Create(text, Style, width: 100);

        Assert.Equal(expected, string.Join('|', layout.Lines.Select(line => text.Text[line.Start..line.End])));
    }

    [Theory]
    [InlineData("aaa bbb ccc d", TextAlign.Centre, "aaa bbb |ccc d")]
    [InlineData("aaa bbb ccc d", TextAlign.Left, "aaa bbb |ccc d")]
    [InlineData("aaa bbb ccc ddd", TextAlign.Left, "aaa bbb ccc |ddd")]
    [InlineData("aaa bbb ccc\nd", TextAlign.Centre, "aaa bbb ccc\n|d")]
    [InlineData("aaabbbcccd e", TextAlign.Centre, "aaabbbcccd |e")]
    public void No_word_is_left_alone_where_another_can_join_it(string shown, TextAlign align, string expected)
    {
        var width = TextLayout.MaximumWidth(RichText.Plain("aaa bbb ccc"), Style) + 5;
        using var layout = TextLayout.CreateEven(RichText.Plain(shown), Style, width, align, 0, TextOverflow.Wrap);

        Assert.Equal(expected, string.Join('|', layout.Lines.Select(line => shown[line.Start..line.End])));
    }

    [Fact]
    public void Chinese_and_Japanese_break_between_letters_but_never_before_a_full_stop()
    {
        var text = RichText.Plain("日本語日本語。日本語");
        float six = TextLayout.MaximumWidth(RichText.Plain("日本語日本語"), Style);
        using var layout = TextLayout.Create(text, Style, six);

        Assert.Equal("日本語日本", text.Text[..layout.Lines[0].End]);
    }

    [Theory]
    [InlineData("The quick brown fox jumps over the lazy dog")]
    [InlineData("AVATAR <b>To</b> office")]
    [InlineData("trailing space ")]
    public void The_width_that_a_text_asks_for_is_enough_at_every_size(string markup)
    {
        var text = RichText.Parse(markup);
        for (float size = 10; size < 40; size += 0.7f)
        {
            var style = Style with { Size = size, LetterSpacing = size % 2, Stretch = 0.7f + size % 0.5f };
            using var whole = TextLayout.Create(text, style, TextLayout.MaximumWidth(text, style));
            using var narrow = TextLayout.Create(text, style, TextLayout.MinimumWidth(text, style));

            Assert.Equal(1, whole.LineCount);
            Assert.All(narrow.Lines, line => Assert.True(line.End == text.Text.Length || text.Text[line.End - 1] == ' '));
        }
    }

    [Theory]
    [InlineData("a name that is far too long", 1, true)]
    [InlineData("one\ntwo", 1, true)]
    [InlineData("a name that is far too long for it", 2, true)]
    [InlineData("short", 1, false)]
    [InlineData("שלום עולם שלום עולם", 1, true)]
    public void A_text_without_room_ends_in_an_ellipsis_inside_the_width(string shown, int maxLines, bool truncated)
    {
        using var layout = TextLayout.Create(RichText.Plain(shown), Style, 100, maxLines: maxLines, overflow: TextOverflow.Ellipsis);

        Assert.Equal(truncated, layout.Truncated);
        Assert.Equal(maxLines, layout.LineCount);
        Assert.InRange(layout.Size.Width, 30, 100.02f);
        Assert.Equal(shown.Length, layout.Lines[^1].End);
    }

    [Fact]
    public void Colour_moves_no_letter()
    {
        using var plain = TextLayout.Create(RichText.Plain("AVAVA office"), Style);
        using var coloured = TextLayout.Create(RichText.Parse("A<color=red>V</color>AV<alpha=#00>A off<alpha=#FF>ice"), Style);

        for (int index = 0; index <= 12; index++) Assert.Equal(plain.CaretAt(index), coloured.CaretAt(index));
    }

    [Theory]
    [InlineData("a👨‍👩‍👧b", new[] { 0, 1, 9, 10 })]
    [InlineData("e\u0301x", new[] { 0, 2, 3 })]
    [InlineData("😀\n😀", new[] { 0, 2, 3, 5 })]
    [InlineData("office", new[] { 0, 1, 2, 3, 4, 5, 6 })]
    [InlineData("abשלוםc", new[] { 0, 1, 2, 3, 4, 5, 6, 7 })]
    public void The_caret_stops_between_letters_and_is_found_again_where_it_stands(string shown, int[] stops)
    {
        using var layout = TextLayout.Create(RichText.Plain(shown), Style);
        var forward = new List<int> { 0 };
        while (forward[^1] < shown.Length) forward.Add(Letters.Next(shown, forward[^1]));
        var back = new List<int> { shown.Length };
        while (back[^1] > 0) back.Add(Letters.Previous(shown, back[^1]));
        back.Reverse();

        Assert.Equal(stops, forward);
        Assert.Equal(stops, back);
        if (Bidi.IsNeeded(shown)) return; // two places can share one caret where directions meet
        Assert.All(stops, stop => Assert.Equal(stop, layout.IndexAt(new SKPoint(layout.CaretAt(stop).Left, layout.CaretAt(stop).MidY))));
    }

    [Fact]
    public void A_selection_has_a_box_for_each_line_and_each_direction()
    {
        using var lines = TextLayout.Create(RichText.Plain("one two three"), Style, 100);
        using var directions = TextLayout.Create(RichText.Plain("ab שלום cd"), Style);

        var boxes = lines.RangeBoxes(4, 10);
        Assert.Equal(2, boxes.Count);
        Assert.Equal(lines.CaretAt(4).Left, boxes[0].Left);
        Assert.Equal((0, 30, 60), (boxes[1].Left, boxes[1].Top, boxes[1].Bottom));
        // From the middle of the first word to the middle of the second, which runs the other way: its far half.
        Assert.Equal(2, directions.RangeBoxes(1, 5).Count);
    }

    [Fact]
    public void A_link_is_found_under_its_letters_only()
    {
        using var layout = TextLayout.Create(RichText.Parse("go <link=\"here\">here</link> now"), Style);

        Assert.Equal("here", layout.LinkAt(new SKPoint(layout.CaretAt(5).Left, 10)));
        Assert.Null(layout.LinkAt(new SKPoint(layout.CaretAt(1).Left, 10)));
        Assert.Null(layout.LinkAt(new SKPoint(layout.CaretAt(5).Left, 31)));
    }

    [Theory]
    [InlineData(TextAlign.Left, 0, 0)]
    [InlineData(TextAlign.Centre, 0.5f, 0.5f)]
    [InlineData(TextAlign.Right, 1, 1)]
    [InlineData(TextAlign.Justified, 0, 0)]
    public void Lines_stand_where_the_alignment_puts_them(TextAlign align, float shareFirst, float shareLast)
    {
        using var layout = TextLayout.Create(RichText.Plain("one two three"), Style, 100, align);

        var first = layout.Lines[0].Box;
        var last = layout.Lines[1].Box;
        Assert.Equal(shareFirst * (100 - first.Width), first.Left, 0.01f);
        Assert.Equal(shareLast * (100 - last.Width), last.Left, 0.01f);
        Assert.Equal(align == TextAlign.Justified, Math.Abs(first.Width - 100) < 0.01f);
    }

    [Fact]
    public void The_fitted_size_is_the_largest_that_fits_without_tearing_words()
    {
        var text = RichText.Plain("Collector of the month");
        var box = new SKSize(180, 90);
        float size = TextLayout.FitSize(text, Style, box, 10, 80);

        var measured = TextLayout.Measure(text, Style with { Size = size }, box.Width);
        Assert.InRange(size, 20, 79);
        Assert.True(measured.Height <= box.Height && TextLayout.MinimumWidth(text, Style with { Size = size }) <= box.Width);
        float larger = size + 0.5f;
        Assert.True(TextLayout.Measure(text, Style with { Size = larger }, box.Width).Height > box.Height
            || TextLayout.MinimumWidth(text, Style with { Size = larger }) > box.Width);
    }

    [Fact]
    public void Text_is_drawn_in_its_colours_until_it_is_disposed()
    {
        var text = RichText.Parse("■<color=#00FF00>■</color><alpha=#00>■");
        var layout = TextLayout.Create(text, Style with { Size = 40, Color = SKColors.Red });

        Assert.Equal((SKColors.Red, SKColors.Lime, SKColors.White), ColoursOf(layout, null));
        Assert.Equal((SKColors.Blue, SKColors.Lime, SKColors.White), ColoursOf(layout, SKColors.Blue));
        layout.Dispose();
        Assert.Equal((SKColors.White, SKColors.White, SKColors.White), ColoursOf(layout, null));
    }

    [Fact]
    public void Layouts_can_be_made_on_many_threads_at_once()
    {
        string[] texts = ["Velkor cards", "שלום עולם", "日本語", "office <b>bold</b>", "😀 e\u0301"];
        float[] alone = [.. texts.Select(text => TextLayout.MaximumWidth(RichText.Parse(text), Style))];

        Parallel.For(0, 2000, index =>
        {
            using var layout = TextLayout.Create(RichText.Parse(texts[index % texts.Length]), Style);
            Assert.Equal(alone[index % texts.Length], layout.Size.Width);
        });
    }

    static (SKColor First, SKColor Second, SKColor Third) ColoursOf(TextLayout layout, SKColor? tint)
    {
        using var bitmap = new SKBitmap(200, 80);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.White);
        layout.Draw(canvas, 0, 0, tint: tint);
        return (At(0), At(1), At(2));

        SKColor At(int index)
        {
            int middle = (int)((layout.CaretAt(index).Left + layout.CaretAt(index + 1).Left) / 2);
            return bitmap.GetPixel(middle, (int)(layout.Lines[0].Baseline - 12));
        }
    }
}
