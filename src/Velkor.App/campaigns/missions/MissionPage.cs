using Velkor.UI;

namespace Velkor.Missions;

/// <summary>All missions on one page, in sections that fold and stay as they were left.</summary>
sealed class MissionPage : MissionsScreen
{
    public static void Make(SceneObject screen)
    {
        var made = screen.Add<MissionPage>();
        made.Area = ContentArea.Page(screen, MissionService.Instance.Find, made.Fill, static _ => false);
    }

    void Fill(SceneObject page, MissionList missions)
    {
        Area.RefreshInterval = missions.SecondsLeft;
        var viewed = MissionMemory.Viewed;
        foreach (var section in Sort(missions))
        {
            // each day and each week has its missions, even if they are done
            if (!section.Open.Any() && section.Period is not (MissionPeriodicity.Daily or MissionPeriodicity.Weekly)) continue;
            var panel = page.AddFoldingPanel(I2Loc.Get(section.Term), out var content, MissionMemory.IsOpen(section.Term));
            panel.OnMaximize.Add(() => MissionMemory.SetOpen(section.Term, true));
            panel.OnMinimize.Add(() => MissionMemory.SetOpen(section.Term, false));
            if (missions.EndOf(section.Period) is { } end) AddEnd(content, end);
            if (!section.Open.Any()) content.AddText("").Localized("Missions/NONE");
            AddCards(content, section, viewed);
        }
        MissionMemory.MarkViewed(missions.All, [.. missions.All]);
    }
}
