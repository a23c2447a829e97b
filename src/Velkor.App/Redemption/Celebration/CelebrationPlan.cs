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
        var points = data.HasProgressData && ConfigManager.Get(ConfigSection.Celebrations, "showXPRedemptions", true) ? data.XP : 0;
        // points alone are too little for a page of their own
        var areBesideCards = cards.Count > 0 && !data.HasCurrencyData;
        var last = data.CollectibleContainers.LastOrDefault(static container => container.Collectibles.Count > 0);
        foreach (var container in data.CollectibleContainers)
            plan.Add(new CardsStep { Room = room, Container = container, Tracker = tracker, Points = areBesideCards && container == last ? points : 0 });
        List<Amount> amounts =
        [
            new(data.Coins, "Rewards/COINS", "coin"), new(data.Gems, "Rewards/GEMS", "gem"), new(data.Tickets, "Rewards/TICKETS", "ticket"),
            new(areBesideCards ? 0 : points, "Rewards/XP"),
        ];
        amounts.RemoveAll(static amount => amount.Count <= 0);
        if (amounts.Count > 0) plan.Add(new AmountStep { Room = room, Amounts = amounts });
        if (data.HasCustomizationData) plan.AddUnlocks(await Unlocks.Current.Find(data.CustomizationUnlocks, token));
        foreach (var trophy in data.Trophies)
            plan.Add(new ThingStep { Room = room, Heading = I2Loc.Get("Rewards/TROPHY"), Name = trophy.Name ?? "", Words = trophy.Won, Address = URLs.GetFullSizeTrophyImageUrl(trophy.Image), Sound = Sound.Trophy });
        if (data is not { HasSetProgress: true, SetTracker: { } sets }) return plan.steps;
        plan.Add(new ProgressStep { Room = room, SetTracker = sets });
        plan.Add(new CompleteStep { Room = room, SetTracker = sets, Granted = cards });
        return plan.steps;
    }

    /// <summary>What somebody still wants to know who has had enough of the rest.</summary>
    public static List<CelebrationStep> MakeEnd(CelebrationRoom room, RedemptionCelebrationData data, bool hasUnseenCards)
    {
        var plan = new CelebrationPlan(room);
        var cards = data.CollectibleContainers.SelectMany(static container => container.Collectibles).ToList();
        if (hasUnseenCards && cards.Count > 1) plan.Add(new AllCardsStep { Room = room, Cards = cards });
        if (data is { HasSetProgress: true, SetTracker: { } sets }) plan.Add(new CompleteStep { Room = room, SetTracker = sets, Granted = cards });
        return plan.steps;
    }

    void AddUnlocks(IReadOnlyList<UnlockedItem> items)
    {
        foreach (var face in items.Where(static item => item.Picture is not null))
            Add(new ThingStep { Room = room, Heading = I2Loc.Get("Rewards/AVATAR"), Name = face.Name, Address = face.Picture, Sound = Sound.Claim, PutOn = face.PutOn });
        // one title may be for both places
        var titles = items.Where(static item => item.Picture is null).DistinctBy(static item => item.Name).ToList();
        if (titles.Count > 0) Add(new TitlesStep { Room = room, Titles = [.. titles.Select(static title => title.Name)], PutOn = titles.Count == 1 ? titles[0].PutOn : null });
    }

    void Add(CelebrationStep step)
    {
        var item = room.Place.New(step.GetType().Name).Fill();
        // drawn, but not seen: what is drawn for the first time takes long
        item.Add<Group>().Alpha = RedemptionCelebrationManager.Unseen;
        steps.Add(item.Add(step));
    }
}
