using Velkor.UI;

namespace Velkor.Contests;

/// <summary>Cards play: what contests there are, who takes part, and the lineups.</summary>
public sealed class ContestsFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.Count(ActivityType.Contests, static token => ContestsService.Instance.GetClaimableContestsInfo(token));
        book.Screen<LineupEditorData>(Navigator.ContestLineupEditor, ContestLineupEditorController.Build);
        book.Screen<JoinedContestData>(Navigator.ContestLineup, ContestLineupController.Build);
        book.Screen<ContestDetailsData>(Navigator.ContestEligibleCards, ContestEligibleCardsController.Build);
        book.Popup(PopupKind.ContestRestricted, static root => PopupPanel.Build<ContestRestrictedPopup>(root));
        book.At(StartupMoment.SettingsRead, 7, "contests of links", static () => LinkLookups.Instance.Contest = FindOut);
    }

    static async Task<(LinkAnswer Answer, bool IsJoined)> FindOut(string contestId)
    {
        var found = await ContestsService.Instance.IsContestJoined(contestId, default);
        if (found is { IsSuccess: true, Data: false } && await ContestsService.Instance.GetContestInfo(contestId, default) is { IsSuccess: true, HasData: false }) return (LinkAnswer.NOT_EXISTS, false);
        return (Enum.TryParse<LinkAnswer>($"{found.Code}", out var answer) ? answer : LinkAnswer.UNKNOWN_ERROR, found.Data);
    }
}
