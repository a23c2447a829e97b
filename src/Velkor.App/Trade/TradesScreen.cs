using Material.Icons;
using Velkor.Login;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Trade;

/// <summary>The person's trades, each on a small cloth, the latest change first. What happens to them meanwhile is seen at once.</summary>
sealed class TradesScreen : Component
{
    const float HeadHeight = Space.Touch + Space.One, SmallestCloth = 690, WaitingHeight = 300;

    TradeFilter filter = TradeFilter.Load();
    DateTimeOffset until;
    int waiting;
    ContentArea area = null!;
    Label title = null!;
    VectorIcon filterSign = null!;
    Button begin = null!;

    public static void Build(SceneObject screen)
    {
        // a screen can also be opened alone, with nobody signed in
        if (ProfileManager.Instance?.Current is not { IsGuest: false })
        {
            screen.New("Guests").Fill().Add<GuestsTable>();
            return;
        }
        var made = screen.Add<TradesScreen>();
        // in a wide window the table ends where the bar above it does
        var table = screen.AddPage(0);
        table.Parent!.Get<WidthLimit>()!.Widest = Space.Table;
        made.AddHead(table);
        made.area = ContentArea.Pages(table.New("Trades").Fill(0, HeadHeight), TradeService.TRADE_PAGE_COUNT, made.Fetch,
            static content => content.AddLongGrid<TradeModel>(SmallestCloth, static _ => TradeRow.Height, TradeRow.Build, static (row, trade) => row.Get<TradeRow>()!.Show(trade), spacing: Space.One), out var list);
        list.KnownBy = static trade => trade.Id;
        made.area.FillEmpty = made.FillEmpty;
    }

    void FillEmpty(SceneObject page)
    {
        if (filter.IsEverything) Waiting(page, I2Loc.Get("Trades/NO_TRADE_RESULTS_NO_PARAM"), I2Loc.Get("Trades/HINT_EMPTY"), I2Loc.Get("Trades/NEW_TRADE"), Begin);
        else Waiting(page, I2Loc.Get("Common/NOTHING_HERE"), "", I2Loc.Get("Common/SHOW_ALL"), () => Take(TradeFilter.Everything));
    }

    void AddHead(SceneObject screen)
    {
        var head = screen.AddRow(Space.One, new Margins(Space.Two, 0, Space.One, 0), "Head").Top(Space.Touch);
        title = head.AddHeadline("").OneLine();
        title.SmallestFontSize = TypeSize.Body;
        title.Owner.Asks(0, flexibleWidth: 1);
        var button = head.AddIconButton(MaterialIconKind.TuneVariant, "", ChooseFilter).Localized("Common/Filter");
        filterSign = button.Owner.GetBelow<VectorIcon>()!;
        begin = head.AddAction("Trades/NEW_TRADE", Begin, ButtonLook.Paper);
        begin.Owner.Asks(height: Space.Touch);
    }

    protected override void OnEnable()
    {
        AnalyticsManager.Instance?.TrackEvent("trades.trade_tab.select");
        this.HearWhileActive<ActivityChangedEvent>(changed =>
        {
            if (changed.Type == ActivityType.Trade) area.Renew();
        });
    }

    async Task<ServiceResult<PageOf<TradeModel>>> Fetch(int page, CancellationToken token)
    {
        if (page > 1) return await TradeService.Instance.Find(filter, until, page, token);
        until = Stage.Run.Clock.GetUtcNow();
        var counting = TradeService.Instance.CountPending(token);
        var found = await TradeService.Instance.Find(filter, until, page, token);
        // what can't be counted is no zero
        waiting = await counting ?? waiting;
        ShowTitle();
        // an empty table has the same button in its middle, unless something is left out
        begin.Owner.SetActive(found.Data?.Things.Count != 0 || !filter.IsEverything);
        return found;
    }

    void ShowTitle()
    {
        title.Text = !filter.HasAllStates ? filter.Title
            : !filter.Received ? I2Loc.Get("Trades/PENDING_SENT")
            : waiting > 0 ? I2Loc.GetPlural("Trades/OFFERS_WAIT", waiting)
            : I2Loc.Get(filter.Sent ? "Common/ALL" : "Trades/PENDING_RECEIVED");
        // whoever waits for an answer comes first
        begin.SetLook(waiting > 0 ? ButtonLook.Paper : ButtonLook.Main);
        filterSign.Color = filter.IsEverything ? Theme.Current.Text : Theme.Current.AccentLine;
    }

    void ChooseFilter()
    {
        AnalyticsManager.Instance?.TrackEvent("trades.sort.viewed");
        PopupManager.Existing.InstantiateToggleGroupListPopup(filter.ToPopup(), (chosen, isUnchanged) =>
        {
            if (!isUnchanged) Take(filter.With(chosen));
        });
    }

    void Take(TradeFilter next)
    {
        filter = next;
        filter.Save();
        area.Reload();
    }

    static void Begin()
    {
        AnalyticsManager.Instance?.TrackEvent("trades.blindtrade_button.select");
        if (TradeStart.IsClosed("trades_new_trade_clicked", Begin)) return;
        Navigator.Open(GameConfig.HasTradeImprovementsFor(GameConfig.Bundle) ? LayoutDefinitions.GetTradesMenuScreen() : LayoutDefinitions.GetTradeScreen(new NewTradeData(TradeMode.Blind)));
    }

    /// <summary>What guests find here. Whoever comes back with an account finds their trades in its place.</summary>
    sealed class GuestsTable : Component
    {
        protected override void OnCreate() =>
            Waiting(Owner.AddScrollingPage().AddColumn().Asks(height: WaitingHeight + 600), I2Loc.Get("Trades/GUEST_TITLE"), I2Loc.Get("Trades/GUEST_TEXT"), I2Loc.Get("Profiles/SIGN_UP_TITLE"),
                static () => _ = LoginScene.SignUp());

        protected override void OnEnable()
        {
            if (ProfileManager.Instance?.Current is not { IsGuest: false }) return;
            var screen = Owner.Parent!;
            Owner.Destroy();
            Build(screen);
        }
    }

    /// <summary>A cloth on which two cards are missing.</summary>
    static void Waiting(SceneObject page, string words, string text, string action, Action act)
    {
        var cloth = page.AddWaiting(WaitingHeight, words, text, action, act).AddCloth(TradeManager.Blue).At(Point.Centre, 560, WaitingHeight);
        const float width = 150;
        foreach (var side in new[] { -1, 1 })
            cloth.AddPanel("Place", Color.Black.WithAlpha(0.22f), 10).Laid(Point.Centre, width, width * CardPlace.Shape, side * 150, 0, side * -4).Get<Panel>()!.Line(Color.White.WithAlpha(0.6f), 3);
        cloth.AddIcon(MaterialIconKind.SwapHorizontalBold, 84, TradeRow.Arrows).Owner.At(Point.Centre, 84, 84);
    }
}
