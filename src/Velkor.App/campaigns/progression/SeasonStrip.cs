using Velkor.Home;
using Velkor.Redemption;
using Velkor.UI;

namespace Velkor.Seasons;

/// <summary>The season in one panel: the reward that waits, or the next level and the way to it.</summary>
sealed class SeasonStrip : Component
{
    AwardPanel panel = null!;
    ProgressionData? season;
    Routine? looking;

    public static void Build(SceneObject shelf)
    {
        var item = shelf.AddColumn(0, name: "Season");
        var made = new SeasonStrip { panel = item.AddAward() };
        made.panel.Claimed.Add(made.Claim);
        made.panel.Owner.SetActive(false);
        item.Add(made);
    }

    // also each time that the person comes back
    protected override void OnEnable()
    {
        this.HearWhileActive<RedemptionAcquiredEvent>(_ => Look());
        Look();
    }

    void Look() => RestartWhileActive(ref looking, async token => Show(await Patience.Ask(() => ProgressionService.Instance.GetSummary(token), token)));

    IReadOnlyList<ProgressionLevelData> Levels => season?.ProgressionDefinition?.LevelDefinitions ?? [];
    ProgressionLevelData? Waiting => Levels.FirstOrDefault(static level => level.ClaimState is { Redeemable: "claimable" } or { BonusRedeemable: "claimable" });

    void Show(ProgressionData found)
    {
        season = found;
        var level = Waiting ?? Levels.ElementAtOrDefault(found.CurrentLevel);
        panel.Owner.SetActive(level is not null);
        if (level is null) return;
        panel.Show(found.ProgressionDefinition?.Title ?? "", I2Loc.Get("Missions/LEVEL", $"{level.SortKey + 1}"), Waiting is not null, new Redeemable(level.Redeemable, null));
        panel.Meter.Show(found.AccruedValue - found.LastRequiredValue, found.NextRequiredValue - found.LastRequiredValue);
    }

    // it is seen anew when everybody hears of the grant
    void Claim() => RoutineManager.Start(async _ =>
    {
        if (season is null || Waiting is not { } level) return;
        await RewardClaim.Take($"level {level.Id}", press => ProgressionService.Instance.Claim(season.Id, level.Id, press), static answer => answer.RedemptionResponse);
    });
}
