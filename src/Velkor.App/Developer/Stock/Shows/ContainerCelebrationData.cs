using Velkor.Collectibles;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>The plan of a show that opens packs: the timelines of each kind of pack, and of what happens to its cards.</summary>
public sealed class ContainerCelebrationData : DirectorSetSequenceData
{
    public const string COLLECTIBLE_FX_GROUP = "CollectibleFX", PARALLEL_FX_GROUP = "ParallelFX", STATUS_FX_GROUP = "StatusFX", NEW_COLLECTIBLE_KEY = "New";

    readonly Dictionary<(int Container, int Card), int> copiesToCome = [];

    public ContainerCelebrationData(IReadOnlyList<ContainerRedemptionSequenceData> containers, string? theme)
    {
        ContainerData = containers;
        var left = containers.SelectMany(static container => container.Collectibles).CountBy(static card => card.Id).ToDictionary();
        for (var i = 0; i < containers.Count; i++)
        {
            AddGroup(containers[i].Key, theme, "CamIn", "CamOut", "BGOpen", "BGClose", "ContainerOpen", "ContainerClose", "RigShow", "RigNext", "RigHide");
            foreach (var (at, card) in containers[i].Collectibles.Index())
            {
                copiesToCome[(i, at)] = --left[card.Id];
                foreach (var (group, key) in GetFxKeys(i, at)) AttemptToAddKey(group, key);
            }
        }
    }

    public IReadOnlyList<ContainerRedemptionSequenceData> ContainerData { get; }

    /// <summary>The timelines for a card when it is seen: that it is new, what its version is, and how it is celebrated itself.</summary>
    public IEnumerable<(string Group, string Key)> GetFxKeys(int container, int at) => GetFxKeys(ContainerData[container].Collectibles[at], copiesToCome[(container, at)]);

    /// <param name="duplicateCount">How many more copies of the card come after this one; what is owned includes all of them.</param>
    public static IEnumerable<(string Group, string Key)> GetFxKeys(CollectibleModel card, int duplicateCount)
    {
        if (card.OwnedCount - duplicateCount == 1) yield return (STATUS_FX_GROUP, NEW_COLLECTIBLE_KEY);
        if (card.Parallel?.Name is { Length: > 0 } version) yield return (PARALLEL_FX_GROUP, version);
        foreach (var key in card.CelebrationEffects ?? [])
            if (key != "") yield return (COLLECTIBLE_FX_GROUP, key);
    }
}
