using Velkor.Collectibles;
using Velkor.Profile;

namespace Velkor.Trade;

/// <summary>A trade as one of its two parties sees it. It never changes: whoever edits one makes another.</summary>
public sealed class TradeModel(TradeData data)
{
    public string Id => data.Id;

    /// <summary>What the person has seen of it: they accept nothing else.</summary>
    public string StateId => data.TradeStateId ?? "";
    public string State => data.TradeState ?? "";
    public bool IsPending => State == "pending";
    public bool IsFromMe => OwnProfile.IsOwn(data.FromId);
    public DateTime? ExpiresAt => data.ExpiresAt;
    public string? Comment => data.Comments?.LastOrDefault()?.Comment;
    public ProfileViewModel Other { get; } = new(new ProfileModel(data.OtherProfile ?? new ProfileData()));
    public IReadOnlyDictionary<CollectibleModel, int> Mine { get; } = CardsOf(data, OwnProfile.IsOwn(data.FromId) ? data.FromCollectibles : data.ToCollectibles);
    public IReadOnlyDictionary<CollectibleModel, int> Theirs { get; } = CardsOf(data, OwnProfile.IsOwn(data.FromId) ? data.ToCollectibles : data.FromCollectibles);

    static Dictionary<CollectibleModel, int> CardsOf(TradeData data, TradeSideData? side) => (data.BinderDefinitions ?? [])
        .Where(card => side?.DefinitionIds?.ContainsKey(card.Id) == true)
        .ToDictionary(static card => new CollectibleModel(card, ProfileManager.Existing.ProfileId), card => side!.DefinitionIds![card.Id]);
}
