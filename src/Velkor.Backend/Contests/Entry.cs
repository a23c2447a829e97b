using System.Globalization;
using System.Text;
using Velkor.Backend.Queries;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Contests;

/// <summary>The cards that somebody has put up from a moment on, by their ids.</summary>
internal sealed record StoredLineup(DateTimeOffset From, IReadOnlyList<string?> Cards);

/// <summary>Somebody's part in a contest.</summary>
/// <param name="History">All lineups that games have begun with, and the present one.</param>
/// <param name="IsSettled">Whether a lineup was saved after the start: from then on each new card is a swap.</param>
/// <param name="Place">None while it runs, 0 when it was cancelled.</param>
/// <param name="Total">Only known when it is over.</param>
/// <param name="Best">The most points there were at any time; known as late.</param>
internal sealed record Entry(
    long Id, string Profile, Contest Contest, DateTimeOffset JoinedAt, IReadOnlyList<StoredLineup> History, int Swaps, bool IsSettled, int? Place, double Total,
    double Best, DateTimeOffset? ClaimedAt)
{
    const string Select = "SELECT id, profile_id, contest, joined_at, lineups, swaps, is_settled, coalesce(place, -1), total, best, claimed_at FROM contests_entries";

    /// <summary>What requests filter and sort by. Whether a contest was cancelled is seen by the place.</summary>
    public static Fields<Entry> FieldsAt(Store store, DateTimeOffset now) => new Fields<Entry>()
        .Add("id", static entry => $"{entry.Id}")
        .Add("profile_id", static entry => entry.Profile)
        .Add("contest_definition_id", static entry => entry.Contest.Id)
        .Add("completed", entry => entry.IsOver(now))
        .Add("is_final", entry => entry.IsOver(now))
        .Add("claimed", static entry => entry.ClaimedAt is not null)
        // as long as anything waits, it is not done with
        .Add("claimable", entry => entry.IsOver(now) && Participation.CountWaiting(store, entry, now) > 0)
        .Add("contest_definition.id", static entry => entry.Contest.Id)
        .Add("contest_definition.status", entry => entry.StatusAt(now))
        .Add("contest_definition.season", static entry => entry.Contest.Season)
        .Add("contest_definition.contest_start", static entry => entry.Contest.Start);

    public IReadOnlyList<string?> Cards => History.Count == 0 ? new string?[Contest.Plan.Slots.Length] : History[^1].Cards;

    public bool IsCancelled => Place == 0;

    public string StatusAt(DateTimeOffset now) => IsCancelled ? ContestStatus.Cancelled : Contest.StatusAt(now);

    /// <summary>A clock that was ahead may have ended it too early.</summary>
    public bool IsOver(DateTimeOffset now) => Place > 0 && now >= Contest.End;

    public bool IsClaimable(DateTimeOffset now) => IsOver(now) && ClaimedAt is null;

    /// <summary>Whether each new card costs a swap by now.</summary>
    public bool IsCharged(DateTimeOffset now) => now >= Contest.Start && (IsSettled || Swaps > 0 || Cards.Any(static card => card is not null));

    public IReadOnlyList<Lineup> Lineups => [.. History.Select(lineup => new Lineup(lineup.From,
        [.. lineup.Cards.Select(id => id is not null && Contest.World.FindCard(id) is { } card ? new PlacedCard(card.Person, card.Parallel.Boost) : null)]))];

    public static List<Entry> Of(Store store, World world, string profile) =>
        [.. store.All(Select + " WHERE profile_id = ?1 ORDER BY id DESC", row => Read(row, world), profile).OfType<Entry>()];

    public static Entry? Find(Store store, World world, string profile, string id) =>
        long.TryParse(id, out var number) ? store.First(Select + " WHERE id = ?1 AND profile_id = ?2", row => Read(row, world), number, profile) : null;

    /// <summary>Whoever it belongs to.</summary>
    public static Entry? Find(Store store, string id) =>
        store.First(Select + " WHERE id = ?1", static row => Read(row, WorldCatalogue.Of(row.Text(2).Split('-')[0])), long.Parse(id, CultureInfo.InvariantCulture));

    /// <summary>All who take part, in the order in which they came.</summary>
    public static List<Entry> In(Store store, Contest contest) =>
        [.. store.All(Select + " WHERE contest = ?1 ORDER BY joined_at, id", row => Read(row, contest.World), contest.Id).OfType<Entry>()];

    /// <summary>Whether a card stands in a lineup of somebody, in a contest that isn't over.</summary>
    public static bool Plays(Store store, string profile, Card card) => store.Any(
        "SELECT 1 FROM contests_entries WHERE profile_id = ?1 AND place IS NULL AND instr(json_extract(lineups, '$[#-1].cards'), ?2)", profile, $"\"{card.Id}\"");

    /// <summary>All cards that do.</summary>
    public static HashSet<string> CardsInPlay(Store store, string profile) =>
    [
        .. store.All(
            "SELECT cards.value FROM contests_entries, json_each(lineups, '$[#-1].cards') AS cards WHERE profile_id = ?1 AND place IS NULL AND cards.value IS NOT NULL",
            static row => row.Text(0), profile),
    ];

    public void Save(Store store) => store.Run(
        "UPDATE contests_entries SET lineups = ?2, swaps = ?3, is_settled = ?4 WHERE id = ?1", Id, Encoding.UTF8.GetString(Wire.Write(History)), Swaps, IsSettled);

    // An edition may have lost a kind of contest since.
    static Entry? Read(Row row, World world) => Contest.Find(world, row.Text(2)) is not { } contest ? null : new Entry(
        row.Number(0), row.Text(1), contest, row.Time(3), Wire.Read<List<StoredLineup>>(row.Text(4)), (int)row.Number(5), row.Flag(6),
        row.Number(7) is >= 0 and var place ? (int)place : null, row.Real(8), row.Real(9), row.TimeOrNone(10));
}
