/*
 * Carries a card's results and its games as the backend sends them. ScoreModel and GameModel wrap
 * these records and multiply points by the card's calculated boost, so the numbers here are the
 * ones before that step. Boost is passed on but takes no part in it.
 */
using System.Text.Json.Serialization;

namespace Velkor.Collectibles;

public sealed class ScoresDTO : BaseDTO
{
    public bool IsScoring { get; set; }
    public bool PlayingNow { get; set; }
    public float Boost { get; set; }
    public float? BoostBonus { get; set; }
    public string? BoostBonusStart { get; set; }
    public string? BoostBonusEnd { get; set; }
    public string? HeatIndexTier { get; set; }
    /// <summary>
    /// With 10 points and a calculated boost of 1.5, ScoreModel.CalculatedPoints is 15.
    /// </summary>
    public int Points { get; set; }

    [JsonPropertyName("avg_game_points")]
    public float AverageGamePoints { get; set; }
    public int Ranking { get; set; }

    [JsonPropertyName("avg_game_ranking")]
    public int AverageGameRanking { get; set; }
    /// <summary>
    /// Null becomes an empty list of games in ScoreModel.
    /// </summary>
    public List<GamesDTO>? Games { get; set; }
}

/// <summary>
/// Not a BaseDTO: the id comes as game_key and may be null, so DataArrayToDict does not accept
/// these records.
/// </summary>
public sealed class GamesDTO
{
    [JsonPropertyName("game_key")]
    public string? Id { get; set; }

    /// <summary>In UTC.</summary>
    [JsonPropertyName("game_at")]
    public string? GameTime { get; set; }
    public string? Status { get; set; }

    [JsonPropertyName("home")]
    public string? HomeTeamName { get; set; }

    [JsonPropertyName("home_score")]
    public int HomeTeamScore { get; set; }

    [JsonPropertyName("away")]
    public string? AwayTeamName { get; set; }

    [JsonPropertyName("away_score")]
    public int AwayTeamScore { get; set; }
    public float GamePoints { get; set; }

    /// <summary>How often each event happened, by the kind of position that it counts for.</summary>
    public Dictionary<string, Dictionary<string, float>?>? Stats { get; set; }
}
