using System.Globalization;

namespace Velkor.Collectibles;

/// <summary>How a card does in the games of the season.</summary>
public sealed class ScoreModel(ScoresDTO dto, DesignationDTO? designation, float calculatedBoost)
{
    public bool IsScoring => dto.IsScoring;
    public bool PlayingNow => dto.PlayingNow;
    public float Boost => dto.Boost;
    public float? BoostBonus => dto.BoostBonus;
    public string? BoostBonusStart => dto.BoostBonusStart;
    public string? BoostBonusEnd => dto.BoostBonusEnd;
    public string HeatIndexId => dto.HeatIndexTier ?? "";
    public float Points => dto.Points;
    public float CalculatedPoints => calculatedBoost * Points;
    public float AverageGamePoints => dto.AverageGamePoints;
    public float CalculatedAverageGamePoints => AverageGamePoints * calculatedBoost;
    public int Ranking => dto.Ranking;
    public int AverageGameRanking => dto.AverageGameRanking;
    public IReadOnlyList<GameModel> GameModels { get; } = [.. (dto.Games ?? []).Select(game => new GameModel(game, designation, calculatedBoost))];
}

/// <summary>One game of a card's player.</summary>
public sealed class GameModel(GamesDTO dto, DesignationDTO? designation, float calculatedBoost)
{
    const DateTimeStyles Utc = DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal;

    public string? Id => dto.Id;
    public string? Status => dto.Status;
    public string? HomeTeamName => dto.HomeTeamName;
    public int HomeTeamScore => dto.HomeTeamScore;
    public string? AwayTeamName => dto.AwayTeamName;
    public int AwayTeamScore => dto.AwayTeamScore;
    public IReadOnlyDictionary<string, Dictionary<string, float>?>? Stats => dto.Stats;
    public float CalculatedBoost => calculatedBoost;
    public DesignationDTO? Designation => designation;
    public float CalculatedPoints => dto.GamePoints * calculatedBoost;

    /// <summary>In the zone of the device; the first of all dates when it is not known.</summary>
    public DateTime GameTime => DateTime.TryParse(dto.GameTime, CultureInfo.InvariantCulture, Utc, out var time)
        ? TimeZoneInfo.ConvertTimeFromUtc(time, AppRun.Current.Clock.LocalTimeZone)
        : DateTime.MinValue;

    /// <summary>What each event of the game brought the card; none while that cannot be said.</summary>
    public EvaluatedStats? GetDefaultEvaluatedStats() => StatEvaluator.EvaluateDefault(this);
}
