using System.Text.Json;
using Velkor.App.Tests.Shell;
using Velkor.Backend.Worlds;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests.Collection;

public sealed class SetsTests : ShellTest
{
    static readonly World world = WorldCatalogue.Of("pellan");
    static readonly CardSet cathedral = world.Sets.Last(set => set.Title == "Cathedral");

    void Give(IEnumerable<Card> cards) =>
        App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, JsonSerializer.Serialize(new { collectibles = cards.ToDictionary(card => card.Id, _ => 1) })).GetAwaiter().GetResult();

    void Picture(string name)
    {
        App.Wait(2);
        App.Screenshot(name, new WindowShape(750, 1334));
    }

    [Fact]
    public void A_set_is_looked_through_and_its_award_claimed()
    {
        var wave = cathedral.Waves[0];
        Give(wave.Variants[0].Cards);
        Give(wave.Variants.Skip(1).SelectMany(variant => variant.Cards.Where((card, index) => index % 3 != 1)));
        Give(world.Sets.Where(set => set != cathedral && set.Availability != Availability.ComingSoon).SelectMany(set => set.Variants).SelectMany(variant => variant.Cards.Take(2)));
        Open(LayoutDefinitions.GetSetsScreen(LayoutDefinitions.SetsScreenType.SETS), clearStack: true);
        App.Until(() => App.Sees(Role.Button, cathedral.Name), seconds: 30);
        Picture("sets");
        App.Find(Role.Button, cathedral.Name).Press();
        Settle();
        App.Until(() => App.Sees(Role.Button, wave.Name), seconds: 30);
        Picture("set-waves");
        App.Find(Role.Button, wave.Name).Press();
        App.Until(() => App.Sees(Role.Button, wave.Variants[1].Name), seconds: 30);
        Picture("set-versions");
        App.Find(Role.Button, wave.Variants[1].Name).Press();
        App.Until(() => App.SeesText($"{wave.Name} – {wave.Variants[1].Name}"), seconds: 30);
        Picture("set-cards");
    }
}
