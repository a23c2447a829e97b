using Velkor.Services;

namespace Velkor.Guides;

/// <summary>The guides that the server knows of.</summary>
static class GuideTypes
{
    /// <summary>The first steps of somebody new.</summary>
    public const string FTUE = "FTUE";
    public const string TRADE = "Trade", NOTIFICATION = "Notification";
}

sealed record GuideData(List<GuideDefinition>? GuideDefinitions);

/// <summary>A guide that somebody is offered. Its steps are the app's own: see <see cref="GuideScript"/>.</summary>
sealed record GuideDefinition(string? Id, string? App, string? GuideType, int Version, bool Active)
{
    public bool IsOfThisEdition => Active && (App == GameConfig.BundleString || App == GameConfig.AppStringLower);
}

sealed record GuideStepCompletedRequest(string GuideDefinitionId, int StepCompleted, string StepName, bool Completed);

sealed record StepCompletedResult(int LastStepCompleted);

sealed record SkipResult(bool Skipped, string? Error, int Status);

sealed class GuideService : Service<GuideService>
{
    const string GUIDE = "campaigns://guide/";

    public Task<ServiceResult<GuideData>> GetGuideDefinitions(CancellationToken token = default) => Get<GuideData>(GUIDE + "get_available_definitions", token);

    public Task<ServiceResult<GuideData>> StartGuide(string title) => Post<GuideData>(GUIDE + "start", new { title });

    // whoever has answered would be asked the same again another day
    public Task<ServiceResult<StepCompletedResult>> CompleteGuideStep(GuideStepCompletedRequest step) =>
        NetworkUtility.Insist(() => Post<StepCompletedResult>(GUIDE + "step_completed", step));

    public Task<ServiceResult<SkipResult>> SkipGuide(string guideType) => NetworkUtility.Insist(() => Post<SkipResult>(GUIDE + "skip", new { guideType }));
}
