using Velkor.DisplayableItems;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Contests;

/// <summary>A tier of the heat index.</summary>
public sealed record ContestHeatIndexTierModel(string Id, string DisplayName, float HeatMultiplier, Color Color)
{
    public ContestHeatIndexTierModel(ContestHeatIndexTierDTO tier) : this(tier.Id, tier.DisplayName ?? "", tier.HeatMultiplier, Color.Parse($"#{tier.Color & 0xFFFFFF:x6}")) { }

    /// <summary>What it adds to the points of a card.</summary>
    public string BonusPercentage => I2Loc.Get("Widgets/PERCENT", $"+{(int)MathF.Round((HeatMultiplier - 1) * 100)}");
}

/// <summary>A player on the board, at a place of the list that was asked for.</summary>
public readonly record struct HeatIndexPlayer(int Index, int Rank, float Score, string Name, string Position, string? TeamKey, ContestHeatIndexTierModel? Tier);

/// <summary>Knows the tiers of the heat index for the whole run, and asks for its board.</summary>
public sealed class HeatIndexManager : StartupSingleton<HeatIndexManager>, IStartupSystemAsync
{
    const string TYPE = "contest_player", SUBTYPE = "heat_index", SOURCE = "overall";

    readonly Dictionary<string, ContestHeatIndexTierModel> tierLookup = [];

    // the names of the tiers are in the language in which they were asked for
    public HeatIndexManager() => GlobalEventDispatcher.Existing.dispatcher.AddListener<LanguageChangedEvent>(changed => _ = GetHeatIndexTiersAsync(default));

    public bool? Enabled => GameConfig.HasContestsFor(GameConfig.Bundle) && FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_HEAT_INDEX) == FeatureState.On;

    public async Task<bool> StartupAsync()
    {
        if (Enabled != true) return false;
        HeatTier.Finder = id => GetCachedHeatTier(id) is { } tier ? new HeatTier(tier.DisplayName, tier.Color) : null;
        if ((await GetHeatIndexTiersAsync(default)).IsSuccess) return true;
        AskLater(async () => (await GetHeatIndexTiersAsync(default)).IsSuccess);
        return false;
    }

    /// <summary>Asks for the tiers again. Those that were known and are no longer listed stay: cards may still have them.</summary>
    public async Task<ServiceResult<List<ContestHeatIndexTierModel>>> GetHeatIndexTiersAsync(CancellationToken token)
    {
        // switched off, the rest does without
        if (Enabled != true) return ServiceResult.Success.With<List<ContestHeatIndexTierModel>>([]);
        var answer = (await NetworkUtility.Insist(() => HeatIndexService.Instance.GetHeatIndexTiersAsync(token))).Select(static found => found.ContestHeatIndexTiers?.ConvertAll(static tier => new ContestHeatIndexTierModel(tier)));
        foreach (var tier in answer.Data ?? []) tierLookup[tier.Id] = tier;
        return answer;
    }

    /// <param name="tiers">Only players of these; without any, all.</param>
    public async Task<ServiceResult<PageOf<HeatIndexPlayer>>> GetLeaderboardEntriesAsync(int page, int pageCount, IReadOnlyCollection<string>? tiers, CancellationToken token)
    {
        var request = new HeatIndexLeaderboardInstanceRequest(TYPE, SUBTYPE, SOURCE, tiers) { Page = page, PageCount = pageCount };
        return (await HeatIndexService.Instance.GetHeatIndexLeaderboardsAsync(request, token)).Select(answer => answer.Leaderboard is not { } board ? null
            : new PageOf<HeatIndexPlayer>([.. (board.Entries ?? []).Select((entry, place) => Read(entry, (page - 1) * pageCount + place))], board.TotalCount));
    }

    HeatIndexPlayer Read(HeatIndexEntryDTO entry, int index)
    {
        var player = entry.Meta?.ContestPlayer;
        return new(index, entry.Rank, entry.Score, player?.FullName ?? "", player?.PrimaryPosition ?? "", player?.TeamId, GetCachedHeatTier(entry.Meta?.HeatIndexTier));
    }

    public ContestHeatIndexTierModel? GetCachedHeatTier(string? id) => id is null ? null : tierLookup.GetValueOrDefault(id);

    /// <summary>The coolest first.</summary>
    public List<ContestHeatIndexTierModel> GetAllHeatTier() => [.. tierLookup.Values.OrderBy(static tier => tier.HeatMultiplier)];
}
