using Velkor.Packs;

namespace Velkor.Redemption;

/// <summary>What something will grant, together with the kinds of its packs.</summary>
public sealed class Redeemable : IEquatable<Redeemable>
{
    public enum RedeemableType { Mixed, Coins, Collectible, Customization, Gems, Pack, Trophy, Tickets }

    const string Avatar = "avatar", UserTitle1 = "user_title1", UserTitle2 = "user_title2";

    public Redeemable(RedeemableData? data, IReadOnlyDictionary<string, PackDefinitionModel>? packDefinitions)
    {
        Data = data;
        var known = new Dictionary<string, PackDefinitionModel>();
        foreach (var id in Packs.Keys)
        {
            if (packDefinitions?.GetValueOrDefault(id) is { } pack) known[id] = pack;
            else if (packDefinitions is not null) GELog.LogWarning($"Could not find pack definition for {id}");
        }
        PackDefinitions = known;
    }

    public RedeemableData? Data { get; }

    /// <summary>The kinds of the packs, as far as they are known.</summary>
    public IReadOnlyDictionary<string, PackDefinitionModel> PackDefinitions { get; }

    public int Coins => Data?.Coins ?? 0;
    public int Gems => Data?.Gems ?? 0;
    public int Tickets => Data?.Tickets ?? 0;
    public int XP => Data?.Xp ?? 0;
    public IReadOnlyDictionary<string, int> Packs => Data?.Packs ?? [];
    public IReadOnlyDictionary<string, int> Collectibles => Data?.Collectibles ?? [];
    public IReadOnlyList<string> Trophies => Data?.TrophyDefinitionIDs ?? [];
    public IReadOnlyList<string> UnlockedCustomizationIdsOfType(string type) => Data?.CustomizationUnlocks?.GetValueOrDefault(type) ?? [];

    public bool HasCoins => Coins > 0;
    public bool HasGems => Gems > 0;
    public bool HasTickets => Tickets > 0;
    public bool HasXP => XP > 0;
    public bool HasCollectibles => Collectibles.Count > 0;
    public bool HasPacks => Packs.Count > 0;
    public bool HasPackDefinitions => PackDefinitions.Count > 0;
    public bool HasCustomizations => RedemptionResponseData.ValidateCustomizationUnlocks(Data?.CustomizationUnlocks);
    public bool HasCustomizationOfType(string type) => UnlockedCustomizationIdsOfType(type).Count > 0;
    public bool HasTrophies => Trophies.Count > 0;
    public bool HasParallelBucket => PackDefinitions.Values.Any(static pack => pack.ParallelBuckets is { Count: > 0 });
    public bool HasOddsBuckets => PackDefinitions.Values.Any(static pack => pack.OddsBuckets is { Count: > 0 });
    public bool HasAny => HasCoins || HasGems || HasTickets || HasXP || HasCollectibles || HasCustomizations || HasPacks || HasTrophies;

    /// <summary>How many different things there are, not how many of each.</summary>
    public int NumUniqueItems => Convert.ToInt32(HasXP) + Convert.ToInt32(HasGems) + Convert.ToInt32(HasCoins) + Convert.ToInt32(HasTickets) + Packs.Count + Collectibles.Count
        + UnlockedCustomizationIdsOfType(Avatar).Count + UnlockedCustomizationIdsOfType(UserTitle1).Count + UnlockedCustomizationIdsOfType(UserTitle2).Count
        + Trophies.Count;

    /// <summary>What kind of thing it is, when it is only one.</summary>
    public RedeemableType CurrentRedeemableType
    {
        get
        {
            if (NumUniqueItems >= 2) return RedeemableType.Mixed;
            if (HasCoins) return RedeemableType.Coins;
            if (HasCollectibles) return RedeemableType.Collectible;
            if (HasGems) return RedeemableType.Gems;
            if (HasPacks) return RedeemableType.Pack;
            if (HasTickets) return RedeemableType.Tickets;
            if (HasTrophies) return RedeemableType.Trophy;
            if (HasCustomizations) return RedeemableType.Customization;
            // points alone are granted beside other things, never by themselves
            GELog.LogError("BAD REDEEMABLE!");
            return RedeemableType.Mixed;
        }
    }

    public string AnalyticsType => $"{CurrentRedeemableType}";

    /// <summary>How much of it there is, when it is only one kind of thing; -1 otherwise.</summary>
    public int QuantityOfSingleRedeemable => CurrentRedeemableType switch
    {
        RedeemableType.Coins => Coins,
        RedeemableType.Collectible => Collectibles.Count,
        RedeemableType.Customization => UnlockedCustomizationIdsOfType(Avatar).Count,
        RedeemableType.Gems => Gems,
        RedeemableType.Pack => Packs.Count,
        RedeemableType.Tickets => Tickets,
        RedeemableType.Trophy => Trophies.Count,
        _ => -1,
    };

    public bool DoesExpire => PackDefinitions.Values.Any(static pack => pack.DoesExpire);

    /// <summary>When the first of the packs goes; the first of all dates when none does.</summary>
    public DateTime ExpirationDate =>
        PackDefinitions.Values.Where(static pack => pack.DoesExpire).Select(static pack => pack.ExpirationDate).Where(static date => date != default).DefaultIfEmpty().Min();

    public bool IsExpired => ExpirationDate is var date && date != default && date <= AppRun.Current.Clock.GetUtcNow().UtcDateTime;

    public bool ShowCount => Counted.Any();
    public bool IsSoldOut => Counted.Any(static pack => pack.MaxPurchaseCount - pack.SoldCount < 1);

    /// <summary>How many are left of the scarcest pack; -1 when that is not told.</summary>
    public int RemainingCount => Counted.Select(static pack => Math.Max(pack.MaxPurchaseCount - pack.SoldCount, 0)).DefaultIfEmpty(-1).Min();

    IEnumerable<PackDefinitionModel> Counted => PackDefinitions.Values.Where(static pack => pack.ShowCount);

    /// <summary>Whether two grant the same, points aside.</summary>
    public bool Equals(Redeemable? other) => other is not null && Gems == other.Gems && Coins == other.Coins && Tickets == other.Tickets
        && AreSame(Packs, other.Packs) && AreSame(Collectibles, other.Collectibles)
        && Trophies.ToHashSet().SetEquals(other.Trophies)
        && Unlocks.ToHashSet().SetEquals(other.Unlocks);

    public override bool Equals(object? other) => other is Redeemable redeemable && Equals(redeemable);
    public override int GetHashCode() => HashCode.Combine(Coins, Gems, Packs.Count, Collectibles.Count);

    IEnumerable<(string, string)> Unlocks => (Data?.CustomizationUnlocks ?? []).SelectMany(static type => (type.Value ?? []).Select(id => (type.Key, id)));

    static bool AreSame(IReadOnlyDictionary<string, int> a, IReadOnlyDictionary<string, int> b) =>
        a.Count == b.Count && a.All(entry => b.TryGetValue(entry.Key, out var count) && count == entry.Value);
}
