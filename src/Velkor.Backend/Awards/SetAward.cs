using Velkor.Backend.Economy;
using Velkor.Backend.Notifications;
using Velkor.Backend.Queries;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Awards;

/// <summary>What somebody has earned by completing a list. It stays theirs when they give the cards away, and is paid out once.</summary>
internal sealed record SetAward(string Id, string Profile, Variant Variant, DateTimeOffset EarnedAt, DateTimeOffset? ClaimedAt)
{
    public static readonly Fields<SetAward> Fields = new Fields<SetAward>()
        .Add("id", static award => award.Id)
        .Add("profile_id", static award => award.Profile)
        .Add("instance_status", static award => award.Status)
        .Add("earned_at", static award => award.EarnedAt);

    string Status => ClaimedAt is null ? "granted" : "claimed";

    public static IEnumerable<SetAward> Of(Store store, World world, string profile)
    {
        var earned = store.All(
            "SELECT id, variant_id, earned_at, claimed_at FROM awards_instances WHERE profile_id = ?1",
            static row => (Id: $"{row.Number(0)}", Variant: row.Text(1), EarnedAt: row.Time(2), ClaimedAt: row.TimeOrNone(3)), profile);
        return earned.Count == 0 ? [] : earned.Join(
            world.Sets.SelectMany(static set => set.Variants), static entry => entry.Variant, static variant => variant.Id,
            (entry, variant) => new SetAward(entry.Id, profile, variant, entry.EarnedAt, entry.ClaimedAt));
    }

    /// <summary>A first copy of a card has come to somebody: it may have been the last one that a list lacked.</summary>
    /// <param name="isTraded">It may come while the person is elsewhere, so they are told. All other cards are revealed to them first.</param>
    public static void CardArrived(Store store, string profile, Card card, DateTimeOffset now, bool isTraded)
    {
        if (card.IsAward || card.Variant.Award is null) return;
        var cards = card.Variant.Cards;
        // the ids of a list follow each other, and nothing lies between them
        var owned = store.First(
            "SELECT COUNT(*) FROM collection_cards WHERE profile_id = ?1 AND card_id BETWEEN ?2 AND ?3", static row => row.Number(0), profile, cards[0].Id, cards[^1].Id);
        if (owned != cards.Count) return;
        var isNew = store.Run("INSERT OR IGNORE INTO awards_instances (profile_id, variant_id, earned_at) VALUES (?1, ?2, ?3)", profile, card.Variant.Id, now) > 0;
        if (!isNew || !isTraded) return;
        store.Tell(profile, new { Activity = "awards" });
        Message.Send(store, profile, NotificationKind.SetAwardGranted, "awards", TitleOf(card.Variant));
    }

    /// <summary>The lists that have earned somebody an award, fetched or not. One copy of each of their cards must be kept.</summary>
    public static HashSet<string> KeptLists(Store store, string profile) =>
        [.. store.All("SELECT variant_id FROM awards_instances WHERE profile_id = ?1", static row => row.Text(0), profile)];

    /// <inheritdoc cref="KeptLists"/>
    public static bool IsKept(Store store, string profile, Variant variant) =>
        store.Any("SELECT 1 FROM awards_instances WHERE profile_id = ?1 AND variant_id = ?2", profile, variant.Id);

    /// <summary>Whether somebody has fetched any: from then on they know what cards are for.</summary>
    public static bool HasClaimed(Store store, string profile) =>
        store.Any("SELECT 1 FROM awards_instances WHERE profile_id = ?1 AND claimed_at IS NOT NULL", profile);

    /// <summary>Pays an award out. Nobody is paid twice.</summary>
    public static (SetAward Award, Payload Payload) Claim(Store store, World world, string profile, string id, DateTimeOffset now)
    {
        var award = Of(store, world, profile).FirstOrDefault(award => award.Id == id) ?? throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no such award", id);
        if (store.Run("UPDATE awards_instances SET claimed_at = ?2 WHERE id = ?1 AND claimed_at IS NULL", award.Id, now) == 0)
            throw new Refusal(ErrorCode.NotFoundInDatabase, "This award has been claimed already", id);
        return (award with { ClaimedAt = now }, Grant.Pay(store, profile, RewardOf(award.Variant), $"award {award.Variant.Id}", now));
    }

    /// <summary>What completing a list brings beside its award card: more for the rarer printings.</summary>
    static Bundle RewardOf(Variant variant)
    {
        var (coins, gems, xp) = variant.Parallel.Order switch { 1 => (400, 5, 100), 2 => (800, 10, 200), _ => (1200, 20, 300) };
        return new Bundle { Coins = coins, Gems = gems, Xp = xp, Collectibles = new Dictionary<string, int> { [variant.Award!.Id] = 1 } };
    }

    public object ToRecord() => new { Id, ClaimedAt, EarnedAt, InstanceStatus = Status, SetAwardDefinition = new[] { Describe(Variant, this) } };

    /// <param name="earned">What the person has of it, if anything.</param>
    public static object Describe(Variant variant, SetAward? earned) => new
    {
        Id = $"award-{variant.Id}",
        SetAwardInstanceId = earned?.Id,
        IsImmediate = true,
        Title = TitleOf(variant),
        DefinitionStatus = "available",
        InstanceStatus = earned?.Status,
        earned?.EarnedAt,
        earned?.ClaimedAt,
        RedeemableDefinition = RewardOf(variant),
        Variant = new { variant.Id, WaveId = variant.Wave.Id, MaxCardCount = variant.Cards.Count },
    };

    // names only, so that it reads the same in every language
    public static string TitleOf(Variant variant) =>
        variant.Wave.Set.Waves.Count == 1 ? $"{variant.Wave.Set.Name}, {variant.Name}" : $"{variant.Wave.Set.Name}, {variant.Wave.Name}, {variant.Name}";
}
