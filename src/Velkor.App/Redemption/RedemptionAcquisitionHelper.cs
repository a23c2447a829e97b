using Velkor.Collectibles;
using Velkor.Core.PropertyField;
using Velkor.Packs;
using Velkor.Services.Packs;
using Velkor.SetCollection;
using Velkor.Trophies;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>How an acquisition ended. Only <see cref="Failed"/> means that the person has nothing of it.</summary>
public enum AcquisitionOutcome
{
    /// <summary>The person has seen it all, or did not want to.</summary>
    Completed,

    /// <summary>The person went on to another screen from within the celebration.</summary>
    Left,

    /// <summary>What was granted is not celebrated, such as a mark in the profile, or a card that can't be shown now.</summary>
    Nothing,
    Failed,
}

/// <summary>
/// The one way for everything that is granted: it opens packs, shows what came, brings the profile up to date, and tells the rest of the app with
/// <see cref="RedemptionAcquiredEvent"/>.
/// </summary>
public static class RedemptionAcquisitionHelper
{
    /// <summary>True when the celebration was not left for another screen and there was something to celebrate.</summary>
    /// <param name="pack">The pack that is opened, where it lies now: there the celebration begins.</param>
    public static async Task<bool> AcquireAsync(RedemptionResponseData? data, IPropertyFieldWrapper? theme = null, Thing? pack = null) =>
        await Acquire(data, theme, pack) == AcquisitionOutcome.Completed;

    /// <summary>The same, for who must know whether the person got something.</summary>
    public static async Task<AcquisitionOutcome> Acquire(RedemptionResponseData? data, IPropertyFieldWrapper? theme = null, Thing? pack = null)
    {
        if (data is null) return AcquisitionOutcome.Failed;
        var packs = data.PackInstanceIds?.Keys.ToList() ?? [];
        var lift = packs.Count > 0 ? RedemptionCelebrationManager.Instance?.Lift(pack) : null;
        // packs that have waited come without a profile
        var opened = packs.Count > 0 ? await Open(packs, lift is null, areNew: data.UserProfile is not null) : new OpenPacksResponse();
        if (opened is null)
        {
            lift.Live()?.PutBack();
            lift = null;
        }
        List<ContainerRedemptionSequenceData> containers = [.. (opened?.OpenPacksInstanceData ?? []).Select(one => Reveal(one, opened!.PackDefinitions))];
        var besides = opened?.RedemptionResponse;
        CollectibleInstanceModel[] instances = [.. data.CollectibleInstances ?? [], .. besides?.CollectibleInstances ?? []];
        if (instances.Length > 0 && await GetCardInstanceCollectibleContainer(instances, lift is null) is { } loose) containers.Add(loose);

        var cards = containers.SelectMany(static container => container.Collectibles).ToList();
        var tracker = new SetProgressTracker();
        foreach (var card in cards) tracker.AddInputElement(card);
        var celebration = new RedemptionCelebrationData
        {
            CollectibleContainers = containers,
            CustomizationUnlocks = data.CustomizationUnlocks ?? [],
            Trophies = [.. (data.Trophies ?? []).Concat(besides?.Trophies ?? []).Select(static trophy => new TrophyModel(trophy))],
            Coins = data.Coins,
            Gems = data.Gems,
            Tickets = data.Tickets,
            XP = data.Xp,
            SetTracker = tracker,
            Theme = theme,
            Lift = lift,
        };
        var isUnseen = celebration.IsEmpty && instances.Length == 0 && data.ProfileTagsAdded is not { Count: > 0 };
        if (isUnseen && packs.Count == 0)
        {
            GELog.LogError($"RedemptionAcquisitionHelper.Acquire() No packs or currency came from this redemption! redemptionData={data}");
            return AcquisitionOutcome.Failed;
        }
        // packs that have waited go on waiting: nothing is new
        if (isUnseen && data.UserProfile is null) return AcquisitionOutcome.Failed;
        _ = tracker.Execute();
        try
        {
            // its packs stay sealed and wait, and the person knows; what was paid for them is gone all the same
            if (isUnseen) return AcquisitionOutcome.Failed;
            if (celebration.IsEmpty) return AcquisitionOutcome.Nothing;
            return await RedemptionCelebrationManager.Play(celebration) ? AcquisitionOutcome.Completed : AcquisitionOutcome.Left;
        }
        finally
        {
            // the reward was granted, however much of it was seen
            ProfileManager.Instance?.UpdateCurrentUserProfile(data.UserProfile);
            GlobalEventDispatcher.Existing.dispatcher.Dispatch(new RedemptionAcquiredEvent(
                cards, data.Coins, data.Gems, data.Xp, data.Tickets, data.CustomizationUnlocks, data.UserCustomization, celebration.Trophies));
            if (data.Coins > 0) AnalyticsManager.Instance?.CurrencyGiven("coins", data.Coins);
            if (data.Gems > 0) AnalyticsManager.Instance?.CurrencyGiven("gems", data.Gems);
            if (data.Xp > 0) AnalyticsManager.Instance?.Track("progressions.xp_gained", "xp", $"{data.Xp}");
        }
    }

