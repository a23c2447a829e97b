using Velkor.Engine;

namespace Velkor.App.Tests;

public sealed class ConversionTests : AppRunTest
{
    [Theory]
    [InlineData("0.25", "0", 0, 1, 4)]
    [InlineData("0.004", "0", 0, 1, 250)]
    [InlineData("0.6", "0", 0, 1, 2)]
    [InlineData("0.75", "0", 0, 1, 1)]
    [InlineData("-1.5", "0", -1, 1, 2)]
    [InlineData("3", "0", 0, 0, 0)]
    [InlineData("0.27", "0.25", 0, 1, 4)]
    [InlineData("0.333333333333333", "0", 0, 1, 3)]
    public void Odds_become_one_part_of_many(string value, string step, int whole, uint numerator, uint denominator) =>
        Assert.Equal((whole, numerator, denominator), FractionConverter.Convert(Number(value), Number(step)));

    static decimal Number(string text) => decimal.Parse(text, CultureUtility.Invariant);

    [Theory]
    [InlineData("Ann.Lee+cards@Mail.Velkor.EXAMPLE", true)]
    [InlineData("\"ann lee\"@velkor.example", true)]
    [InlineData("änn@velkör.example", true)]
    [InlineData("ann@velkor.example.", true)]
    [InlineData("ann@velkor", false)]
    [InlineData("ann..lee@velkor.example", false)]
    [InlineData("ann@velkor.example1", false)]
    [InlineData("ann@-velkor.example", false)]
    [InlineData("ann lee@velkor.example", false)]
    [InlineData("a@a.a.a.a.a.a.a.a.a.a.a.a.a.a.a.a.a.a.a.a.a.a.a.a.a.a.a.a.a.a.a.a.a.a.a.a.a.a.1", false)]
    public void Mail_addresses_are_checked(string address, bool isValid) => Assert.Equal(isValid, EmailUtility.IsValid(address));

    [Fact]
    public void Only_web_and_mail_addresses_leave_the_app()
    {
        var host = (NoHost)Stage.Host;
        Assert.True(EmailUtility.IsEmailAddress("write to ann@velkor.example now"));
        EmailUtility.SendEmail("ann@velkor.example", "A & B", "one two");
        Assert.Equal("mailto:ann@velkor.example?subject=A%20%26%20B&body=one%20two", host.Opened.Single().OriginalString);
        foreach (var address in new[] { "file:///usr/bin/true", "/usr/bin/true", "javascript:alert(1)", "", null }) Assert.False(Addresses.Open(address));
        Assert.Single(host.Opened);
    }

    [Fact]
    public void Loose_values_are_converted_or_give_the_default()
    {
        var values = new Dictionary<string, object> { ["list"] = "1,2", ["broken"] = "1,x", ["kind"] = "Off", ["rate"] = "2.5" };
        Assert.True(ConvertUtility.TryConvertStringToArray(values, "list", out var list, Array.Empty<int>()));
        Assert.Equal([1, 2], list);
        Assert.False(ConvertUtility.TryConvertStringToArray(values, "broken", out list, [7]));
        Assert.Equal([7], list);
        Assert.True(ConvertUtility.TryConvertValue(values, "kind", out var state, FeatureState.On));
        Assert.Equal(FeatureState.Off, state);
        Assert.True(ConvertUtility.TryConvertValue(values, "rate", out var rate, 0f));
        Assert.Equal(2.5f, rate);
        Assert.False(ConvertUtility.TryConvertValue(values, "absent", out rate, 9f));
        Assert.Single(Lines, line => line.Severity == LogSeverity.Error);
    }

    [Fact]
    public void Colours_may_shine()
    {
        var shining = ColorUtil.TryParseHtmlStringHDR("#FF8000:1.5");
        Assert.Equal((2.5f, 0f, 2.5f), (shining.R, shining.B, shining.A));
        Assert.Equal(Color.Black, ColorUtil.TryParseHtmlStringHDR("#000000"));
        Assert.All(["", "face", "#12"], text => Assert.Equal(Color.White, ColorUtil.TryParseHtmlStringHDR(text)));
    }
}
