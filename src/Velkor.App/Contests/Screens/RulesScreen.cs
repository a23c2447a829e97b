using Velkor.Engine.Text;
using Velkor.Rubric;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Contests;

/// <summary>What each event is worth, for one kind of player after the other, and what heat adds to it.</summary>
static class RulesScreen
{
    const float RowHeight = 60, BonusWidth = 96;

    public static void Build(SceneObject screen, string rubricId) => ContentArea.Page(screen, token => Fetch(rubricId, token), Fill, static rules => rules.Count == 0);

    static async Task<ServiceResult<Dictionary<string, Dictionary<string, float>>>> Fetch(string rubricId, CancellationToken token)
    {
        var tiers = HeatIndexManager.Existing.GetHeatIndexTiersAsync(token);
        var rules = await RubricService.Instance.FindOne(rubricId, token);
        // what is known of the tiers already is good enough
        await tiers;
        return rules.Select(static found => found.Rubric);
    }

    static void Fill(SceneObject page, Dictionary<string, Dictionary<string, float>> rules)
    {
        foreach (var (playerType, events) in rules.Where(static part => part.Key != ""))
        {
            var rows = page.AddRows(PlayerEventTypeNamings.GetPlayersTypeName(playerType));
            foreach (var (name, points) in events.OrderByDescending(static play => play.Value))
                Add(rows, PlayerEventTypeNamings.GetEventTypeName(name), ContestTexts.Signed(points)).Color = points < 0 ? Theme.Paper.Bad : Theme.Paper.Text;
            if (events.Count == 0) rows.AddRow(0, new Margins(Space.OneAndHalf, 0)).Asks(height: RowHeight).AddQuietText("").Localized("Contests/NO_SCORING_EVENTS_AVAILABLE");
        }
        var tiers = HeatIndexManager.Existing.GetAllHeatTier();
        if (tiers.Count == 0) return;
        var legend = page.AddRows(I2Loc.Get("Contests/HEAT_INDEX"));
        foreach (var (place, tier) in tiers.Index().Reverse())
        {
            var bonus = Add(legend, tier.DisplayName, tier.BonusPercentage);
            bonus.Owner.Asks(BonusWidth);
            var boxes = HeatIndex.Make(bonus.Owner.Parent!);
            boxes.Owner.SiblingIndex = 1;
            boxes.SetValue($"{tiers.Count - place}-");
        }
    }

    static Label Add(SceneObject rows, string name, string value)
    {
        var row = rows.AddRow(Space.OneAndHalf, new Margins(Space.OneAndHalf, 0), name).Asks(height: RowHeight);
        row.Get<StackGroup>()!.Align = Point.Left;
        row.AddText(name).OneLine().Owner.Asks(0, flexibleWidth: 1);
        return row.AddText(value, align: TextAlign.Right, weight: Kit.Bold).OneLine();
    }
}
