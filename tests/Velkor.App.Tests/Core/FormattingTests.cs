using Velkor.Engine;

namespace Velkor.App.Tests;

public sealed class FormattingTests : AppRunTest
{
    [Theory]
    [InlineData(999, 0, true, "999")]
    [InlineData(999.5f, 0, true, "1,000")]
    [InlineData(1000, 0, true, "1K")]
    [InlineData(1599, 0, true, "1.5K")]
    [InlineData(1999, 2, false, "1.99K")]
    [InlineData(999999, 0, true, "999.9K")]
    [InlineData(1250000, 0, true, "1.2M")]
    [InlineData(13_099_999, 0, true, "13M")]
    [InlineData(5e15f, 0, true, "5000T")]
    [InlineData(-2500, 0, true, "-2,500")]
    [InlineData(1.5f, 2, true, "1.50")]
    [InlineData(1.5f, 2, false, "1.5")]
    public void Large_numbers_are_cut_short(float value, int decimals, bool flooring, string expected) =>
        Assert.Equal(expected, UIUtility.FormatNumber(value, decimals, useFlooring: flooring));

    [Fact]
    public void Large_numbers_speak_the_language_that_was_chosen_last()
    {
        Assert.Equal("1.5K", UIUtility.FormatNumber(1500));
        Localization.Current.Language = Language.Named("German")!;
        Assert.Equal("1,5\u00A0Tsd", UIUtility.FormatNumber(1500));
    }

    [Theory]
    [InlineData(2.5, 0, true, "3")]
    [InlineData(-2.5, 0, true, "-3")]
    [InlineData(1.5, 2, false, "1.5")]
    [InlineData(2, 2, false, "2")]
    [InlineData(10, 0, false, "10")]
    [InlineData(1000, 1, false, "1,000")]
    public void Numbers_are_rounded_and_grouped(double value, int decimals, bool keepZeros, string expected) =>
        Assert.Equal(expected, UIUtility.FormatRoundedNumber(value, decimals, keepZeros));

    [Fact]
    public void Signs_and_sizes_are_written()
    {
        Assert.Equal(["+0", "-1.5", "+3.9", "+3"], [UIUtility.FormatSignedNumber(0), UIUtility.FormatSignedNumber(-1.5f), UIUtility.FormatSignedNumber(3 * 1.3f), UIUtility.RoundAndFormatSignedNumber(2.5f)]);
        Assert.Equal(["1024B", "1KB", "1.5KB", "1024KB", "1.5MB"], new long[] { 1024, 1025, 1536, 1048576, 1572864 }.Select(UIUtility.BytesToString));
    }

    [Theory]
    [InlineData(42, "0:42")]
    [InlineData(3600, "1:00:00")]
    [InlineData(7509, "2:05:09")]
    [InlineData(86400, "1d ")]
    [InlineData(190800, "2d 5h")]
    [InlineData(259920, "3d 12m")]
    public void Time_left_is_written_in_its_largest_units(int seconds, string expected) => Assert.Equal(expected, UIUtility.FormatTimeDisplay(seconds));

    [Fact]
    public void Time_left_is_written_anew_whenever_it_reads_otherwise()
    {
        for (var left = TimeSpan.FromDays(2.1); left > TimeSpan.Zero; left -= TimeSpan.FromSeconds(7.3))
            Assert.Equal(UIUtility.FormatTimeDisplay(left), UIUtility.FormatTimeDisplay(UIUtility.ToldBy(left)));
    }

    [Theory]
    [InlineData(90, "1 minute ago")]
    [InlineData(104400, "1 day ago")]
    [InlineData(604800, "Thursday, 25 December 2025")]
    [InlineData(-5, "Thursday, 01 January 2026")]
    public void Moments_are_told_by_their_distance_within_a_week(int secondsAgo, string expected) =>
        Assert.Equal(expected, UIUtility.GetTimestamp(Clock.Now.ToUnixTimeSeconds() - secondsAgo));

    [Theory]
    [InlineData("see https://velkor.example/a?b=1, or", "see [<link=\"https://velkor.example/a?b=1\">https://velkor.example/a?b=1</link>], or")]
    [InlineData("ann@velkor.example", "[<link=\"ann@velkor.example\">ann@velkor.example</link>]")]
    [InlineData("<link=\"x\">https://a.example</link>", "[<link=\"x\">https://a.example</link>]")]
    [InlineData("no link", "no link")]
    [InlineData("", "")]
    public void Addresses_in_texts_become_links(string text, string expected) => Assert.Equal(expected, UIUtility.ProcessHyperlinks(text, "[{0}]"));

    [Fact]
    public void Marks_that_break_a_layout_are_refused()
    {
        Assert.True(UIUtility.TryGetInvalidRichText("a <SIZE=90>b", out var found));
        Assert.Equal("<size=", found);
        Assert.False(UIUtility.HasInvalidRichText("<b>bold</b> and 3 < 4"));
    }

    [Theory]
    [InlineData("short text", 10, true, "short text")]
    [InlineData("Champions of Europe", 10, true, "Champions", "of Europe")]
    [InlineData("Champions of Europe", 10, false, "Champions", "of Europe")]
    [InlineData("The Golden Generation", 10, true, "The", "Golden Generation")]
    [InlineData("The Golden Generation", 10, false, "The Golden", "Generation")]
    [InlineData("Unbreakable", 5, true, "Unbreakable")]
    [InlineData(" Unbreakable", 5, true, " Unbreakable")]
    public void Long_titles_take_two_lines(string text, int longest, bool line2Longer, params string[] expected)
    {
        var labels = Enumerable.Range(0, 3).Select(i => Stage.Root.New($"line {i}").Add<Label>()).ToArray();
        Assert.Equal(expected, UIUtility.SetSplitLineText(text, longest, line2Longer, labels[0], labels[1], labels[2]));
        Assert.Equal(expected, labels.Where(label => label.Owner.IsActive).Select(label => label.Text));
    }
}
