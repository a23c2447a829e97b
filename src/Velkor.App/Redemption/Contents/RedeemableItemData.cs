using Velkor.Packs;

namespace Velkor.Redemption;

/// <summary>One thing of a reward.</summary>
/// <param name="Id">Of the card, pack, trophy or whatever it is; empty for amounts.</param>
public sealed record RedeemableItemData(RedeemableItemData.Type ItemType, string Id, int Count = 1)
{
    public enum Type { Coin, Gem, Pack, Collectible, Avatar, Parallel, Trophy, CraftInfo, UserTitle1, UserTitle2, XP, ParallelBucket, OddsBucket, Ticket }

    /// <summary>The card or trophy itself, where it was chosen from others.</summary>
    public object? Model { get; init; }

    /// <summary>What is known of the pack already.</summary>
    public PackDefinitionModel? Pack { get; init; }

    /// <summary>Some of the cards that may be in a pack.</summary>
    public OddsBucketModel? OddsBucket { get; init; }
}

/// <summary>Lists what a reward consists of, and chooses what is seen of it where there is little room.</summary>
public static class RewardContents
{
    /// <summary>The order in which kinds are shown.</summary>
    public static IReadOnlyList<RedeemableItemData.Type> DisplayOrder { get; } =
    [
        RedeemableItemData.Type.Trophy, RedeemableItemData.Type.Pack, RedeemableItemData.Type.Collectible, RedeemableItemData.Type.Parallel, RedeemableItemData.Type.Avatar,
        RedeemableItemData.Type.UserTitle1, RedeemableItemData.Type.UserTitle2, RedeemableItemData.Type.Coin, RedeemableItemData.Type.Gem, RedeemableItemData.Type.Ticket,
        RedeemableItemData.Type.XP,
        RedeemableItemData.Type.OddsBucket,
    ];

    /// <summary>All that a reward consists of. A single pack is told by what may be in it, as far as that is known and wanted.</summary>
    public static List<RedeemableItemData> Of(Redeemable reward, IReadOnlyCollection<RedeemableItemData.Type> kinds)
    {
        var all = new List<RedeemableItemData>();
        void Add(RedeemableItemData.Type type, IEnumerable<string> ids) => all.AddRange(ids.Select(id => new RedeemableItemData(type, id)));
        void AddAmount(RedeemableItemData.Type type, int amount)
        {
            if (amount > 0) all.Add(new(type, "", amount));
        }

        Add(RedeemableItemData.Type.Trophy, reward.Trophies);
        all.AddRange(PacksOf(reward, kinds));
        all.AddRange(reward.Collectibles.Select(static card => new RedeemableItemData(RedeemableItemData.Type.Collectible, card.Key, card.Value)));
        Add(RedeemableItemData.Type.Avatar, reward.UnlockedCustomizationIdsOfType("avatar"));
        Add(RedeemableItemData.Type.UserTitle1, reward.UnlockedCustomizationIdsOfType("user_title1"));
        Add(RedeemableItemData.Type.UserTitle2, reward.UnlockedCustomizationIdsOfType("user_title2"));
        AddAmount(RedeemableItemData.Type.Coin, reward.Coins);
        AddAmount(RedeemableItemData.Type.Gem, reward.Gems);
        AddAmount(RedeemableItemData.Type.Ticket, reward.Tickets);
        AddAmount(RedeemableItemData.Type.XP, reward.XP);
        all.RemoveAll(item => !kinds.Contains(item.ItemType));
        return all;
    }

    static IEnumerable<RedeemableItemData> PacksOf(Redeemable reward, IReadOnlyCollection<RedeemableItemData.Type> kinds)
    {
        if (reward.Packs is { Count: 1 } && reward.Packs.First() is { Value: 1, Key: var id } && reward.PackDefinitions.GetValueOrDefault(id) is { } single)
        {
            if (kinds.Contains(RedeemableItemData.Type.ParallelBucket) && single.ParallelBuckets is { Count: > 0 })
                return [new(RedeemableItemData.Type.ParallelBucket, id) { Pack = single }];
            if (kinds.Contains(RedeemableItemData.Type.OddsBucket) && single.OddsBuckets is { Count: > 0 } buckets)
                return buckets.Select(bucket => new RedeemableItemData(RedeemableItemData.Type.OddsBucket, id) { Pack = single, OddsBucket = bucket });
        }
        return reward.Packs.Select(pack => new RedeemableItemData(RedeemableItemData.Type.Pack, pack.Key, pack.Value) { Pack = reward.PackDefinitions.GetValueOrDefault(pack.Key) });
    }

    /// <summary>As many as there is room for, in the order of their kinds. All kinds have a turn before one has another.</summary>
    /// <param name="most">All of them when it is below 1.</param>
    public static List<RedeemableItemData> Choose(IReadOnlyList<RedeemableItemData> all, IReadOnlyList<RedeemableItemData.Type> order, int most)
    {
        var kinds = order.Select(kind => all.Where(item => item.ItemType == kind).ToList()).ToList();
        var room = most < 1 ? all.Count : most;
        var taken = new int[kinds.Count];
        for (var turn = 0; room > 0 && kinds.Exists(kind => kind.Count > turn); turn++)
            for (var i = 0; i < kinds.Count && room > 0; i++)
                if (kinds[i].Count > turn) (taken[i], room) = (turn + 1, room - 1);
        return [.. kinds.SelectMany((kind, index) => kind.Take(taken[index]))];
    }
}
