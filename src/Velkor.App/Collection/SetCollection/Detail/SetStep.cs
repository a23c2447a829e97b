using Velkor.Collectibles;
using Velkor.Services;
using Velkor.Services.SetCollection;

namespace Velkor.SetCollection;

/// <summary>Where somebody is in a set: among its waves, among the lists of a wave, or among the cards of a list.</summary>
/// <param name="WaveId">Empty for all waves together.</param>
/// <param name="VariantId">None while no list is open.</param>
public sealed record SetPlace(string? WaveId = null, string? VariantId = null)
{
    public static SetPlace Waves => new();
    public static SetPlace AllWaves => new("");
}

/// <summary>What is seen at a place, as it was fetched.</summary>
/// <param name="Wave">None among the waves.</param>
/// <param name="Variants">The lists that are seen, or all of them among the waves.</param>
/// <param name="Faces">A few cards of each list, by their ids.</param>
public sealed record SetStep(SetPlace Place, SetModel Set, WaveModelData? Wave, VariantModel? Variant, IReadOnlyList<VariantModel> Variants, IReadOnlyDictionary<string, CollectibleModel> Faces)
{
    const int FacesOfList = 6;

    /// <summary>Where a set begins: what leaves no choice is passed over.</summary>
    public static async Task<ServiceResult<SetStep>> Begin(SetModel set, SetDetailInitializationData opened, CancellationToken token)
    {
        var wave = set.FindWave(opened.WaveId) ?? (set.IsSingleWave ? set.Waves[0] : null);
        return wave is null ? await Fetch(set, SetPlace.Waves, token) : await Fetch(set, new(wave.Id, opened.VariantId == "" ? null : opened.VariantId), token);
    }

    /// <summary>Fetches what is seen at a place. A wave with a single list shows its cards at once.</summary>
    public static async Task<ServiceResult<SetStep>> Fetch(SetModel set, SetPlace place, CancellationToken token)
    {
        var wave = set.FindWave(place.WaveId);
        var found = wave is null ? await SetCollectionService.Instance.GetAllVariants(set.Id, token) : await SetCollectionService.Instance.GetVariant(wave.Id, token);
        if (!found.HasData) return found.With<SetStep>(null);
        var lists = found.Data;
        var inWave = place.WaveId is null ? null : new WaveModelData(wave, lists);
        var variant = inWave is null ? null : inWave.Find(place.VariantId) ?? (inWave.IsSingleVariant ? lists[0] : null);
        var faces = variant is null ? await FetchFaces(lists, token) : await FetchCards(variant.Awards.SelectMany(static award => award.Redeemable?.Collectibles.Keys ?? []), token);
        return found.With(new SetStep(place with { VariantId = variant?.Id }, set, inWave, variant, lists, faces));
    }

    // without faces the lists are still there: nobody need be told
    static async Task<IReadOnlyDictionary<string, CollectibleModel>> FetchFaces(List<VariantModel> lists, CancellationToken token)
    {
        var first = await FetchCards(lists.SelectMany(static list => list.CardIds.Take(FacesOfList)), token);
        // who has just begun finds the one card that they have
        var others = lists.Where(list => list.OwnedCollectibleCount > 0 && !list.CardIds.Any(id => first.GetValueOrDefault(id) is { MyOwnedCount: > 0 })).SelectMany(static list => list.CardIds);
        var owned = await FetchCards(others, token, CollectionMode.MY_CARDS, FacesOfList * lists.Count);
        return first.Concat(owned.Where(card => !first.ContainsKey(card.Key))).ToDictionary();
    }

    static async Task<IReadOnlyDictionary<string, CollectibleModel>> FetchCards(IEnumerable<string> ids, CancellationToken token, string mode = CollectionMode.ALL_CARDS, int? most = null)
    {
        var wanted = ids.ToList();
        if (wanted.Count == 0 || CollectibleManager.Instance is not { } cards) return new Dictionary<string, CollectibleModel>();
        var request = new CollectibleFindRequest { Mode = mode, ProfileId = ProfileManager.Existing.ProfileId, PageCount = most ?? wanted.Count };
        var found = await cards.GetCollectiblesWithCount(request.Where([new("id", wanted)]), token);
        return (found.Data?.Things ?? []).DistinctBy(static card => card.Id).ToDictionary(static card => card.Id);
    }

    /// <summary>Some cards of a few lists to show what they are like, the owned ones first.</summary>
    public IReadOnlyList<CollectibleModel> FacesOf(IEnumerable<VariantModel> lists, int count)
    {
        // one of each list in turn: so one sees the versions
        var all = lists.Select(list => list.CardIds.Select(id => Faces.GetValueOrDefault(id)).OfType<CollectibleModel>().ToList()).ToList();
        var most = all.Select(static faces => faces.Count).DefaultIfEmpty().Max();
        var mixed = Enumerable.Range(0, most)
            .SelectMany(place => all.Where(list => place < list.Count).Select((list, index) => list[(place + index) % list.Count]))
            .Distinct().ToList();
        var owned = mixed.Where(static card => card.MyOwnedCount > 0).Take(count).ToList();
        // what is missing is seen, too
        if (owned.Count == count && mixed.Exists(static card => card.MyOwnedCount == 0)) owned.RemoveAt(count - 1);
        return [.. owned, .. mixed.Where(static card => card.MyOwnedCount == 0).Take(count - owned.Count)];
    }

    /// <summary>The step before this one within the set; none at its beginning.</summary>
    public SetPlace? Back => Variant is not null && Wave is { IsSingleVariant: false } ? new(Place.WaveId)
        : Wave is not null && !Set.IsSingleWave ? SetPlace.Waves
        : null;

    /// <summary>The name of a list, with its wave where there are several.</summary>
    public string NameOf(VariantModel variant) => Set.IsSingleWave ? variant.Name : $"{Set.FindWave(variant.WaveId)?.Name ?? I2Loc.Get("Sets/ALL_WAVES_PREFIX")} – {variant.Name}";

    public string WaveName => Wave is null || Set.IsSingleWave ? "" : Wave.Wave?.Name ?? I2Loc.Get("Sets/ALL_WAVES_PREFIX");
}
