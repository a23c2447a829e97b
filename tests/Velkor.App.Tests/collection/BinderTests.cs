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
        App.Find(Role.Slider, "Pages").Press();
        App.Press(Key.Left);
        App.Until(() => Cards.Count > 0 && Cards.All(card => card.Model!.Year == year - 1 && card.LoadedSuccessfully), seconds: 60);
        Picture("binder-turned");
        App.Find(Role.Button, "Sort and filter").Press();
        App.Until(() => App.SeesText("Newest first"));
        Assert.True(App.SeesText("League"));
        Picture("binder-sort");
    }

    [Fact]
    public void Who_has_few_cards_sees_what_belongs_beside_them()
    {
        OpenBinder();
        var (owned, prints) = (Cards.FindAll(card => card.Model!.MyOwnedCount > 0), Cards.FindAll(card => card.Model!.MyOwnedCount == 0));
        Assert.NotEmpty(prints);
        Assert.All(prints, print => Assert.Equal(owned[0].Model!.Set!.SetId, print.Model!.Set!.SetId));
        Picture("binder-first");
        App.Find(Role.Button, "My cards").Press();
        App.Wait(0.5);
        App.Find(Role.Button, "Favourites").Press();
        App.Until(() => App.SeesText("No cards"));
    }

    [Fact]
    public void What_was_searched_for_is_offered_again()
    {
        Give(world.Cards.Where((card, index) => index % 20 == 0 && !card.IsAward && card.Set.Availability != Availability.ComingSoon));
        OpenBinder();
        static string NameOn(CollectibleController card) => world.Cards.First(known => known.Id == card.Model!.Id).Person.Name;
        var wanted = NameOn(Cards[0]);
        void AwaitFound() => App.Until(() => Cards.Count > 0 && Cards.TrueForAll(card => NameOn(card) == wanted && card.LoadedSuccessfully), seconds: 60);
        App.Find(Role.Button, "Search cards").Press();
        App.Type(wanted);
        App.Press(Key.Enter);
        AwaitFound();
        App.Find(Role.Button, "Clear the search").Press();
        App.Until(() => Cards.Exists(card => NameOn(card) != wanted), seconds: 60);
        Picture("binder-searches");
        App.FindObject($"{wanted}/Term").Press();
        AwaitFound();
        Picture("binder-found");
        Assert.False(App.Sees(Role.Button, "Forget this search"));
    }

    [Fact]
    public void New_cards_lie_on_the_table_at_home()
    {
        Give(world.Cards.Where((card, index) => index % 90 == 0 && !card.IsAward && card.Set.Availability != Availability.ComingSoon));
        Open(LayoutDefinitions.GetHomeScreen(), clearStack: true);
        App.Until(() => Cards.Count > 0 && Cards.All(card => card.LoadedSuccessfully), seconds: 60);
        Assert.True(App.SeesText("New in your collection"));
        Picture("home");
        App.Screenshot("home", new WindowShape(1600, 1000));
        App.FindAll(Role.Button).First(static button => button.Label == "View all").Press();
        App.Until(() => App.SeesText("My cards"));
    }
}
