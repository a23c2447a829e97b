using System.Text;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Trade;

/// <summary>An offer of cards for cards, and what has become of it.</summary>
/// <param name="From">Who has said last what is to be traded.</param>
/// <param name="Turn">Counts how often its content has changed: nobody accepts what they haven't seen.</param>
/// <param name="Gives">How many copies of each card its author gives, by the card's id.</param>
internal sealed record Trade(
    long Id, string From, string To, string State, int Turn, IReadOnlyDictionary<string, int> Gives, IReadOnlyDictionary<string, int> Asks,
    IReadOnlyList<TradeComment> Comments, DateTimeOffset ModifiedAt, DateTimeOffset ExpiresAt, string? FinalizedBy)
{
    /// <summary>What is said beyond it pushes the oldest words out.</summary>
    const int MostComments = 100;

    const string Select = "SELECT id, from_id, to_id, state, turn, gives, asks, comments, modified_at, expires_at, finalized_by FROM trading_trades";

    /// <summary>What a client shows that it has seen when it accepts.</summary>
    public string StateId => $"{Id}.{Turn}";

    public string Other(string profile) => profile == From ? To : From;

    public IReadOnlyDictionary<string, int> GivenBy(string profile) => profile == From ? Gives : Asks;

    /// <summary>The cards of a side, one entry for each copy.</summary>
    public static IEnumerable<Card> Copies(World world, IReadOnlyDictionary<string, int> side) => side.SelectMany(entry => Enumerable.Repeat(world.FindCard(entry.Key)!, entry.Value));

    public static int ValueOf(World world, IReadOnlyDictionary<string, int> side) => side.Sum(entry => world.FindCard(entry.Key)!.Parallel.TradeValue * entry.Value);

    /// <summary>A page of somebody's trades, the latest change first, and how many there are on all pages.</summary>
    public static (List<Trade> Trades, int Total) Of(Store store, string profile, TradeFilter filter)
    {
        const string Fitting = "= ?1 AND state IN (SELECT value FROM json_each(?2)) AND modified_at <= ?3";
        var halves = new[] { (filter.Sent, "from_id"), (filter.Received, "to_id") }.Where(static half => half.Item1).Select(static half => half.Item2).ToList();
        if (halves.Count == 0) return ([], 0);
        var states = TextOf(filter.States);
        var total = halves.Sum(half => (int)store.First($"SELECT COUNT(*) FROM trading_trades WHERE {half} {Fitting}", static row => row.Number(0), profile, states, filter.Until));
        var sql = $"{string.Join(" UNION ALL ", halves.Select(static half => $"{Select} WHERE {half} {Fitting}"))} ORDER BY modified_at DESC, id DESC LIMIT ?4 OFFSET ?5";
        return (store.All(sql, Read, profile, states, filter.Until, filter.Size, filter.Start), total);
    }

    public static List<Trade> OpenOf(Store store, string profile) =>
        store.All($"{Select} WHERE from_id = ?1 AND state = 'pending' UNION ALL {Select} WHERE to_id = ?1 AND state = 'pending'", Read, profile);

    /// <summary>How many offers wait for somebody's answer.</summary>
    public static int CountWaiting(Store store, string profile) =>
        (int)store.First("SELECT COUNT(*) FROM trading_trades WHERE to_id = ?1 AND state = 'pending'", static row => row.Number(0), profile);

    public static Trade? Find(Store store, string id) => long.TryParse(id, out var number) ? store.First(Select + " WHERE id = ?1", Read, number) : null;

    public static Trade Add(
        Store store, string from, string to, IReadOnlyDictionary<string, int> gives, IReadOnlyDictionary<string, int> asks, DateTimeOffset now, DateTimeOffset expiresAt)
    {
        var id = store.First(
            """
            INSERT INTO trading_trades (from_id, to_id, state, turn, gives, asks, comments, modified_at, expires_at)
            VALUES (?1, ?2, 'pending', 1, ?3, ?4, '[]', ?5, ?6) RETURNING id
            """, static row => row.Number(0), from, to, TextOf(gives), TextOf(asks), now, expiresAt);
        return new Trade(id, from, to, TradeState.Pending, 1, gives, asks, [], now, expiresAt, null);
    }

    /// <summary>Lets one of both parties say what is to be traded instead. It fails when the trade is over, or has changed meanwhile.</summary>
    public Trade? Turned(Store store, string by, IReadOnlyDictionary<string, int> gives, IReadOnlyDictionary<string, int> asks, DateTimeOffset now, DateTimeOffset expiresAt)
    {
        var changed = this with { From = by, To = Other(by), Turn = Turn + 1, Gives = gives, Asks = asks, ModifiedAt = now, ExpiresAt = expiresAt };
        return store.Run(
            """
            UPDATE trading_trades SET from_id = ?3, to_id = ?4, turn = turn + 1, gives = ?5, asks = ?6, modified_at = ?7, expires_at = ?8
            WHERE id = ?1 AND turn = ?2 AND state = 'pending'
            """, Id, Turn, changed.From, changed.To, TextOf(gives), TextOf(asks), now, expiresAt) == 1 ? changed : null;
    }

    /// <summary>Ends it. Only one can: it fails when the trade is over already, has changed meanwhile, or was accepted too late.</summary>
    public bool End(Store store, string state, string? by, DateTimeOffset now) => store.Run(
        """
        UPDATE trading_trades SET state = ?3, finalized_by = ?4, modified_at = ?5
        WHERE id = ?1 AND turn = ?2 AND state = 'pending' AND (?3 <> 'accepted' OR expires_at > ?5)
        """, Id, Turn, state, by, now) == 1;

    public void Say(Store store, TradeComment comment)
    {
        var said = store.First("SELECT comments FROM trading_trades WHERE id = ?1", static row => Wire.Read<List<TradeComment>>(row.Text(0)), Id)!;
        store.Run("UPDATE trading_trades SET comments = ?2, modified_at = max(modified_at, ?3) WHERE id = ?1", Id, TextOf(said.Append(comment).TakeLast(MostComments).ToList()), comment.CreatedAt);
    }

    static string TextOf(object part) => Encoding.UTF8.GetString(Wire.Write(part));

    static Trade Read(Row row) => new(
        row.Number(0), row.Text(1), row.Text(2), row.Text(3), (int)row.Number(4), Wire.Read<Dictionary<string, int>>(row.Text(5)), Wire.Read<Dictionary<string, int>>(row.Text(6)),
        Wire.Read<List<TradeComment>>(row.Text(7)), row.Time(8), row.Time(9), row.TextOrNone(10));
}