    /// <summary>Opens all packs of a grant; none when that failed. They stay sealed then, and wait.</summary>
    /// <param name="saysWait">Whether the window says that one has to wait.</param>
    /// <param name="areNew">Whether the person has only just got them.</param>
    static async Task<OpenPacksResponse?> Open(IReadOnlyCollection<string> packs, bool saysWait, bool areNew)
    {
        var answer = await Cover(() => PacksService.Instance.OpenPacksAsync(packs, areNew), saysWait);
        // the request has told what went wrong
        if (answer is null) GELog.LogWarning("Failed to open redemption response!");
        return answer;
    }

    static ContainerRedemptionSequenceData Reveal(OpenPacksResponseInstanceData opened, Dictionary<string, PackDefinitionModel>? definitions)
    {
        var cards = CollectibleManager.CreateCollectibleModelsFromData(
            opened.CollectibleInstances?.Select(static instance => instance.CollectibleDefinition).OfType<UnopenableCollectibleDefinitionDTO>(), ProfileManager.Existing.ProfileId);
        var id = opened.PackInstance?.PackId ?? "";
        if (definitions?.GetValueOrDefault(id) is { } pack) return new(cards, pack.Container ?? "", pack.PackOpeningImage, pack.Material) { Pack = pack };
        GELog.LogError($"RedemptionAcquisitionHelper.Acquire() Unable to find pack definition for {id}!!");
        return new(cards, "");
    }

    /// <summary>Cards that came without a pack; a copy each. None when they could not be fetched: they are the person's all the same, who is told so.</summary>
    public static async Task<ContainerRedemptionSequenceData?> GetCardInstanceCollectibleContainer(IReadOnlyCollection<CollectibleInstanceModel> instances, bool saysWait = true)
    {
        var ids = instances.Select(static instance => instance.CollectibleDefinitionId).OfType<string>().ToList();
        // what is remembered of them has another count now
        CollectibleManager.Existing.RemoveCollectiblesFromCache(ids);
        var found = await Cover(() => NetworkUtility.Insist(() => CollectibleManager.Existing.FetchCollectiblesById([.. ids.Distinct()], null, default)), saysWait);
        if (!found.HasData) PopupManager.Instance?.Instantiate(I2Loc.GetPlural("Rewards/IN_COLLECTION", ids.Count));
        List<CollectibleModel> cards = [.. ids.Select(id => found.Data?.GetValueOrDefault(id)).OfType<CollectibleModel>()];
        return cards.Count == 0 ? null : new ContainerRedemptionSequenceData(cards, ContainerRedemptionSequenceData.LooseCards);
    }

    // nothing covers what is celebrated meanwhile
    static Task<T> Cover<T>(Func<Task<T>> work, bool saysWait) =>
        RedemptionCelebrationManager.Instance is { IsPlaying: true } ? work() : Busy.While(work, saysWait);
}
