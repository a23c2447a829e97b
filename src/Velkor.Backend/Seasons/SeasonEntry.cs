using System.Globalization;
using Velkor.Backend.Accounts;
using Velkor.Backend.Collectors;
using Velkor.Backend.Customization;
using Velkor.Backend.Economy;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Seasons;

/// <summary>How far somebody is in a season. All of it follows from the books, and from what they have fetched.</summary>
internal sealed class SeasonEntry
{
    const string Claimed = "claimed", Claimable = "claimable", InProgress = "in_progress", Pending = "pending";

    static readonly int all = Season.Levels.Count;

    readonly Store store;
    readonly Season season;
    readonly World world;
    readonly string profile;
    readonly int experience, reached, bonuses;
    readonly bool isOver;
    readonly HashSet<(int Level, bool IsOfPass)> fetched;

    SeasonEntry(Store store, Season season, string profile, DateTimeOffset now)
    {
        (this.store, this.season, this.profile, isOver) = (store, season, profile, now >= season.Ends);
        world = WorldCatalogue.Of(Registry.AppOf(store, profile));
        var collector = Collector.Find(profile);
        experience = collector is not null ? CollectorSeason.ExperienceOf(collector, season, now) : store.First(
            "SELECT coalesce(sum(amount), 0) FROM economy_entries WHERE profile_id = ?1 AND what = 'xp' AND at >= ?2 AND at < ?3",
            static row => (int)row.Number(0), profile, season.Begins, season.Ends);
        reached = Enumerable.Range(1, all).TakeWhile(levels => experience >= Season.NeededFor(levels)).Count();
        bonuses = Math.Max(0, experience - Season.NeededFor(all)) / Season.BonusXp;
        HasPass = collector?.Habit == Habit.Hourly || store.Any("SELECT 1 FROM seasons_passes WHERE profile_id = ?1 AND season = ?2", profile, season.Number);
        fetched = [.. store.All(
            "SELECT level, is_of_pass FROM seasons_claims WHERE profile_id = ?1 AND season = ?2", static row => ((int)row.Number(0), row.Flag(1)), profile, season.Number)];
    }

    public bool HasPass { get; }

    /// <summary>How many rewards can be fetched now.</summary>
    public int ClaimableCount => Rewards.Count(entry => StateOf(entry.Level, entry.IsOfPass) == Claimable) + (HasPass ? bonuses - FetchedBonuses : 0);

    bool IsComplete => reached == all;

    /// <summary>Each time that the last level was reached once more is a level of its own, after all others.</summary>
    int FetchedBonuses => fetched.Count(static entry => entry.Level >= all);

    public static SeasonEntry Current(Store store, string profile, DateTimeOffset now) => new(store, Season.At(now), profile, now);

    /// <summary>The season before, while there is time to fetch what it has brought, and the running one.</summary>
    public static IEnumerable<SeasonEntry> Of(Store store, string profile, DateTimeOffset now)
    {
        var before = new Season(Season.At(now).Number - 1);
        if (now < before.ClaimBy && new SeasonEntry(store, before, profile, now) is { experience: > 0 } ended) yield return ended;
        yield return Current(store, profile, now);
    }

    public static SeasonEntry Find(Store store, string profile, string id, DateTimeOffset now) =>
        Of(store, profile, now).FirstOrDefault(entry => entry.season.Id == id) ?? throw new Refusal(ErrorCode.NotFoundInDatabase, "This season is over", id);

    /// <summary>Pays all that a level has for somebody, once. The last one also brings a trophy.</summary>
    public Payload Claim(string level, DateTimeOffset now)
    {
        var waiting = Rewards.Where(entry => LevelId(entry.Level) == level && StateOf(entry.Level, entry.IsOfPass) == Claimable).ToList();
        if (waiting.Count == 0) throw new Refusal(ErrorCode.NotFoundInDatabase, "There is nothing to fetch on this level", level);
        var reward = waiting.Select(entry => RewardOf(entry.Level, entry.IsOfPass)).Aggregate(static (sum, one) => sum + one);
        if (waiting[0].Level == all - 1) reward += new Bundle { Trophies = [world.Trophies.First(static trophy => trophy.Name is "Golden Pennant" or "Golden Chrysalis").Id] };
        foreach (var (index, isOfPass) in waiting) Keep(index, isOfPass);
        return Grant.Pay(store, profile, reward, $"level {level}", now);
    }

    /// <summary>Pays for one of the times that the last level was reached once more.</summary>
    public Payload ClaimBonus(DateTimeOffset now)
    {
        var next = FetchedBonuses;
        if (!HasPass || next >= bonuses) throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no bonus to fetch", season.Id);
        Keep(all + next, isOfPass: true);
        return Grant.Pay(store, profile, Bonus, $"bonus {next + 1} of {season.Id}", now);
    }

