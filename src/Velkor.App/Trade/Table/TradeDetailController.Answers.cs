using Velkor.Collectibles;
using Velkor.Notifications;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Trade;

/// <summary>What people do with a trade. Each is asked once before the other one learns of it.</summary>
public sealed partial class TradeDetailController
{
    void Send() => Ask("Trades/SEND_TRADE", async () =>
    {
        if (await Do($"offer {KeyOf(trade)} to {trade.Other.Id}", press => TradeService.Instance.Create(trade, press))) Leave("Trades/Trade Sent Successfully", "trades.trade_proposed");
    }, about: Swap);

    void Submit() => Ask("Common/Ok", async () =>
    {
        if (await Do($"counter {KeyOf(trade)} in {trade.StateId}", press => TradeService.Instance.Update(trade, press))) Leave("Trades/Trade Sent Successfully", "trades.trade_countered");
    }, about: Swap);

    void Accept() => Ask("Common/Ok", async () =>
    {
        AnalyticsManager.Instance?.TrackEvent("tradetable.accept_trade_ok_button.select");
        if (!trade.Acceptable || !await Do($"accept {trade.StateId}", press => TradeService.Instance.Accept(trade, press))) return;
        Track("trades.trade_accepted");
        // the news of it may be faster than the answer
        if (isDone) return;
        Settle(TradeState.Accepted);
        Celebrate();
    }, "tradetable.accept_button.select", about: Swap);

    string Swap => I2Loc.Get("Trades/SWAP", NameOf(trade.Theirs), NameOf(trade.Mine));

    /// <summary>A single card by its name, more by their number.</summary>
    static string NameOf(IReadOnlyDictionary<CollectibleModel, int> side) =>
        side.Values.Sum() is var count && count == 1 ? side.Keys.First().FullName : I2Loc.GetPlural("Trades/CARDS", count);

    void Decline() => Ask("Common/Ok", async () =>
    {
        if (!trade.Acceptable || !await Do($"decline {trade.StateId}", press => TradeService.Instance.Decline(trade, press))) return;
        Track("trades.trade_declined");
        isDone = true;
        Settle(TradeState.Declined);
        PopupManager.Existing.InstantiateRateTradePopUp(trade, static () => NavigationManager.Existing.NavigateBackOrHome());
    }, "tradetable.decline_button.select", isOpenToAll: true, about: I2Loc.Get("Trades/DECLINE_OFFER"));

    void Cancel() => Ask("Common/Yes", async () =>
    {
        if (trade.Cancelable && await Do($"cancel {trade.StateId}", press => TradeService.Instance.Cancel(trade, press))) Leave("Trades/TRADE_SUCCESSFULLY_CANCELLED", null);
    }, "tradetable.delete_button.select", "Common/No", isOpenToAll: true, about: I2Loc.Get("Trades/TAKE_BACK_OFFER"));

    /// <param name="about">What it is about, where that can be said in a line.</param>
    /// <param name="isOpenToAll">Whoever must not trade yet can still say no.</param>
    void Ask(string confirm, Func<Task> act, string? pressed = null, string cancel = "Common/Cancel", bool isOpenToAll = false, string? about = null) => Run(async _ =>
    {
        if (!isOpenToAll && !await TradeStart.LetIn("trade_table_button_clicked")) return;
        if (pressed is not null) AnalyticsManager.Instance?.TrackEvent(pressed);
        var asked = (trade.StateId, trade.State);
        if (!await TradeManager.Confirms(confirm: confirm, cancel: cancel, about: about)) return;
        // the other one may have changed it behind the question, or taken it back
        if ((trade.StateId, trade.State) == asked) await act();
        // a deal speaks for itself
        else if (trade.State != TradeState.Accepted) PopupManager.Existing.Instantiate(I2Loc.Get("Trades/CHANGED_MEANWHILE"));
    });

    static string KeyOf(TradeModel trade) =>
        $"{string.Join(' ', trade.Mine.Select(static entry => $"{entry.Value}x{entry.Key.Id}"))} for {string.Join(' ', trade.Theirs.Select(static entry => $"{entry.Value}x{entry.Key.Id}"))}";

    /// <summary>Asks the server, and says why it refuses. What has changed meanwhile is seen at once.</summary>
    async Task<bool> Do<T>(string what, Func<string, Task<ServiceResult<T>>> ask)
    {
        var result = await Busy.While(() => NetworkUtility.Press(what, ask));
        if (result.IsSuccess) return true;
        TradeRefusals.Tell(result);
        if (!trade.IsNew) Run(Refresh);
        return false;
    }

    void Leave(string words, string? done)
    {
        if (done is not null) Track(done);
        isDone = true;
        PopupManager.Existing.ShowPassive(I2Loc.Get(words), 1.5f);
        if (opened.NavigateBackToMainTradeScreenWhenTradeComplete) Navigator.Open(LayoutDefinitions.GetTradeScreen(), clearStack: true);
        else NavigationManager.Existing.NavigateBackOrHome();
    }

    void Track(string name) => AnalyticsManager.Instance?.Track(name, "other_user_profile_id", trade.Other.Id, "trade_id", trade.Id ?? "", "trade_type", "Targeted");

    void Settle(TradeState state)
    {
        trade = trade with { State = state };
        Show();
    }

    /// <summary>The cards cross the table, and the person says how fair it was.</summary>
    void Celebrate()
    {
        isDone = true;
        var swap = CardSwap.Play(table.Got, table.Given, I2Loc.Get("Trades/DEAL"));
        swap.FirstChoice = TradeRating.Add(swap.Foot, trade, swap.Leave);
        swap.Left.Add(static () =>
        {
            ToasterManager.Instance?.Dismiss(News);
            NavigationManager.Existing.NavigateBackOrHome();
        });
    }

    void StartUpdating() => Run(async _ =>
    {
        AnalyticsManager.Instance?.TrackEvent(trade.IsFromMe ? "tradetable.revise_button.select" : "tradetable.edit_button.select");
        await RefreshTheirs();
        (original, isUpdating) = (trade, true);
        Show();
        table.GoOn();
    });

    void StopUpdating() => Run(async token =>
    {
        if (!trade.HasSameCards(original) && !await TradeManager.Confirms("CuratedCollections/MSG_SURE_TO_CANCEL_CHANGES", "Common/Yes", "Common/No")) return;
        // the other one may have ended it behind the question
        if (!isUpdating) return;
        // what was said meanwhile stays said
        (trade, isUpdating) = (original with { Comments = trade.Comments }, false);
        Show();
        await Refresh(token);
    });

    void StartAnew(bool withCards) => Run(async _ =>
    {
        AnalyticsManager.Instance?.TrackEvent(withCards ? "tradetable.trade_again_button.select" : "tradetable.new_trade_button.select");
        trade = original = new TradeModel(trade.Other, trade.IsBulk) with { Mine = withCards ? trade.Mine : new Dictionary<Collectibles.CollectibleModel, int>(), Theirs = withCards ? trade.Theirs : new Dictionary<Collectibles.CollectibleModel, int>() };
        isDone = false;
        await RefreshTheirs();
        Show();
        if (!withCards) table.GoOn();
    });
}
