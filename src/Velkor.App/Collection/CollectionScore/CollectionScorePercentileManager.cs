using Velkor.Services;

namespace Velkor.CollectionScore;

/// <summary>Where collections stand among all others. It is asked for once a day, when somebody wants to know.</summary>
public sealed class CollectionScorePercentileManager : StartupSingleton<CollectionScorePercentileManager>, IStartupSystemAsync
{
    CollectionScorePercentile? cached;

    public Task<bool> StartupAsync()
    {
        var stored = QurelPlayerPrefs.CollectionScorePercentile.p_Value;
        if (StoredJson.Read<CollectionScorePercentileData>(stored, "The stored table of scores cannot be read and is fetched anew:", JsonMapper.Format) is { } data) cached = new(data);
        return Task.FromResult(true);
    }

    /// <summary>None when it could not be had.</summary>
    public async Task<CollectionScorePercentile?> FetchCollectionScorePercentiles(bool force = false)
    {
        // in each edition people have other scores
        if (!force && cached?.Data.App == GameConfig.AppStringLower && QurelPlayerPrefs.LastPercentileRefresh.p_Value.IsSameDayUtcNow()) return cached;
        var answer = await CollectionScorePercentileService.Instance.FetchCollectionScorePercentile();
        if (answer.Data?.Percentile is not { } data) return null;
        QurelPlayerPrefs.CollectionScorePercentile.p_Value = ListExtensions.ToJsonString(data);
        QurelPlayerPrefs.LastPercentileRefresh.p_Value = AppRun.Current.Clock.GetUtcNow().UtcDateTime;
        return cached = new(data);
    }
}

public sealed class CollectionScorePercentileService : Service<CollectionScorePercentileService>
{
    public const string FetchCollectionScorePercentilesEndpoint = "users://collection_score_percentiles/find_one";

    sealed class CollectionScorePercentileRequest : Request
    {
        public CollectionScorePercentileRequest() => AddSort("created_at", false);
    }

    public sealed record CollectionScorePercentileResponse(CollectionScorePercentileData? Percentile);

    public Task<ServiceResult<CollectionScorePercentileResponse>> FetchCollectionScorePercentile() =>
        Post<CollectionScorePercentileResponse>(FetchCollectionScorePercentilesEndpoint, new CollectionScorePercentileRequest());
}
