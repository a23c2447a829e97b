using Velkor.Backend.Accounts;
using Velkor.Backend.Economy;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Seasons;

/// <summary>How far somebody is in a season. All of it follows from the books, and from what they have fetched.</summary>
internal sealed class SeasonEntry
{
    readonly Season season;
    readonly World world;
    readonly string profile;
    readonly int experience, reached;
    readonly bool hasPass, isOver;
    readonly HashSet<(int Level, bool IsOfPass)> fetched;

    SeasonEntry(Store store, Season season, string profile, DateTimeOffset now)
    {
        (this.season, this.profile, isOver) = (season, profile, now >= season.Ends);
        world = WorldCatalogue.Of(Registry.AppOf(store, profile));
        experience = store.First(
            "SELECT coalesce(sum(amount), 0) FROM economy_entries WHERE profile_id = ?1 AND what = 'xp' AND at >= ?2 AND at < ?3",
            static row => (int)row.Number(0), profile, season.Begins, season.Ends);
        reached = Enumerable.Range(1, Season.Levels.Count).TakeWhile(levels => experience >= Season.NeededFor(levels)).Count();
        hasPass = store.Any("SELECT 1 FROM seasons_passes WHERE profile_id = ?1 AND season = ?2", profile, season.Number);
        fetched = [.. store.All(
            "SELECT level, is_of_pass FROM seasons_claims WHERE profile_id = ?1 AND season = ?2", static row => ((int)row.Number(0), row.Flag(1)), profile, season.Number)];
    }

    public static SeasonEntry Current(Store store, string profile, DateTimeOffset now) => new(store, Season.At(now), profile, now);

    /// <summary>The running season, and the one before while there is time to fetch what it has brought.</summary>
    public static IEnumerable<SeasonEntry> Of(Store store, string profile, DateTimeOffset now)
    {
        var before = new Season(Season.At(now).Number - 1);
        if (now < before.ClaimBy) yield return new SeasonEntry(store, before, profile, now);
        yield return Current(store, profile, now);
    }

    public static SeasonEntry Find(Store store, string profile, string id, DateTimeOffset now) =>
        Of(store, profile, now).FirstOrDefault(entry => entry.season.Id == id) ?? throw new Refusal(ErrorCode.NotFoundInDatabase, "This season is over", id);

    /// <summary>Pays all that a level has for somebody, once.</summary>
    public Payload Claim(Store store, string level, DateTimeOffset now)
    {
        var reward = new Bundle();
        foreach (var (index, isOfPass) in Rewards.Where(entry => LevelId(entry.Level) == level && StateOf(entry.Level, entry.IsOfPass) == "claimable"))
        {
            store.Run("INSERT INTO seasons_claims VALUES (?1, ?2, ?3, ?4)", profile, season.Number, index, isOfPass);
            reward += RewardOf(index, isOfPass);
        }
        if (reward == new Bundle()) throw new Refusal(ErrorCode.NotFoundInDatabase, "There is nothing to fetch on this level", level);
        return Grant.Pay(store, profile, reward, $"level {level}", now);
    }

    public void BuyPass(Store store, DateTimeOffset now)
    {
        if (isOver || hasPass) throw new Refusal(ErrorCode.Forbidden, "This pass can't be bought", season.Id);
        store.Run("INSERT INTO seasons_passes VALUES (?1, ?2, ?3)", profile, season.Number, now);
        Wallet.Change(store, profile, Wallet.Gems, -Season.PassGems, $"pass of {season.Id}", now);
    }

    public object ToRecord() => new
    {
        season.Id,
        LastRequiredValue = Season.NeededFor(reached),
        NextRequiredValue = Season.NeededFor(reached + 1),
        AccruedValue = experience,
        CurrentLevel = reached,
        MaxLevel = Season.Levels.Count,
        ClaimableCount = Rewards.Count(entry => StateOf(entry.Level, entry.IsOfPass) == "claimable"),
        BonusPurchased = hasPass,
        IsCurrent = !isOver,
        NextRewards = reached == Season.Levels.Count
            ? new { Redeemable = new Bundle(), BonusRedeemable = new Bundle() }
            : new { Redeemable = RewardOf(reached, false), BonusRedeemable = RewardOf(reached, true) },
        ProgressionDefinition = new
        {
            season.Id, Title = season.Name, Status = isOver ? "ended" : "available", TrackedValue = "xp", EndAt = season.Ends, season.ClaimBy, HasBonusLoop = false,
            BonusPassCost = new { Gems = Season.PassGems },
            LevelDefinitions = Season.Levels.Select((_, level) => new
            {
                Id = LevelId(level), ProgressionDefinitionId = season.Id, SortKey = level, LevelRequirement = Season.NeededFor(level + 1),
                Redeemable = RewardOf(level, false), BonusRedeemable = RewardOf(level, true),
                ClaimState = new { Redeemable = StateOf(level, false), BonusRedeemable = StateOf(level, true) },
            }),
        },
    };

    static IEnumerable<(int Level, bool IsOfPass)> Rewards => Season.Levels.SelectMany(static (_, level) => new[] { (level, false), (level, true) });

    string LevelId(int level) => $"{season.Id}.{level}";

    Bundle RewardOf(int level, bool isOfPass) => (isOfPass ? Season.Levels[level].Pass : Season.Levels[level].Free).In(world, season.FirstWeek.Number);

    string StateOf(int level, bool isOfPass) => fetched.Contains((level, isOfPass)) ? "claimed"
        : level < reached && (hasPass || !isOfPass) ? "claimable"
        : level == reached ? "in_progress" : "pending";
}
