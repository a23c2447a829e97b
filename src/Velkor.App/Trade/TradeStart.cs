using Velkor.Collectibles;
using Velkor.Login;

namespace Velkor.Trade;

/// <summary>The ways into a new trade: with somebody, or with a card.</summary>
public static class TradeStart
{
    /// <summary>Lays a cloth between the person and somebody else.</summary>
    /// <param name="wanted">One of their cards, which lies there already.</param>
    /// <param name="given">One of the person's own.</param>
    public static void With(ProfileViewModel partner, CollectibleModel? wanted = null, CollectibleModel? given = null, bool isBulk = false)
    {
        if (IsClosed("trade_with_person_clicked", () => With(partner, wanted, given, isBulk)) || IsUnable(partner)) return;
        Navigator.Open(LayoutDefinitions.GetTradeDetailScreen(new(new TradeModel(partner, isBulk) { Theirs = SideOf(wanted), Mine = SideOf(given) })));
    }

    /// <summary>Tells before a table is laid that nothing can come of it: the person has blocked them, or they have no account, or have not confirmed its address.</summary>
    internal static bool IsUnable(ProfileViewModel partner)
    {
        if (partner is { RegisteredAndVerified: true, Ignored: false }) return false;
        PopupManager.Existing.Instantiate(I2Loc.Get(partner.Ignored ? "Trades/YOU_BLOCKED_PARTNER" : "Trades/PARTNER_UNABLE_TO_TRADE"), I2Loc.Get("Trades/TRADES"));
        return true;
    }

    /// <summary>Looks for somebody who has a card. Of one that they can part with they are asked whether they want another, or give theirs.</summary>
    public static void With(CollectibleModel card)
    {
        if (TradeSide.FreeCopies(card) == 0) Look();
        else PopupManager.Existing.InstantiateMenuPopup([new(I2Loc.Get("Trades/GIVE_AWAY")), new(I2Loc.Get("Trades/WANT_ANOTHER"))], chosen =>
        {
            if (chosen == 0) Navigator.Open(LayoutDefinitions.GetTradeScreen(new NewTradeData(TradeMode.Open, Given: card)));
            else Look();
        }, title: card.FullName);

        void Look() => Navigator.Open(LayoutDefinitions.GetTradeScreen(new NewTradeData(TradeMode.Blind, card)));
    }

    internal static Dictionary<CollectibleModel, int> SideOf(CollectibleModel? card) => card is null ? [] : new() { [card] = 1 };

    /// <summary>Tells why the person can't trade now, and what they can do about it. Whoever has done it goes on.</summary>
    public static bool IsClosed(string feature, Action goOn) => PopupManager.Instance?.TradesLockedPopup() is not null || LoginNavigationHandler.ShowGuestPopup(feature, goOn);

    /// <summary>The same for whoever can wait for it. Tells whether the person may trade.</summary>
    public static async Task<bool> LetIn(string feature) => PopupManager.Instance?.TradesLockedPopup() is null && await LoginNavigationHandler.LetIn(feature);
}
