using Velkor.Engine.Text;
using Velkor.Redemption;
using Velkor.UI;

namespace Velkor.Missions;

/// <summary>What is done once and for all, and which of them first.</summary>
public sealed record AchievementDetailInitializationData(IReadOnlyList<Mission> Achievements, int StartIndex);

/// <summary>The missions that belong to no day or week: each is done once. What lacks most stands above.</summary>
static class AchievementsScreen
{
    const float Height = 330, Narrowest = 330, MedalSize = 150;

    public static void Build(SceneObject screen)
    {
        var area = ContentArea.Page(screen, static async token =>
            (await MissionService.Instance.Find(token)).Select(static found => found.All.Where(static mission => mission.Periodicity == MissionPeriodicity.Foreverly)
                .OrderBy(static mission => (float)mission.CurrentCount / Math.Max(1, mission.TotalCount)).ToList()), Fill);
        // one may be finished on another device
        area.Hear<ActivityChangedEvent>(changed =>
        {
            if (changed.Type == ActivityType.Missions) area.Renew();
        });
    }

    static void Fill(SceneObject page, List<Mission> achievements)
    {
        page.Get<PaddingLimit>()!.Widest = Space.Table;
        var board = page.AddTiles("Medals", Narrowest, Height);
        foreach (var (index, mission) in achievements.Index()) AddMedal(board, mission, () => Navigator.Open(LayoutDefinitions.GetAchievementDetailScreen(new(achievements, index))));
    }

    static void AddMedal(SceneObject board, Mission mission, Action open)
    {
        var won = Won(mission);
        var leaf = board.AddPaper(above: won is null ? 4 : 12);
        leaf.Stacked(Axis.Vertical, 4, new Margins(Space.One, Space.One));
        leaf.AddMedal(mission, MedalSize);
        var title = leaf.AddTitle(mission.Title, align: TextAlign.Centre).OneLine();
        title.SmallestFontSize = TypeSize.Small;
        leaf.AddQuietText(won ?? mission.Description, align: TextAlign.Centre).MaxLines = 2;
        if (won is null && mission.TotalCount > 1) leaf.AddText($"{mission.CurrentCount} / {mission.TotalCount}", TypeSize.Small, align: TextAlign.Centre, weight: Kit.Bold);
        leaf.Pressable(open).Label = mission.Title;
    }

    /// <summary>The medal itself, which has no colours before it is won.</summary>
    public static void AddMedal(this SceneObject column, Mission mission, float size) =>
        column.New("Medal").Asks(height: size).AddThing(URLs.GetPropImageUrl("medal"), size, size, Point.Centre, turn: -4, above: 8).Grey = Won(mission) is null ? 0.85f : 0;

    /// <summary>When it was done; none before. The month stands in letters: 01/10 is another day in each country.</summary>
    public static string? Won(Mission mission) => mission.CurrentCount == mission.TotalCount && mission.CompletedAt is { } at
        ? I2Loc.Get("Missions/UNLOCKED", UIUtility.FormatShortDate(TimeZoneInfo.ConvertTimeFromUtc(at, AppRun.Current.Clock.LocalTimeZone))) : null;
}

/// <summary>One achievement large, with its neighbours at both sides.</summary>
sealed class AchievementScreen(AchievementDetailInitializationData opened) : Component
{
    const float Widest = 620, Height = 660, LooksIn = 120, MedalSize = 260, RewardSize = 140;

    IReadOnlyList<Mission> achievements = opened.Achievements;
    SnapScrollView? carousel;

    public static void Build(SceneObject screen, AchievementDetailInitializationData opened)
    {
        var made = screen.Add(new AchievementScreen(opened));
        var dots = NotchedScrollbar.Make(screen);
        dots.Owner.Bottom(Space.Touch);
        made.carousel = screen.New("Area").Fill(bottom: Space.Touch).AddCarousel(static _ => { }, (cell, index) => Fill(cell, made.achievements[index]), static cell => cell.Clear(),
            static window => Math.Min(Widest, window.X - LooksIn), Space.OneAndHalf, dots);
        made.Show(opened.StartIndex);
    }

    protected override void OnEnable()
    {
        this.HearWhileActive<ActivityChangedEvent>(changed =>
        {
            if (changed.Type == ActivityType.Missions) Refresh();
        });
        Refresh();
    }

    /// <summary>Whoever comes back finds them as they are by now, and in the language of the moment.</summary>
    void Refresh()
    {
        if (carousel is not null) RunWhileActive(async token =>
        {
            if (await MissionService.Instance.Find(token) is not { Data.All: var all }) return;
            achievements = [.. achievements.Select(before => all.FirstOrDefault(now => now.InstanceId == before.InstanceId) ?? before)];
            Show(carousel.CurrentIndex);
        });
    }

    void Show(int index) => carousel!.Init(achievements.Count, index, isRing: achievements.Count > 1);

    static void Fill(SceneObject cell, Mission mission)
    {
        cell.Clear();
        var card = cell.AddStampCard(MissionCard.Green, above: 14).At(Point.Centre, cell.Transform.Width, Height);
        card.AddMedal(mission, MedalSize);
        card.AddHeadline(mission.Title, align: TextAlign.Centre).MaxLines = 2;
        card.AddText(mission.Description, align: TextAlign.Centre);
        if (mission.TotalCount > 1) card.AddTally(Space.Six).Show(mission.CurrentCount, mission.TotalCount);
        if (AchievementsScreen.Won(mission) is { } won) card.AddQuietText(won, align: TextAlign.Centre);
        if (!mission.Redeemable.HasAny) return;
        card.AddSpring();
        var row = card.AddRow(0, name: "Reward");
        row.Get<StackGroup>()!.Align = Point.Centre;
        row.AddReward(RewardSize).Show(mission.Redeemable);
    }
}
