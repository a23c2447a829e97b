using System.Text.Json;
using Velkor.App.Tests.Shell;
using Velkor.Backend.Worlds;
using Velkor.Collectibles;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests.Collection;

public sealed class BinderTests : ShellTest
{
    static readonly World world = WorldCatalogue.Of("pellan");

    List<CollectibleController> Cards => App.Stage.Root.GetAllBelow<CollectibleController>().FindAll(card => card.Model is not null);

    void Give(IEnumerable<Card> cards, int copies = 1) =>
        App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, JsonSerializer.Serialize(new { collectibles = cards.ToDictionary(card => card.Id, _ => copies) })).GetAwaiter().GetResult();

    void OpenBinder()
    {
        Open(LayoutDefinitions.GetLocalUserCollectionScreen(), clearStack: true);
        App.Until(() => Cards.Count > 0 && Cards.All(card => card.LoadedSuccessfully), seconds: 60);
    }

    void Picture(string name)
    {
        App.Wait(0.5);
        App.Screenshot(name, new WindowShape(750, 1334));
    }

    [Fact]
    public void Cards_are_leafed_through()
    {
        Give(world.Cards.Where((card, index) => index % 9 == 0 && !card.IsAward && card.Set.Availability != Availability.ComingSoon), 1);
        Give(world.Cards.Where((card, index) => index % 60 == 0 && !card.IsAward && card.Set.Availability != Availability.ComingSoon), 2);
        OpenBinder();
        Picture("binder");
        App.Find(Role.Button, "My cards").Press();
        App.Wait(0.5);
        App.Find(Role.Button, "All cards").Press();
        App.Wait(1);
        App.Until(() => Cards.Count > 0 && Cards.All(card => card.LoadedSuccessfully), seconds: 60);
        Picture("binder-all");
        var year = Cards[0].Model!.Year;
        App.Find(Role.Tab, $"{year - 1}").Press();
        App.Until(() => Cards.Count > 0 && Cards.All(card => card.Model!.Year == year - 1 && card.LoadedSuccessfully), seconds: 60);
        Picture("binder-turned");
    }
}
