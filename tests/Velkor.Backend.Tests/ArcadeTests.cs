using System.Text.Json;
using Velkor.Backend.Economy;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Testing;

namespace Velkor.Backend.Tests;

public sealed class ArcadeTests : BackendTest
{
    async Task<JsonElement> Board() => (await Client.Post("arcade://arcade_instances/find_available")).Data.GetProperty("arcade_instance");

    async Task<(int Number, int Earned)> Tickets()
    {
        var tickets = (await Client.Post("arcade://tbr/get_wallet")).Data.GetProperty("tickets");
        return (tickets.GetProperty("number").GetInt32(), tickets.GetProperty("arcade_energy").GetInt32());
    }

    Task<Reply> Play(JsonElement board, string press) =>
        Client.Post("arcade://arcade_instances/play", $$"""{"instance_id": "{{board.GetProperty("id").GetString()}}", "operation_id": "{{press}}"}""");

    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(30);
        await Client.BecomeGuest();
    }

    [Fact]
    public async Task Tickets_come_with_time_until_the_purse_is_full()
    {
        Assert.Equal((5, 0), await Tickets());
        var board = await Board();
        await Play(board, "one");
        await Play(board, "two");
        var left = await Tickets();
        Clock.Advance(TimeSpan.FromHours(2.9));
        Assert.Equal(left, await Tickets());
        Clock.Advance(TimeSpan.FromHours(0.2));
        Assert.Equal(left.Number + 1, (await Tickets()).Number);
        // a gift does not push out what time has brought while nobody looked
        Clock.Advance(TimeSpan.FromDays(9));
        await Backend.Controls.Grant(Client.Profile!, """{"tickets": 3}""");
        Assert.Equal((5, 3), await Tickets());
        Assert.Empty(Books.FindDifferences(Folder));
    }

    [Fact]
    public async Task Each_prize_is_won_once_and_the_same_press_wins_the_same()
    {
        var me = Client.Profile!;
        await Backend.Controls.Grant(me, """{"tickets": 30}""");
        var board = await Board();
        var won = new List<int>();
        for (var play = 0; play < 8; play++)
        {
            var first = await Play(board, $"play {play}");
            await Restart();
            Backend.Controls.AccessTokenLifetime = TimeSpan.FromDays(30);
            Assert.Equal(first.Data.ToString(), (await Play(board, $"play {play}")).Data.ToString());
            won.Add(first.Data.GetProperty("prize_index").GetInt32());
        }
        Assert.Equal(Enumerable.Range(0, 8), won.Order());
        // 20 for all plays, and 2 were among the prizes
        Assert.Equal((5, 30 - 20 + 2 - 5), await Tickets());
        Assert.Equal((int)ErrorCode.AlreadyDone, (await Play(board, "one more")).Code);
        Assert.Empty(Books.FindDifferences(Folder));
        using var store = new Store(Path.Combine(Folder, "state.db"), readOnly: true);
        Assert.Equal(8, Track.CountOf(store, me, DeedKind.SpunWheel));
    }

    [Fact]
    public async Task Prizes_lie_there_for_two_days_and_do_not_change_meanwhile()
    {
        var board = await Board();
        var card = board.GetProperty("prizes")[6].GetProperty("redeemable").GetProperty("collectibles").EnumerateObject().Single().Name;
        await Backend.Controls.Grant(Client.Profile!, $$$"""{"collectibles": {"{{{card}}}": 1}}""");
        Assert.Equal(board.GetProperty("prizes").ToString(), (await Board()).GetProperty("prizes").ToString());

        Clock.Advance(TimeSpan.FromDays(2));
        Assert.NotEqual(board.GetProperty("id").GetString(), (await Board()).GetProperty("id").GetString());
        Assert.Equal((int)ErrorCode.NotFoundInDatabase, (await Play(board, "late")).Code);
        Assert.Equal((5, 0), await Tickets());
    }

    [Fact]
    public async Task Nobody_plays_without_tickets()
    {
        var board = await Board();
        var plays = new List<int>();
        for (var play = 0; play < 5; play++) plays.Add((await Play(board, $"play {play}")).Code);
        Assert.Contains((int)ErrorCode.NotEnoughTickets, plays);
        Assert.True((await Tickets()).Number >= 0);
    }
}
