using Velkor.Collectibles;
using Velkor.Customization;
using Velkor.Trophies;

namespace Velkor.Redemption;

/// <summary>One thing out of several that may be of any kind, with how many of it there are.</summary>
public sealed record RedeemableItemData(RedeemableItemData.Type ItemType, string Id, int Count)
{
    /// <summary>The numbers are stored with what people have chosen.</summary>
    public enum Type { Coin, Gem, Pack, Collectible, Avatar, Parallel, Trophy, CraftInfo, UserTitle1, UserTitle2, XP, ParallelBucket, OddsBucket }

    public RedeemableItemData(CollectibleModel card, int count) : this(Type.Collectible, card.Id, count) => Model = card;
    public RedeemableItemData(AvatarCustomizationDefinition avatar, int count) : this(Type.Avatar, avatar.Id, count) => Model = avatar;
    public RedeemableItemData(TrophyModel trophy, int count) : this(Type.Trophy, trophy.DefinitionId, count) => Model = trophy;

    /// <summary>The card, avatar or trophy itself, where it is known.</summary>
    public object? Model { get; }

    /// <summary>Whether both show the same.</summary>
    public bool Compare(RedeemableItemData other) => (ItemType, Id, Count) == (other.ItemType, other.Id, other.Count) && Id != "";
}
