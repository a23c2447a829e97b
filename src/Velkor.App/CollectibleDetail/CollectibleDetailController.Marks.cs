using Velkor.Collectibles;
using Velkor.Login;
using Velkor.UI;

namespace Velkor.CollectibleDetail;

/// <summary>The person's marks on a card: favourite, locked, and the lists that it is in.</summary>
public sealed partial class CollectibleDetailController
{
    readonly HashSet<(string, Mark)> asked = [];

    /// <summary>How often a mark was sent or answered.</summary>
    int presses;

    /// <summary>What was switched in the list of lists when the person left it to put the card into a collection.</summary>
    (CollectibleModel Card, Dictionary<Mark, bool> Switched)? putAway;

    /// <summary>What a mark is made of.</summary>
    /// <param name="Full">The terms of what is said when no more cards may carry it; without any nothing is said.</param>
    /// <param name="Added">What is counted when it is put on in the list of lists.</param>
    sealed record Mark(string Term, Func<CollectibleManager, CollectiblePreferenceRequestData, Task<CollectiblePreferenceData>> Send, Func<CollectibleModel, bool> Get,
        Action<CollectibleModel, bool> Set, Action<CollectiblePropertyUpdatedModel> Tell, (string Title, string Message)? Full, string Added = "");

    static readonly Mark
        favourite = new(Favourite, static (cards, data) => cards.SetFavoritePreferences(data), static card => card.Favorited, static (card, on) => card.Favorited = on,
            Tell<CollectiblePropertyFavoriteUpdatedEvent>, ("Cards/FAVORITES_MAX_TITLE", "Cards/FAVORITES_MAX_MESSAGE")),
        locked = new(Lock, static (cards, data) => cards.SetLockedPreferences(data), static card => card.Locked, static (card, on) => card.Locked = on,
            Tell<CollectiblePropertyLockedUpdatedEvent>, null),
        wishList = new("Cards/Wish List", static (cards, data) => cards.SetWishListPreferences(data), static card => card.WishListed, static (card, on) => card.WishListed = on,
            Tell<CollectiblePropertyWishlistUpdatedEvent>, ("Cards/WishListMaxTitle", "Cards/WishListMaxMessage"), "card.added_to_wish_list"),
        tradeList = new("Cards/Trade List", static (cards, data) => cards.SetTradeListPreferences(data), static card => card.TradeListed, static (card, on) => card.TradeListed = on,
            Tell<CollectiblePropertyTradelistUpdatedEvent>, ("Cards/TradeListMaxTitle", "Cards/TradeListMaxMessage"), "card.added_to_trade_list"),
        flagged = new("Cards/FLAGGED", static (cards, data) => cards.SetFlaggedPreferences(data), static card => card.Flagged, static (card, on) => card.Flagged = on,
            Tell<CollectiblePropertyFlaggedUpdatedEvent>, ("Cards/FLAGGED_MAX_TITLE", "Cards/FLAGGED_MAX_MESSAGE"), "card.added_to_bookmarks");

    static readonly Mark[] marks = [favourite, locked, wishList, tradeList, flagged];

    static void Tell<TEvent>(CollectiblePropertyUpdatedModel change) where TEvent : Event<CollectiblePropertyUpdatedModel>, new() =>
        GlobalEventDispatcher.Instance?.dispatcher.Dispatch(EventFactory.Instance.Create<TEvent, CollectiblePropertyUpdatedModel>(change));

    void ShowMarks()
    {
        if (Active is not { } card) return;
        view.Actions.Set(Favourite, mode.CanFavorite(card), card.Favorited, IsAsked(favourite));
        view.Actions.Set(Lock, mode.CanLock(card), card.Locked, IsAsked(locked));
        view.Actions.Set(AddTo, mode.CanAddToList(card), ListsFor(card).Any(list => list.Get(card)), IsAsked(wishList) || IsAsked(tradeList) || IsAsked(flagged));
        ShowWays(card);
        bool IsAsked(Mark mark) => asked.Contains((card.Id, mark));
    }

    /// <summary>Sends a mark and keeps it when the backend has taken it. The card stays the same, also when the person has gone on to another.</summary>
    async Task<CollectiblePreferenceData?> Send(CollectibleModel card, Mark mark, bool value)
    {
        // whoever presses twice means it once
        if (!asked.Add((card.Id, mark))) return null;
        presses++;
        ShowMarks();
        var answer = await mark.Send(CollectibleManager.Existing, new() { CollectibleIdsAndStatus = { [card.Id] = value } });
        asked.Remove((card.Id, mark));
        presses++;
        if (answer.CountChanged != 0) Keep(card, mark, value);
        if (IsDestroyed) return answer;
        ShowMarks();
        // it may bear the mark already, since an earlier answer was lost
        if (answer.CountChanged == 0) RenewList();
        return answer;
    }

