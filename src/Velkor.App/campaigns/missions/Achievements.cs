using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Missions;

/// <summary>What is done once and for all, and which of them first.</summary>
public sealed record AchievementDetailInitializationData(IReadOnlyList<Mission> Achievements, int StartIndex);

/// <summary>The missions that belong to no day or week: each is done once. What lacks most stands above.</summary>
static class AchievementsScreen
{
    public static void Build(SceneObject screen) => ContentArea.Page(screen, static async token =>
        (await MissionService.Instance.Find(token)).Select(static found => found.All.Where(static mission => mission.Periodicity == MissionPeriodicity.Foreverly)
            .OrderBy(static mission => (float)mission.CurrentCount / Math.Max(1, mission.TotalCount)).ToList()), Fill);

    static void Fill(SceneObject page, List<Mission> achievements)
    {
        var rows = page.AddRows();
        for (var i = 0; i < achievements.Count; i++)
        {
            var (index, mission) = (i, achievements[i]);
            rows.AddListRow(null, mission.Title, Won(mission) ?? mission.Description,
                () => Navigator.Open(LayoutDefinitions.GetAchievementDetailScreen(new(achievements, index))), $"{mission.CurrentCount} / {mission.TotalCount}");
        }
    }

    /// <summary>When it was done; none before.</summary>
    public static string? Won(Mission mission) =>
        mission.CurrentCount == mission.TotalCount && mission.CompletedAt is { } at ? I2Loc.Get("Missions/UNLOCKED", at.ToLocalTime().ToString("d", CultureUtility.Current)) : null;
}

/// <summary>One of them large, with its neighbours at both sides.</summary>
static class AchievementScreen
{
    const float Widest = 620, Height = 540, LooksIn = 120;

    public static void Build(SceneObject screen, AchievementDetailInitializationData opened)
    {
        var dots = NotchedScrollbar.Make(screen);
        dots.Owner.Bottom(Space.Touch);
        var area = screen.New("Area").Fill(bottom: Space.Touch);
        area.AddCarousel(static _ => { }, (cell, index) => Fill(cell, opened.Achievements[index]), static cell => cell.Clear(),
            static window => Math.Min(Widest, window.X - LooksIn), Space.OneAndHalf, dots).Init(opened.Achievements.Count, opened.StartIndex, isRing: opened.Achievements.Count > 1);
    }

    static void Fill(SceneObject cell, Mission mission)
    {
        cell.Clear();
        var card = cell.AddStampCard(MissionCard.Green, above: 14).At(Point.Centre, cell.Transform.Width, Height);
        card.New("Thing").Asks(height: 220).AddThing(URLs.GetPropImageUrl("stamps"), 200, 200, Point.Centre, turn: -5, above: 10).Grey = mission.CurrentCount < mission.TotalCount ? 0.75f : 0;
        card.AddHeadline(mission.Title, align: TextAlign.Centre).MaxLines = 2;
        card.AddText(mission.Description, align: TextAlign.Centre);
        var row = card.AddRow(0);
        row.Get<StackGroup>()!.Align = Point.Centre;
        var tally = row.AddTally(Space.Six);
        // a single field stands in the middle, as all else does
        if (mission.TotalCount == 1) tally.Owner.Asks(Space.Six, Space.Six, flexibleWidth: 0);
        tally.Show(mission.CurrentCount, mission.TotalCount);
        if (AchievementsScreen.Won(mission) is { } won) card.AddQuietText(won, align: TextAlign.Centre);
    }
}
