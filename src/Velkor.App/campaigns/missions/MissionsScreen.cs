using Velkor.Redemption;
using Velkor.Seasons;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Missions;

/// <summary>What the person can do and fetch: first what is done, then the rest by its time.</summary>
sealed class MissionsScreen : Component
{
    static readonly (string Term, Predicate<Mission> Holds)[] sections =
    [
        ("Missions/READY_TO_CLAIM", static mission => mission.Status == MissionStatus.Claimable),
        ("Missions/FTUE", static mission => mission.IsFtue),
        ("Missions/DAILY", static mission => mission.Periodicity == MissionPeriodicity.Daily),
        ("Missions/WEEKLY", static mission => mission.Periodicity == MissionPeriodicity.Weekly),
        ("Missions/MONTHLY", static mission => mission.Periodicity == MissionPeriodicity.Monthly),
        ("Missions/FOREVERLY", static _ => true),
    ];

    static readonly IReadOnlyDictionary<int, string> refusals = new Dictionary<int, string> { [ErrorCodes.MISSIONS_CLAIM_NO_OBJECTS_FOUND] = "Error/ALREADY_CLAIMED_MISSION" };

    ContentArea area = null!;

    public static void Build(SceneObject screen)
    {
        var made = screen.Add<MissionsScreen>();
        made.area = ContentArea.Page(screen, MissionService.Instance.Find, made.Fill);
    }

    void Fill(SceneObject page, List<Mission> missions)
    {
        SeasonStrip.Build(page);
        var left = missions.FindAll(static mission => mission.Status is MissionStatus.Claimable or MissionStatus.InProgress);
        foreach (var (term, holds) in sections)
        {
            var here = left.FindAll(holds);
            left.RemoveAll(holds);
            if (here.Count > 0) page.AddShelfTitle("").Localized(term);
            foreach (var mission in here) AddMission(page, mission);
        }
    }

    void AddMission(SceneObject page, Mission mission)
    {
        var panel = page.AddAward();
        panel.Show(mission.Title, null, mission.Status == MissionStatus.Claimable, mission.Redeemable);
        panel.Meter.Show(Math.Min(mission.CurrentCount, mission.TotalCount), mission.TotalCount);
        panel.Claimed.Add(() => Claim(mission));
        if (mission is { Status: MissionStatus.InProgress, Deeplink: { Length: > 0 } link })
            panel.Owner.Pressable(() => _ = DeepLinkManager.Existing.Navigate(link, DeepLinkSource.MISSION)).Label = mission.Title;
    }

    // the person may go on to another screen from within what it brings
    void Claim(Mission mission) => RoutineManager.Start(async _ =>
    {
        await RewardClaim.Take($"mission {mission.InstanceId}", press => MissionService.Instance.Claim(mission, press), static answer => answer.RedemptionResponse, refusals: refusals);
        if (!IsDestroyed) area.Refresh();
    });
}
