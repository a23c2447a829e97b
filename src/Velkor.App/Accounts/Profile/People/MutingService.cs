using Velkor.CollectorTimeline;

namespace Velkor.Services;

/// <summary>Whose posts on the timeline the person doesn't want to see.</summary>
public sealed class MutingService : Service<MutingService>
{
    sealed record Muted(string? MutedProfileId);
    sealed record MutedAnswer(List<Muted>? CollectorTimelineMuters);

    sealed class MutedRequest : Request
    {
        public MutedRequest(IReadOnlyList<string> among)
        {
            if (among.Count > 0) AddFilter("muted_profile_id", among);
        }
    }

    /// <param name="among">Asks only about these; without any, for all.</param>
    public async Task<ServiceResult<List<string>>> FindMuted(IReadOnlyList<string> among, CancellationToken token = default) =>
        (await Post<MutedAnswer>("social://collector_timelines/muters", new MutedRequest(among), token))
            .Select(static found => (found.CollectorTimelineMuters ?? []).ConvertAll(static muted => muted.MutedProfileId ?? ""));

    public async Task<ServiceResult> Mute(string profileId, bool mute)
    {
        var result = await Post("social://collector_timelines/mute", new { preferences = new Dictionary<string, bool> { [profileId] = mute } });
        TimelineShelf.Renew();
        return result;
    }
}
