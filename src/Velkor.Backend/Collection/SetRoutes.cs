using Velkor.Backend.Requests;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Collection;

/// <summary>How far people are with the lists of the sets.</summary>
internal static class SetRoutes
{
    public static void AddTo(RouteTable routes) => routes.Read("collections://variants/summary", static (call, store) =>
    {
        var owned = Ownership.Of(store, call.Profile);
        var asked = (call.Body.TextsOrNone("variant_ids") ?? throw Refusal.MissingField("variant_ids")).ToHashSet();
        return new { Summaries = WorldCatalogue.Of(call.App).Sets.SelectMany(static set => set.Variants).Where(variant => asked.Contains(variant.Id)).Select(variant => Of(variant, owned)) };
    });

    static object Of(Variant variant, Dictionary<string, int> owned) => new
    {
        SetId = variant.Wave.Set.Id,
        SetName = variant.Wave.Set.Name,
        SetImage = variant.Wave.Set.Image,
        WaveId = variant.Wave.Id,
        WaveName = variant.Wave.Name,
        VariantId = variant.Id,
        VariantName = variant.Name,
        MaxCardCount = variant.Cards.Count,
        OwnedCollectibles = variant.Cards.Count(card => owned.GetValueOrDefault(card.Id) > 0),
    };
}
