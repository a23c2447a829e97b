using Velkor.CollectibleDetail;
using Velkor.Collectibles;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Trade;

/// <summary>The person's trades, the latest change first. What happens to them meanwhile is seen at once.</summary>
sealed class TradesScreen : Component
{
    const float CardWidth = 146;

    ContentArea area = null!;

    public static void Build(SceneObject screen)
    {
        var made = screen.Add<TradesScreen>();
        made.area = ContentArea.Page(screen, TradeService.Instance.Find, made.Fill);
    }

    protected override void OnEnable() => this.HearWhileActive<ActivityChangedEvent>(changed =>
    {
        if (changed.Type == ActivityType.Trade) area.Refresh();
    });

    void Fill(SceneObject page, List<TradeModel> trades)
    {
        foreach (var trade in trades) AddTrade(page, trade);
    }

    void AddTrade(SceneObject page, TradeModel trade)
    {
        var sheet = page.AddPaper(PaperCut.Sheet);
        sheet.Stacked(Axis.Vertical, Space.One, new Margins(Space.OneAndHalf));
        sheet.AddHeadline(trade.Other.Username);
        if (trade.Comment is { } comment) sheet.AddText(comment);
        AddSides(sheet, trade.Mine, trade.Theirs);
        if (!trade.IsPending)
        {
            sheet.AddQuietText("").Localized($"Trades/STATE_{trade.State.ToUpperInvariant()}");
            return;
        }
        if (trade.ExpiresAt is { } end) sheet.AddQuietText("").Owner.Add<TimerView>().StartTimer(end, I2Loc.Get("Common/Expires In"), I2Loc.Get("Common/Expired"));
        var buttons = sheet.AddRow(name: "Answers");
        if (trade.IsFromMe) Add("Common/Cancel", TradeService.Instance.Cancel, ButtonLook.Quiet);
        else
        {
            Add("Trades/DECLINE", TradeService.Instance.Decline, ButtonLook.Quiet);
            Add("Trades/ACCEPT", TradeService.Instance.Accept, ButtonLook.Main);
        }

        void Add(string term, Func<TradeModel, string, Task<ServiceResult<CountResponse>>> answer, ButtonLook look) =>
            buttons.AddAction(term, () => Answer($"{term} {trade.StateId}", press => answer(trade, press)), look).Owner.Asks(0, flexibleWidth: 1);
    }

    void Answer(string what, Func<string, Task<ServiceResult<CountResponse>>> answer) => Run(async _ =>
    {
        var result = await Busy.While(() => NetworkUtility.Press(what, answer));
        if (!result.IsSuccess) TradeRefusals.Tell(result);
        area.Refresh();
    });

    /// <summary>What the person gives, and beside it what they get.</summary>
    public static void AddSides(SceneObject place, IReadOnlyDictionary<CollectibleModel, int> gives, IReadOnlyDictionary<CollectibleModel, int> gets)
    {
        var sides = place.AddRow(Space.Two, name: "Sides");
        foreach (var (term, cards) in new[] { ("Trades/TRADE_AWAY", gives), ("Trades/TRADE_RECEIVE", gets) })
        {
            var side = sides.AddColumn(Space.Half, name: term).Asks(0, flexibleWidth: 1);
            side.AddQuietText("").Localized(term);
            var cells = side.New("Cards").Asks(width: 0).Add(new GridGroup { Cell = new(CardWidth, CardWidth * CardPlace.Shape), Spacing = new(Space.One) });
            foreach (var (card, count) in cards)
            {
                var face = cells.Owner.AddCardPlace(CardWidth);
                face.Show(card, count);
                face.Owner.Pressable(() => Open([.. cards.Keys], card)).Label = card.FullName;
            }
        }
    }

    static void Open(List<CollectibleModel> cards, CollectibleModel pressed) =>
        new CollectibleDetailInitializationData(CollectibleDetailModeData.DefaultTrade) { CollectibleList = cards, StartIndex = cards.IndexOf(pressed) }.Open();
}
