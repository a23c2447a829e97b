using Material.Icons;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Trade;

/// <summary>One trade on its cloth: with whom, what for what, and how long there is time, or what has become of it.</summary>
sealed class TradeRow : Component
{
    public const float Height = 372;
    const float CardWidth = 150, SideWidth = 290, Margin = 30;

    /// <summary>How wide cards are of which two lie side by side; more lie over each other.</summary>
    const float OfTwo = 138;

    public static readonly Color Arrows = Color.Parse("#F4B22E");

    TradeModel? trade;
    Cloth cloth = null!;
    PersonLine person = null!;
    SceneObject news = null!, ticket = null!, arrows = null!;
    SceneObject? stamp;
    TimerView timer = null!;
    CardSpread theirs = null!, mine = null!;

    public static void Build(SceneObject cell)
    {
        var row = cell.Add<TradeRow>();
        var item = cell.AddCloth(TradeManager.Blue, 8).Fill();
        row.cloth = item.Get<Cloth>()!;
        var head = item.AddRow(Space.One, name: "Head").Top(72, 22, Margin, Margin);
        row.person = head.AddPerson(68);
        row.news = head.New("News").Asks(40, 40);
        row.news.AddIcon(MaterialIconKind.CommentText, 40, Color.White).Owner.Fill();
        var time = head.AddNote("");
        (row.ticket, row.timer) = (time.Owner.Parent!, time.Owner.Add<TimerView>());
        row.theirs = AddSide(item, "Trades/TRADE_RECEIVE", Point.BottomLeft);
        row.mine = AddSide(item, "Trades/TRADE_AWAY", Point.BottomRight);
        row.arrows = item.AddIcon(MaterialIconKind.SwapHorizontalBold, 76, Arrows).Owner.At(Point.Bottom, 76, 76, 0, 92);
        item.Pressable(row.Open).Colors = Kit.Touched;
        item.Get<FocusRing>()!.Corner = Cloth.Corner;
    }

    static CardSpread AddSide(SceneObject item, string term, System.Numerics.Vector2 point)
    {
        var isLeft = point.X == 0;
        var name = item.AddText("", TypeSize.Small, align: isLeft ? TextAlign.Left : TextAlign.Right, weight: Kit.Bold).OneLine().Localized(term);
        name.Owner.At(point, 260, 34, isLeft ? Margin : -Margin, 240);
        var cards = item.New(term).At(point, SideWidth, CardWidth * CardPlace.Shape, isLeft ? Margin : -Margin, 26);
        return cards.Add(new CardSpread { Largest = CardWidth, Smallest = OfTwo, EndsRight = !isLeft });
    }

    public void Show(TradeModel shown)
    {
        trade = shown;
        cloth.Color = shown.Complete ? TradeManager.Settled : shown.IsFromMe ? Color.Lerp(TradeManager.Blue, TradeManager.Settled, 0.55f) : TradeManager.Blue;
        person.Show(shown.Other, TradeManager.Describe(shown));
        news.SetActive(shown.HasNews);
        ticket.SetActive(!shown.Complete && shown.ExpiresAt is not null);
        timer.StopCountdown();
        if (ticket.ActiveSelf) timer.StartTimer(shown.ExpiresAt!.Value, completedText: I2Loc.Get("Common/Expired"));
        theirs.Show(shown.Theirs, shown.IsBulk);
        mine.Show(shown.Mine, shown.IsBulk);
        stamp?.Destroy();
        stamp = shown.Complete ? Owner.Children.First().AddStamp(TradeManager.GetStatusText(shown.State), InkOf(shown.State), 250, Point.Bottom, 0, 98) : null;
        arrows.SetActive(!shown.Complete);
        cloth.Owner.Get<Button>()!.Label = $"{shown.Other.Username}, {TradeManager.Describe(shown)} {TradeManager.GetStatusText(shown.State)}".TrimEnd();
    }

    public static Color InkOf(TradeState state) => state switch
    {
        TradeState.Accepted => Theme.Paper.Good,
        TradeState.Declined => Sticker.Red,
        _ => Theme.Paper.QuietText,
    };

    void Open()
    {
        AnalyticsManager.Instance?.TrackEvent(trade!.IsFromMe ? "trades.outgoing_trade.select" : "trades.incoming_trade.select");
        Navigator.Open(LayoutDefinitions.GetTradeDetailScreen(new(trade!)));
    }
}
