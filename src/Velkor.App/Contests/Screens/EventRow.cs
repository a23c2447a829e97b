using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Contests;

/// <summary>Something that has brought points to one of the person's cards.</summary>
/// <param name="CardId">None when the card is no longer in the lineup.</param>
/// <param name="IsNew">It has just happened.</param>
readonly record struct ScoredEvent(ContestEventDTO Event, string? CardId, bool IsNew);

sealed class EventRow : Component
{
    public const float Height = 112;
    const float CardWidth = 64;

    CollectibleSlotView card = null!;
    Label player = null!, remark = null!, points = null!;
    Panel plate = null!;

    public static void Build(SceneObject row)
    {
        var made = row.Add<EventRow>();
        row.Stacked(Axis.Horizontal, Space.OneAndHalf, new Margins(Space.One, 0)).Align = Point.Left;
        row.AddLine(0.35f).Bottom(2, -Space.Half / 2, Space.One, Space.One).Get<LayoutElement>()!.IgnoreLayout = true;
        made.card = CollectibleSlotView.Make(row.New("Card").Asks(CardWidth, CardWidth * CardPlace.Shape));
        made.card.CollectibleClicked.Add(static pressed => LineupCards.Open([pressed], pressed));
        var words = row.AddColumn(0, name: "Words").Asks(0, flexibleWidth: 1);
        words.Get<StackGroup>()!.Align = Point.Left;
        made.player = words.AddText("", weight: Kit.Bold).OneLine();
        made.remark = words.AddQuietText("").OneLine();
        made.remark.SmallestFontSize = 20;
        var place = row.AddPanel("Points", Color.Clear, 14).Asks(124, 64);
        made.plate = place.Get<Panel>()!;
        made.points = place.AddText("", TypeSize.Title, align: TextAlign.Centre, weight: Kit.Bold).OneLine();
        made.points.SmallestFontSize = TypeSize.Small;
        made.points.Owner.Fill(4);
    }

    public void Show(ScoredEvent scored)
    {
        var happened = scored.Event;
        if (scored.CardId is null) card.Hide();
        else card.Show(scored.CardId, null);
        player.Text = happened.PlayerName is { Length: > 0 } name ? name : "---";
        var factor = happened.BasePoints == 0 ? 1 : happened.TotalPoints / happened.BasePoints;
        remark.Text = string.Join(ContestTexts.Between, PlayerEventTypeNamings.GetEventTypeName(happened.Type ?? ""), ContestTexts.Time(happened.EventTime),
            $"{ContestTexts.Points(happened.BasePoints)} × {ContestTexts.Points(factor)}");
        points.Text = ContestTexts.Signed(happened.TotalPoints);
        // points that have just come are won, and lost ones are not
        var isWon = scored.IsNew && happened.TotalPoints > 0;
        (plate.Color, plate.LineColor, plate.LineWidth) = isWon ? (Theme.Current.Accent, Theme.Paper.Text, 3) : (Color.Clear, Color.Clear, 0);
        points.Align = isWon ? TextAlign.Centre : TextAlign.Right;
        points.Color = happened.TotalPoints < 0 ? Theme.Paper.Bad : Theme.Paper.Text;
    }
}
