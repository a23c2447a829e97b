using Velkor.Collectibles;
using Velkor.Profile;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.CuratedCollections;

/// <summary>Cards that somebody has put together, as they are listed and as they are opened.</summary>
/// <param name="Featured">The card that lies on top.</param>
public sealed record CollectionInfo(
    string Id, string OwnerProfileId, string Name, string? Featured, DateTime CreatedAt, DateTime ModifiedAt, int NumLikers, bool LikedByMe, int TotalCount, int OwnedCount, int MaxCollectiblesPerCc,
    List<string>? CollectibleDefinitionIds)
{
    /// <summary>Who has made it, and the card that lies on top.</summary>
    public ProfileViewModel? Author { get; init; }
    public CollectibleModel? Face { get; init; }

    public bool IsMine => OwnProfile.IsOwn(OwnerProfileId);
    public IReadOnlyList<string> Cards => CollectibleDefinitionIds ?? [];

    /// <summary>The collection with more cards in it. The first one ever lies on top.</summary>
    public CollectionInfo With(IReadOnlyList<CollectibleModel> added)
    {
        var fresh = added.Where(card => !Cards.Contains(card.Id)).ToList();
        var (all, owned, first) = (Cards.Concat(fresh.Select(static card => card.Id)).ToList(), fresh.Count(static card => card.MyOwnedCount > 0), fresh.FirstOrDefault());
        return this with { CollectibleDefinitionIds = all, TotalCount = all.Count, OwnedCount = OwnedCount + owned, Featured = Featured ?? first?.Id, Face = Face ?? first };
    }

    /// <summary>The collection without a card. When it was the one on top, the server lays the next one there.</summary>
    public CollectionInfo Without(CollectibleModel card)
    {
        var rest = Cards.Where(id => id != card.Id).ToList();
        var next = this with { CollectibleDefinitionIds = rest, TotalCount = rest.Count, OwnedCount = OwnedCount - (card.MyOwnedCount > 0 ? 1 : 0) };
        return Featured == card.Id ? next with { Featured = null, Face = null } : next;
    }
}

/// <summary>What somebody looks for among the collections.</summary>
/// <param name="Owner">Whose they are; none for everybody's.</param>
/// <param name="OnlyFilled">Leaves out those without a card, which nobody but their owner sees anyway.</param>
public sealed record CollectionsQuery(string? Owner = null, string Search = "", string Sort = "num_likers", bool Ascends = false, bool OnlyLiked = false, bool OnlyOthers = false, bool OnlyFollowed = false,
    bool OnlyFilled = false)
{
    public bool IsFiltered => OnlyLiked || OnlyOthers || OnlyFollowed;

    /// <summary>Whose collections are asked for: somebody's, those of several people, or everybody's but one's own.</summary>
    internal object? Owners => Owner ?? (OnlyFollowed ? ProfileManager.Existing.Current!.Following.Keys : OnlyOthers ? new { Ne = ProfileManager.Existing.ProfileId } : (object?)null);
}

/// <summary>Own collections at the backend.</summary>
public sealed class CuratedCollectionsService : Service<CuratedCollectionsService>
{
    public const int PageCount = 40;

    const string Collections = "collections://curated_collections";

    public sealed record CollectionsAnswer(List<CollectionInfo>? CuratedCollections, int TotalCount, int? MaxCuratedCollections, Dictionary<string, ProfileData>? Profiles);
    sealed record Likers(List<Liker>? CuratedCollectionLikers);
    sealed record Liker(string LikerProfileId);

    public async Task<ServiceResult<PageOf<CollectionInfo>>> GetCollectionsInfo(CollectionsQuery query, int page, CancellationToken token)
    {
        var found = await Post<CollectionsAnswer>(Collections + "/find", new
        {
            Page = page, PageCount, query.Search, Sorts = new[] { new Dictionary<string, bool> { [query.Sort] = query.Ascends } },
            FilterFields = new { OwnerProfileId = query.Owners, Featured = query.OnlyFilled || query.Owner is null || !OwnProfile.IsOwn(query.Owner) ? new { Ne = (string?)null } : null, NumLikers = query.OnlyLiked ? new { Gt = 0 } : null },
        }, token);
        return (await Complete(found, token)).Select(collections => new PageOf<CollectionInfo>(collections, found.Data!.TotalCount));
    }

    public async Task<ServiceResult<CollectionInfo>> GetCollectionsDetailedInfo(string id, CancellationToken token) =>
        (await Complete(await Post<CollectionsAnswer>(Collections + "/find", new { FilterFields = new { Id = id } }, token), token)).Select(static found => found.FirstOrDefault());

    /// <summary>Whether the person can have one more, as far as that can be told.</summary>
    public async Task<bool> HasRoom() =>
        await Post<CollectionsAnswer>(Collections + "/find", new { Page = 1, PageCount = 1, FilterFields = new { OwnerProfileId = ProfileManager.Existing.ProfileId } }) is not { Data: { } own }
        || !(own.TotalCount >= own.MaxCuratedCollections);

    /// <summary>Adds the people and the cards on top, which are fetched together.</summary>
    static async Task<ServiceResult<List<CollectionInfo>>> Complete(ServiceResult<CollectionsAnswer> answer, CancellationToken token)
    {
        if (!answer.HasData) return answer.With<List<CollectionInfo>>(null);
        var collections = answer.Data.CuratedCollections ?? [];
        var cards = await CollectibleManager.Existing.FetchCollectiblesById([.. collections.Select(static collection => collection.Featured).OfType<string>().Distinct()], nameof(CuratedCollectionsService), token);
        var people = ProfileViewModel.ById(answer.Data.Profiles);
        return cards.Select(found => collections.ConvertAll(collection => collection with { Author = people.GetValueOrDefault(collection.OwnerProfileId), Face = found.GetValueOrDefault(collection.Featured ?? "") }));
    }

    /// <param name="press">Names the press: the same one makes one collection.</param>
    public async Task<ServiceResult<CollectionInfo>> CreateCollection(string name, IEnumerable<string> cards, string press) =>
        (await Post<CollectionsAnswer>(Collections, new { Name = name, CollectibleDefinitionIds = cards, OperationId = press })).Select(static made => made.CuratedCollections?.FirstOrDefault());

    public Task<ServiceResult<CollectionInfo>> DuplicateCollection(string id, string name, string press) =>
        Post<CollectionInfo>(Collections + "/copy", new { SourceCuratedCollectionId = id, NewCuratedCollectionName = name, OperationId = press });

    public Task<ServiceResult<CollectionInfo>> UpdateCollection(string id, string? name = null, string? featured = null, IEnumerable<string>? added = null, IEnumerable<string>? removed = null) =>
        NetworkUtility.Insist(() => Post<CollectionInfo>(Collections + "/update_curated_collection", new Dictionary<string, object?>
        {
            ["filter_fields"] = new { Id = id }, ["name"] = name, ["featured"] = featured, ["addCollectibles"] = added, ["removeCollectibles"] = removed,
        }));

    public Task<ServiceResult> LikeCollection(string id, bool likes) => Post(Collections + "/like", new { Preferences = new Dictionary<string, bool> { [id] = likes } });

    public async Task<ServiceResult<List<string>>> GetCollectionLikers(string id, CancellationToken token) =>
        (await Post<Likers>(Collections + "/likers", new { FilterFields = new { CuratedCollectionId = id } }, token)).Select(static found => found.CuratedCollectionLikers?.ConvertAll(static liker => liker.LikerProfileId) ?? []);

    public Task<ServiceResult> DeleteCollection(string id) => Delete(Collections, id);
}
