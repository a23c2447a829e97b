using Velkor.Collectibles;
using Velkor.Services.SetCollection;
using Velkor.Settings;

namespace Velkor.SetCollection;

/// <summary>Works out how far granted cards have brought the lists that they belong to. One for each grant.</summary>
public sealed class SetProgressTracker
{
    readonly Dictionary<string, HashSet<string>> variantIds = [];
    readonly Dictionary<string, (int Granted, int Owned)> cards = [];
    Task<IReadOnlyList<SetProgressDataStore>>? result;

    /// <summary>Whether there is, or may still come, something to show.</summary>
    public bool HasOutputData => result is { IsCompleted: false } or { IsCompletedSuccessfully: true, Result.Count: > 0 };

    /// <summary>One entry for each copy. The award of a list is none of the cards that complete it.</summary>
    public void AddInputElement(CollectibleModel card)
    {
        if (card.IsAward || card.Set?.VariantId is not { Length: > 0 } variant) return;
        if (!variantIds.TryGetValue(variant, out var known)) variantIds[variant] = known = [];
        known.Add(card.Id);
        cards[card.Id] = (cards.GetValueOrDefault(card.Id).Granted + 1, card.OwnedCount);
    }

    /// <summary>Begins to work it out; nobody need wait for it.</summary>
    public Task<IReadOnlyList<SetProgressDataStore>> Execute() => result ??= AppSettings.GetEnabledForSetting(AppSettings.PROGRESS_SUMMARY_ENABLED) && variantIds.Count > 0 ? Ask() : GetNothing();

    /// <summary>What came of it; nothing when it was never begun.</summary>
    public Task<IReadOnlyList<SetProgressDataStore>> GetExecuteTask() => result ?? GetNothing();

    static Task<IReadOnlyList<SetProgressDataStore>> GetNothing() => Task.FromResult<IReadOnlyList<SetProgressDataStore>>([]);

    async Task<IReadOnlyList<SetProgressDataStore>> Ask()
    {
        var summaries = await SetCollectionService.Instance.GetVariantsSummary([.. variantIds.Keys]) ?? [];
        foreach (var summary in summaries)
        {
            const string Shown = "store.purchase.set_progress_bar_displayed";
            AnalyticsManager.Instance?.Track(
                Shown, "set_id", summary.SetId, "set_name", summary.SetName, "variant_name", summary.VariantName, "variant_id", summary.VariantId);
        }
        List<SetProgressDataStore> sets = [.. summaries.GroupBy(static summary => summary.SetId).Select(set => new SetProgressDataStore([.. set.Select(Compare)]))];
        foreach (var model in sets.SelectMany(static set => set.VariantData).Where(static model => model is { ProgressChange: > 0, IsComplete: true }))
        {
            const string Completed = "store.purchase.completed_set";
            AnalyticsManager.Instance?.Track(Completed, "set_id", model.SetId, "set_name", model.SetName);
        }
        return sets;
    }

    /// <summary>A card counts as new when every copy that the person has came just now.</summary>
    VariantProgressModel Compare(VariantSummaryData summary) => new(summary, summary.OwnedCount
        - variantIds.GetValueOrDefault(summary.VariantId, []).Count(card => cards[card] is var (granted, owned) && granted >= owned));
}

/// <summary>What has changed in one set.</summary>
public sealed record SetProgressDataStore(IReadOnlyList<VariantProgressModel> VariantData);
