using Velkor.Backend.Accounts;
using Velkor.Backend.Collection;
using Velkor.Backend.Economy;
using Velkor.Backend.Games;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Contests;

/// <summary>How people enter contests, put up their cards and fetch what they have won.</summary>
internal static class Participation
{
    /// <summary>One card stands in one place only.</summary>
    public const int MostOfCard = 1;

    /// <summary>The words by which clients know that somebody should sign up.</summary>
    const string ForMembers = "Cannot enter contests with unregistered profile";

    public static void CheckMember(Store store, string profile)
    {
        if (Profile.Find(store, profile)?.AuthType is null or AuthType.Guest) throw new Refusal(ErrorCode.ContestForMembers, ForMembers);
    }

    /// <summary>Enters somebody and takes the fee, or does neither.</summary>
    public static void Join(Store store, string profile, string id, DateTimeOffset now)
    {
        CheckMember(store, profile);
        var contest = Contest.Find(WorldCatalogue.Of(Registry.AppOf(store, profile)), id);
        if (contest is null || now < contest.Opens) throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no such contest", id);
        var change = ContestChange.Of(store, contest);
        if (change.IsCancelled || now >= contest.LastEntry) throw new Refusal(ErrorCode.ContestOver, "It is too late to enter", id);
        ContestEnd.Plan(store, contest);
        var places = change.Places is { } most ? most - ContestTable.CountRivals(store, contest, now) : int.MaxValue;
        var joined = store.First(
            """
            INSERT INTO contests_entries (profile_id, contest, joined_at, lineups, swaps, is_settled, total)
            SELECT ?1, ?2, ?3, '[]', 0, 0, 0 WHERE (SELECT count(*) FROM contests_entries WHERE contest = ?2) < ?4 ON CONFLICT DO NOTHING RETURNING id
            """, static row => row.Number(0), profile, id, now, places);
        if (joined == 0)
            throw store.Any("SELECT 1 FROM contests_entries WHERE profile_id = ?1 AND contest = ?2", profile, id)
                ? new Refusal(ErrorCode.ContestJoined, "You take part already", id)
                : new Refusal(ErrorCode.ContestFull, "All places are taken", id);
        try
        {
            Wallet.Change(store, profile, Wallet.Coins, -contest.Kind.Fee, $"contest {id}", now);
        }
        catch (Refusal)
        {
            throw new Refusal(ErrorCode.ContestFeeMissing, "There is not enough for the fee", id);
        }
        store.Later(ContestNews.Play, now > contest.Start ? now : contest.Start, $"{joined}");
        Track.Note(store, new Deed(profile, DeedKind.JoinedContest, [id], now));
    }

    /// <summary>Puts up other cards: all of them, or none when one doesn't fit.</summary>
    /// <param name="cards">The card of each slot, by the slot's number. What is not named stays empty.</param>
    public static void ChangeLineup(Store store, string profile, string id, IReadOnlyDictionary<int, string> cards, DateTimeOffset now)
    {
        var entry = Find(store, profile, id);
        var (contest, slots) = (entry.Contest, entry.Contest.Plan.Slots);
        if (entry.IsCancelled || now >= contest.LastEntry) throw new Refusal(ErrorCode.ContestOver, "The last games have begun", id);
        if (cards.Keys.Any(number => number < 1 || number > slots.Length)) throw Refusal.WrongField("lineup");
        foreach (var (number, card) in cards) Check(store, profile, contest, slots[number - 1], card);
        if (cards.Values.CountBy(static card => card).Any(static used => used.Value > MostOfCard)) throw new Refusal(ErrorCode.CardUsedTooOften, "A card is used too often");

        string?[] lineup = [.. slots.Select(slot => cards.GetValueOrDefault(slot.Number))];
        if (lineup.SequenceEqual(entry.Cards)) return;
        // who moves a card from place to place has swapped nothing
        var swaps = entry.IsCharged(now) ? lineup.Count(card => card is not null && !entry.Cards.Contains(card)) : 0;
        var isClosed = contest.Kind.Swaps == 0 && now >= contest.Start && entry.Cards.Any(static card => card is not null);
        if (isClosed || entry.Swaps + swaps > contest.Kind.Swaps) throw new Refusal(ErrorCode.NoSwapsLeft, "There are not enough swaps left", id);
        ContestEnd.Plan(store, contest);
        // what no game has begun with counts for nothing
        var latest = contest.LatestStart(now);
        (entry with
        {
            History = [.. entry.History.Where(old => old.From <= latest), new StoredLineup(now, lineup)],
            Swaps = entry.Swaps + swaps,
            IsSettled = entry.IsSettled || now >= contest.Start,
        }).Save(store);
    }

