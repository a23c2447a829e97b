using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>What is celebrated, in its order: cards, coins, gems and tickets, points, faces, titles, trophies, and how far the sets have come.</summary>
sealed class CelebrationPlan(CelebrationRoom room)
{
    readonly List<CelebrationStep> steps = [];

    public static async Task<List<CelebrationStep>> Make(CelebrationRoom room, RedemptionCelebrationData data, CancellationToken token)
    {
        var plan = new CelebrationPlan(room);
        var cards = data.CollectibleContainers.SelectMany(static container => container.Collectibles).ToList();
        if (data.Theme?.GetProperyFieldModel<CampaignThemeModel.Property>() is { } journey) plan.Add(new JourneyStep { Room = room, Theme = journey });
        var tracker = new NewCollectibleTracker(cards);
        var last = data.CollectibleContainers.LastOrDefault(static container => container.Collectibles.Count > 0);
        foreach (var container in data.CollectibleContainers)
            plan.Add(new CardsStep { Room = room, Container = container, Tracker = tracker, Points = container == last ? PointsOf(data).OnCards : 0 });
        foreach (var step in await plan.FindBesides(data, token)) plan.Add(step);
        if (data is not { HasSetProgress: true, SetTracker: { } sets }) return plan.steps;
        plan.Add(new ProgressStep { Room = room, SetTracker = sets });
        plan.Add(new CompleteStep { Room = room, SetTracker = sets, Granted = cards });
        return plan.steps;
    }

    /// <summary>What somebody still wants to know who has had enough of the rest.</summary>
    /// <param name="unseen">How many steps were still to come of what is no card.</param>
    public static async Task<List<CelebrationStep>> MakeEnd(CelebrationRoom room, RedemptionCelebrationData data, bool hasUnseenCards, int unseen, CancellationToken token)
    {
        var plan = new CelebrationPlan(room);
        var cards = data.CollectibleContainers.SelectMany(static container => container.Collectibles).ToList();
        if (hasUnseenCards && cards.Count > 1) plan.Add(new AllCardsStep { Room = room, Cards = cards });
        if (unseen > 0)
            foreach (var step in (await plan.FindBesides(data, token)).TakeLast(unseen)) plan.Add(step);
        if (data is { HasSetProgress: true, SetTracker: { } sets }) plan.Add(new CompleteStep { Room = room, SetTracker = sets, Granted = cards });
        return plan.steps;
    }

    /// <summary>Points alone are too little for a page of their own, and stand with the cards.</summary>
    static (int OnCards, int Apart) PointsOf(RedemptionCelebrationData data)
    {
        var points = data.HasProgressData && ConfigManager.Get(ConfigSection.Celebrations, "showXPRedemptions", true) ? data.XP : 0;
        return !data.HasCurrencyData && data.CollectibleContainers.Any(static container => container.Collectibles.Count > 0) ? (points, 0) : (0, points);
    }

    /// <summary>The steps for what is no card.</summary>
    async Task<List<CelebrationStep>> FindBesides(RedemptionCelebrationData data, CancellationToken token)
    {
        List<CelebrationStep> found = [];
        List<Amount> amounts =
        [
            new(data.Coins, "Rewards/COINS", "coin"), new(data.Gems, "Rewards/GEMS", "gem"), new(data.Tickets, "Rewards/TICKETS", "ticket"),
            new(PointsOf(data).Apart, "Rewards/XP"),
        ];
        amounts.RemoveAll(static amount => amount.Count <= 0);
        if (amounts.Count > 0) found.Add(new AmountStep { Room = room, Amounts = amounts });
        if (data.HasCustomizationData) found.AddRange(StepsOf(await Unlocks.Current.Find(data.CustomizationUnlocks, token)));
        foreach (var trophy in data.Trophies)
            found.Add(new ThingStep { Room = room, Heading = I2Loc.Get("Rewards/TROPHY"), Name = trophy.Name ?? "", Words = trophy.Won, Address = URLs.GetFullSizeTrophyImageUrl(trophy.Image), Sound = Sound.Trophy });
        return found;
    }

    IEnumerable<CelebrationStep> StepsOf(IReadOnlyList<UnlockedItem> items)
    {
        foreach (var face in items.Where(static item => item.Picture is not null))
            yield return new ThingStep { Room = room, Heading = I2Loc.Get("Rewards/AVATAR"), Name = face.Name, Address = face.Picture, Sound = Sound.Claim, PutOn = face.PutOn };
        // one title may be for both places
        var titles = items.Where(static item => item.Picture is null).DistinctBy(static item => item.Name).ToList();
        if (titles.Count > 0) yield return new TitlesStep { Room = room, Titles = [.. titles.Select(static title => title.Name)], PutOn = titles.Count == 1 ? titles[0].PutOn : null };
    }

    void Add(CelebrationStep step)
    {
        var item = room.Place.New(step.GetType().Name).Fill();
        // drawn, but not seen: what is drawn for the first time takes long
        item.Add<Group>().Alpha = RedemptionCelebrationManager.Unseen;
        steps.Add(item.Add(step));
    }
}
