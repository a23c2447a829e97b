using Velkor.Backend.Economy;
using Velkor.Backend.Packs;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Tests.Economy;

public sealed class TrackTests : BackendTest
{
    [Fact]
    public async Task Whoever_listens_hears_of_a_pack_while_it_is_opened()
    {
        var me = (await Client.BecomeGuest()).Profile!;
        var world = WorldCatalogue.Of("pellan");
        using var store = new Store(Path.Combine(Folder, "state.db"), readOnly: false);
        var heard = new List<(DeedKind Kind, int Times, int Owned)>();
        store.Heard = (store, deed) => heard.Add((deed.Kind, deed.Count, (int)Profile(store, me)));
        var pack = PackInstance.SealedOf(store, world, me)[0];

        store.Begin();
        PackInstance.Open(store, world, me, pack.Id, Clock.GetUtcNow());
        PackInstance.Open(store, world, me, pack.Id, Clock.GetUtcNow());

        Assert.Equal([(DeedKind.OpenedPack, 1, 10), (DeedKind.GotCard, 5, 10)], heard);
        Assert.Equal((1, 10), (Track.CountOf(store, me, DeedKind.OpenedPack), Track.CountOf(store, me, DeedKind.GotCard)));
        store.RollBack();
        Assert.Equal((0, 5), (Track.CountOf(store, me, DeedKind.OpenedPack), Track.CountOf(store, me, DeedKind.GotCard)));
    }

    [Fact]
    public void Everything_that_people_do_has_its_own_words()
    {
        var words = Enum.GetValues<DeedKind>().Select(static kind => kind.Words()).ToList();

        Assert.All([words.Select(static word => word.OfMissions), words.Select(static word => word.OfCampaigns)],
            static column => Assert.Distinct(column.OfType<string>()));
    }

    static long Profile(Store store, string id) => Accounts.Profile.Find(store, id)!.CardCount;
}
