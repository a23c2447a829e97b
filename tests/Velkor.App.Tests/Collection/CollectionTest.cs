using System.Text.Json;
using Velkor.App.Tests.Shell;
using Velkor.Backend.Worlds;
using Velkor.Collectibles;

namespace Velkor.App.Tests.Collection;

/// <summary>A guest at home, who gets cards and looks at them.</summary>
public abstract class CollectionTest(bool isMember = false) : ShellTest(isMember: isMember)
{
    protected static World World => WorldCatalogue.Of("pellan");

    /// <summary>The cards on the screen.</summary>
    protected List<CollectibleController> Cards => App.Stage.Root.GetAllBelow<CollectibleController>().FindAll(card => card.Model is not null);

    /// <summary>One card in so many of those that people can have.</summary>
    protected static IEnumerable<Card> OneIn(int cards) =>
        World.Cards.Where((card, index) => index % cards == 0 && !card.IsAward && card.Set.Availability != Availability.ComingSoon);

    protected void Give(IEnumerable<Card> cards, int copies = 1) => Give(new { collectibles = cards.ToDictionary(card => card.Id, _ => copies) });

    /// <param name="reward">Written as rewards are sent.</param>
    /// <param name="profile">Somebody else than the guest.</param>
    protected void Give(object reward, string? profile = null) =>
        App.Meanwhile(() => App.Backend.Controls.Grant(profile ?? ProfileManager.Existing.ProfileId, JsonSerializer.Serialize(reward)));

    protected void UntilCardsAreSeen(int least = 1) => App.Until(() => Cards.Count >= least && Cards.All(card => card.LoadedSuccessfully), seconds: 60);
}
