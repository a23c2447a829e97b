using Velkor.Backend.Economy;
using Velkor.Backend.Packs;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Tests.Economy;

public sealed class RewardTests
{
    [Theory]
    [InlineData("pellan")]
    [InlineData("zenquo")]
    public void What_the_tables_promise_exists_in_each_edition(string edition)
    {
        var world = WorldCatalogue.Of(edition);
        string[] kinds = ["starter", "daily", "mystery", "standard", "premium", "grand", "tide", "ember", "sterling", "prism", "nocturne", "aurum"];

        var bundle = new Reward("10 coins, 2 gems, 40 XP, 3 tickets, 5 coins, " + string.Join(", ", kinds.Select(static kind => $"2 {kind}"))).In(world, week: 2950);

        Assert.Equal((15, 2, 40, 3), (bundle.Coins, bundle.Gems, bundle.Xp, bundle.Tickets));
        Assert.Equal(kinds.Length, bundle.Packs!.Count);
        Assert.All(bundle.Packs, pack => Assert.Equal((2, true), (pack.Value, PackCatalogue.Of(world).Find(pack.Key) is not null)));
    }
}
