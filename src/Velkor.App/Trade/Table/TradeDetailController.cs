using Material.Icons;
using Velkor.Notifications;
using Velkor.UI;

namespace Velkor.Trade;

/// <summary>
/// One trade between the person and somebody else: it is put together here, sent, answered, changed and taken back. The trade that was opened stays as it is;
/// what is seen is a copy that knows the latest changes.
/// </summary>
public sealed partial class TradeDetailController(TradeDetailInitializationData opened) : Component, IEditableInitializer, ISizeWatcher
{
    /// <summary>Where banners about trades lead.</summary>
    const string News = "trade";

    const float HeadHeight = 120, FootHeight = 128, Edge = 16, WideFrom = 1000;

    /// <summary>What it is without the person's changes, which the other one may change, too.</summary>
    TradeModel original = opened.TradeModel;
    TradeModel trade = opened.TradeModel;
    bool isUpdating, isDone;
    PersonLine person = null!;
    SceneObject ticket = null!, menu = null!, foot = null!, news = null!;
    TimerView timer = null!;
    Button talk = null!;
    TradeTable table = null!;
    CommentHistoryPopup? history;

    bool IsEditable => trade.IsNew || isUpdating;

    public static void Build(SceneObject screen, TradeDetailInitializationData opened)
    {
        var made = screen.Add(new TradeDetailController(opened));
        made.AddHead(screen);
        var cloth = screen.AddCloth(TradeManager.Blue, 14).Fill(Edge, HeadHeight, Edge, FootHeight);
        made.table = TradeTable.Make(cloth, screen);
        made.table.TheirsChosen.Add(chosen => made.Change(made.trade with { Theirs = chosen }));
        made.table.MineChosen.Add(chosen => made.Change(made.trade with { Mine = chosen }));
        made.table.MostWanted.Add(made.TakeMost);
        made.table.NotePressed.Add(made.Talk);
        made.foot = screen.AddRow(Space.One, name: "Foot").Bottom(FootHeight - 2 * Edge, Edge, Edge, Edge);
        made.foot.Add(new ClearFoot(FootHeight - Edge));
        cloth.MoveToBack();
        made.Show();
    }

    void AddHead(SceneObject screen)
    {
        var row = screen.AddRow(Space.One, new Margins(Space.Two, 0, Edge + 8, 0), "Head").Top(HeadHeight - Edge, 8);
        WayBack.Make(row).Within = () =>
        {
            // what was sent is no longer a change that could be dropped
            if (!isUpdating || isDone) return false;
            StopUpdating();
            return true;
        };
        person = row.AddPerson(84, showsStatus: true);
        // the clock and the comments leave little room for long names
        (person.UserName.MaxLines, person.UserName.SmallestFontSize) = (2, 18);
        person.UserName.Owner.Asks(0, 50, flexibleWidth: 1);
        person.Face.Owner.Pressable(() => Navigator.Open(LayoutDefinitions.GetOtherUserProfileScreen(trade.Other))).Label = trade.Other.Username;
        talk = row.AddIconButton(MaterialIconKind.CommentTextOutline, "", ReadAll);
        news = talk.Owner.AddPanel("Mark", Theme.Of(row).AccentLine, 10).At(Point.TopRight, 20, 20, -14, -14);
        menu = row.AddIconButton(MaterialIconKind.DotsHorizontal, "", ChooseKind).Localized("Trades/KIND").Owner;
        var time = row.AddNote("");
        (ticket, timer) = (time.Owner.Parent!, time.Owner.Add<TimerView>());
    }

    protected override void OnStart() => Run(_ => RefreshTheirs());

    protected override void OnEnable()
    {
        ToasterManager.Instance?.Dismiss(News);
        this.HearWhileActive<ActivityChangedEvent>(changed =>
        {
            if (changed.Type == ActivityType.Trade && !trade.IsNew) Run(Refresh);
        });
        if (!IsStarted) return;
        // whoever was led away from a deal comes back to what has become of it
        isDone = false;
        Show();
        if (!trade.IsNew) Run(Refresh);
    }

    bool IsStarted => foot is not null;

    /// <summary>The other one may have answered meanwhile. What the person is changing stays on the table.</summary>
    async Task Refresh(CancellationToken token)
    {
        if (trade.Id is not { } id || isDone) return;
        var found = await NetworkUtility.Insist(() => TradeService.Instance.FindOne(id, token));
        if (!found.HasData || isDone || trade.Id != id) return;
        // nobody loses a press because all is as it was
        if ((found.Data.StateId, found.Data.State, found.Data.Comments.Count) == (trade.StateId, trade.State, trade.Comments.Count)) return;
        // the news is seen here
        ToasterManager.Instance?.Dismiss(News);
        // also when only the answer to one's own yes was lost
        var isAgreed = trade.State == TradeState.Pending && found.Data.State == TradeState.Accepted;
        // what the person has suggested has arrived, and only the answer was lost
        var isSent = found.Data.IsFromMe && found.Data.StateId != trade.StateId && found.Data.HasSameCards(trade);
        if (isUpdating && !found.Data.Complete && !isSent)
        {
            var isChanged = found.Data.StateId != trade.StateId;
            // whoever goes on overrules the other one, and should know it
            if (isChanged) PopupManager.Instance?.ShowPassive(I2Loc.Get("Trades/CHANGED_MEANWHILE"), 3);
            // who has changed nothing yet begins with the new offer
            trade = isChanged && trade.HasSameCards(original) ? found.Data : trade with { Comments = found.Data.Comments, StateId = found.Data.StateId, IsFromMe = found.Data.IsFromMe };
            original = found.Data;
            Show();
            await RefreshTheirs();
            return;
        }
        if (isUpdating && found.Data.Inactive && !trade.HasSameCards(original))
        {
            // what the person has put together can still be offered
            PopupManager.Instance?.ShowPassive(I2Loc.Get("Trades/NOT_VALID"), 3);
            original = new TradeModel(trade.Other, trade.IsBulk);
            (trade, isUpdating) = (original with { Mine = trade.Mine, Theirs = trade.Theirs }, false);
            Show();
            return;
        }
        (trade, original, isUpdating) = (found.Data, found.Data, false);
        Show();
        if (isAgreed) Celebrate();
    }

