using Velkor.Backend.Collection;
using Velkor.Backend.Queries;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Trophies;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Packs;

internal static class PackRoutes
{
    /// <summary>More than anybody opens at a time; the rest waits.</summary>
    const int MostAtOnce = 100;

    public static void AddTo(RouteTable routes)
    {
        routes.Read("packs://pack_definitions/find", FindDefinitions);
        routes.Read("packs://pack_instances/find", static (call, store) =>
            new { PackInstances = PackInstance.SealedOf(store, WorldCatalogue.Of(call.App), call.Profile).Select(PackRecords.Of) });
        routes.Read(
            "packs://pack_instances/unopened_count", static (call, store) => new { Count = PackInstance.SealedOf(store, WorldCatalogue.Of(call.App), call.Profile).Count }, method: "GET");
        routes.Change("packs://pack_instances/open", Open);
    }

    static object FindDefinitions(Call call, Store store)
    {
        var world = WorldCatalogue.Of(call.App);
        var ids = Query.Wanted(call.Body, "id") ?? throw Refusal.MissingField("id");
        var packs = ids.Distinct().Select(PackCatalogue.Of(world).Find).OfType<PackDefinition>();
        return new { PackDefinitions = packs.Select(pack => PackRecords.Of(store, world, pack, call.Language, call.Now)) };
    }

    // The cards are counted when all packs are open: clients tell new ones by it.
    static object Open(Call call, Store store)
    {
        var world = WorldCatalogue.Of(call.App);
        var ids = call.Body.TextsOrNone("pack_instance_ids") ?? throw Refusal.MissingField("pack_instance_ids");
        if (ids.Count > MostAtOnce) throw Refusal.WrongField("pack_instance_ids");
        var opened = ids.Distinct().Select(id => PackInstance.Open(store, world, call.Profile, id, call.Now)).ToArray();
        // What the cards have earned; its time finds it, so that who lost the answer is told again.
        var times = opened.Select(static instance => instance.OpenedAt?.ToUnixTimeMilliseconds()).ToHashSet();
        var trophies = TrophyInstance.Of(store, world, call.Profile).Where(trophy => times.Contains(trophy.CreatedAt.ToUnixTimeMilliseconds())).ToArray();
        var binder = Binder.Of(store, call.Profile, call.Profile, call.Now);
        return new
        {
            InstanceData = opened.Select(instance => new
            {
                PackInstance = PackRecords.Of(instance),
                CollectibleInstances = instance.Cards!.Select(card => binder.Show(card).ToInstance()),
            }),
            PackDefinitions = opened.Select(static instance => instance.Pack).Distinct()
                .ToDictionary(static pack => pack.Id, pack => PackRecords.Of(store, world, pack, call.Language, call.Now)),
            RedemptionResponse = trophies.Length == 0 ? null : new
            {
                TrophyInstances = trophies.Select(trophy => trophy.ToRecord(call.Language)),
                CollectibleInstances = trophies.Select(trophy => trophy.KeepsakeOf(world)).OfType<Card>().Select(card => binder.Show(card).ToInstance()),
            },
        };
    }
}
