using Velkor.Backend.Accounts;
using Velkor.Backend.Collection;
using Velkor.Backend.Economy;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Crafting;

/// <summary>How far somebody is with a craft. While nothing is on the fire it has no end.</summary>
internal sealed record CraftRun(string CraftId, DateTimeOffset? EndsAt, int Completed)
{
    const string Select = "SELECT craft, ends_at, completed FROM crafting_runs WHERE profile_id = ?1";

    public static List<CraftRun> Of(Store store, string profile) => store.All(Select, Read, profile);

    public static CraftRun? Find(Store store, string profile, string craft) => store.First(Select + " AND craft = ?2", Read, profile, craft);

    public static int CountClaimable(Store store, string profile, DateTimeOffset now) =>
        (int)store.First("SELECT count(*) FROM crafting_runs WHERE profile_id = ?1 AND ends_at <= ?2", static row => row.Number(0), profile, now);

    /// <summary>Takes the cards, and begins.</summary>
    public static void Start(Store store, string profile, Craft craft, IReadOnlyDictionary<string, int> cards, DateTimeOffset now)
    {
        var world = WorldCatalogue.Of(Registry.AppOf(store, profile));
        if (!craft.Recipe.IsMetBy(world, cards)) throw Refusal.WrongField("inputs");
        if (craft.Parents.Any(parent => (Find(store, profile, parent.Key)?.Completed ?? 0) < parent.Value)) throw new Refusal(ErrorCode.CraftNotFound, "Another craft comes first", craft.Id);
        foreach (var (id, count) in cards) Check(store, profile, world.FindCard(id)!, count);
        if (store.Run(
            "INSERT INTO crafting_runs VALUES (?1, ?2, ?3, 0) ON CONFLICT DO UPDATE SET ends_at = ?3 WHERE ends_at IS NULL AND completed < ?4",
            profile, craft.Id, now + craft.Time, craft.Most ?? int.MaxValue) == 0) throw new Refusal(ErrorCode.CraftNotFound, "This can't be begun now", craft.Id);
        foreach (var (id, count) in cards)
            for (var copy = 0; copy < count; copy++) Ownership.Move(store, world.FindCard(id)!, profile, null, $"craft {craft.Id}", now);
        Track.Note(store, new Deed(profile, DeedKind.CraftedCard, [craft.Id], now));
    }

    /// <summary>Ends it at once, for gems. Whoever presses when it has just ended pays nothing.</summary>
    public static void Skip(Store store, string profile, Craft craft, int gems, DateTimeOffset now)
    {
        if (craft.Gems == 0 || gems != craft.Gems) throw Refusal.WrongField("cost");
        if (store.Run("UPDATE crafting_runs SET ends_at = ?3 WHERE profile_id = ?1 AND craft = ?2 AND ends_at > ?3", profile, craft.Id, now) > 0)
            Wallet.Change(store, profile, Wallet.Gems, -craft.Gems, $"craft {craft.Id}", now);
        else if (Find(store, profile, craft.Id)?.EndsAt is null) throw new Refusal(ErrorCode.CraftNotFound, "Nothing of this is on the fire", craft.Id);
    }

    /// <summary>Pays out what has been made. Nobody is paid twice.</summary>
    public static Payload Claim(Store store, string profile, Craft craft, DateTimeOffset now)
    {
        if (store.Run("UPDATE crafting_runs SET ends_at = NULL, completed = completed + 1 WHERE profile_id = ?1 AND craft = ?2 AND ends_at <= ?3", profile, craft.Id, now) == 0)
            throw new Refusal(ErrorCode.ClaimNotYet, "There is nothing to fetch here", craft.Id);
        return Grant.Pay(store, profile, craft.Reward, $"craft {craft.Id}", now);
    }

    /// <summary>Whether it would take longer than it can: it was begun while the clock was ahead.</summary>
    public bool IsAstray(Craft craft, DateTimeOffset now) => EndsAt > now + craft.Time;

    /// <summary>Lets it take as long as it should.</summary>
    public static void Set(Store store, string profile, Craft craft, DateTimeOffset now) =>
        store.Run("UPDATE crafting_runs SET ends_at = ?3 WHERE profile_id = ?1 AND craft = ?2 AND ends_at > ?3", profile, craft.Id, now + craft.Time);

    public object ToRecord(Craft craft, DateTimeOffset now) => new
    {
        Id = CraftId, State = EndsAt is null ? "not started" : EndsAt <= now ? "claimable" : "crafting", EndsAt, NumCompleted = Completed, Redeemable = craft.Reward,
    };

    static void Check(Store store, string profile, Card card, int count)
    {
        var (copies, hold) = Ownership.Free(store, profile, card);
        if (copies >= count) return;
        var isMissing = hold == Hold.None || Ownership.Count(store, profile, card) < count;
        throw new Refusal(isMissing ? ErrorCode.CraftCardsMissing : hold == Hold.Lock ? ErrorCode.CraftCardsLocked : ErrorCode.CraftCardsHeld, "Not enough copies are free", card.Id);
    }

    static CraftRun Read(Row row) => new(row.Text(0), row.TimeOrNone(1), (int)row.Number(2));
}
