using Velkor.Backend.Worlds;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests.Collection;

public sealed class OthersCollectionTests : CollectionTest
{
    [Fact]
    public void What_somebody_else_has_is_found_on_their_page()
    {
        using var other = App.NewClient();
        App.Meanwhile(other.BecomeGuest);
        Give(new { collectibles = OneIn(60).ToDictionary(card => card.Id, _ => 2), trophies = World.Trophies.Take(3).Select(trophy => trophy.Id) }, other.Profile);
        var person = new ProfileViewModel(App.Await(() => ProfileManager.Existing.FetchProfile(other.Profile!))!);
        Open(LayoutDefinitions.GetOtherUserProfileScreen(person));
        App.Until(() => App.Sees(Role.Button, "3 Trophies"), seconds: 30);
        App.Wait(0.5);
        App.Screenshot("person", new WindowShape(750, 1334));
        App.FindAll(Role.Button).First(static button => button.Label.StartsWith("Score ", StringComparison.Ordinal)).Press();
        App.Until(() => App.SeesText("cards in"), seconds: 30);
        App.Wait(0.5);
        App.Screenshot("person-score", new WindowShape(750, 1334));
        App.Find(Role.Button, "OK").Press();
        App.Wait(0.5);
        App.FindAll(Role.Button).First(static button => button.Label.EndsWith(" Cards", StringComparison.Ordinal)).Press();
        Settle();
        UntilCardsAreSeen();
        Assert.All(Cards, card => Assert.Equal(other.Profile, card.Model!.OwnerProfileID));
        Cards[0].Owner.GetBelow<Button>()!.Click();
        Settle();
        App.Until(() => App.Sees(Role.Button, "Look closely"), seconds: 30);
        Assert.True(App.SeesText(person.Username));
    }
}