    void Change(TradeModel changed)
    {
        // the trade may have ended while cards were chosen
        if (!IsEditable)
        {
            if (!trade.Inactive) return;
            // what was chosen can still be offered
            original = new TradeModel(trade.Other, trade.IsBulk);
            changed = original with { Mine = changed.Mine, Theirs = changed.Theirs };
        }
        trade = changed;
        Sounds.Play(Sound.SetDown);
        Show();
    }

    void Show()
    {
        person.Show(trade.Other, TradeManager.Describe(trade));
        var bulk = TradeManager.BulkTrading;
        menu.SetActive(opened.ShowTradingMenu && IsEditable && bulk != FeatureState.Off);
        menu.Get<Button>()!.Interactable = bulk == FeatureState.On;
        var said = trade.Comments.Count + (opened.PostComment is null ? 0 : 1);
        talk.Owner.SetActive(!trade.IsNew || said > 0);
        talk.Label = said > 0 ? I2Loc.GetPlural("Trades/COMMENT_COUNT", said) : I2Loc.Get("Trades/NO_COMMENTS");
        // many cards leave no room for the note on the table
        news.SetActive(trade.HasNews);
        history.Live()?.Show(trade);
        timer.StopCountdown();
        ticket.SetActive(!trade.IsNew && !isUpdating && (trade.Complete || trade.ExpiresAt is not null));
        if (trade.Complete) timer.Owner.Get<Label>()!.Text = TradeManager.GetStatusText(trade.State);
        else if (ticket.ActiveSelf) timer.StartTimer(trade.ExpiresAt!.Value, completedText: I2Loc.Get("Common/Expired"));
        table.Show(trade, trade.Comments.LastOrDefault() ?? opened.PostComment, IsEditable);
        ShowButtons();
    }

    public void OnSizeChanged()
    {
        if (IsStarted) ShowButtons();
    }

    void ShowButtons()
    {
        foot.Clear();
        foot.Get<StackGroup>()!.Align = Point.Right;
        switch (trade)
        {
            case { IsNew: true }:
                foot.AddAction(trade.Comments.Count > 0 ? "Trades/CHANGE_NOTE" : "Trades/ADD_NOTE", Write, ButtonLook.Paper, MaterialIconKind.PencilOutline);
                AddMain("Trades/SEND_TRADE", Send, trade.HasCards);
                break;
            case var _ when isUpdating:
                foot.AddAction("Common/Cancel", StopUpdating, ButtonLook.Quiet);
                AddMain("Trades/SEND_TRADE", Submit, trade.HasCards && !trade.HasSameCards(original));
                break;
            case { Acceptable: true }:
                foot.AddAction("Trades/DECLINE", Decline, ButtonLook.Quiet);
                foot.AddAction("Trades/COUNTER", StartUpdating, ButtonLook.Paper);
                AddMain("Trades/ACCEPT", Accept);
                break;
            case { Cancelable: true }:
                foot.AddAction("Trades/TAKE_BACK", Cancel, ButtonLook.Quiet);
                foot.AddAction("Trades/CHANGE", StartUpdating, ButtonLook.Paper);
                break;
            case { Complete: true }:
                foot.AddAction("Trades/NEW_TRADE", () => StartAnew(withCards: false), ButtonLook.Paper);
                AddMain("Trades/TRADE_AGAIN", () => StartAnew(withCards: true));
                break;
        }

        void AddMain(string term, Action act, bool isReady = true)
        {
            var button = foot.AddAction(term, act, ButtonLook.Main);
            if (Transform.Width < WideFrom) button.Owner.Asks(240, flexibleWidth: 1);
            else button.Owner.Asks(420);
            button.Interactable = isReady;
        }
    }

    /// <summary>Whoever leaves an offer that was never sent is asked once.</summary>
    public async Task<bool> TryHaltAsync()
    {
        var hasContent = isUpdating ? !trade.HasSameCards(original) : trade.IsNew && !isDone && (!trade.HasSameCards(original) || trade.Comments.Count > 0);
        return !hasContent || isDone || await TradeManager.Confirms("Trades/TRADING_EXIT_MSG", "Common/Yes", "Common/Cancel", "Common/ARE_YOU_SURE");
    }
}
