using System.Text.Json;
using Velkor.App.Tests.Shell;
using Velkor.Backend.Worlds;
using Velkor.Collectibles;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests.Collection;

public sealed class OthersCollectionTests : ShellTest
{
    static readonly World world = WorldCatalogue.Of("pellan");

    List<CollectibleController> Cards => App.Stage.Root.GetAllBelow<CollectibleController>().FindAll(card => card.Model is not null);

    [Fact]
    public void What_somebody_else_has_is_found_on_their_page()
    {
        using var other = App.NewClient();
        App.Meanwhile(other.BecomeGuest);
        var cards = world.Cards.Where((card, index) => index % 60 == 0 && !card.IsAward && card.Set.Availability != Availability.ComingSoon).ToDictionary(card => card.Id, _ => 2);
        App.Backend.Controls.Grant(other.Profile!, JsonSerializer.Serialize(new { collectibles = cards, trophies = world.Trophies.Take(3).Select(trophy => trophy.Id) })).GetAwaiter().GetResult();
        var person = new ProfileViewModel(App.Await(() => ProfileManager.Existing.FetchProfile(other.Profile!))!);
        Open(LayoutDefinitions.GetOtherUserProfileScreen(person));
        App.Until(() => App.Sees(Role.Button, "3 Trophies"), seconds: 30);
        App.Wait(0.5);
        App.Screenshot("person", new WindowShape(750, 1334));
        App.FindAll(Role.Button).First(static button => button.Label.EndsWith(" Score", StringComparison.Ordinal)).Press();
        App.Until(() => App.SeesText("cards in"), seconds: 30);
        App.Wait(0.5);
        App.Screenshot("person-score", new WindowShape(750, 1334));
        App.Find(Role.Button, "OK").Press();
        App.Wait(0.5);
        App.FindAll(Role.Button).First(static button => button.Label.EndsWith(" Cards", StringComparison.Ordinal)).Press();
        Settle();
        App.Until(() => Cards.Count > 0 && Cards.All(card => card.LoadedSuccessfully), seconds: 60);
        Assert.All(Cards, card => Assert.Equal(other.Profile, card.Model!.OwnerProfileID));
        Cards[0].Owner.GetBelow<Button>()!.Click();
        Settle();
        App.Until(() => App.Sees(Role.Button, "Look closely"), seconds: 30);
        Assert.True(App.SeesText(person.Username));
    }
}
