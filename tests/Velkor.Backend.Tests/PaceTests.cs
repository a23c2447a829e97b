using Velkor.Backend.Accounts;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Tests;

public sealed class PaceTests : BackendTest
{
    [Fact]
    public async Task Between_two_texts_lies_a_pause_and_a_day_has_its_number()
    {
        await Client.BecomeMember();
        using var store = new Store(Path.Combine(Folder, "state.db"), readOnly: false);
        var now = new DateTimeOffset(2030, 5, 1, 10, 0, 0, TimeSpan.Zero);

        Assert.Null(Write("trades", 15, now));
        Assert.Equal(ErrorCode.CommentTooSoon, Write("trades", 15, now));
        Assert.Equal(ErrorCode.CommentTooSoon, Write("trades", 15, now.AddSeconds(-0.1)));
        Assert.Null(Write("timeline", 15, now));
        Assert.Null(Write("trades", 15, now.AddSeconds(15)));
        // somebody has put their clock right
        Assert.Null(Write("trades", 15, now.AddYears(-1)));

        for (var number = 0; number < Pace.MostADay; number++) Assert.Null(Write("answers", 0, now));
        Assert.Equal(ErrorCode.WrittenEnough, Write("answers", 0, now.AddHours(13)));
        Assert.Null(Write("answers", 0, now.AddHours(14)));

        ErrorCode? Write(string place, int pause, DateTimeOffset at)
        {
            try
            {
                Pace.Keep(store, Client.Profile!, place, TimeSpan.FromSeconds(pause), at);
                return null;
            }
            catch (Refusal refusal)
            {
                return refusal.Code;
            }
        }
    }
}
