using Velkor.Backend.Queries;
using Velkor.Backend.Requests;

namespace Velkor.Backend.Games;

/// <summary>The games that the people on the cards play, and what their plays are worth.</summary>
internal sealed class GamesBackend : IFeature
{
    static readonly DateTimeOffset firstSeason = new(2023, 3, 1, 0, 0, 0, TimeSpan.Zero);

    static readonly Fields<Sport> fields = new Fields<Sport>().Add("id", static sport => sport.Id).Add("is_default", static _ => true);

    public string Name => "games";

    public IReadOnlyList<string> Migrations => [];

    public void AddRoutes(RouteTable routes)
    {
        routes.Read("contests://scoring_rubrics/find", static (call, _) => new { ScoringRubrics = Rubrics(call).Select(RecordOf) });
        routes.Read("contests://scoring_rubrics/find_one", static (call, _) => new
        {
            ScoringRubric = RecordOf(Rubrics(call).FirstOrDefault() ?? throw new Refusal(ErrorCode.NotFoundInDatabase, "There are no such rules")),
        });
        routes.Read("contests://contest_heat_index_tiers/find_active", static (call, _) => HeatIndex.TiersFor(call));
    }

    static IReadOnlyList<Sport> Rubrics(Call call) => Query.Run(call.Body, Sport.Of(call.App) is { } sport ? [sport] : [], fields).Items;

    static object RecordOf(Sport sport) => new
    {
        sport.Id,
        Name = "Season rules",
        IsDefault = true,
        CreatedAt = firstSeason,
        ModifiedAt = firstSeason,
        Rubric = sport.Plays.ToDictionary(static part => part.Key, static part => part.Value.ToDictionary(static play => play.Key, static play => play.Points)),
    };
}
