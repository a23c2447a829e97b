using Velkor.Gifts;
using Velkor.Redemption;
using Velkor.Testing;

namespace Velkor.App.Tests.Gifts;

public sealed class TimedClaimableTests : AppTest
{
    [Theory]
    [InlineData("day", "none", 0, 0, "2024-01-31T23:59:00Z", "2024-02-01T00:00:00Z", true, null)]
    [InlineData("4xday", "none", 0, 0, "2024-01-31T06:00:00Z", "2024-01-31T09:00:00Z", false, 3)]
    [InlineData("8xday", "none", 0, 0, "2024-01-31T20:59:00Z", "2024-01-31T21:00:00Z", true, null)]
    [InlineData("week", "none", 0, 0, "2024-01-29T12:00:00Z", "2024-01-31T00:00:00Z", false, 96)] // up to Sunday
    [InlineData("week", "none", 0, 0, "2024-01-29T12:00:00Z", "2024-02-01T00:00:00Z", true, null)] // but a month begins before
    [InlineData("month", "none", 0, 0, "2024-01-01T00:00:00Z", "2024-01-31T00:00:00Z", false, 24)]
    [InlineData("hour", "week", 3, 3, "2024-01-29T12:00:00Z", "2024-01-31T00:00:00Z", false, 96)]
    [InlineData("hour", "week", 3, 2, "2024-01-29T12:00:00Z", "2024-01-31T00:00:00Z", true, null)]
    [InlineData("hour", "day", 3, 3, "2024-01-29T12:00:00Z", "2024-01-31T00:00:00Z", true, null)] // an earlier day's count
    public void It_can_be_claimed_once_in_each_period_and_so_often_in_a_longer_one(
        string period, string capPeriod, int cap, int claimed, string last, string now, bool isClaimable, int? hoursLeft)
    {
        App.PrepareApp();
        App.Clock.Advance(DateTimeOffset.Parse(now) - App.Clock.GetUtcNow());
        using var _ = App.Run.Enter();
        var gift = new TimedClaimable(new("gift", period, capPeriod, cap, new RedeemableData { Coins = 5 }, false), new(DateTimeOffset.Parse(last).UtcDateTime, claimed));
        Assert.Equal((isClaimable, isClaimable), (gift.IsClaimable, gift.IsVisible));
        if (hoursLeft is { } hours) Assert.Equal(TimeSpan.FromHours(hours), gift.TimeUntilNextClaim);
    }
}
