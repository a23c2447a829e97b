using Velkor.Collectibles;

namespace Velkor.Trade;

using Side = IReadOnlyDictionary<CollectibleModel, int>;

/// <summary>Open trades have up to nine cards on each side; a bulk trade is one card against one other, in any number.</summary>
public sealed partial class TradeDetailController
{
    void ChooseKind() => PopupManager.Existing.InstantiateDropdownPopup(new DropdownPopupData([I2Loc.Get("Trades/OPEN_TRADE"), I2Loc.Get("Trades/BULK_TRADE")], trade.IsBulk ? 1 : 0),
        chosen => Run(_ => Become(chosen.CurrentIndex == 1)));

    async Task Become(bool isBulk)
    {
        if (isBulk == trade.IsBulk || !IsEditable) return;
        var sides = new[] { trade.Mine, trade.Theirs };
        var cutsNothing = isBulk ? sides.All(static side => side.Count <= 1) : sides.All(static side => side.Values.FirstOrDefault() <= TradeManager.MAX_TARGETED_TRADE_COLLECTIBLE_COUNT);
        if (!cutsNothing && !await TradeManager.Confirms("Trades/TRADING_TYPE_CHANGE_MSG", "Common/Yes", "Common/Cancel", "Common/REMINDER_TITLE")) return;
        trade = trade with { IsBulk = isBulk, Mine = First(trade.Mine), Theirs = First(trade.Theirs) };
        if (isBulk) await RefreshTheirs();
        Show();

        // the first card stays
        Side First(Side side) => side.Count == 0 || (!isBulk && side.Values.First() <= TradeManager.MAX_TARGETED_TRADE_COLLECTIBLE_COUNT) ? side
            : new Dictionary<CollectibleModel, int> { [side.Keys.First()] = isBulk ? side.Values.First() : TradeManager.MAX_TARGETED_TRADE_COLLECTIBLE_COUNT };
    }

    /// <summary>Lays as many copies on one side as both can give, but for the last one. What lies on the other stays: nobody gives more because they want more.</summary>
    void TakeMost(bool isMine)
    {
        if (!trade.HasCards) return;
        var (mine, theirs) = (trade.Mine.Keys.First(), trade.Theirs.Keys.First());
        var most = new[] { TradeSide.FreeCopies(mine), TradeSide.FreeCopies(theirs), TradeManager.BulkLimit }.Min();
        if (most < 2)
        {
            PopupManager.Existing.Instantiate(I2Loc.Get("Trades/NO_DUPLICATES_WERE_FOUND"));
            return;
        }
        if (most >= mine.OwnedCount || most >= theirs.OwnedCount) most--;
        Change(isMine ? trade with { Mine = new Dictionary<CollectibleModel, int> { [mine] = most } } : trade with { Theirs = new Dictionary<CollectibleModel, int> { [theirs] = most } });
    }

    /// <summary>How many copies the other one has decides how many can be asked for. Trades from the server only know what the person has.</summary>
    async Task RefreshTheirs()
    {
        if (!trade.IsBulk || trade.Theirs.Count == 0 || trade.Theirs.Keys.All(card => card.OwnerProfileID == trade.Other.Id)) return;
        var known = trade.Theirs;
        var found = await Busy.While(() => CollectibleManager.Existing.GetCollectiblesByIdAsync([.. known.Keys.Select(static card => card.Id)], trade.Other.Id, null));
        if (found is null or { Count: 0 } || trade.Theirs != known) return;
        trade = trade with { Theirs = TradeModel.InOrder(known.Select(entry => KeyValuePair.Create(found.GetValueOrDefault(entry.Key.Id, entry.Key), entry.Value))) };
        Show();
    }
}
