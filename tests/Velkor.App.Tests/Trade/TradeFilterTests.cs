using Velkor.Trade;

namespace Velkor.App.Tests.Trade;

public sealed class TradeFilterTests : AppRunTest
{
    [Fact]
    public void What_was_chosen_is_remembered_unless_it_makes_no_sense()
    {
        var all = TradeFilter.Load();
        Assert.True(all.IsEverything);
        var popup = all.ToPopup();
        (popup.ActiveStates[0][1], popup.ActiveStates[1][1]) = (false, false);
        var sent = all.With(popup);
        sent.Save();
        Assert.Equal(["pending", "canceled", "declined", "voided", "expired"], TradeFilter.Load().StateNames);
        Assert.Equal((true, false, false), (TradeFilter.Load().Sent, TradeFilter.Load().Received, TradeFilter.Load().HasAllStates));

        // with neither direction the last one stays
        popup.ActiveStates[1][0] = false;
        Assert.Equal((true, false), (sent.With(popup).Sent, sent.With(popup).Received));
    }

    [Theory]
    [InlineData("nonsense")]
    [InlineData("null")]
    [InlineData("[[true]]")]
    [InlineData("[null, null]")]
    [InlineData("""[[true, "no", true], [true, true]]""")]
    public void What_can_not_be_read_shows_everything(string kept)
    {
        new PlayerPrefRecord<string>("trade_filter_settings").p_Value = kept;
        Assert.True(TradeFilter.Load().IsEverything);
    }
}
