using System.Text.Json.Serialization;
using Velkor.Services;

namespace Velkor.Rubric;

public sealed class RubricService : Service<RubricService>
{
    sealed class RubricRequestData : Request
    {
        public RubricRequestData() => AddFilter("is_default", true);
    }

    sealed class OneRubricRequestData : Request
    {
        public OneRubricRequestData(string id)
        {
            if (id != "") AddFilter("id", id);
        }
    }

    sealed record OneRubricResponseData(RubricData? ScoringRubric);

    public sealed class RubricResponseData
    {
        [JsonPropertyName("scoring_rubrics")]
        public List<RubricData>? scoringRubrics { get; set; }
    }

    public sealed class RubricData
    {
        public string? Id { get; set; }
        public string? Name { get; set; }
        public bool IsDefault { get; set; }
        public string? CreatedAt { get; set; }
        public string? ModifiedAt { get; set; }

        /// <summary>What each event is worth, by the kind of position.</summary>
        public Dictionary<string, Dictionary<string, float>>? Rubric { get; set; }
    }

    public async Task<RubricResponseData?> GetDefaultRubric(bool tellsFailure)
    {
        var found = await NetworkUtility.Insist(() => Post<RubricResponseData>("contests://scoring_rubrics/find", new RubricRequestData()));
        if (!found.IsSuccess && tellsFailure) PopupManager.Instance?.DisplayServerErrorPopup(found);
        return found.Data;
    }

    /// <param name="id">Empty for those that hold at the moment.</param>
    public async Task<ServiceResult<RubricData>> FindOne(string id, CancellationToken token) =>
        (await Post<OneRubricResponseData>("contests://scoring_rubrics/find_one", new OneRubricRequestData(id), token)).Select(static found => found.ScoringRubric);
}
