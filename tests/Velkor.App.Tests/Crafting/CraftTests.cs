using Velkor.Crafting;
using Velkor.Testing;

namespace Velkor.App.Tests.Crafting;

public sealed class CraftTests : AppTest
{
    static readonly CraftRequirementsData any = new(["tide"], null, null, null, 3);

    static Craft Make(CraftRequirementsData needs, int owned, int? most = null, CraftRunData? run = null, Dictionary<string, int>? cards = null) =>
        new(new("craft", "Craft", false, null, null, true, most, 60, new(null, needs)), run, new(cards, owned));

    static CraftRunData Run(string state, DateTime? ends = null, int done = 0) => new("craft", state, ends, done, null);

    [Theory]
    [InlineData(5, 0, 2, false)] // too many of one don't make up for another
    [InlineData(2, 1, 3, true)]
    [InlineData(1, 5, 2, false)]
    public void Certain_cards_count_each_for_itself(int first, int second, int owned, bool canStart)
    {
        App.PrepareApp();
        using var _ = App.Run.Enter();
        var craft = Make(new(null, null, null, [new() { ["a"] = 2 }, new() { ["b"] = 1 }], 3), 0, cards: new() { ["a"] = first, ["b"] = second });
        Assert.Equal((true, owned, 3, canStart), (craft.IsAutoCraft, craft.Owned, craft.Required, craft.CanStart));
    }

    [Fact]
    public void What_has_ended_since_it_was_fetched_is_ready_and_what_is_used_up_is_gone()
    {
        App.PrepareApp();
        using var _ = App.Run.Enter();
        var now = App.Clock.GetUtcNow().UtcDateTime;
        var ended = Make(any, 3, run: Run("crafting", now.AddSeconds(-1)));
        Assert.Equal((true, false, false), (ended.IsClaimable, ended.IsCrafting, ended.CanStart));
        Assert.Equal((1, false), (Make(any, 3, 3, Run("not started", done: 2)).Left, Make(any, 3, 3, Run("not started", done: 2)).IsUsedUp));
        Assert.True(Make(any, 3, 3, Run("not started", done: 3)).IsUsedUp);
        // the last one is still to be fetched
        Assert.False(Make(any, 3, 3, Run("claimable", now, 2)).IsUsedUp);

        CraftData Named(string name, Dictionary<string, int>? parents = null) => new(name, name, false, null, parents, true, null, 60, new(null, any));
        List<CraftSetData> sets =
        [
            new("late", "Gone", 2, now, [Named("idle"), Named("hot")], null),
            new("now", "Here", 1, null, [Named("child", new() { ["kiln"] = 2 }), Named("kiln")], new() { ["kiln"] = 0, ["child"] = 1 }),
        ];
        var hub = new CraftingHub(new(sets, [new("hot", "crafting", now.AddHours(1), 0, null), new("kiln", "not started", null, 1, null)]), new Dictionary<string, CraftStockData>());
        string Seen(CraftFilter filter, string search = "") => string.Join(' ', hub.Find(filter, search).SelectMany(static set => set.Crafts).Select(static craft => craft.Name));
        Assert.Equal("kiln child hot", Seen(CraftFilter.All));
        Assert.Equal("hot", Seen(CraftFilter.Running));
        Assert.Equal("child", Seen(CraftFilter.All, "CHI"));
        Assert.Equal("kiln child", Seen(CraftFilter.All, "here"));
        Assert.Equal("kiln", Seen(CraftFilter.All, " kiln here "));
        Assert.Equal("kiln", hub.Sets[0].Crafts[1].Parent?.Name);
    }
}
