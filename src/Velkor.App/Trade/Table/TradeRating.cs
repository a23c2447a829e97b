using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Trade;

/// <summary>Asks how fair somebody was: five stars, unless others are pressed.</summary>
static class TradeRating
{
    const int Best = 5;
    const float Face = 96;

    /// <param name="place">A column. It gets a slip with stars, and the ways on.</param>
    /// <param name="done">Runs once, whether the person has rated or not.</param>
    public static Button Add(SceneObject place, TradeModel trade, Action done)
    {
        var stars = Best;
        var slip = place.AddPaper(PaperCut.Plain, 8);
        slip.Stacked(Axis.Vertical, 0, new Margins(Face, Space.One, Space.One, Space.One));
        // the slip is no larger for a long name
        slip.AddText(I2Loc.Get("Trades/HOW_FAIR", trade.Other.Username), align: TextAlign.Centre, weight: Kit.Bold).OneLine().SmallestFontSize = 18;
        var row = slip.AddRow(0, name: "Stars");
        row.Get<StackGroup>()!.Align = Point.Centre;
        RatingStars.Make(row, 64, canRate: true).RatingSet.Add(pressed => stars = pressed);
        var face = slip.AddFace(Face);
        face.Owner.GetOrAdd<LayoutElement>().IgnoreLayout = true;
        face.Owner.At(Point.TopLeft, Face, Face, -10, 26);
        face.Show(trade.Other);
        var buttons = PopupButtons.Make(place);
        buttons.AddAction("Trades/DONT_RATE", done, ButtonLook.Paper).Owner.Add<BackButtonTrigger>();
        Button rate = null!;
        rate = buttons.AddAction("Trades/RATE", () => RoutineManager.Start(async _ =>
        {
            var result = await Busy.While(() => NetworkUtility.Press($"rate {trade.Id}", press => TradeService.Instance.Rate(trade.Id!, stars, press)));
            if (!result.IsSuccess)
            {
                TradeRefusals.Tell(result);
                return;
            }
            if (rate.IsDestroyed) return;
            PopupManager.Instance?.ShowPassive(I2Loc.Get("Trades/Trader Rated"), 1.5f);
            done();
        }), ButtonLook.Main);
        buttons.Get<PopupButtons>()!.Arrange();
        return rate;
    }
}

/// <summary>The same as a popup, where no deal is celebrated.</summary>
public sealed class RateTradePopup : Popup
{
    Button rate = null!;
    string title = "";

    public override string Label => title;
    protected override Selectable? FirstChoice => rate;

    public static void Build(SceneObject root)
    {
        PopupFrame.Make(root);
        root.Add<RateTradePopup>();
    }

    public void Initialize(TradeModel trade, Action callback)
    {
        title = I2Loc.Get("Trades/HOW_FAIR", trade.Other.Username);
        rate = TradeRating.Add(Owner.Get<PopupFrame>()!.Panel, trade, () => End(PopupEnd.Confirmed, Only(callback)));
    }
}
