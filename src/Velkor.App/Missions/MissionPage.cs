using Velkor.UI;

namespace Velkor.Missions;

/// <summary>All missions on one page, in sections that fold and stay as they were left.</summary>
sealed class MissionPage : MissionsScreen
{
    public static void BuildIn(SceneObject screen) => screen.Add<MissionPage>().Make(screen);

    protected override void Show(MissionList missions, List<Section> sections) => Fill("", sections, page =>
    {
        var viewed = MissionMemory.Viewed;
        foreach (var section in sections)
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
    });
}
