using Velkor.Collectibles;
using Velkor.Packs;

namespace Velkor.Redemption;

/// <summary>Draws ahead what is seen when a pack is opened: its wrapper, a card of each version, and what else may be in it.</summary>
static class OpeningAhead
{
    public static async Task Rehearse(SceneObject place, CancellationToken token)
    {
        var cards = (await CollectibleManager.Existing.FindOneOfEachVersion(token)).Data;
        // without the backend it is left for later: whoever presses something ends this, and it begins anew
        if (cards is null) await Wait.Until(static () => false, token);
        if (cards is not { Count: > 0 }) return;
        var data = new RedemptionCelebrationData
        {
            CollectibleContainers = [new(cards, "") { Pack = new PackDefinitionModel { Image = GameConfig.HomePacks.FirstOrDefault() } }], Coins = 1, Gems = 1, Tickets = 1, XP = 1,
        };
        var room = CelebrationRoom.Make(place, data.CollectibleContainers[0].ArtAddress);
        await room.Rehearse(token);
        foreach (var step in await CelebrationPlan.Make(room, data, token))
        {
            step.Owner.Get<Group>()!.Alpha = 1;
            try
            {
                await step.Prepare(token);
                await step.Rehearse(token);
                await Wait.DrawnAhead(token);
            }
            finally
            {
                step.Cleanup();
            }
            step.Owner.Destroy();
        }
    }
}
