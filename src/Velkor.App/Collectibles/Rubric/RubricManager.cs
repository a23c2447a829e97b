namespace Velkor.Rubric;

/// <summary>Knows what the events of a game are worth.</summary>
public sealed class RubricManager : StartupSingleton<RubricManager>, IStartupSystemAsync
{
    RubricModel? defaultRubric;

    public bool? Enabled => ConfigManager.Get(ConfigSection.Contests, "enabled", false);

    public async Task<bool> StartupAsync()
    {
        if (Enabled == true && await GetRubrics()) return true;
        GELog.Log("Unable to obtain default rubric!");
        if (Enabled == true) AskLater(() => GetRubrics(tellsFailure: false));
        return false;
    }

    /// <summary>Whether events are worth anything here: where there are contests, and while this build acts as an edition that has them.</summary>
    public bool HasScores => Enabled == true || defaultRubric is not null;

    public async Task<bool> GetRubrics(bool tellsFailure = true)
    {
        defaultRubric = null;
        if (await RubricService.Instance.GetDefaultRubric(tellsFailure) is not { scoringRubrics: { Count: > 0 } rubrics }) return false;
        if (rubrics.Find(static rubric => rubric.IsDefault) is { } found) defaultRubric = new RubricModel(found);
        return true;
    }

    /// <summary>What each event is worth for a kind of position; none when that is not known.</summary>
    public IReadOnlyDictionary<string, float>? GetDefaultRubric(string? designationType) => defaultRubric?.GetScoringRubric(designationType);
}

public sealed class RubricModel(RubricService.RubricData data)
{
    public IReadOnlyDictionary<string, float>? GetScoringRubric(string? designationType)
    {
        if (designationType is not null && data.Rubric?.GetValueOrDefault(designationType) is { } found) return found;
        GELog.LogError("Rubric not found!");
        return null;
    }
}
