using Velkor.Collectibles;
using Velkor.Profile;

namespace Velkor.Trade;

using Side = IReadOnlyDictionary<CollectibleModel, int>;

/// <summary>What has become of a trade. Some stand for a group of others, where trades are looked for.</summary>
public enum TradeState { Unknown = -1, Pending, Accepted, Inactive, Canceled, Declined, Voided, Expired, All }

/// <summary>A trade as one of its two parties sees it. It never changes: whoever edits one makes another.</summary>
public sealed record TradeModel
{
    /// <summary>A new one, on which nothing lies yet.</summary>
    public TradeModel(ProfileViewModel other, bool isBulk = false) => (Other, IsBulk, IsFromMe) = (other, isBulk, true);

    public TradeModel(TradeData data)
    {
        (Id, StateId, IsFromMe, ExpiresAt, ModifiedAt) = (data.Id, data.TradeStateId ?? "", OwnProfile.IsOwn(data.FromId), data.ExpiresAt, data.ModifiedAt);
        State = Enum.TryParse<TradeState>(data.TradeState, ignoreCase: true, out var state) ? state : TradeState.Pending;
        Other = new(new ProfileModel(data.OtherProfile ?? new ProfileData()));
        Comments = [.. (data.Comments ?? []).Where(static comment => !comment.Flagged)];
        var (given, asked) = (CardsOf(data, data.FromCollectibles), CardsOf(data, data.ToCollectibles));
        (Mine, Theirs) = IsFromMe ? (given, asked) : (asked, given);
        IsBulk = GameConfig.HasTradeImprovementsFor(GameConfig.Bundle) && Mine.Count == 1 && Theirs.Count == 1 && (Mine.Values.First() > 1 || Theirs.Values.First() > 1);
        Rating = data.Rating;
    }

    /// <summary>None before it is sent.</summary>
    public string? Id { get; init; }

    /// <summary>What the person has seen of it: they accept nothing else.</summary>
    public string StateId { get; init; } = "";
    public TradeState State { get; init; } = TradeState.Unknown;

    /// <summary>Whether the person has said last what is to be traded.</summary>
    public bool IsFromMe { get; init; }
    public ProfileViewModel Other { get; init; }
    public Side Mine { get; init; } = new Dictionary<CollectibleModel, int>();
    public Side Theirs { get; init; } = new Dictionary<CollectibleModel, int>();

    /// <summary>One card against one other, with any number of copies.</summary>
    public bool IsBulk { get; init; }
    public IReadOnlyList<TradeCommentData> Comments { get; init; } = [];
    public DateTime? ExpiresAt { get; }
    public DateTime? ModifiedAt { get; }

    /// <summary>How many stars the person has given for it.</summary>
    public int? Rating { get; }

    public bool IsNew => Id is null;
    public bool HasCards => Mine.Count > 0 && Theirs.Count > 0;
    public bool Acceptable => State == TradeState.Pending && HasCards && !IsFromMe;
    public bool Cancelable => State == TradeState.Pending && HasCards && IsFromMe;
    public bool Inactive => State is TradeState.Canceled or TradeState.Declined or TradeState.Voided or TradeState.Expired;
    public bool Complete => State == TradeState.Accepted || Inactive;

    /// <summary>Whether it has changed since it was first offered.</summary>
    public bool IsCountered => !StateId.EndsWith(".1", StringComparison.Ordinal);

    /// <summary>Whether the last word is the other one's.</summary>
    public bool HasNews => Comments is [.., var last] && !OwnProfile.IsOwn(last.Commenter);

    /// <summary>The same cards with the same counts, whatever their order.</summary>
    public bool HasSameCards(TradeModel other) => AreSame(Mine, other.Mine) && AreSame(Theirs, other.Theirs);

    static bool AreSame(Side one, Side other) => one.Count == other.Count && one.All(entry => other.GetValueOrDefault(entry.Key) == entry.Value);

    /// <summary>What a side is worth beside the other.</summary>
    public static int ValueOf(Side side) => side.Sum(static entry => (entry.Key.Parallel?.TradeValue ?? 0) * entry.Value);

    /// <summary>In the order in which every screen lays them out.</summary>
    public static Side InOrder(IEnumerable<KeyValuePair<CollectibleModel, int>> cards) =>
        new OrderedDictionary<CollectibleModel, int>(cards.OrderBy(static entry => entry.Key, CollectibleModel.ComparerByParallelAwardsFirst));

    static Side CardsOf(TradeData data, TradeSideData? side) => InOrder((data.BinderDefinitions ?? []).DistinctBy(static card => card.Id)
        .Where(card => side?.DefinitionIds?.ContainsKey(card.Id) == true)
        .Select(card => KeyValuePair.Create(new CollectibleModel(card, ProfileManager.Existing.ProfileId), side!.DefinitionIds![card.Id])));
}
