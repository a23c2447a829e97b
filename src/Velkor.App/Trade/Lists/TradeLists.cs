using Velkor.Collectibles;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Trade;

/// <summary>What people offer, and what they look for. Both are marks on cards.</summary>
static class TradeLists
{
    public const int MostOffered = 100, MostWished = 50;

    static CollectibleFindRequest RequestFor(string? profile, string mode, int count) =>
        new() { ProfileId = string.IsNullOrEmpty(profile) ? ProfileManager.Existing.ProfileId : profile, Mode = mode, PageCount = count };

    static string ModeOf(ListSectionType type) => type == ListSectionType.Tradelist ? CollectionMode.TRADELIST : CollectionMode.WISHLIST;

    public static int Most(ListSectionType type) => type == ListSectionType.Tradelist ? MostOffered : MostWished;

    public static Task<ServiceResult<PageOf<CollectibleModel>>> Fetch(string? profile, ListSectionType type, CancellationToken token) =>
        CollectibleManager.Existing.GetCollectiblesWithCount(RequestFor(profile, ModeOf(type), Most(type)), token);

    /// <summary>What the person has more than once and need not keep, the most copies first; none where the backend does not answer.</summary>
    public static async Task<IReadOnlyList<CollectibleModel>?> FindDoubles(CancellationToken token)
    {
        var request = RequestFor(null, CollectionMode.UNLOCKED, 2 * MostOffered).Where(new Dictionary<string, object?> { ["untradable"] = false }).OrderedBy([new() { ["duplicates"] = false }]);
        var found = await CollectibleManager.Existing.GetCollectiblesWithCount(request, token);
        return found.IsSuccess ? [.. (found.Data?.Things ?? []).Where(static card => card.OwnedCount > 1 && TradeSide.FreeCopies(card) > 0).Take(MostOffered)] : null;
    }

    /// <summary>Puts cards on a list of the person, and takes others away.</summary>
    public static Task<CollectiblePreferenceData> Change(ListSectionType type, IEnumerable<CollectibleModel> before, IEnumerable<CollectibleModel> after)
    {
        var (old, now) = (before.Select(static card => card.Id).ToHashSet(), after.Select(static card => card.Id).ToHashSet());
        var change = new CollectiblePreferenceRequestData { CollectibleIdsAndStatus = old.Except(now).Select(static id => (id, false)).Concat(now.Except(old).Select(static id => (id, true))).ToDictionary() };
        return type == ListSectionType.Tradelist ? CollectibleManager.Existing.SetTradeListPreferences(change) : CollectibleManager.Existing.SetWishListPreferences(change);
    }
}
