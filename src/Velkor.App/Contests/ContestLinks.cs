using System.Globalization;
using Velkor.Contests;
using Velkor.Login;
using static Velkor.LayoutDefinitions;

namespace Velkor;

/// <summary>Links to contests. Those that only members of a contest can see lead others to what the contest is about.</summary>
static class ContestLinks
{
    public static async Task<bool> Follow(DeepLink link)
    {
        if (IsClosed("attempt_to_go_to_contests_section", () => RoutineManager.Start(_ => Follow(link)))) return false;
        return await FindScreen(link) is { } screen ? link.Open(screen) : LinkLookups.RefuseArguments(link, "contests");
    }

    /// <summary>Whether the person cannot go to the contests now. They learn why when it is worth coming back, or signing up.</summary>
    public static bool IsClosed(string wish, Action goOn)
    {
        var state = FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_CONTESTS);
        if (!GameConfig.HasContestsFor(GameConfig.Bundle) || state == FeatureState.Off) return true;
        if (state == FeatureState.On && !ConfigManager.Get(ConfigSection.UI, "ContestsBetaComingSoon", false)) return LoginNavigationHandler.ShowGuestPopup(wish, goOn);
        LinkLookups.ShowStayTuned();
        return true;
    }

    static async Task<LayoutTemplateData?> FindScreen(DeepLink link)
    {
        var place = link[0].ToLowerInvariant();
        if (place is "" or "upcoming") return GetContestsScreen(ContestsScreenTab.UPCOMING_CONTESTS);
        if (place == "joined") return GetContestsScreen(ContestsScreenTab.JOINED_CONTESTS);
        if (place is not ("details" or "lineup" or "scoring" or "standings" or "eligible" or "prizes" or "schedule") || link[1] == "") return null;
        if (await IsJoined(link[1]) is not { } isJoined) return null;
        var id = link[1];
        var contest = new ContestDetailsData(id, isJoined ? ContestDetailsScreenType.JOINED_CONTEST : ContestDetailsScreenType.UPCOMING_CONTEST);
        return place switch
        {
            "eligible" => GetContestEligibleCardsScreen(contest),
            "prizes" => GetContestPrizesScreen(contest),
            "schedule" => GetContestScheduleScreen(contest),
            "lineup" when isJoined => link.Says(2, "edit")
                ? GetContestLineupEditorScreen(id, Number(link[3]), navigateToLineupOnConfirm: true)
                : GetJoinedContestScreen(JoinedContestScreenTab.LINEUP, id),
            "scoring" when isJoined => GetJoinedContestScreen(JoinedContestScreenTab.SCORING, id),
            "standings" when isJoined => GetJoinedContestScreen(JoinedContestScreenTab.STANDINGS, id),
            _ => GetContestDetailsScreen(contest),
        };
    }

    /// <summary>None, with a word to the person where it helps, when it cannot be found out.</summary>
    static async Task<bool?> IsJoined(string contestId)
    {
        var (answer, isJoined) = await Busy.While(() => LinkLookups.Instance.Contest(contestId));
        if (answer == LinkAnswer.SUCCESS) return isJoined;
        LinkLookups.Explain(answer, "Contests/MSG_CONTEST_DOES_NOT_EXIST");
        return null;
    }

    static int? Number(string text) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : null;
}
