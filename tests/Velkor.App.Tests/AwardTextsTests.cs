using Velkor.Awards;
using Velkor.Testing;

namespace Velkor.App.Tests;

public sealed class AwardTextsTests : AppTest
{
    [Theory]
    [InlineData(true, 2, 0, 2, "Expires in")]
    [InlineData(false, 5, 2, 2, "Reward in")]
    [InlineData(false, 0, 2, 2, "Reward in")]
    [InlineData(false, 0, -2, 0, null)]
    [InlineData(true, 0, 0, 0, null)]
    [InlineData(true, -1, 0, 0, null)]
    public void People_wait_for_the_moment_that_counts(bool isImmediate, int expiresIn, int givenOutIn, int awaitedIn, string? prefix)
    {
        var now = App.Clock.GetUtcNow().UtcDateTime;
        DateTime? In(int days) => days == 0 ? null : now.AddDays(days);
        var award = new AwardModel(new AwardData { DefinitionStatus = AwardModel.AVAILABLE_STATUS, IsImmediate = isImmediate, ExpirationTime = In(expiresIn), TimedGiveoutTime = In(givenOutIn) });
        var countdown = AwardTexts.CountdownOf(award);
        Assert.Equal(prefix, countdown?.Prefix);
        if (prefix is not null) Assert.Equal(now.AddDays(awaitedIn), countdown?.End);
    }
}
