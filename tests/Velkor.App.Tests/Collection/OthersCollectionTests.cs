using System.Text.Json;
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

    [Fact]
    public void Whoever_looks_at_what_somebody_wishes_for_reads_whether_they_have_it_themselves()
    {
        using var other = App.NewClient();
        App.Meanwhile(other.BecomeGuest);
        var cards = OneIn(60).Take(2).ToList();
        Give(cards.Take(1), copies: 2);
        App.Meanwhile(() => other.Post("collectibles://collectible_binder/wishlist", JsonSerializer.Serialize(new { preferences = cards.ToDictionary(card => card.Id, _ => true) })));
        var person = new ProfileViewModel(App.Await(() => ProfileManager.Existing.FetchProfile(other.Profile!))!);
        foreach (var (card, said) in cards.Zip(["You have 2", "Not yours"]))
        {
            Open(LayoutDefinitions.GetOtherUserCardListScreen(person, ListSectionType.Wishlist));
            App.Until(() => App.Sees(Role.Button, card.Person.Name), seconds: 30);
            App.Find(Role.Button, card.Person.Name).Press();
            Settle();
            App.Until(() => App.SeesText(said), seconds: 30);
            Assert.True(App.SeesText(person.Username));
        }
    }
}
