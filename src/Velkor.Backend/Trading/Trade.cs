using System.Text;
using Velkor.Backend.Queries;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Trading;

internal sealed record TradeComment(string Commenter, string Comment, DateTimeOffset CreatedAt);

/// <summary>An offer of cards for cards, and what has become of it.</summary>
/// <param name="Turn">Counts how often its content has changed: nobody accepts what they haven't seen.</param>
/// <param name="Gives">How many copies of each card its author gives, by the card's id.</param>
internal sealed record Trade(
    long Id, string From, string To, string State, int Turn, IReadOnlyDictionary<string, int> Gives, IReadOnlyDictionary<string, int> Asks,
    IReadOnlyList<TradeComment> Comments, DateTimeOffset ModifiedAt, DateTimeOffset ExpiresAt)
{
    const string Select = "SELECT id, from_id, to_id, state, turn, gives, asks, comments, modified_at, expires_at FROM trading_trades";

    public static readonly Fields<Trade> Fields = new Fields<Trade>()
        .Add("id", static trade => $"{trade.Id}")
        .Add("from_id", static trade => trade.From)
        .Add("to_id", static trade => trade.To)
        .Add("trade_state", static trade => trade.State)
        .Add("modified_at", static trade => trade.ModifiedAt);

    /// <summary>What a client shows that it has seen when it accepts.</summary>
    public string StateId => $"{Id}.{Turn}";

    public string Other(string profile) => profile == From ? To : From;

    public IReadOnlyDictionary<string, int> GivenBy(string profile) => profile == From ? Gives : Asks;

    /// <summary>The cards of a side, one entry for each copy.</summary>
    public static IEnumerable<Card> Copies(World world, IReadOnlyDictionary<string, int> side) => side.SelectMany(entry => Enumerable.Repeat(world.FindCard(entry.Key)!, entry.Value));

    public static int ValueOf(World world, IReadOnlyDictionary<string, int> side) => side.Sum(entry => world.FindCard(entry.Key)!.Parallel.TradeValue * entry.Value);

    /// <summary>All trades of somebody, the latest change first.</summary>
    public static List<Trade> Of(Store store, string profile) =>
        store.All($"{Select} WHERE from_id = ?1 UNION ALL {Select} WHERE to_id = ?1 ORDER BY modified_at DESC, id DESC", Read, profile);

    public static List<Trade> OpenOf(Store store, string profile) =>
        store.All($"{Select} WHERE from_id = ?1 AND state = 'pending' UNION ALL {Select} WHERE to_id = ?1 AND state = 'pending'", Read, profile);

    public static Trade? Find(Store store, string id) => long.TryParse(id, out var number) ? store.First(Select + " WHERE id = ?1", Read, number) : null;

    public static Trade Add(
        Store store, string from, string to, IReadOnlyDictionary<string, int> gives, IReadOnlyDictionary<string, int> asks, IReadOnlyList<TradeComment> comments,
        DateTimeOffset now, DateTimeOffset expiresAt)
    {
        var id = store.First(
            """
            INSERT INTO trading_trades (from_id, to_id, state, turn, gives, asks, comments, modified_at, expires_at)
            VALUES (?1, ?2, 'pending', 1, ?3, ?4, ?5, ?6, ?7) RETURNING id
            """, static row => row.Number(0), from, to, TextOf(gives), TextOf(asks), TextOf(comments), now, expiresAt);
        return new Trade(id, from, to, TradeState.Pending, 1, gives, asks, comments, now, expiresAt);
    }

    static string TextOf(object part) => Encoding.UTF8.GetString(Wire.Write(part));

    static Trade Read(Row row) => new(
        row.Number(0), row.Text(1), row.Text(2), row.Text(3), (int)row.Number(4), Wire.Read<Dictionary<string, int>>(row.Text(5)), Wire.Read<Dictionary<string, int>>(row.Text(6)),
        Wire.Read<List<TradeComment>>(row.Text(7)), row.Time(8), row.Time(9));
}
