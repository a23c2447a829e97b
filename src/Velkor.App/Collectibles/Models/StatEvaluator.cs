using Velkor.Rubric;

namespace Velkor.Collectibles;

/// <summary>One kind of event in a game.</summary>
/// <param name="EventKey">What happened.</param>
/// <param name="BaselineValue">What one such event is worth.</param>
public sealed record Stat(string EventKey, float Count, float BaselineValue, float Boost)
{
    public float BaseScore => Count * BaselineValue;
    public float EvaluatedScore => BaseScore * Boost;
}

public sealed class EvaluatedStats
{
    public List<Stat> Stats { get; } = [];

    /// <summary>Events that the rubric does not know are worth nothing.</summary>
    public void AddStats(IReadOnlyDictionary<string, float>? events, IReadOnlyDictionary<string, float>? rubric, float boost)
    {
        if (events is null || rubric is null) return;
        Stats.AddRange(events.Select(entry => new Stat(entry.Key, entry.Value, rubric.GetValueOrDefault(entry.Key), boost)));
    }
}

public static class StatEvaluator
{
    public static EvaluatedStats? EvaluateDefault(GameModel game) => EvaluateDefault(game.Stats, game.CalculatedBoost);

    /// <summary>None when there is nothing to evaluate, or no rubric for one of the kinds of position.</summary>
    public static EvaluatedStats? EvaluateDefault(IReadOnlyDictionary<string, Dictionary<string, float>?>? allStats, float boost)
    {
        // where there are no contests nothing says what an event is worth
        if (allStats is null or { Count: 0 } || RubricManager.Instance is { HasScores: false }) return null;
        var evaluated = new EvaluatedStats();
        foreach (var (designationType, events) in allStats)
        {
            if (events is null)
            {
                GELog.LogError("Something is wrong with the stats dict. Unable to evaulate stats!");
                return null;
            }
            if (RubricManager.Instance?.GetDefaultRubric(designationType) is not { } rubric)
            {
                GELog.LogError("No rubric found! Unable to evaluate stats!");
                return null;
            }
            evaluated.AddStats(events, rubric, boost);
        }
        return evaluated;
    }
}