    void Keep(int level, bool isOfPass) => store.Run("INSERT INTO seasons_claims VALUES (?1, ?2, ?3, ?4)", profile, season.Number, level, isOfPass);

    /// <summary>Refuses whoever can't buy the pass, before anything is taken.</summary>
    public void CheckPass()
    {
        if (isOver || HasPass) throw new Refusal(ErrorCode.Forbidden, "This pass can't be bought", season.Id);
    }

    public void GivePass(DateTimeOffset now) => store.Run("INSERT INTO seasons_passes VALUES (?1, ?2, ?3)", profile, season.Number, now);

    public void BuyPass(DateTimeOffset now)
    {
        CheckPass();
        GivePass(now);
        Wallet.Change(store, profile, Wallet.Gems, -Season.PassGems, $"pass of {season.Id}", now);
    }

    /// <param name="isWhole">Whether its levels are wanted, too.</param>
    public object ToRecord(string language, bool isWhole = false) => new
    {
        season.Id,
        LastRequiredValue = Season.NeededFor(reached) + (bonuses * Season.BonusXp),
        NextRequiredValue = Season.NeededFor(reached + 1) + (IsComplete ? (bonuses + 1) * Season.BonusXp : 0),
        AccruedValue = experience,
        CurrentLevel = reached,
        MaxLevel = all,
        ClaimableCount,
        BonusCompletedCount = bonuses,
        BonusClaimedCount = FetchedBonuses,
        BonusPurchased = HasPass,
        IsCurrent = !isOver,
        IsBonusActive = IsComplete,
        NextRewards = IsComplete
            ? new { Redeemable = new Bundle(), BonusRedeemable = Bonus }
            : new { Redeemable = RewardOf(reached, false), BonusRedeemable = RewardOf(reached, true) },
        ProgressionDefinition = new
        {
            season.Id, Title = season.TitleIn(language), Description = season.TextIn(language), Status = isOver ? "ended" : "available", TrackedValue = "xp",
            EndAt = season.Ends, season.ClaimBy, HasBonusLoop = true, BonusPassCost = new { Gems = Season.PassGems, Iap = Season.PassCode },
            LevelDefinitions = isWhole ? Season.Levels.Select((_, level) => LevelRecord(level, language)) : null,
            BonusLevelDefinitions = isWhole ? new[] { BonusRecord(language) } : null,
        },
    };

    object LevelRecord(int level, string language) => new
    {
        Id = LevelId(level), ProgressionDefinitionId = season.Id, SortKey = level, LevelRequirement = Season.NeededFor(level + 1),
        Redeemable = RewardOf(level, false), BonusRedeemable = RewardOf(level, true),
        ClaimState = new { Redeemable = StateOf(level, false), BonusRedeemable = StateOf(level, true) },
        Data = new { Redeemable = Describe("free", level, language), BonusRedeemable = Describe("pass", level, language) },
    };

    object BonusRecord(string language) => new
    {
        Id = LevelId(all), ProgressionDefinitionId = season.Id, SortKey = all, LevelRequirement = Season.BonusXp, Redeemable = Bonus,
        ClaimState = new { Redeemable = HasPass && FetchedBonuses < bonuses ? Claimable : Pending, BonusRedeemable = "empty" },
        Data = new { Redeemable = Describe("bonus", all, language), BonusRedeemable = Describe("bonus", all, language) },
    };

    static object Describe(string which, int level, string language) => new
    {
        Description = Texts.Of("Seasons", language)[$"level/{which}"].Replace("{number}", (level + 1).ToString(CultureInfo.InvariantCulture), StringComparison.Ordinal),
    };

    static IEnumerable<(int Level, bool IsOfPass)> Rewards => Season.Levels.SelectMany(static (_, level) => new[] { (level, false), (level, true) });

    Bundle Bonus => Season.Bonus.In(world, season.FirstWeek.Number);

    string LevelId(int level) => $"{season.Id}.{level}";

    Bundle RewardOf(int level, bool isOfPass)
    {
        var (reward, week) = (isOfPass ? Season.Levels[level].Pass : Season.Levels[level].Free, season.FirstWeek.Number);
        if (reward.DependsOnPerson && fetched.Contains((level, isOfPass))) reward = reward.WithoutPersonal;
        return reward.DependsOnPerson ? reward.For(store, profile, week, isOfPass ? Giver.SeasonPass : Giver.Season) : reward.In(world, week);
    }

    string StateOf(int level, bool isOfPass) => fetched.Contains((level, isOfPass)) ? Claimed
        : level < reached && (HasPass || !isOfPass) ? Claimable
        : level == reached ? InProgress : Pending;
}
