using Velkor.Engine.Text;

namespace Velkor.Engine.Tests.Text;

public class BidiTests
{
    /// <summary>Each case gives the text as it is read and as it stands on the line, from left to right.</summary>
    [Theory]
    [InlineData("abc def", "abc def")]
    [InlineData("אבג", "גבא")]
    [InlineData("ab אב גד cd", "ab דג בא cd")]
    [InlineData("אב 123 גד", "דג 123 בא")]
    [InlineData("אב 10:30, 5%", "5% ,10:30 בא")]
    [InlineData("ב-5", "5-ב")]
    [InlineData("אב Velkor (cards) גד", "דג Velkor (cards) בא")]
    [InlineData("a אב (42%) b", "a )42%( בא b")]
    [InlineData("a (אב) b", "a (בא) b")]
    [InlineData("אב!", "!בא")]
    public void Mixed_directions_stand_in_reading_order(string read, string seen)
    {
        Span<byte> levels = stackalloc byte[read.Length];
        Span<int> order = stackalloc int[read.Length];
        Bidi.Resolve(read, levels);
        Bidi.Reorder(levels, order);

        var line = new char[read.Length];
        for (int place = 0; place < line.Length; place++) line[place] = read[order[place]];

        Assert.Equal(seen, new string(line));
    }
}