    /// <summary>Pays what somebody has won; nothing when that is only the end of it. Nobody is paid twice.</summary>
    public static Payload? Claim(Store store, string profile, string id, DateTimeOffset now)
    {
        var entry = Find(store, profile, id);
        if (!entry.IsOver(now))
            throw new Refusal(entry.IsCancelled ? ErrorCode.ContestNotClaimable : now < entry.Contest.LastEntry ? ErrorCode.ContestNotFinished : ErrorCode.ContestNotScored, "The contest isn't over", id);
        if (store.Run("UPDATE contests_entries SET claimed_at = ?2 WHERE id = ?1 AND claimed_at IS NULL", entry.Id, now) == 0)
            throw new Refusal(ErrorCode.ContestClaimed, "This prize has been fetched", id);
        return entry.Contest.PrizeOf(entry.Place!.Value) is { } prize ? Grant.Pay(store, profile, entry.Contest.Read(prize), $"contest {entry.Contest.Id}", now) : null;
    }

    public static Payload ClaimMilestone(Store store, string profile, string id, string milestone, DateTimeOffset now)
    {
        var entry = Find(store, profile, id);
        var number = Array.FindIndex(entry.Contest.Plan.Milestones, points => MilestoneId(entry.Contest, points) == milestone);
        if (number < 0) throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no such milestone", milestone);
        if (entry.IsCancelled || BestOf(entry, now) < entry.Contest.Plan.Milestones[number]) throw new Refusal(ErrorCode.MilestoneTooLow, "There are not enough points for this", milestone);
        if (store.Run("INSERT OR IGNORE INTO contests_milestones VALUES (?1, ?2, ?3)", entry.Id, number, now) == 0)
            throw new Refusal(ErrorCode.MilestoneClaimed, "This has been fetched", milestone);
        return Grant.Pay(store, profile, entry.Contest.Read(ContestKind.MilestoneRewards[number]), $"milestone {milestone}", now);
    }

    public static string MilestoneId(Contest contest, int points) => $"{contest.Id}.{points}";

    /// <summary>The milestones that somebody has fetched, by their places.</summary>
    public static IReadOnlyList<int> MilestonesOf(Store store, Entry entry) => entry.Contest.Plan.Milestones.Length == 0
        ? []
        : store.All("SELECT milestone FROM contests_milestones WHERE entry = ?1 ORDER BY milestone", static row => (int)row.Number(0), entry.Id);

    /// <summary>How many milestones have been reached and not fetched.</summary>
    public static int CountReached(Entry entry, IReadOnlyList<int> fetched, double best) => entry.IsCancelled ? 0 : entry.Contest.Plan.Milestones.Index().Count(milestone => best >= milestone.Item && !fetched.Contains(milestone.Index));

    /// <summary>How much there is to fetch: the prize, or the end of a lost contest, and what was won on the way.</summary>
    public static int CountWaiting(Store store, Entry entry, DateTimeOffset now) => (entry.IsClaimable(now) ? 1 : 0)
        + (entry.Contest.Plan.Milestones.Length == 0 ? 0 : CountReached(entry, MilestonesOf(store, entry), BestOf(entry, now)));

    /// <summary>What somebody's cards have brought until now.</summary>
    public static double ScoreOf(Entry entry, DateTimeOffset now) => entry.IsOver(now)
        ? entry.Total
        : Math.Round(Turn.Of(entry.Contest, entry.Lineups, now).Sum(turn => GameDay.Of(entry.Contest.World, entry.Contest.Sport, turn.Day).Of(turn.Person)!.PointsAt(now) * turn.Factor), 2);

    /// <summary>The most points that somebody has had until now. Some plays cost points, and a milestone that was reached stays so.</summary>
    public static double BestOf(Entry entry, DateTimeOffset now)
    {
        var total = ScoreOf(entry, now);
        if (entry.IsOver(now)) return Math.Max(entry.Best, total);
        var (points, best) = (0.0, 0.0);
        foreach (var moment in EventsOf(entry, now).GroupBy(static scored => scored.Happened.At).OrderBy(static moment => moment.Key))
            best = Math.Max(best, points += moment.Sum(static scored => scored.Happened.Play.Points * scored.Turn.Factor));
        // the same points, added in another order, can be a hundredth less
        return Math.Max(Math.Round(best, 2), total);
    }

    /// <summary>All that somebody's cards have done until now.</summary>
    public static IEnumerable<(Turn Turn, GameEvent Happened)> EventsOf(Entry entry, DateTimeOffset now) => Turn.Of(entry.Contest, entry.Lineups, now)
        .SelectMany(turn => GameDay.Of(entry.Contest.World, entry.Contest.Sport, turn.Day).Of(turn.Person)!.Until(now).Select(happened => (turn, happened)));

    static Entry Find(Store store, string profile, string id) =>
        Entry.Find(store, WorldCatalogue.Of(Registry.AppOf(store, profile)), profile, id) ?? throw new Refusal(ErrorCode.NotFoundInDatabase, "You don't take part in this", id);

    static void Check(Store store, string profile, Contest contest, Slot slot, string id)
    {
        if (contest.World.FindCard(id) is not { } card || Ownership.Count(store, profile, card) == 0) throw new Refusal(ErrorCode.CardMissing, "You don't have this card", id);
        if (card.Parallel.Boost > contest.Kind.MostBoost) throw new Refusal(ErrorCode.IneligibleBoost, "This card has too much boost", id);
        if (!slot.Fits(card)) throw Refusal.WrongField("lineup");
    }
}
