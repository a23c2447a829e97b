using Velkor.Collectibles;
using Velkor.Services;
using static Velkor.LayoutDefinitions;

namespace Velkor.Contests;

/// <summary>The way into a contest: money, a card that may play, the fee, and then the lineup.</summary>
static class ContestJoining
{
    /// <summary>How many of the person's cards may play, with some of them.</summary>
    public static Task<ServiceResult<UI.PageOf<CollectibleModel>>> FindFittingCards(ContestInfo contest, int some, CancellationToken token) =>
        CollectibleManager.Existing.GetCollectiblesWithCount(new CollectibleFindRequest { PageCount = some, ProfileId = ProfileManager.Existing.ProfileId, Mode = "mine" }
            .Where(ContestSlotInfo.GetPermanentFiltersFor(contest.LineupSlots, contest.MaxCardBoost)).OrderedBy([new() { ["rarity"] = false }]), token);

    /// <summary>Leads the person in, or tells them what is missing.</summary>
    /// <param name="fitting">How many of their cards may play; none when that can't be had.</param>
    /// <returns>Whether they are on their way elsewhere.</returns>
    public static async Task<bool> Join(ContestInfo contest, int? fitting)
    {
        var fee = ContestLook.FeeOf(contest.Cost);
        if (IsMoneyMissing(contest, fee)) return false;
        // nobody pays for places that they can't fill without having read it
        var lack = fitting is { } count && count < contest.LineupSlots.Count ? $" {I2Loc.GetPlural("Contests/CARDS_FIT", count)}." : "";
        if (fee.Count > 0 && !await Ask("Contests/MSG_CONFIRM_CONTEST_ENTRY_FEE", "Contests/CONFIRM_CONTEST_ENTRY_FEE", "Common/Ok", "Common/Cancel", lack)) return false;
        if (contest.LineupSlots.Count > 0)
        {
            var cards = await Busy.While(() => FindFittingCards(contest, 1, default));
            if (!cards.IsSuccess)
            {
                ContestRefusals.Tell(cards);
                return false;
            }
            if (cards.Data is not { Things.Count: > 0 }) return !await IsTooLate(contest) && await OfferStore(contest);
        }
        var result = await Busy.While(() => NetworkUtility.Press($"join {contest.Id}", async press =>
        {
            var answer = await ContestsService.Instance.JoinContest(contest.Id, press);
            return answer.With(answer.IsSuccess ? contest : null);
        }));
        if (result.IsSuccess) OnJoined(contest, fee);
        else
        {
            ContestRefusals.Tell(result);
            // the fee may have been paid, and only the answers were lost
            if (fee.Count > 0) RefreshMoney();
            if (result.ServerCode != ContestsService.ERROR_CODE_PROFILE_CANT_JOIN_ALREADY_JOINED) return false;
        }
        // what was pressed to get here is over: the way back leads to the list
        Navigator.Open(GetContestLineupEditorScreen(contest.Id, 0, navigateToLineupOnConfirm: true), removeCurrent: true);
        return true;
    }

    static void OnJoined(ContestInfo contest, IReadOnlyList<(CurrencyType Currency, int Amount)> fee)
    {
        ContestEvents.Track("contests.contest_details.join_clicked", contest.Id);
        if (fee.Count == 0) return;
        RefreshMoney();
        foreach (var (currency, amount) in fee) AnalyticsManager.Instance?.Purchase("contests.contest_details.join_clicked", currency == CurrencyType.Gems ? "gems" : "coins", amount);
    }

    static void RefreshMoney() => RoutineManager.Start(static _ => ProfileManager.Existing.RefreshCurrentProfile(tellsFailure: false));

    static bool IsMoneyMissing(ContestInfo contest, IReadOnlyList<(CurrencyType Currency, int Amount)> fee)
    {
        var own = ProfileManager.Existing.Current;
        foreach (var (currency, amount) in fee)
        {
            var isGems = currency == CurrencyType.Gems;
            var missing = amount - (isGems ? own?.Gems ?? 0 : own?.Coins ?? 0);
            if (missing <= 0) continue;
            var gate = isGems ? "insufficient_diamonds" : "insufficient_coins";
            TrackGate("displayed");
            PopupManager.Instance?.InstantiateGetMoreCurrencyPopup(missing, currency, CurrencyExpenseType.ACTION, () => TrackGate("store"), () => TrackGate("dismiss"));
            return true;

            void TrackGate(string end) => ContestJoining.TrackGate(contest, end, gate);
        }
        return false;
    }

    /// <summary>Once the last games have begun no card fits any more, and none that one buys.</summary>
    static async Task<bool> IsTooLate(ContestInfo contest)
    {
        var now = await Busy.While(() => ContestsService.Instance.GetContestInfo(contest.Id, default));
        if (now.Data is not { IsEntering: false }) return false;
        PopupManager.Instance?.Instantiate(I2Loc.Get("Contests/MSG_CONTEST_ENDED_TO_JOIN"));
        return true;
    }

    static async Task<bool> OfferStore(ContestInfo contest)
    {
        TrackGate(contest, "displayed", "eligible_cards");
        var wantsStore = await Ask("Contests/MSG_NO_ELIGIBLE_CARDS_TO_JOIN", "Contests/NO_ELIGIBLE_CARDS", "NavMenu/STORE", "Common/DISMISS");
        TrackGate(contest, wantsStore ? "store" : "dismiss", "eligible_cards");
        if (wantsStore) Navigator.Open(GetStoreScreen());
        return wantsStore;
    }

    static void TrackGate(ContestInfo contest, string end, string gate) => ContestEvents.Track($"contests.contest_details.join_gate_popup.{end}", contest.Id, "popup_gate", gate);

    static async Task<bool> Ask(string message, string title, string confirm, string cancel, string more = "") =>
        PopupManager.Instance?.Instantiate(I2Loc.Get(message) + more, I2Loc.Get(title), I2Loc.Get(confirm), I2Loc.Get(cancel)) is { } popup && await popup.Ended == PopupEnd.Confirmed;
}
