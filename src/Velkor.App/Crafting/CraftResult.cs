using Velkor.Collectibles;
using Velkor.Packs;
using Velkor.Redemption;
using Velkor.UI;

namespace Velkor.Crafting;

/// <summary>What comes out of a craft: a card of which only the printing is known, anything else as itself, or nothing that anybody may see before.</summary>
static class CraftResult
{
    public static void Add(SceneObject place, Craft craft, IReadOnlyDictionary<string, PackDefinitionModel> packs)
    {
        if (craft.IsClaimable) place.AddGlow(Kit.LampLight.WithAlpha(0.6f), 300, 300, Point.Centre);
        var card = place.New("Card").Fill();
        if (!craft.ShowReward) card.AddFaceDown(null).Grey = craft.IsClaimable ? 0 : 0.7f;
        else if (PrintingOf(craft, packs) is { } printing)
        {
            var back = card.AddFaceDown(printing.Color, printing.Name ?? "");
            back.Owner.Fill();
            back.Grey = craft.IsClaimable ? 0 : 0.7f;
            return;
        }
        else card.Add(new RedeemableItemPanel { ItemHeight = place.Transform.Height, MaxItems = 1, HasCaptions = false, LayerTypes = [] }).Show(craft.Redeemable);
    }

    static ParallelModel? PrintingOf(Craft craft, IReadOnlyDictionary<string, PackDefinitionModel> packs) =>
        craft.Redeemable.Packs is { Count: 1 } one && packs.GetValueOrDefault(one.Keys.First())?.ParallelBuckets is [{ } bucket] ? CollectibleManager.Instance?.GetParallel(bucket.parallelID) : null;
}
