using SkiaSharp;
using Velkor.Engine.Text;

namespace Velkor.Engine.Tests.Text;

public class RichTextTests
{
    [Theory]
    [InlineData("<b>bold</b> plain", "bold plain")]
    [InlineData("<#818181>[42]", "[42]")]
    [InlineData("<b><font=\"Some Font\">\\ntwo lines</font></b>", "\ntwo lines")]
    [InlineData("<line-height=80%><voffset=0em><sprite=3187 color=#FF8000></voffset>", "\uFFFC")]
    [InlineData("name</noparse></color></i></size><size=100%></align><width=100%>!", "name!")]
    [InlineData("I <3 you, a < b > c, a <b and c>", "I <3 you, a < b > c, a <b and c>")]
    [InlineData("<unknown>, <color=nonsense>, <size=wide>, <link", "<unknown>, <color=nonsense>, <size=wide>, <link")]
    [InlineData("<noparse><b>as typed</b></noparse><u> end</u>", "<b>as typed</b> end")]
    [InlineData("<uppercase>straße</uppercase> <smallcaps>Ab</smallcaps>", "STRAßE AB")]
    public void Tags_vanish_and_everything_else_stays(string markup, string shown) => Assert.Equal(shown, RichText.Parse(markup).Text);

    [Theory]
    [InlineData("<b>no</b> \\n </noparse><i>")]
    [InlineData("</NoParse>")]
    [InlineData("just text")]
    [InlineData("<")]
    public void Escaped_text_shows_as_typed_and_leaves_the_markup_around_it_alone(string typed)
    {
        var text = RichText.Parse($"<i>{RichText.Escape(typed)}</i>!");

        Assert.Equal(typed + "!", text.Text);
        Assert.True(text.StyleAt(0).Italic);
        Assert.False(text.StyleAt(typed.Length).Italic);
    }

    [Fact]
    public void A_tag_holds_until_it_is_closed_in_whatever_order()
    {
        var text = RichText.Parse("<b>a<color=#F00>b</b>c</color>d<u>e");

        Assert.Equal(
            [(true, null), (true, SKColors.Red), (false, SKColors.Red), (false, null), (false, (SKColor?)null)],
            Enumerable.Range(0, 5).Select(index => (text.StyleAt(index).Bold, text.StyleAt(index).Color)));
        Assert.True(text.StyleAt(4).Underline);
    }

    [Fact]
    public void A_link_spans_the_changes_of_style_inside_it()
    {
        var text = RichText.Parse("see <link=\"https://a.example/?q=1>2\">this <b>page</b></link> now");

        Assert.Equal([new TextLink("https://a.example/?q=1>2", 4, 13)], text.Links);
    }

    [Theory]
    [InlineData("#01CFFF", 0x01, 0xCF, 0xFF, 0xFF)]
    [InlineData("#01CFFF80", 0x01, 0xCF, 0xFF, 0x80)]
    [InlineData("#1a2", 0x11, 0xAA, 0x22, 0xFF)]
    [InlineData("#1a28", 0x11, 0xAA, 0x22, 0x88)]
    [InlineData("Magenta", 0xFF, 0x00, 0xFF, 0xFF)]
    public void Colours_are_read_as_people_write_them(string written, byte red, byte green, byte blue, byte alpha)
    {
        Assert.True(HtmlColor.TryParse(written, out var color));
        Assert.Equal(new SKColor(red, green, blue, alpha), color);
    }

    [Theory]
    [InlineData("")]
    [InlineData("#12345")]
    [InlineData("#GGGGGG")]
    [InlineData("ButtonFace")]
    [InlineData("mauvish")]
    public void What_is_no_colour_is_refused(string written) => Assert.False(HtmlColor.TryParse(written, out _));
}
