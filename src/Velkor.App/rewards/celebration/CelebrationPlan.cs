namespace Velkor.Redemption;

/// <summary>What is celebrated, in its order: cards, coins and gems, points, faces, titles, trophies, and how far the sets have come.</summary>
static class CelebrationPlan
{
    public static List<CelebrationStep> Make(CelebrationRoom room, RedemptionCelebrationData data)
    {
        var steps = new List<CelebrationStep>();
        var tracker = new NewCollectibleTracker(data.CollectibleContainers.SelectMany(static container => container.Collectibles));
        foreach (var container in data.CollectibleContainers) Add(new CardsStep { Room = room, Container = container, Tracker = tracker });
        if (data.Coins > 0) Add(new AmountStep { Room = room, Amount = data.Coins, Term = "Rewards/COINS", Heap = "coins", Thing = "coin" });
        if (data.Gems > 0) Add(new AmountStep { Room = room, Amount = data.Gems, Term = "Rewards/GEMS", Heap = "gems", Thing = "gem" });
        foreach (var trophy in data.Trophies)
            Add(new ThingStep { Room = room, Heading = I2Loc.Get("Rewards/TROPHY"), Name = trophy.Name ?? "", Address = URLs.GetFullSizeTrophyImageUrl(trophy.Image) });
        if (data is { HasSetProgress: true, SetTracker: { } sets }) Add(new ProgressStep { Room = room, SetTracker = sets });
        return steps;

        void Add(CelebrationStep step)
        {
            var item = room.Place.New(step.GetType().Name).Fill();
            // it gets ready out of sight
            item.Add(new Group { Alpha = steps.Count == 0 ? 1 : 0.002f });
            steps.Add(item.Add(step));
        }
    }
}
