using Velkor.Redemption;

namespace Velkor.Crafting;

/// <summary>Cards that become something else, and how far the person is with it.</summary>
public sealed class Craft(CraftData data, CraftRunData? run, CraftStockData? stock)
{
    static DateTime Now => AppRun.Current.Clock.GetUtcNow().UtcDateTime;

    CraftRequirementsData? Needs => data.Recipe?.Requirements;

    public string Id => data.Id;
    public string Name => data.Name ?? "";
    public TimeSpan Duration => TimeSpan.FromSeconds(data.DurationSeconds);
    public bool ShowReward => data.ShowReward;

    public IReadOnlyList<string> Parallels => Needs?.Parallels ?? [];
    public IReadOnlyList<string> Tags => Needs?.Tags ?? [];
    public IReadOnlyList<string> Years => Needs?.Years ?? [];

    /// <summary>Certain cards that it takes, with the copies of each; none where any will do that fit.</summary>
    public IReadOnlyDictionary<string, int> Cards { get; } =
        (data.Recipe?.Requirements?.Definitions ?? []).SelectMany(static part => part).GroupBy(static card => card.Key).ToDictionary(static card => card.Key, static card => card.First().Value);

    /// <summary>There is nothing to choose.</summary>
    public bool IsAutoCraft => Parallels.Count == 0 && Tags.Count == 0 && Cards.Count > 0;

    public int Required => IsAutoCraft ? Cards.Values.Sum() : Needs?.NumRequired ?? 0;

    /// <summary>What the person has for it. Of several certain cards none makes up for another.</summary>
    public int Owned => IsAutoCraft ? Cards.Sum(card => Cards.Count == 1 ? OwnedOf(card.Key) : Math.Min(OwnedOf(card.Key), card.Value)) : stock?.InstanceCount ?? 0;

    public int OwnedOf(string card) => stock?.CollectibleDefinitionIds?.GetValueOrDefault(card) ?? 0;

    public int NumCompleted => run?.NumCompleted ?? 0;
    public bool NotStarted => run is null or { State: "not started" };

    /// <summary>The backend has said that it is being made, and its end has not come since.</summary>
    public bool IsCrafting => run is { State: "crafting" } && run.EndsAt > Now;
    public bool IsClaimable => IsLost || run is { State: "claimable" } || run is { State: "crafting" } && !IsCrafting;
    public DateTime? EndsAt => run?.EndsAt;

    /// <summary>What fetching it is called. While the answer to the last time is lost, that is asked for again: see <see cref="RewardClaim"/>.</summary>
    public string Press => PressOf(IsLost ? NumCompleted - 1 : NumCompleted);
    bool IsLost => RewardClaim.IsLost(PressOf(NumCompleted - 1));
    string PressOf(int number) => $"craft {Id} number {number}";

    /// <summary>Whether another craft has to be done first, or more often.</summary>
    internal bool IsWaiting { get; set; }

    /// <summary>Which one that is; none when it is offered no longer.</summary>
    public Craft? Parent { get; internal set; }
    public bool IsLocked => IsWaiting && NotStarted;

    /// <summary>How often it can still be done; none where there is no limit.</summary>
    public int? Left => data.NumTimesAllowed - NumCompleted;
    public bool IsUsedUp => Left <= 0 && NotStarted && !IsLost;

    public bool CanStart => NotStarted && !IsLocked && !IsUsedUp && Owned >= Required;

    /// <summary>The gems that finish it at once; none where that can't be done.</summary>
    public int? SkipCost => data.CanPayOff ? data.PayOffCost?.Gems : null;

    public Redeemable Redeemable { get; } = new(run?.Redeemable ?? data.Recipe?.Redeemable, null);

    /// <summary>Takes over how far it is by now, as the answer to what the person has just done says.</summary>
    public void Learn(CraftRunData? now) => run = now ?? run;

    internal IReadOnlyDictionary<string, int> Parents => data.ParentCrafts ?? [];
}

/// <summary>Crafts that lie side by side.</summary>
public sealed record CraftSet(string Id, string Title, DateTime? ExpiresAt, IReadOnlyList<Craft> Crafts)
{
    public bool IsExpired => ExpiresAt <= AppRun.Current.Clock.GetUtcNow().UtcDateTime;
}

/// <summary>Which crafts somebody wants to see.</summary>
public enum CraftFilter { All, Claimable, Running }

/// <summary>All that can be made, as the backend has told it.</summary>
public sealed class CraftingHub
{
    public CraftingHub(CraftingHubData data, IReadOnlyDictionary<string, CraftStockData> stock)
    {
        var runs = (data.CurrentCrafts ?? []).ToDictionary(static run => run.Id);
        Sets = [.. (data.CraftingSets ?? []).OrderBy(static set => set.CraftingSetOrder).Select(set => new CraftSet(set.Id, set.Title ?? "", set.ExpiresAt,
            [.. (set.Crafts ?? []).OrderBy(craft => set.DefinitionOrder?.GetValueOrDefault(craft.Id)).Select(craft => new Craft(craft, runs.GetValueOrDefault(craft.Id), stock.GetValueOrDefault(craft.Id)))]))];
        var all = Sets.SelectMany(static set => set.Crafts).ToList();
        foreach (var craft in all)
        {
            var first = craft.Parents.Where(parent => (runs.GetValueOrDefault(parent.Key)?.NumCompleted ?? 0) < parent.Value).Select(static parent => parent.Key).ToList();
            (craft.IsWaiting, craft.Parent) = (first.Count > 0, all.Find(other => first.Contains(other.Id)));
        }
    }

    public IReadOnlyList<CraftSet> Sets { get; }

    /// <summary>What is left of it: nothing that is used up, and of a set that has ended only what is still to be fetched.</summary>
    /// <param name="search">Part of the name of a set or craft.</param>
    public IReadOnlyList<CraftSet> Find(CraftFilter filter, string search)
    {
        bool IsWanted(CraftSet set, Craft craft) => !craft.IsUsedUp && !(set.IsExpired && craft.NotStarted)
            && (filter == CraftFilter.All || (filter == CraftFilter.Claimable ? craft.IsClaimable : craft.IsCrafting)) && UIUtility.Finds(search, set.Title, craft.Name);
        return [.. Sets.Select(set => set with { Crafts = [.. set.Crafts.Where(craft => IsWanted(set, craft))] }).Where(static set => set.Crafts.Count > 0)];
    }
}
