namespace Velkor.Services.Report;

/// <summary>Tells the backend what is wrong with somebody.</summary>
public sealed class ReportService : Service<ReportService>
{
    public async Task<bool> ReportRequest(string profileId, IReadOnlyList<string> reasons, string notes) =>
        (await Post("users://profiles/report", new { ProfileId = profileId, Reasons = reasons, Notes = notes })).IsSuccess;
}
