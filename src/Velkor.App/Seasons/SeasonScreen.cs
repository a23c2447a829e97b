using Material.Icons;
using Velkor.UI;

namespace Velkor.Seasons;

/// <param name="ProgressionId">The season to begin with; the running one without it.</param>
public sealed record SeasonInitializerData(string? ProgressionId);

/// <summary>The person's seasons: those that are over and still have something for them stand first, each behind its divider.</summary>
sealed class SeasonScreen : Component
{
    const float BarHeight = 96, LaterBy = 3, WrongClock = 60;

    TabBar bar = null!;
    SceneObject place = null!;
    SeasonPage page = null!;
    ContentArea area = null!;
    List<ProgressionModel> seasons = [];
    string? open, seen;

    public static void Build(SceneObject screen, SeasonInitializerData opened)
    {
        var made = screen.Add(new SeasonScreen { open = opened.ProgressionId });
        made.bar = TabBar.MakeDividers(screen);
        made.bar.Owner.Top(BarHeight);
        made.bar.TabClickedCallback = index => made.Open(made.seasons[index]);
        made.place = screen.New("Season").Fill();
        made.area = ContentArea.Make(made.place, ProgressionService.Instance.GetAll, made.Fill, out var content);
        made.area.Empty = static () => (MaterialIconKind.CalendarStar, I2Loc.Get("Progressions/NONE"), "");
        made.page = SeasonPage.Make(content);
        made.page.Used.Add(made.area.RenewTaken);
        made.bar.Owner.SetActive(false);
    }

    protected override void OnEnable() => this.HearWhileActive<ActivityChangedEvent>(changed =>
    {
        if (changed.Type == ActivityType.Season) area.Renew();
    });

    void Fill(List<ProgressionModel> found)
    {
        ProgressionManager.Current.Show(found.Find(static season => season.IsCurrent), found.Where(static season => season.IsEndedSeason).Sum(static season => season.ClaimableCount));
        var before = seasons.ConvertAll(static season => season.ProgressionDefinitionId);
        seasons = [.. found.OrderBy(static season => !season.IsEndedSeason)];
        if (seasons.Count == 0) return;
        var shown = seasons.Find(season => season.ProgressionDefinitionId == open) ?? seasons.FindLast(static season => season.IsCurrent) ?? seasons[0];
        RenewWhenOver();
        var areSeveral = seasons.Count > 1;
        bar.Owner.SetActive(areSeveral);
        place.Fill(top: areSeveral ? BarHeight : 0);
        if (!before.SequenceEqual(seasons.Select(static season => season.ProgressionDefinitionId)))
            bar.Init(seasons.IndexOf(shown), seasons.ConvertAll(static season => new TabItem(season.ProgressionTitle)));
        for (var i = 0; i < seasons.Count; i++) bar.SetCount(i, seasons[i].ClaimableCount);
        Open(shown);
    }

    // Only who looks at a season sees the next one come. When the clocks disagree about its end, there is no hurry.
    void RenewWhenOver()
    {
        var left = (seasons.Min(static season => season.Ends) - Stage.Run.Clock.GetUtcNow().UtcDateTime)?.TotalSeconds;
        area.RefreshInterval = left is null ? null : left > 0 ? (float)left + LaterBy : WrongClock;
    }

    void Open(ProgressionModel season)
    {
        open = season.ProgressionDefinitionId;
        page.Show(season, hasTitle: seasons.Count == 1);
        page.Notice.Clear();
        // whoever takes something there has not come once more
        if (season.IsEndedSeason && open != seen) AnalyticsManager.Instance?.TrackEvent("progressions.navigate_to_ended_season");
        seen = open;
        if (!season.IsEndedSeason && seasons[0] is { IsEndedSeason: true, ClaimableCount: > 0 }) page.Notice.AddTip(along: 0.12f).Owner.AddText("").Localized("Progressions/CLAIM_SOON");
        page.Notice.SetActive(page.Notice.Children.Count > 0);
    }
}
