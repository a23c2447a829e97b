using Velkor.Backend.Accounts;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Contests;

/// <summary>The standings of a contest, page by page.</summary>
internal static class ContestBoard
{
    public const string Type = "contest";

    const int UsualPage = 250;

    public static object Show(Call call, Store store)
    {
        var table = TableOf(call, store);
        if (call.Body.TextOrNone("filter_type") == "following")
        {
            var followed = store.All("SELECT target_id FROM accounts_relations WHERE profile_id = ?1 AND kind = 'following'", static row => row.Text(0), call.Profile).ToHashSet();
            table = [.. table.Where(placing => followed.Contains(placing.Profile))];
        }
        return Answer(call, store, table, call.Body.NumberOrNone("page") ?? 1);
    }

    /// <summary>The page on which somebody stands.</summary>
    public static object JumpTo(Call call, Store store)
    {
        var (table, profile) = (TableOf(call, store), call.Body.Text("jump_to_profile_id"));
        var place = table.Index().FirstOrDefault(entry => entry.Item.Profile == profile).Index;
        return Answer(call, store, table, (place / SizeOf(call)) + 1);
    }

    static IReadOnlyList<Placing> TableOf(Call call, Store store)
    {
        var filters = call.Body.Part("filter_fields");
        if (filters.TextOrNone("type") != Type) throw Refusal.WrongField("type");
        var contest = Contest.Find(WorldCatalogue.Of(call.App), filters.Text("source"));
        if (contest is null || call.Now < contest.Opens) throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no such contest");
        return ContestTable.Of(store, contest, call.Now);
    }

    static int SizeOf(Call call) => call.Body.NumberOrNone("page_count") is > 0 and var size ? size : UsualPage;

    static object Answer(Call call, Store store, IReadOnlyList<Placing> table, int page)
    {
        if (page < 1) throw Refusal.WrongField("page");
        var size = SizeOf(call);
        return new
        {
            Leaderboard = new
            {
                Page = page,
                TotalCount = table.Count,
                Entries = table.Skip((int)Math.Min((page - 1L) * size, table.Count)).Take(size).Select(placing => new
                {
                    Rank = placing.Place,
                    RankOrder = placing.Place,
                    ProfileId = placing.Profile,
                    Score = placing.Total,
                    // somebody may be gone since
                    Profile = Profile.Find(store, placing.Profile)?.SeenBy(call.Profile),
                }),
            },
        };
    }
}