    /// <summary>Sends several marks at once, and says of one after the other that no more cards may carry it.</summary>
    async Task SendAll(CollectibleModel card, params IEnumerable<(Mark Mark, bool IsOn)> switched)
    {
        foreach (var (mark, sent) in switched.Select(one => (one.Mark, Send(card, one.Mark, one.IsOn))).ToList())
        {
            if (await sent is { IsLimitReached: true } && mark.Full is { } full && PopupManager.Existing.Instantiate(I2Loc.Get(full.Message), I2Loc.Get(full.Title)) is { } popup)
                await popup.Ended;
        }
    }

    void Keep(CollectibleModel card, Mark mark, bool value)
    {
        mark.Set(card, value);
        // there may be later news of it
        if (card.Equals(Active)) mark.Set(Active, value);
        mark.Tell(new(card, value));
    }

    void ToggleFavourite()
    {
        if (Active is not { } card) return;
        AnalyticsManager.Instance?.Track("card.added_to_favorites", "card_id", card.Id);
        if (!card.Favorited) Sounds.Play(Sound.Press);
        _ = SendAll(card, (favourite, !card.Favorited));
    }

    void ToggleLock()
    {
        if (Active is { } card) Run(_ => SetLocked(card, !card.Locked));
    }

    async Task SetLocked(CollectibleModel card, bool value)
    {
        if (await Send(card, locked, value) is not { } answer) return;
        if (answer.CountChanged == 0)
        {
            if (answer.IsLimitReached) PopupManager.Existing.Instantiate(I2Loc.Get("Cards/Maximum Cards Locked", $"{answer.TotalCount}"), I2Loc.Get("Cards/No Lock Card"));
            return;
        }
        AnalyticsManager.Instance?.Track(value ? "card.locked_from_trade" : "card.unlocked_from_trade", "card_id", card.Id);
        // the backend has taken it from the trade list with that
        if (value && card.TradeListed) Keep(card, tradeList, false);
        var (title, message) = value ? ("Cards/Card Locked", "Cards/CARD_LOCKED_CONFIRMATION") : ("Cards/Card Unlocked", "Cards/CARD_UNLOCKED_CONFIRMATION");
        var cardsLeft = I2Loc.Get(answer.RemainingCount == 1 ? "Cards/Card" : "Cards/Cards");
        PopupManager.Existing.ShowPassive(I2Loc.Get(message, $"{answer.RemainingCount}", cardsLeft), 2, I2Loc.Get(title));
    }

    /// <summary>The lists that a card may be put into, or taken from.</summary>
    IReadOnlyList<Mark> ListsFor(CollectibleModel card)
    {
        var lists = new List<Mark>();
        if (mode.CanAddToWishlist) lists.Add(wishList);
        if (mode.CanAddToTradeList(card)) lists.Add(tradeList);
        if (mode.CanAddToFlaggedList(card)) lists.Add(flagged);
        return lists;
    }

    void ShowLists()
    {
        if (Active is not { } card) return;
        var before = putAway?.Card.Equals(card) == true ? putAway.Value.Switched : [];
        putAway = null;
        var lists = ListsFor(card);
        ToggleListPopup? popup = null;
        popup = PopupManager.Existing.InstantiateToggleListPopup(I2Loc.Get("Common/ADD_TO"), lists.Select(list => (list.Term, before.GetValueOrDefault(list, list.Get(card)))), mode.CanAddToCuratedCollection ? [I2Loc.Get("CuratedCollections/INTO_ONE")] : [], chosen =>
        {
            var switched = lists.Zip(chosen).Where(list => list.Second != list.First.Get(card)).ToList();
            foreach (var (list, isOn) in switched)
            {
                if (isOn) AnalyticsManager.Instance?.Track(list.Added, "card_id", card.Id);
            }
            _ = SendAll(card, switched);
        }, _ =>
        {
            var switched = lists.Zip(popup!.OptionsActives).ToDictionary();
            popup.Close();
            Run(_ => PutIntoCollection(card, switched));
        });
    }

    async Task PutIntoCollection(CollectibleModel card, Dictionary<Mark, bool> switched)
    {
        var mayGoOn = await LoginNavigationHandler.LetIn("curated_collections.add_clicked");
        // not before: the way to an account also leads back here, and the lists would come too early
        putAway = (card, switched);
        if (!mayGoOn)
        {
            ShowListsAgain();
            return;
        }
        AnalyticsManager.Instance?.Track("card.add_to_existing_curated_collection", "collectible_id", card.Id);
        Navigator.Open(LayoutDefinitions.AddCollectibleToExistingCuratedCollectionScreen(card));
    }

    /// <summary>Whoever comes back and had switched something goes on there, once they have read what was done.</summary>
    void ShowListsAgain()
    {
        if (putAway is not null) RunWhileActive(async token =>
        {
            await Wait.Until(static () => !PopupManager.Existing.IsShowing, token);
            if (putAway is { } left && left.Card.Equals(Active) && left.Switched.Any(list => list.Key.Get(Active) != list.Value)) ShowLists();
        });
    }
}
